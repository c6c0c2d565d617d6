using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>A piece of track, or a plus where there is none yet.</summary>
sealed class TrackButton(string name, Action pressed) : Tile(name, pressed)
{
    public int Track { get; set; }

    public bool IsSelected { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Round(Position, Size + new Vector2(IsSelected ? 20 : 8), Look.Corner * 0.7f, IsSelected ? Look.Emerald : Look.Field.Lighter(0.08f + 0.1f * Glow));
        var picture = Pictures.Find(Track == 0 ? "track_plus" : $"track_{Track}") ?? Pictures.Find($"tracks/track_{Track}");
        if (picture is null)
            painter.Text($"{Track}", Position, Look.Heading, Look.Text);
        else
            painter.Draw(picture, Position, picture.Size * Math.Min(Size.X / picture.Size.X, Size.Y / picture.Size.Y) * (Track == 0 ? 0.5f : 1));
    }
}
