using Rondeva.Engine;

namespace Rondeva.Tests;

/// <summary>A folder of its own for one test, with a name that careless code would stumble over. The player's things lie in it, and a game that was begun on it ends with it.</summary>
sealed class TempFolder : IDisposable
{
    readonly string before = UserFolders.Data;

    public TempFolder() => UserFolders.Data = Path;

    public string Path { get; } = Directory.CreateTempSubdirectory("rondeva test é ").FullName;

    public void Dispose()
    {
        Game.End();
        UserFolders.Data = before;
        Directory.Delete(Path, recursive: true);
    }
}
