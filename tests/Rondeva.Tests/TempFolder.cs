using Rondeva.Engine;

namespace Rondeva.Tests;

/// <summary>A folder of its own for one test, with a name that careless code would stumble over. A game that was begun on it ends with it.</summary>
sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("rondeva test é ").FullName;

    public void Dispose()
    {
        Game.End();
        Directory.Delete(Path, recursive: true);
    }
}
