using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Hub.Pages;

/// <summary>A piece of track, or a plus where there is none yet.</summary>
sealed class TrackButton(string name, Action? pressed) : Tile(name, pressed)
{
    /// <summary>Width to height of a whole track's picture.</summary>
    public const float Slim = 160f / 512;

    TrackSketch? sketch;
    int drawn;

    public int Track { get; set; }

    public bool IsSelected { get; set; }

    /// <summary>It steps back behind those that were chosen.</summary>
    public bool IsFaint { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (Track == 0)
        {
            painter.Round(Position, Size + new Vector2(12), 20, Look.PanelEdge.Lighter(0.2f + 0.3f * Glow));
            painter.Round(Position, Size, 14, Look.Field.Lighter(0.08f * Glow));
            DrawPlanks(painter);
            var isWide = Size.X > 260 && !IsFaint;
            painter.Draw("track_plus", Position + new Vector2(0, isWide ? 50 : 0), new((isWide ? 140 : 90) + 8 * Glow));
            if (isWide)
                painter.Text("Add a track", Position - new Vector2(0, 80), Look.Body, Look.Text);
            return;
        }
        // Just round enough to hold the picture's corners.
        painter.Round(Position, Size + new Vector2(IsSelected ? 24 : 12), 20, IsSelected ? Look.Emerald : Look.PanelEdge.Lighter(0.3f * Glow));
        // Seen for a moment, until the picture has been read.
        painter.Round(Position, Size, 14, Look.Field);
        if (Playlist.CustomOf(Track) is { } custom)
        {
            if (drawn != Track)
                (drawn, sketch) = (Track, new(Track, OwnTracks.Load(custom)));
            sketch!.Draw(painter, Position, Size);
        }
        else if (PictureOf(Track) is { } picture)
        {
            // Tracks are far higher than wide: as much as fits is seen, from the top.
            var seen = Math.Min(1, Size.Y / Size.X * picture.Size.X / picture.Size.Y);
            painter.Part(picture, Vector2.Zero, new(1, seen), Position, Size, 0, Colour.White);
        }
        else
            painter.Text($"{Track % 1000}", Position, Look.Heading, Look.Text);
        if (IsFaint)
            painter.Round(Position, Size + new Vector2(12), 20, Look.Field.Fade(0.7f - 0.3f * Glow));
    }

    /// <summary>An empty place looks like a track too: faint planks lead down above and below the plus.</summary>
    void DrawPlanks(Painter painter)
    {
        var (wide, side) = (Size.X, 1);
        for (var away = 0.5f * wide; away < Size.Y / 2 - 0.15f * wide; away += 0.4f * wide, side = -side)
            foreach (var way in new[] { side, -side })
            {
                var middle = Position + new Vector2(0, way * side * away);
                painter.Line(middle + new Vector2(way * 0.47f, 0.06f) * wide, middle - new Vector2(way * 0.05f, 0.06f) * wide, 0.05f * wide, Look.PanelEdge);
            }
    }

    public static Picture? PictureOf(int track) => Pictures.Find($"tracks/track_{track}");

    public override string Tip => Track == 0 ? "Add a track" : TrackLibrary.NameOf(Track);
}
