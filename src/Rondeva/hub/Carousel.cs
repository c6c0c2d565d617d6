using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The modes as a ring seen from the front. Arrows, swipes and the pictures at the sides turn it by one.</summary>
sealed class Carousel(MainMenu menu) : Component
{
    const float TurnTime = 0.5f;

    /// <summary>So far the pointer is dragged to turn the ring. Less may be a press that slipped.</summary>
    const float DragLength = 500;

    /// <summary>The ring's spots from the front around to either side: how far across, and how large. All that don't fit hide in the last.</summary>
    static readonly (float X, float Size)[] spots = [(0, 480), (290, 300), (470, 180), (290, 180)];

    /// <summary>The same where the ring has a page of its own.</summary>
    static readonly (float X, float Size)[] large = [(0, 680), (375, 370), (490, 180), (300, 180)];

    readonly Image[] tiles = [.. Mode.All.Select(mode => new Image("Mode" + mode.Scene, mode.Picture))];

    /// <summary>How many tiles the ring still has to turn by, and in which direction. Whoever presses on needn't wait for it.</summary>
    float left;

    /// <summary>Where the pointer went down. None once it has turned the ring, which it does only once.</summary>
    Vector2? pressedAt;

    /// <summary>The mode that the pictures were put in order for.</summary>
    int ordered = -1;

    public Group Tiles { get; } = new();

    int Chosen => Array.IndexOf(Mode.All, menu.Mode);

    public override void Created() => Tiles.Children.AddRange(tiles);

    public void ModeNextClick() => Turn(1);

    public void ModePreviousClick() => Turn(-1);

    /// <summary>Only the arrow keys, which do what the arrows on the screen do: the pointer has a longer way to go.</summary>
    public override void Swiped(string direction)
    {
        if (!Pointer.IsHeld && !Pointer.IsUp)
            Turn(direction switch { "Right" => 1, "Left" => -1, _ => 0 });
    }

    void Turn(int by)
    {
        left += by;
        menu.Choose(Mode.All[Around(Chosen + by)]);
    }

    int Around(int index) => (index + tiles.Length) % tiles.Length;

    /// <summary>The spot so many steps to the right of the front, and how far behind it that is.</summary>
    (float X, float Size, int Behind) SpotOf(int steps)
    {
        // The shorter way around. To the left it is less than 0.
        var away = Around(steps + tiles.Length / 2) - tiles.Length / 2;
        var (x, size) = (Scene.HasTwoPages ? large : spots)[Math.Min(Math.Abs(away), spots.Length - 1)];
        return (Math.Sign(away) * x, size, Math.Abs(away));
    }

    public override void Frame()
    {
        if (Pointer.IsDown)
            pressedAt = Pointer.At;
        // It was let go on another page.
        else if (!Pointer.IsHeld && !Pointer.IsUp)
            pressedAt = null;
        if (pressedAt is { } from && Vector2.Distance(from, Pointer.At) > DragLength)
        {
            pressedAt = null;
            Turn(Pointer.At.X > from.X ? -1 : 1);
        }
        if (Pointer.IsUp)
        {
            // A double click means the tile that was there, and not the one that takes its place.
            if (left == 0 && !Pointer.HasSwept && !Pointer.IsOnControl && !tiles[Chosen].Contains(Pointer.At))
                Turn(tiles[Around(Chosen + 1)].Contains(Pointer.At) ? 1 : tiles[Around(Chosen - 1)].Contains(Pointer.At) ? -1 : 0);
            pressedAt = null;
        }
        left = Math.Sign(left) * Math.Max(0, Math.Abs(left) - Math.Max(1, left * left) * Clock.Delta / TurnTime);
        Arrange();
    }

    void Arrange()
    {
        var whole = (int)left;
        var front = Around(Chosen - whole);
        var way = Motions.Smooth(Math.Abs(left - whole));
        for (var i = 0; i < tiles.Length; i++)
        {
            var (from, to) = (SpotOf(i - front + Math.Sign(left)), SpotOf(i - front));
            tiles[i].At = new(to.X + (from.X - to.X) * way, 0);
            tiles[i].Size = new Vector2(to.Size + (from.Size - to.Size) * way);
        }
        if (ordered == front)
            return;
        ordered = front;
        foreach (var tile in tiles.OrderByDescending(tile => SpotOf(Array.IndexOf(tiles, tile) - front).Behind))
            tile.ComeToFront();
    }
}
