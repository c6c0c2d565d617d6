using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>A place for a track: a plus, the track, or what there is of it so far.</summary>
sealed class TrackSlot(int slot, Action pressed) : Tile($"CustomTrackClick{slot}", pressed)
{
    TrackSketch? sketch;
    bool wasThere;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (isSaved, isBegun) = (Playlist.IsSaved(slot), OwnTracks.HasUnfinished(slot));
        if (wasThere != (isSaved || isBegun))
            (sketch, wasThere) = (isSaved || isBegun ? new(Playlist.FirstCustom + slot - 1, isSaved ? OwnTracks.Load(slot) : OwnTracks.Unfinished(slot)) : null, isSaved || isBegun);
        painter.Round(Position, Size + new Vector2(12), 20, isSaved ? Look.Emerald : isBegun ? Look.Gold : Look.PanelEdge.Lighter(0.3f * Glow));
        painter.Round(Position, Size, 14, Look.Field.Lighter(0.12f * Glow));
        if (sketch is null)
            painter.Draw("track_plus", Position, new(112 + 12 * Glow));
        sketch?.Draw(painter, Position, Size);
        if (isSaved || !isBegun)
            return;
        painter.Draw("ui_circle", Position, new(124 + 12 * Glow), 0, Look.Field);
        painter.Draw("icon_edit", Position, new(76 + 8 * Glow), 0, Look.Gold);
    }

    /// <summary>A finished one isn't opened again. Whoever presses it wants to race on it.</summary>
    public override string Tip => Playlist.IsSaved(slot) ? "To race on it, choose it under Play, Tracks" : "";
}
