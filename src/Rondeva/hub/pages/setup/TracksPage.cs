using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The levels of a mode, and the pieces of track that each is made of.</summary>
static class TracksPage
{
    /// <summary>Height of the amount on two open pages, where its title stands beside it.</summary>
    const float Counter = 128;

    /// <summary>Between two tracks.</summary>
    const float Gap = 24;

    public static Group Build(MainMenu menu)
    {
        var picker = menu.Segments;
        var list = new Group("LongTracksUI");
        for (var page = 1; page <= Playlist.Levels / SegmentPicker.LevelsOnPage; page++)
            list.Children.Add(Page(picker, page));
        return new Group("TracksUI")
        {
            Children =
            {
                Kit.Header("Tracks", "PlayClick", menu.PlayClick),
                Kit.Amount("Levels", "LevelsInputField", "LEVELS", () => picker.Playlist.Amount).Follows(it =>
                {
                    var title = it.Children.OfType<Label>().First();
                    (it.At, title.At) = Spread.On(it.Scene!) is { } open ? (new Vector2(open.At.X, open.Bottom + Counter / 2), new Vector2(-390, 0)) : (new(0, 900), new(0, 134));
                }),
                list,
                More(picker),
                Kit.Turner("LevelsGoPreviousClick", "PageLevelsNextButton", () => picker.LevelPage, () => picker.LastLevelPage,
                    page => picker.LevelPage = page),
            },
        };
    }

    /// <summary>In a broad window an only level leaves room for another one.</summary>
    static LevelOffer More(SegmentPicker picker) => new LevelOffer("AddLevel", () => picker.Playlist.Amount.Turn(1)).Follows(it =>
    {
        it.Shown = it.Scene!.IsBroad && picker.Playlist.Amount == 1;
        if (it.Shown)
            (it.At, it.Size) = Place(it.Scene!, picker, 2);
    });

    /// <summary>The levels of a page share it, up to three beside each other, in the order of the race. In a broad window there is room for all.</summary>
    static Area Place(Scene scene, SegmentPicker picker, int level)
    {
        int amount = picker.Playlist.Amount;
        // Pages are turned below the cards.
        var room = Spread.On(scene)?.Above(Counter) ?? Spread.Across(scene, 795, picker.LastLevelPage > 1 ? -1010 : -1220);
        if (scene.IsBroad)
            return room.Cells(Math.Max(2, amount), amount > 5 ? (amount + 1) / 2 : Math.Max(2, amount)).ElementAt(level - 1);
        var (page, i) = Math.DivRem(level - 1, SegmentPicker.LevelsOnPage);
        var levels = Math.Min(SegmentPicker.LevelsOnPage, amount - page * SegmentPicker.LevelsOnPage);
        return room.Cells(levels, levels > 3 ? (levels + 1) / 2 : levels).ElementAt(i);
    }

    static Group Page(SegmentPicker picker, int number)
    {
        var page = new Group($"PageLevels{number}UI").Follows(it => it.Shown = it.Scene!.IsBroad || picker.LevelPage == number);
        page.Children.AddRange(Enumerable.Range((number - 1) * SegmentPicker.LevelsOnPage + 1, SegmentPicker.LevelsOnPage)
            .Select(level => Card(picker, level)));
        return page;
    }

    static Panel Card(SegmentPicker picker, int level)
    {
        const float number = 110, edge = 24;
        var title = new Label { Height = Look.Heading, Colour = Look.SoftText };
        TrackButton[] icons = [.. Enumerable.Range(1, Playlist.Segments).Select(segment => Icon(picker, level, segment))];
        var card = new Panel($"Level{level}Icons") { Children = { title } };
        card.Children.AddRange(icons);
        return card.Follows(it =>
        {
            if (!(it.Shown = level <= picker.Playlist.Amount))
                return;
            (it.At, it.Size) = Place(it.Scene!, picker, level);
            (title.At, title.Text) = (new(0, (it.Size.Y - number) / 2), $"Level {level}");
            var cells = Cells(picker.Playlist.Length(level), it.Size - new Vector2(2 * edge, number + edge)).ToArray();
            foreach (var (index, icon) in icons.Index())
                if (icon.Shown = index < cells.Length)
                    (icon.At, icon.Size) = (cells[index].At + new Vector2(0, (edge - number) / 2), cells[index].Size);
        });
    }

    /// <summary>All tracks are equally large. The next free place fills their last row, or what they leave beneath them.</summary>
    static IEnumerable<Area> Cells(int tracks, Vector2 room)
    {
        const float low = 130;
        if (tracks == 0)
            return [new(default, room)];
        var isFull = tracks == Playlist.Segments;
        var (columns, size) = Enumerable.Range(1, Math.Min(tracks + 1, Playlist.Segments)).Select(columns => (columns, Cell(columns)))
            .MaxBy(fit => fit.Item2.X * fit.Item2.Y);
        var pitch = size + new Vector2(Gap);
        var (last, free) = (Rows(columns) - 1, Rows(columns) * columns - tracks);
        var cells = Enumerable.Range(0, tracks).Select(i => new Area(At(i / columns, i % columns, isFull && i / columns == last ? columns - free : columns), size));
        if (isFull)
            return cells;
        var beneath = Math.Max(low, room.Y - (last + 1) * pitch.Y);
        return cells.Append(free > 0
            ? new(At(last, columns - (free + 1) / 2f, columns), new(free * pitch.X - Gap, size.Y))
            : new(new(0, (beneath - room.Y) / 2), new(room.X, beneath)));

        int Rows(int columns) => (tracks + columns - 1) / columns;

        Vector2 At(int row, float column, int inRow) => new((column - (inRow - 1) / 2f) * pitch.X, (room.Y - size.Y) / 2 - row * pitch.Y);

        // Where that makes them larger, only their upper part is seen. Beyond a width their pictures would blur.
        Vector2 Cell(int columns)
        {
            const float least = 0.5f, sharp = 620;
            var height = room.Y - (isFull || tracks % columns > 0 ? 0 : low + Gap);
            var cell = (new Vector2(room.X, height) + new Vector2(Gap)) / new Vector2(columns, Rows(columns)) - new Vector2(Gap);
            return new(Math.Min(Math.Min(cell.X, sharp), cell.Y * TrackButton.Slim / least), Math.Min(cell.Y, cell.X / TrackButton.Slim));
        }
    }

    /// <summary>The next free place invites another piece.</summary>
    static TrackButton Icon(SegmentPicker picker, int level, int segment)
    {
        var icon = new TrackButton("ClickLevel", () => picker.ClickLevel(level, segment));
        icon.Children.Add(new Button("LevelRemove", icon: "icon_close")
        {
            Size = new(112, 112), Colour = Look.Danger, Corner = 56, Pressed = { () => picker.LevelRemove(level, segment) },
        }.Follows(it => (it.Shown, it.At) = (segment > 1 && segment == picker.Playlist.Length(level), icon.Size / 2 - new Vector2(38, 42))));
        icon.Children.Add(new Image("", "ui_circle") { Tint = Look.Button, Children = { new Image("", "icon_edit") } }.Follows(it =>
        {
            it.Shown = icon.Track != 0;
            it.Size = new(Math.Min(112, 0.4f * icon.Size.X));
            it.At = (icon.Size / 2 - it.Size * 0.6f) * new Vector2(1, -1);
            ((Control)it.Children[0]).Size = 0.6f * it.Size;
        }));
        return icon.Follows(it => it.Track = picker.Playlist[level, segment]);
    }
}
