using System.Runtime.CompilerServices;
using Rondeva.Engine;

// Tests that share the game's state go one after the other. Played games are processes of their own, and need not wait.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]

namespace Rondeva.Tests;

static class Assembly
{
    /// <summary>The game's own scenes come first, whatever scenes the tests add. What a developer has made in the game is out of sight.</summary>
    [ModuleInitializer]
    internal static void Prepare()
    {
        App.Prepare();
        UserFolders.Data = UserFolders.Pictures = Path.Combine(Path.GetTempPath(), "nothing is here");
    }
}
