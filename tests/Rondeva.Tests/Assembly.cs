using System.Runtime.CompilerServices;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Rondeva.Tests;

static class Assembly
{
    /// <summary>The game's own scenes come first, whatever scenes the tests add.</summary>
    [ModuleInitializer]
    internal static void Prepare() => App.Prepare();
}
