using System.Numerics;
using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The tracks that races are drawn from: first those of the levels, then the player's own.</summary>
static class PicksPage
{
    /// <summary>Level tracks on a page. The player's own have the last one.</summary>
    const int OnPage = 20, Pages = TrackPool.Count / OnPage + 1;

    public static Group Build(ClassicMenu menu)
    {
        var (open, removal) = (1, new Removal());
        var page = new Group("ClassicPicks")
        {
            Children =
            {
                Pieces.Header("Tracks", "ClassicTracksBack", menu.Back),
                new Label("PicksText") { At = new(0, 1030), Width = Pieces.Width, OnGround = true }.Follows(it => it.Text = TrackPool.IsEmpty ? "Pick at least one track to race on." : $"Races are drawn from {TrackPool.Picked.Count()} tracks."),
                new Group
                {
                    Children =
                    {
                        new Button("TrackPickAll", "All") { At = new(-491, -1120), Size = new(330, 140), Pressed = { () => TrackPool.SetAll(true) } },
                        new Button("TrackPickNone", "None") { At = new(491, -1120), Size = new(330, 140), Pressed = { () => TrackPool.SetAll(false) } },
                    },
                }.Follows(it => it.Shown = open < Pages),
                Pieces.Turner("PicksPrevious", "PicksNext", () => open, () => Pages, turned => open = turned),
            },
        };
        page.Children.AddRange(TrackPool.Official.Select((track, place) => Tile(track, place % OnPage, 5, 490).Follows(it => it.Shown = open == place / OnPage + 1)));
        page.Children.AddRange(Enumerable.Range(1, Playlist.Customs).Select((slot, place) => Own(slot, place, removal).Follows(it => it.Shown = open == Pages)));
        page.Children.Add(removal.Card);
        return page;
    }

    /// <summary>An empty place leads to the editor. The next one says so, the others step back.</summary>
    static TrackButton Own(int slot, int place, Removal removal)
    {
        var track = Playlist.NumberOf(slot);
        bool IsNext() => slot == Enumerable.Range(1, Playlist.Customs).FirstOrDefault(free => !Playlist.IsSaved(free));
        var tile = Tile(track, place, 4, 620, () =>
        {
            if (Playlist.IsSaved(slot))
                TrackPool.Flip(track);
            else
                Workshop.Open(slot);
        }).Follows(it =>
        {
            it.Track = Playlist.IsSaved(slot) ? track : 0;
            it.IsFaint &= !IsNext();
            it.Cover = it.Track > 0 || IsNext() ? 1 : 0.4f;
        });
        tile.Children.Add(Workshop.Bin(slot, removal, tile.Size / 2 - new Vector2(70)).Follows(it => it.Shown = Playlist.IsSaved(slot)));
        return tile;
    }

    static TrackButton Tile(int track, int place, int columns, float high, Action? pressed = null)
    {
        var pitch = Pieces.Width / columns;
        return new TrackButton($"Pick{track}", pressed ?? (() => TrackPool.Flip(track)))
        {
            Track = track, At = new((place % columns - (columns - 1) / 2f) * pitch, 975 - (place / columns + 0.5f) * high), Size = new(pitch - 26, high - 36),
            Children =
            {
                new Image("", "ui_circle") { At = new(pitch / 2 - 61, 66 - high / 2), Size = new(72), Tint = Look.Emerald, Children = { new Image("", "icon_check") { Size = new(48) } } }
                    .Follows(it => it.Shown = TrackPool.Has(track)),
            },
        }.Follows(it => it.IsFaint = !TrackPool.Has(track));
    }
}
