using Rondeva.Engine;

namespace Play;

/// <summary>Where the played game keeps its data: never among the player's own. A folder made here goes when the play is over.</summary>
sealed class DataFolder : IDisposable
{
    string? made;

    public DataFolder(string? given) => Use(given);

    public void Use(string? given)
    {
        Dispose();
        made = given is null ? Directory.CreateTempSubdirectory("rondeva-play-").FullName : null;
        UserFolders.Data = made ?? Path.GetFullPath(given!);
        // The game itself would play on without storing anything.
        Directory.CreateDirectory(UserFolders.Data);
        Settings.Open(UserFolders.Data);
        // What plays by script or at random must not turn up among other people's games.
        if (Settings.GetText("roomsAddress") == "")
            Settings.Set("roomsAddress", $"127.0.0.1:{Ports.Free()}");
    }

    public void Dispose()
    {
        if (made is null)
            return;
        Settings.Close();
        Directory.Delete(made, true);
        made = null;
    }
}
