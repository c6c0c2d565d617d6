using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The levels of a mode, and the pieces of track that each is made of.</summary>
static class TracksPage
{
    /// <summary>Below the amount.</summary>
    const float Top = 795;

    /// <summary>Between two tracks.</summary>
    const float Gap = 24;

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
        page.Children.AddRange(Enumerable.Range((number - 1) * SegmentPicker.LevelsOnPage + 1, SegmentPicker.LevelsOnPage).Select(level => Card(picker, level)));
        return page;
    }

    /// <summary>The levels stand side by side, as a race runs through them. All tracks that are seen are equally large, and so is the free place.</summary>
    static Panel Card(SegmentPicker picker, int level)
    {
        const float number = 110, edge = 24;
        var title = new Label { Height = Look.Heading, Colour = Look.SoftText };
        TrackButton[] icons = [.. Enumerable.Range(1, Playlist.Segments).Select(segment => Icon(picker, level, segment))];
        var card = new Panel($"Level{level}Icons") { Children = { title } };
        card.Children.AddRange(icons);
        return card.Follows(it =>
        {
            it.Shown = level <= picker.Playlist.Amount;
            // Pages are turned below the cards.
            var bottom = picker.LastLevelPage > 1 ? -1010 : -1220;
            var levels = Math.Min(SegmentPicker.LevelsOnPage, picker.Playlist.Amount);
            var pitch = (Pieces.Width + Look.Gap) / levels;
            // The tracks, and the next free place.
            var seen = Math.Min(picker.Playlist.Length(level) + 1, Playlist.Segments);
            var (columns, size) = Cells(seen, new(pitch - Look.Gap - 2 * edge, Top - bottom - number - edge));
            var rows = (seen + columns - 1) / columns;
            it.Size = new(pitch - Look.Gap, number + rows * (size.Y + Gap) - Gap + edge);
            it.At = new(((level - 1) % SegmentPicker.LevelsOnPage - (levels - 1) / 2f) * pitch, Top - it.Size.Y / 2);
            (title.At, title.Text) = (new(0, (it.Size.Y - number) / 2), levels > 3 ? $"{level}" : $"Level {level}");
            foreach (var (place, icon) in icons.Index())
                if (icon.Shown = place < seen)
                {
                    var at = new Vector2(place % columns - (columns - 1) / 2f, -place / columns) * (size + new Vector2(Gap));
                    (icon.At, icon.Size) = (at + new Vector2(0, it.Size.Y / 2 - number - size.Y / 2), size);
                }
        });
    }

    /// <summary>As large as so many fit. Where that makes them larger, only their upper part is seen.</summary>
    static (int Columns, Vector2 Size) Cells(int count, Vector2 room)
    {
        const float least = 0.6f;
        return Enumerable.Range(1, count).Select(columns =>
        {
            var cell = (room + new Vector2(Gap)) / new Vector2(columns, (count + columns - 1) / columns) - new Vector2(Gap);
            return (columns, new Vector2(Math.Min(cell.X, cell.Y * TrackButton.Slim / least), Math.Min(cell.Y, cell.X / TrackButton.Slim)));
        }).MaxBy(fit => fit.Item2.X * fit.Item2.Y);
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
