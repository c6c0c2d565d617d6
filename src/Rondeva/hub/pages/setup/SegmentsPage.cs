using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>All pieces of track that a level can be made of.</summary>
static class SegmentsPage
{
    public static Group Build(SegmentPicker picker)
    {
        var page = new Group("LevelPickerUI")
        {
            Children =
            {
                Kit.Header("Choose a track", "LevelLeave", picker.LevelLeave),
                Kit.Turner("PageGoPrevious", "PageGoNext", () => picker.ChoicePage, () => picker.LastChoicePage, turned => picker.ChoicePage = turned)
                    .AtFoot(Look.Touch),
                // Whoever has built some looks for them behind the others.
                new Group { At = new(0, -1120), Children = { new Label("OwnTracksText", "Your own tracks\ncan't race online.") { At = new(410, 0), Height = Look.Small, OnGround = true } } }
                    .AtFoot(Look.Touch)
                    .Follows(it => it.Shown = picker.MissesOwn && picker.ChoicePage == picker.LastChoicePage),
            },
        };
        page.Children.AddRange(SegmentPicker.Pages.Select((tracks, index) => Tracks(picker, tracks, index + 1)));
        return page;
    }

    /// <summary>Of the player's own only those that are there. A few begin where a full page does.</summary>
    static Group Tracks(SegmentPicker picker, int[] tracks, int page)
    {
        const int fewest = 8;
        var group = new Group($"PageTracks{page}UI");
        TrackButton[] choices = [.. tracks.Select(track => new TrackButton($"LevelPick{track}", () => picker.LevelPick(track)) { Track = track })];
        group.Children.AddRange(choices);
        return group.Follows(_ =>
        {
            group.Shown = picker.ChoicePage == page;
            foreach (var choice in choices)
                (choice.Shown, choice.IsSelected) = (picker.IsThere(choice.Track), picker.Track == choice.Track);
            TrackButton[] seen = [.. choices.Where(choice => choice.Shown)];
            var isOnly = picker.LastChoicePage == 1;
            var area = Spread.On(group.Scene!) is not { } open ? Spread.Across(group.Scene!, 1065, isOnly ? -1220 : -1030) : isOnly ? open : open.Above(Look.Touch);
            var cells = Crowd.Cards(Math.Max(seen.Length, fewest), area, 1 / TrackButton.Slim);
            foreach (var (choice, cell) in seen.Zip(cells))
                (choice.At, choice.Size) = cell;
        });
    }
}
