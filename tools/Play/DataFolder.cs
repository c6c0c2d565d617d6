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
        Settings.Open(UserFolders.Data);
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
