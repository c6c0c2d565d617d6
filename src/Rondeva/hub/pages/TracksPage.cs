using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The levels of a mode, and the pieces of track that each is made of.</summary>
static class TracksPage
{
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

    static Panel Row(SegmentPicker picker, int level)
    {
        var row = new Panel($"Level{level}Icons")
        {
            At = new(0, 620 - (level - 1) % SegmentPicker.LevelsOnPage * 345), Size = new(Pieces.Width, 320),
            Children = { new Label("", $"{level}") { At = new(-580, 0), Height = Look.Title, Colour = Look.SoftText } },
        };
        row.Children.AddRange(Enumerable.Range(1, Playlist.Segments).Select(segment => Icon(picker, level, segment)));
        return row.Follows(it => it.Shown = level <= picker.Playlist.Amount);
    }

    static TrackButton Icon(SegmentPicker picker, int level, int segment)
    {
        int Length() => picker.Playlist.Length(level);
        return new TrackButton("ClickLevel", () => picker.ClickLevel(level, segment))
        {
            At = new(-390 + (segment - 1) * 230, 0), Size = new(200, 280),
            Children =
            {
                new Button("LevelRemove", icon: "icon_close") { At = new(62, 98), Size = new(112, 112), Colour = Look.Danger, Corner = 56, Pressed = { () => picker.LevelRemove(level, segment) } }
                    .Follows(it => it.Shown = segment > 1 && segment == Length()),
            },
        }.Follows(it =>
        {
            // The next free place invites another piece.
            it.Shown = segment <= Length() + 1;
            it.Track = picker.Playlist[level, segment];
        });
    }
}
