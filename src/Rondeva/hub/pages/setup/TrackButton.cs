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

    const string Invitation = "Add a track";

    TrackSketch? sketch;
    int drawn;

    public int Track { get; set; }

    public bool IsSelected { get; set; }

    /// <summary>There is room for words.</summary>
    bool IsWide => Size.X > 340;

    /// <summary>It steps back behind those that were chosen.</summary>
    public bool IsFaint { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (Track == 0)
        {
            DrawOffer(painter);
            return;
        }
        // Just round enough to hold the picture's corners.
        painter.Round(Position, Size + new Vector2(IsSelected ? 24 : 12), 20, IsSelected ? Look.Emerald : Look.PanelEdge.Lighter(0.3f * Glow));
        // Seen for a moment, until the picture has been read.
        painter.Round(Position, Size, 14, Look.Field);
        if (Playlist.Customs.SlotOf(Track) is { } custom)
        {
            if (drawn != Track)
                (drawn, sketch) = (Track, new(Track, () => OwnTracks.Load(custom)));
            sketch!.Draw(painter, Position, Size);
        }
        else if (Pictures.Find(PictureOf(Track)) is { } picture)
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

    /// <summary>Calm, so that what was chosen is seen first.</summary>
    void DrawOffer(Painter painter)
    {
        painter.Round(Position, Size + new Vector2(12), 20, Look.PanelEdge.Lighter(0.3f * Glow));
        painter.Round(Position, Size, 14, Look.Panel.Lighter(0.06f + 0.06f * Glow));
        var isLow = Size.Y < 200;
        var (plus, words) = !IsWide ? (Vector2.Zero, Vector2.Zero) : isLow ? (new(-104, 0), new(50, 0)) : (new Vector2(0, 50), new Vector2(0, -80));
        painter.Draw("track_plus", Position + plus, new(Math.Min(isLow ? 80 : 140, Size.X * 0.5f) + 8 * Glow));
        if (IsWide)
            painter.Text(Invitation, Position + words, isLow ? Look.Small : Look.Body, Look.SoftText);
    }

    public static string PictureOf(int track) => $"tracks/track_{track}";

    /// <summary>On the picture, as the number of its level may stand above it.</summary>
    protected override float TipHeight => base.TipHeight - 84;

    public override string Tip => Track != 0 ? TrackLibrary.NameOf(Track) : IsWide ? "" : Invitation;
}
