using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>A part of the game with pages of its own. A button below PLAY leads there.</summary>
public sealed record Annex(string Button, string Text, string Icon, Func<MainMenu, Control> Build)
{
    /// <summary>Buttons of its own for the developers' page.</summary>
    public IReadOnlyList<(string Name, Action Does)> Handlers { get; init; } = [];

    /// <summary>The balance is seen there now, most of all where emeralds can be spent.</summary>
    public Func<bool> Sells { get; init; } = () => false;
}
