namespace Rondeva.Tests;

/// <summary>A folder of its own for one test, with a name that careless code would stumble over.</summary>
sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("rondeva test é ").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
