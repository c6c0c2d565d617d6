using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>All pieces of track that a level can be made of.</summary>
static class SegmentsPage
{
    const float Fold = 17;

    public static Group Build(SegmentPicker picker)
    {
        var page = new Group("LevelPickerUI")
        {
            Fold = Fold, Rows = 1080,
            Children =
            {
                Kit.Header("Choose a track", "LevelLeave", picker.LevelLeave),
                Kit.Turner("PageGoPrevious", "PageGoNext", () => picker.ChoicePage, () => picker.LastChoicePage, turned => picker.ChoicePage = turned),
            },
        };
        page.Children.AddRange(SegmentPicker.Pages.Select((tracks, index) => Tracks(picker, tracks, index + 1)));
        return page;
    }

    static IEnumerable<(Vector2 At, Vector2 Size)> Cards(int count, float top, float bottom) => Crowd.Cards(count, top, bottom, 1 / TrackButton.Slim);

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
            var (count, bottom) = (Math.Max(seen.Length, fewest), picker.LastChoicePage > 1 ? -1030 : -1220);
            var cells = group.Scene!.HasTwoPages ? Cards((count + 1) / 2, 1065, Fold + 14).Concat(Cards(count / 2, Fold - 14, bottom)) : Cards(count, 1065, bottom);
            foreach (var (choice, cell) in seen.Zip(cells))
                (choice.At, choice.Size) = cell;
        });
    }
}
