using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>The marble that an end panel is about, with what it has won and whoever shares it.</summary>
sealed class Podium : Control
{
    const float Face = 620;
    const float Crown = 150;

    /// <summary>The cup, and the marble that fits into it.</summary>
    const float Cup = 1060, InCup = Cup * 0.42f;

    readonly Marble[] mates = [.. Enumerable.Range(0, 4).Select(_ => new Marble())];
    readonly Image cup = new("", "cup") { At = new(0, -90), Size = new(Cup) };
    readonly Image crown = new("", "crown") { Size = new(290) };
    Ending ending = new("");

    public Podium() : base("Winner") => Children.AddRange([mates[2], mates[3], mates[0], mates[1], Marble, cup, crown]);

    public Marble Marble { get; } = new("FinishSkin");

    public void Show(Ending shown, float width)
    {
        ending = shown;
        var face = shown.Winner ?? shown.Face;
        Marble.Wear(face);
        Marble.Shown = face is not null;
        Marble.Size = new(shown.HasCup ? InCup : Face);
        Size = new(width, shown.HasCup ? Cup : face is null ? 300 : Face + (shown.Winner is null ? 0 : Crown));
        (cup.Shown, crown.Shown, Shown) = (shown.HasCup, shown.Winner is not null, face is not null || shown.Mates.Count > 0);
        for (var i = 0; i < mates.Length; i++)
        {
            (mates[i].At, var wide) = SpotOf(i, shown);
            mates[i].Size = new(wide);
            mates[i].Wear(shown.Mates.ElementAtOrDefault(i));
        }
    }

    /// <summary>By turns on the left and on the right of the one they stand with, and smaller further out. A cup has them at its foot. Without anybody to stand with they are a row.</summary>
    static (Vector2 At, float Wide) SpotOf(int mate, Ending shown)
    {
        if ((shown.Winner ?? shown.Face) is null)
            return (new((mate - (Math.Min(4, shown.Mates.Count) - 1) / 2f) * 310, 0), 330);
        var (x, y, wide) = (shown.HasCup, mate < 2) switch
        {
            (false, true) => (330, -110, 380),
            (false, false) => (490, -170, 250),
            (true, true) => (350, -420, 250),
            (true, false) => (540, -445, 200),
        };
        return (new((mate % 2 * 2 - 1) * x, y), wide);
    }

    /// <summary>The crown falls onto the winner, who goes on hopping for joy.</summary>
    public void Move(float time)
    {
        var isGlad = ending.IsMerry || ending.IsGood;
        var hop = isGlad ? 36 * MathF.Abs(MathF.Sin(Math.Max(0, time - 0.5f) * 4)) : 0;
        Marble.At = new(0, (cup.Shown ? cup.At.Y + Cup * 0.19f : (Face - Size.Y) / 2) + hop);
        // The player's marble shakes the head where it has nothing to be glad of.
        Marble.Angle = !isGlad && ending.Face is { } face && Contest.Current?.IsOwn(face) == true ? 5 * MathF.Sin(time * 2) : 0;
        var fall = Math.Min(1, time / 0.55f);
        crown.At = Marble.At + new Vector2(0, Marble.Size.Y / 2 + 15 + 700 * (1 - fall * fall));
    }
}
