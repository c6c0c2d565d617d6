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

    /// <summary>Other tracks are seen on each free place.</summary>
    public int Offered { get; init; }

    public bool IsSelected { get; set; }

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
        if (Playlist.Customs.PlaceOf(Track) is { } custom)
        {
            if (drawn != Track)
                (drawn, sketch) = (Track, new(Track, () => OwnTracks.Load(custom)));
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

    /// <summary>Tracks that could be there, behind a plus.</summary>
    void DrawOffer(Painter painter)
    {
        painter.Round(Position, Size + new Vector2(12), 20, Look.PanelEdge.Lighter(0.2f + 0.3f * Glow));
        painter.Round(Position, Size, 14, Look.Field);
        var columns = (int)MathF.Ceiling(Size.X / 260);
        var cell = new Vector2(Size.X / columns, Size.X / columns / Slim);
        var corner = Position + new Vector2(-Size.X, Size.Y) / 2;
        painter.Within(Position, Size, () =>
        {
            for (var place = 0; place / columns * cell.Y < Size.Y; place++)
                if (PictureOf((Offered + place) * 7 % TrackLibrary.All.Count + 1) is { } picture)
                    painter.Draw(picture, corner + new Vector2(place % columns + 0.5f, -0.5f - place / columns) * cell, cell - new Vector2(10));
        });
        painter.Round(Position, Size, 14, Look.Field.Fade(0.74f - 0.2f * Glow));
        var (isWide, isLow) = (Size.X > 340, Size.Y < 240);
        var at = Position + (!isWide ? default : isLow ? new(-170, 0) : new Vector2(0, 50));
        painter.Draw("ui_glow", Position, new Vector2(isWide ? 760 : 300, isLow ? 260 : 560), 0, Look.Field);
        painter.Draw("track_plus", at, new((isWide && !isLow ? 140 : 90) + 8 * Glow));
        if (isWide)
            painter.Text("Add a track", Position + (isLow ? new(50, 0) : new Vector2(0, -80)), Look.Body, Look.Text);
    }

    public static Picture? PictureOf(int track) => Pictures.Find($"tracks/track_{track}");

    public override string Tip => Track == 0 ? "Add a track" : TrackLibrary.NameOf(Track);
}
