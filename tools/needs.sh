# What the game needs from the system. ./play and ./test read this file and call need_dotnet and need_packages.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

need_dotnet() {
    if ! dotnet --list-sdks 2>/dev/null | grep '^10\.' >/dev/null; then
        echo "The .NET 10 SDK is missing. Install it (package dotnet-sdk-10.0 on many systems), then try again." >&2
        exit 1
    fi
}

# need_packages [xvfb]: brings what a window needs, and on request the virtual screen for tests.
need_packages() {
    [ "$(uname)" = Linux ] || return 0
    local libraries packages=() library package
    libraries=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p 2>/dev/null) || true
    while read -r library package; do
        case $libraries in
            *"$library "*) ;;
            *) packages+=("$package") ;;
        esac
    done <<'LIST'
libGL.so.1 libgl1
libX11.so.6 libx11-6
libXcursor.so.1 libxcursor1
libXi.so.6 libxi6
libXinerama.so.1 libxinerama1
libXrandr.so.2 libxrandr2
LIST
    if [ "${1-}" = xvfb ]; then
        command -v xvfb-run >/dev/null || packages+=(xvfb)
        command -v xauth >/dev/null || packages+=(xauth)
    fi
    [ ${#packages[@]} -gt 0 ] || return 0

    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    if command -v apt-get >/dev/null && { [ "$(id -u)" = 0 ] || command -v sudo >/dev/null; }; then
        echo "Installing what is missing: ${packages[*]}" >&2
        local install=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends "${packages[@]}")
        # A fresh system doesn't know any package before its first update.
        "${install[@]}" >/dev/null 2>&1 || { "${as_root[@]}" apt-get update -q >/dev/null && "${install[@]}" >/dev/null; } && return 0
    fi
    echo "Missing on this system, by their Debian names: ${packages[*]}. Install them if no window opens." >&2
}
