using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The tracks that races are drawn from.</summary>
static class PicksPage
{
    public static Group Build(ClassicMenu menu)
    {
        var open = 1;
        // The last own track may have been thrown away meanwhile.
        int Open() => Mine.Any() ? open : 1;
        var page = new Group("ClassicPicks")
        {
            Children =
            {
                Pieces.Header("Tracks", "ClassicTracksBack", menu.Back),
                new Label("PicksText") { At = new(0, 1030), Width = Pieces.Width, OnGround = true }.Follows(it => it.Text = TrackPool.IsEmpty ? "Pick at least one track to race on." : $"Races are drawn from {TrackPool.Picked.Count()} tracks."),
                new Button("TrackPickAll", "All") { At = new(-450, -1130), Size = new(380, 140), Pressed = { () => TrackPool.SetAll(true) } },
                new Button("TrackPickNone", "None") { At = new(450, -1130), Size = new(380, 140), Pressed = { () => TrackPool.SetAll(false) } },
                Pieces.Turner("PicksPrevious", "PicksNext", Open, () => Mine.Any() ? 2 : 1, turned => open = turned),
            },
        };
        page.Children.AddRange(TrackPool.Official.Select((track, place) => Tile(track, place, 8, 390).Follows(it => it.Shown = Open() == 1)));
        page.Children.AddRange(Enumerable.Range(Playlist.FirstCustom, Playlist.Customs).Select((track, place) => Tile(track, place, 4, 560).Follows(it => it.Shown = open == 2 && Mine.Contains(track))));
        return page;
    }

    static IEnumerable<int> Mine => Enumerable.Range(Playlist.FirstCustom, Playlist.Customs).Where(track => Playlist.IsSaved(track - Playlist.FirstCustom + 1));

    static TrackButton Tile(int track, int place, int columns, float high)
    {
        var pitch = Pieces.Width / columns;
        return new TrackButton($"Pick{track}", () => TrackPool.Flip(track))
        {
            Track = track, At = new((place % columns - (columns - 1) / 2f) * pitch, 780 - place / columns * high), Size = new(pitch - 26, high - 36),
            Children = { Pieces.Check("", new(0, 36 - high / 2 + 40), 72, Look.Emerald, () => TrackPool.Has(track)) },
        }.Follows(it => it.IsSelected = TrackPool.Has(track));
    }
}
