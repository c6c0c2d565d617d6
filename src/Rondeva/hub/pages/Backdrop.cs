using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>What goes on behind the menu.</summary>
static class Backdrop
{
    public static Node Build() => new("Backdrop");
}
