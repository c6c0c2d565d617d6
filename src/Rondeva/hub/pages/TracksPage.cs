using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The levels of a mode, and the pieces of track that each is made of.</summary>
static class TracksPage
{
    /// <summary>Below the amount.</summary>
    const float Top = 795;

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

    /// <summary>The levels stand side by side, as a race runs through them.</summary>
    static Panel Card(SegmentPicker picker, int level)
    {
        const float number = 110, edge = 24;
        var title = new Label("", $"{level}") { Height = Look.Title, Colour = Look.SoftText };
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
            it.Size = new(pitch - Look.Gap, Top - bottom);
            it.At = new(((level - 1) % SegmentPicker.LevelsOnPage - (levels - 1) / 2f) * pitch, (Top + bottom) / 2);
            title.At = new(0, (it.Size.Y - number) / 2);
            var places = Places(Math.Min(Playlist.Segments, picker.Playlist.Length(level) + 1), it.Size - new Vector2(edge, number + edge)).ToArray();
            foreach (var (place, icon) in icons.Index())
                if (icon.Shown = place < places.Length)
                    (icon.At, icon.Size) = (places[place].At - new Vector2(0, (number - edge) / 2), places[place].Size);
        });
    }

    /// <summary>As many tracks side by side as let them be largest.</summary>
    static IEnumerable<(Vector2 At, Vector2 Size)> Places(int count, Vector2 room)
    {
        const float gap = 24, widest = 0.75f;
        int Rows(int columns) => (count + columns - 1) / columns;
        Vector2 Fit(int columns)
        {
            var cell = room / new Vector2(columns, Rows(columns)) - new Vector2(gap);
            var high = Math.Min(cell.Y, cell.X / TrackButton.Slim);
            return new(Math.Min(cell.X, high * widest), high);
        }

        var columns = Enumerable.Range(1, count).MaxBy(columns => Fit(columns).X * Fit(columns).Y);
        var size = Fit(columns);
        return Enumerable.Range(0, count).Select(place =>
        {
            var inRow = Math.Min(columns, count - place / columns * columns);
            var at = new Vector2(place % columns - (inRow - 1) / 2f, -0.5f - place / columns) * (size + new Vector2(gap));
            return (at + new Vector2(0, room.Y / 2), size);
        });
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
