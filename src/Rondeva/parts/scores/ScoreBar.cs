using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>
/// A plate for everybody who scores. The leader climbs to the top and wears a crown. They stand on the left wall, where no
/// marble rolls, or with their names beside the stage where a window has room.
/// </summary>
public sealed class ScoreBar : Component
{
    /// <param name="Size">Of a plate.</param>
    /// <param name="Bare">Height of one without a face.</param>
    /// <param name="Plain">How large one is that isn't the leader's.</param>
    /// <param name="Grown">How large the leader's is.</param>
    /// <param name="Face">Where the face is, and how wide.</param>
    /// <param name="Number">Where the number is, and how wide it may be.</param>
    sealed record Layout(Vector2 Size, float Bare, float Plain, float Grown, (Vector2 At, float Wide) Face, (Vector2 At, float Wide) Number);

    /// <summary>As wide as the wall itself, so that no plate hides a marble. They grow away from the track.</summary>
    static readonly Layout onWall = new(new(80, 136), 116, 1, 1.75f, (new(0, 41), 80), (new(0, -33), 64));

    /// <summary>Of a plate beside the stage.</summary>
    public const float Wide = 700;

    /// <summary>From the stage.</summary>
    const float Apart = 90;

    /// <summary>So much smaller they can still be read.</summary>
    const float Least = 0.6f;

    static readonly Layout beside = new(new(Wide, 136), 126, 0.8f, 1, (new(-270, 0), 150), (new(260, 0), 120));

    readonly Plate[] plates;

    /// <summary>Equals keep their places, so that the plates don't dance, and the leader keeps the crown.</summary>
    Plate[] order;

    public ScoreBar(IEnumerable<Scorer> scorers) => order = plates = [.. scorers.Select(scorer => new Plate(scorer))];

    /// <summary>The window is wide enough for large plates beside the stage.</summary>
    public static bool HasRoom(Scene scene) => scene.Beside > Wide + Apart;

    /// <summary>So large plates are there: smaller ones need less. 0 where they stand on the wall.</summary>
    public static float Room(Scene scene) => (scene.Beside - Apart - 30) / Wide is > Least and var room ? Math.Min(1, room) : 0;

    /// <summary>Plates are seen there now.</summary>
    public bool IsBeside => Node.Visible && HasRoom(Scene) && plates.Any(plate => plate.Scorer.IsIn());

    /// <summary>Of those plates, from side to side.</summary>
    public static float Middle(Scene scene) => -scene.CanvasSize.X / 2 - Apart - Wide / 2;

    /// <summary>While plates change places, the player's passes in front of the others.</summary>
    public override void Created() => Node.Children.AddRange(plates.OrderBy(plate => plate.Scorer.IsOwn).Select(plate => plate.Panel));

    public override void Frame()
    {
        order = [.. order.OrderByDescending(plate => plate.Scorer.Score())];
        // Heads stand out of their plates.
        var room = Room(Scene);
        var isBeside = room > 0;
        var (layout, edge, top) = (isBeside ? beside : onWall, -Scene.CanvasSize.X / 2, Scene.CanvasSize.Y / 2 - 50);
        // With less room the large ones get smaller first.
        var plain = isBeside ? Math.Min(layout.Plain / room, layout.Grown) : layout.Plain;
        Plate? first = null;
        foreach (var plate in order)
        {
            plate.Panel.Shown = plate.Scorer.IsIn();
            if (!plate.Panel.Shown)
                continue;
            first ??= plate;
            var isLeader = plate == first && plate.Scorer.Score() > 0;
            plate.Show(layout, isLeader, isBeside, isBeside ? [] : [.. plates.Where(plate.IsLike)]);
            var isLarge = isLeader || plate.Scorer.IsOwn || plate.Scorer.Text is not null;
            var size = plate.Panel.Size * (isLarge ? Math.Clamp(plain + Scene.Beside / layout.Size.X, plain, layout.Grown) : plain) * (isBeside ? room : 1);
            // The crown has its place above, and heads stand out of their plates.
            top -= isLeader ? 50 : 0;
            plate.Move(new(edge + (isBeside ? -Apart - size.X / 2 : 2 + plate.Panel.Size.X - size.X / 2), top - size.Y / 2), size.X / plate.Panel.Size.X);
            top -= size.Y + (plate.Scorer.Face is null ? 16 : 36);
        }
    }

