using Rondeva.Classic.Arena;
using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>The colours that the four players of Multiply or Release turn their tiles into. The player's own is the first.</summary>
public static class Tiles
{
    static readonly Colour[] start = [Look.Emerald, Look.Danger, Look.Calm, Look.Gold];

    public static Colour Of(int tile) =>
        Array.Exists(Colour.Channels, channel => Settings.Has(Key(tile, channel)))
            ? Colour.Of(channel => Settings.GetFloat(Key(tile, channel)))
            : start[tile - 1];

    public static void Mix(int tile, Colour colour)
    {
        Settings.Set(Key(tile, "Red"), colour.R / 255f);
        Settings.Set(Key(tile, "Green"), colour.G / 255f);
        Settings.Set(Key(tile, "Blue"), colour.B / 255f);
    }

    /// <summary>Gives every opponent another colour: of some that are drawn, the one that is farthest from those before.</summary>
    public static void Shuffle()
    {
        for (var tile = 2; tile <= start.Length; tile++)
            Mix(tile, Enumerable.Range(0, 20).Select(_ => Colour.Of(Chance.Float(0, 1), Chance.Float(0, 1), Chance.Float(0, 1)))
                .MaxBy(drawn => Enumerable.Range(1, tile - 1).Min(other => PlayerColours.Distance(Of(other), drawn))));
    }

    static string Key(int tile, string channel) => $"tile{tile}color{channel}";
}
