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

    /// <summary>The levels stand side by side, as a race runs through them. All tracks that are seen are whole, and equally large.</summary>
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
            it.Size = new(pitch - Look.Gap, Top - bottom);
            it.At = new(((level - 1) % SegmentPicker.LevelsOnPage - (levels - 1) / 2f) * pitch, (Top + bottom) / 2);
            (title.At, title.Text) = (new(0, (it.Size.Y - number) / 2), levels > 3 ? $"{level}" : $"Level {level}");
            var room = it.Size - new Vector2(2 * edge, number + edge);
            var most = Math.Max(1, Enumerable.Range((picker.LevelPage - 1) * SegmentPicker.LevelsOnPage + 1, levels).Max(picker.Playlist.Length));
            var places = Places(picker.Playlist.Length(level), most, room).ToArray();
            foreach (var (place, icon) in icons.Index())
                if (icon.Shown = place < places.Length)
                    (icon.At, icon.Size) = (places[place].At - new Vector2(0, (number - edge) / 2), places[place].Size);
        });
    }

    /// <summary>Of the tracks, and of the free place, which takes all that they leave: beneath them, or else beside.</summary>
    /// <param name="count">So many tracks has the level.</param>
    /// <param name="most">So many has the longest one.</param>
    /// <param name="room">For all of it.</param>
    static IEnumerable<(Vector2 At, Vector2 Size)> Places(int count, int most, Vector2 room)
    {
        const float gap = 24, least = 160;
        int Rows(int columns) => (most + columns - 1) / columns;
        Vector2 Fit(int columns, float beside, float beneath)
        {
            var cell = (room + new Vector2(gap - beside, gap - beneath)) / new Vector2(columns, Rows(columns)) - new Vector2(gap);
            return Math.Min(cell.Y, cell.X / TrackButton.Slim) * new Vector2(TrackButton.Slim, 1);
        }

        // A row that isn't full has room for it.
        var free = most < Playlist.Segments ? least + gap : 0;
        var (columns, size) = Enumerable.Range(1, most)
            .SelectMany(columns => most % columns > 0 ? new[] { (columns, Fit(columns, 0, 0)) } : [(columns, Fit(columns, free, 0)), (columns, Fit(columns, 0, free))])
            .MaxBy(fit => fit.Item2.Y);
        var pitch = size + new Vector2(gap);
        var (wide, high) = (Math.Min(count, columns) * pitch.X, (count + columns - 1) / columns * pitch.Y);
        var isBeside = room.Y - high < least;
        var left = count == Playlist.Segments || !isBeside ? -(wide - gap) / 2 : -room.X / 2;
        for (var place = 0; place < count; place++)
            yield return (new(left + size.X / 2 + place % columns * pitch.X, (room.Y - size.Y) / 2 - place / columns * pitch.Y), size);
        if (count == Playlist.Segments)
            yield break;
        var inLast = count > columns ? count % columns : 0;
        var rest = !isBeside ? new Vector2(room.X, room.Y - high) : inLast > 0 ? new(room.X - inLast * pitch.X, room.Y - high + pitch.Y) : new(room.X - wide, room.Y);
        yield return ((room - rest) / 2 * new Vector2(1, -1), rest);
    }

    /// <summary>The next free place invites another piece.</summary>
    static TrackButton Icon(SegmentPicker picker, int level, int segment)
    {
        var icon = new TrackButton("ClickLevel", () => picker.ClickLevel(level, segment)) { Offered = level * Playlist.Segments + segment };
        icon.Children.Add(new Button("LevelRemove", icon: "icon_close") { Size = new(112, 112), Colour = Look.Danger, Corner = 56, Pressed = { () => picker.LevelRemove(level, segment) } }
            .Follows(it => (it.Shown, it.At) = (segment > 1 && segment == picker.Playlist.Length(level), icon.Size / 2 - new Vector2(38, 42))));
        return icon.Follows(it => it.Track = picker.Playlist[level, segment]);
    }
}