    sealed class Plate
    {
        /// <summary>Height of what tells friends apart who wear the same.</summary>
        const float Part = 40;

        const int Letters = 4;

        readonly Marble face = new();
        readonly Label name = new() { Align = Align.Left, Wraps = true };
        readonly Label number;

        /// <summary>A part of the name, below the face.</summary>
        readonly Label part = new() { At = new(0, 4), Height = Part, Width = 72 };
        readonly Image crown = new("Crown", "crown");
        bool isNew;

        public Plate(Scorer scorer)
        {
            (Scorer, number) = (scorer, new(scorer.Name));
            Panel.Children.AddRange([number, name, face, part, crown]);
        }

        public Scorer Scorer { get; }

        public Panel Panel { get; } = new() { TakesPointer = false };

        /// <summary>Friends may wear the same.</summary>
        public bool IsLike(Plate other) => other != this && Scorer.Title is not null && Scorer.Face?.Invoke() is { } racer && other.Scorer.IsIn()
            && other.Scorer.Face?.Invoke()?.Skin == racer.Skin;

        string Begin => string.Concat((Scorer.Title ?? "").EnumerateRunes().Take(Letters));

        /// <summary>The names that the game gives all begin alike.</summary>
        string End => string.Concat((Scorer.Title ?? "").EnumerateRunes().TakeLast(Letters));

        public void Show(Layout layout, bool isLeader, bool isNamed, Plate[] alike)
        {
            var (racer, isBare) = (Scorer.Face?.Invoke(), Scorer.Face is null);
            Panel.Mark(Scorer.IsOwn, team: Scorer.Colour?.Invoke());
            isNew = Panel.Size.X != layout.Size.X;
            var more = alike.Length > 0 ? new Vector2(0, Part) : default;
            Panel.Size = more + layout.Size with { Y = isBare ? layout.Bare : layout.Size.Y };
            face.Wear(racer);
            (face.At, face.Size) = (layout.Face.At + more / 2, new(layout.Face.Wide));
            (number.At, number.Width) = (isBare ? layout.Number.At with { Y = 0 } : layout.Number.At - more / 2, layout.Number.Wide);
            number.Text = Scorer.Text?.Invoke() ?? $"{Scorer.Score()}";
            number.Height = isNamed ? Look.Heading : Look.Body;
            name.Colour = Look.TextOn(Panel.Colour ?? Look.Panel);
            number.Colour = Scorer.IsShining() ? Look.Gold : name.Colour;
            name.Text = isNamed ? Scorer.Title ?? racer?.Name ?? "" : "";
            // A long name takes two lines.
            name.Height = name.Text.Length > 14 ? Look.Small : Look.Body;
            (name.At, name.Width) = (new(isBare ? -290 : -175, 0), isBare ? 470 : 360);
            (part.Text, part.Colour) = (alike.Length == 0 ? "" : alike.Any(other => other.Begin == Begin) ? End : Begin, name.Colour);
            crown.Shown = isLeader;
            // Without a head it stands on the plate, so that it hides no name.
            var height = isBare ? Panel.Size.Y / 2 + layout.Face.Wide * 0.24f : face.At.Y + layout.Face.Wide * 0.6f;
            (crown.At, crown.Size) = (layout.Face.At with { Y = height }, new(layout.Face.Wide * 0.68f));
        }

        /// <summary>Glides to its place, and grows or shrinks on the way. In a window of another width it is there at once.</summary>
        public void Move(Vector2 to, float size)
        {
            var part = isNew ? 1 : Math.Min(1, Clock.RealDelta * 8);
            (Panel.At, Panel.Scale) = (Vector2.Lerp(Panel.At, to, part), Vector2.Lerp(Panel.Scale, new(size), part));
            Panel.Corner = 28 * Panel.Scale.X;
        }
    }
}
