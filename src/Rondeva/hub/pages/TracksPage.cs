using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The levels of a mode, and the pieces of track that each is made of.</summary>
static class TracksPage
{
    // Between the amount above and the pages below.
    const float Top = 795;
    const float Bottom = -930;
    const float Highest = 1240;

    public static Group Build(MainMenu menu)
    {
        var picker = menu.Segments;
        var list = new Group("LongTracksUI");
        for (var page = 1; page <= Playlist.Levels / SegmentPicker.LevelsOnPage; page++)
            list.Children.Add(Page(picker, page));
        return new("TracksUI")
        {
            Children =
            {
                Pieces.Header("Tracks", "PlayClick", menu.PlayClick),
                Pieces.Amount("Levels", "LevelsInputField", "LEVELS", () => picker.Playlist.Amount).Follows(it => it.At = new(0, 900)),
                list,
                Pieces.Turner("LevelsGoPreviousClick", "PageLevelsNextButton", () => picker.LevelPage, () => picker.LastLevelPage, page => picker.LevelPage = page),
            },
        };
    }

    static Group Page(SegmentPicker picker, int number)
    {
        var page = new Group($"PageLevels{number}UI").Follows(it => it.Shown = picker.LevelPage == number);
        page.Children.AddRange(Enumerable.Range((number - 1) * SegmentPicker.LevelsOnPage + 1, SegmentPicker.LevelsOnPage).Select(level => Row(picker, level)));
        return page;
    }

    /// <summary>The fewer there are, the larger they are.</summary>
    static Panel Row(SegmentPicker picker, int level)
    {
        var row = new Panel($"Level{level}Icons") { Children = { new Label("", $"{level}") { At = new(-580, 0), Height = Look.Title, Colour = Look.SoftText } } };
        row.Children.AddRange(Enumerable.Range(1, Playlist.Segments).Select(segment => Icon(picker, row, level, segment)));
        return row.Follows(it =>
        {
            var (place, rows) = ((level - 1) % SegmentPicker.LevelsOnPage, Math.Min(SegmentPicker.LevelsOnPage, picker.Playlist.Amount));
            var pitch = Math.Min(Highest, (Top - Bottom) / rows);
            it.Shown = level <= picker.Playlist.Amount;
            (it.At, it.Size) = (new(0, (Top + Bottom) / 2 + ((rows - 1) / 2f - place) * pitch), new(Pieces.Width, pitch - 25));
        });
    }

    static TrackButton Icon(SegmentPicker picker, Panel row, int level, int segment)
    {
        const float left = -504, right = 636, gap = 28;
        int Length() => picker.Playlist.Length(level);
        var icon = new TrackButton("ClickLevel", () => picker.ClickLevel(level, segment));
        icon.Children.Add(new Button("LevelRemove", icon: "icon_close") { Size = new(112, 112), Colour = Look.Danger, Corner = 56, Pressed = { () => picker.LevelRemove(level, segment) } }
            .Follows(it => (it.Shown, it.At) = (segment > 1 && segment == Length(), icon.Size / 2 - new Vector2(38, 42))));
        return icon.Follows(it =>
        {
            // The next free place invites another piece.
            var places = Math.Min(Playlist.Segments, Length() + 1);
            var high = row.Size.Y - 40;
            var wide = Math.Min(Math.Max(high * TrackButton.Slim, 200), (right - left) / places - gap);
            it.Size = new(wide, Math.Min(high, wide / TrackButton.Slim));
            // A single level stands in the middle.
            var first = picker.Playlist.Amount > 1 ? left : (left + right - places * (wide + gap)) / 2;
            it.At = new(first + (wide + gap) * (segment - 0.5f), 0);
            it.Shown = segment <= places;
            it.Track = picker.Playlist[level, segment];
        });
    }
}
