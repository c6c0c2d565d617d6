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
    const float Highest = 1560;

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

    /// <summary>One or two levels lie in rows. More of them stand side by side, as a race runs through them: so their tracks stay large enough to be known.</summary>
    static Panel Row(SegmentPicker picker, int level)
    {
        var row = new Panel($"Level{level}Icons") { Children = { new Label("", $"{level}") { Height = Look.Title, Colour = Look.SoftText } } };
        row.Children.AddRange(Enumerable.Range(1, Playlist.Segments).Select(segment => Icon(picker, level, segment)));
        return row.Follows(it =>
        {
            it.Shown = level <= picker.Playlist.Amount;
            Arrange(it, (level - 1) % SegmentPicker.LevelsOnPage, Math.Min(SegmentPicker.LevelsOnPage, picker.Playlist.Amount), picker.Playlist.Length(level));
        });
    }

    static void Arrange(Panel panel, int place, int levels, int tracks)
    {
        const float gap = 24, number = 130, plus = 110;
        var stands = levels > 2;
        Vector2 Turned(float along, float across) => stands ? new(across, along) : new(along, across);

        var pitch = stands ? Math.Min(Pieces.Width / levels, 400) : Math.Min(Highest, (Top - Bottom) / levels);
        var across = pitch - 64;
        var room = (stands ? Top - Bottom : Pieces.Width) - number - (tracks < Playlist.Segments ? plus + gap : 0);
        var shape = stands ? 1 / TrackButton.Slim : TrackButton.Slim;
        var along = Math.Min(across * shape, room / Math.Max(1, tracks) - gap);
        if (!stands)
            across = Math.Min(across, along / shape);
        var length = number + tracks * (along + gap) + (tracks < Playlist.Segments ? plus + gap : 0);
        panel.Size = Turned(length, across + 2 * gap);
        var aside = (place - (levels - 1) / 2f) * pitch;
        panel.At = stands ? new(aside, Top - length / 2) : new(0, (Top + Bottom) / 2 - aside);

        // From the number on, to the right or down.
        var way = stands ? -1 : 1;
        panel.Children[0].At = Turned(way * (number - length) / 2, 0);
        for (var segment = 1; segment < panel.Children.Count; segment++)
        {
            var icon = (TrackButton)panel.Children[segment];
            var isPlus = segment == tracks + 1;
            icon.Shown = segment <= tracks + 1;
            icon.Size = Turned(isPlus ? plus : along, across);
            icon.At = Turned(way * (number + (segment - 1) * (along + gap) + (isPlus ? plus : along) / 2 - length / 2), 0);
        }
    }

    /// <summary>The next free place invites another piece.</summary>
    static TrackButton Icon(SegmentPicker picker, int level, int segment)
    {
        var icon = new TrackButton("ClickLevel", () => picker.ClickLevel(level, segment));
        icon.Children.Add(new Button("LevelRemove", icon: "icon_close") { Size = new(112, 112), Colour = Look.Danger, Corner = 56, Pressed = { () => picker.LevelRemove(level, segment) } }
            .Follows(it => (it.Shown, it.At) = (segment > 1 && segment == picker.Playlist.Length(level), icon.Size / 2 - new Vector2(38, 42))));
        return icon.Follows(it => it.Track = picker.Playlist[level, segment]);
    }
}
