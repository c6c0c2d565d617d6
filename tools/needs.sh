# What the game needs from the system. Whichever script starts or tests it reads this file, and calls need_dotnet and need_packages.

# The last one spares small systems a library for the world's languages.
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

need_dotnet() {
    has_dotnet && return
    # Ubuntu has it, Debian doesn't. A fresh system hasn't heard of any package yet, not even of this small one.
    if knows dotnet-sdk-10.0 || ! knows hello; then
        install_packages dotnet-sdk-10.0 && has_dotnet && return
    fi
    echo "The .NET 10 SDK is missing. Install it (package dotnet-sdk-10.0 on many systems), then try again." >&2
    exit 1
}

has_dotnet() { dotnet --list-sdks 2>/dev/null | grep '^10\.' >/dev/null; }

knows() { apt-cache show "$1" >/dev/null 2>&1; }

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
    [ ${#packages[@]} = 0 ] || install_packages "${packages[@]}" ||
        echo "Please install what is missing on this system, by its Debian names: ${packages[*]}" >&2
}

# install_packages PACKAGE...: fails on systems without apt, and for players who may not use it.
install_packages() {
    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    command -v apt-get >/dev/null && command -v "${as_root[@]-true}" >/dev/null || return 1
    echo "Installing what is missing: $*" >&2
    local install=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends "$@")
    # A fresh system doesn't know any package before its first update.
    "${install[@]}" >/dev/null 2>&1 || { "${as_root[@]}" apt-get update -q >/dev/null && "${install[@]}" >/dev/null; }
}
