using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>All pieces of track that a level can be made of.</summary>
static class SegmentsPage
{
    const int Columns = 7;

    public static Group Build(SegmentPicker picker)
    {
        var page = new Group("LevelPickerUI")
        {
            Children =
            {
                Pieces.Header("Choose a track", "LevelLeave", picker.LevelLeave),
                Pieces.Turner("PageGoPrevious", "PageGoNext", () => picker.ChoicePage, () => picker.LastChoicePage, turned => picker.ChoicePage = turned),
            },
        };
        page.Children.AddRange(SegmentPicker.Pages.Select((tracks, index) => Tracks(picker, tracks, index + 1)));
        return page;
    }

    static Group Tracks(SegmentPicker picker, int[] tracks, int page)
    {
        var group = new Group($"PageTracks{page}UI").Follows(it => it.Shown = picker.ChoicePage == page);
        group.Children.AddRange(tracks.Select((track, place) => Choice(picker, track, place)));
        return group;
    }

    static TrackButton Choice(SegmentPicker picker, int track, int place) => new TrackButton($"LevelPick{track}", () => picker.LevelPick(track))
    {
        At = new((place % Columns - (Columns - 1) / 2f) * 188, 810 - place / Columns * 500), Size = new(160, 460), Track = track,
    }.Follows(it => (it.Shown, it.IsSelected) = (picker.IsThere(track), picker.Track == track));
}
