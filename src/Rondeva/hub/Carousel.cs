using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The modes as a ring seen from the front. Arrows and swipes turn it by one.</summary>
sealed class Carousel : Component
{
    const float TurnTime = 0.5f;

    /// <summary>The ring's places from the selected mode on to the right and around: across, size, and how near it stands.</summary>
    static readonly (float X, float Size, int Order)[] places =
        [(0, 480, 6), (290, 300, 5), (470, 180, 2), (290, 180, 0), (-290, 180, 1), (-470, 180, 3), (-290, 300, 4)];

    readonly Dictionary<Mode, Image> tiles = Mode.All.ToDictionary(mode => mode, Tile);

    /// <summary>How far the last turn still has to go, and in which direction.</summary>
    float left;

    public Group Tiles { get; } = new();

    public override void Created()
    {
        Tiles.Children.AddRange(tiles.Values);
        Place();
    }

    public void ModeNextClick() => Turn(1);

    public void ModePreviousClick() => Turn(-1);

    public override void Swiped(string direction) => Turn(direction.Contains("Right") ? -1 : 1);

    /// <summary>A mode that can't be raced yet wears a lock.</summary>
    static Image Tile(Mode mode)
    {
        var tile = new Image("Mode" + mode.Scene, "mode_" + mode.Scene.ToLowerInvariant());
        if (!Scenes.IsKnown(mode.Scene))
        {
            tile.Tint = new(130, 130, 150);
            tile.Children.Add(new Image("", "icon_lock").Follows(it => it.Size = tile.Size * 0.36f));
        }
        return tile;
    }

    void Turn(int by)
    {
        if (left != 0)
            return;
        left = by;
        MainMenu.modeIndex = Mode.All[(Array.IndexOf(Mode.All, MainMenu.Mode) + by + Mode.All.Length) % Mode.All.Length].Index;
        Settings.Set("modeIndex", MainMenu.modeIndex);
        Place();
    }

    public override void Frame()
    {
        left = Math.Sign(left) * Math.Max(0, Math.Abs(left) - Clock.Delta / TurnTime);
        Place();
    }

    void Place()
    {
        var chosen = Array.IndexOf(Mode.All, MainMenu.Mode);
        foreach (var (mode, tile) in tiles)
        {
            var place = (Array.IndexOf(Mode.All, mode) - chosen + places.Length) % places.Length;
            var (from, to) = (places[(place + Math.Sign(left) + places.Length) % places.Length], places[place]);
            var way = Motions.Smooth(Math.Abs(left));
            tile.At = new(to.X + (from.X - to.X) * way, 0);
            tile.Size = new Vector2(to.Size + (from.Size - to.Size) * way);
        }
        foreach (var (mode, tile) in tiles.OrderBy(one => places[(Array.IndexOf(Mode.All, one.Key) - chosen + places.Length) % places.Length].Order))
            tile.Order = places.Length;
    }
}
