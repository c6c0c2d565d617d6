using System.Numerics;
using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The tracks that races are drawn from: first those of the levels, then the player's own.</summary>
static class PicksPage
{
    /// <summary>Height of the buttons below the tracks.</summary>
    const float Foot = 140;

    /// <summary>The player's own tracks follow all others.</summary>
    static readonly int Own = TrackPool.Count + 1;

    /// <summary>Whoever comes back from the editor finds it again. Otherwise the levels' tracks come first: who is sent here without any must see what to pick.</summary>
    static int seen = 1;

    public static Group Build(ClassicMenu menu)
    {
        int PageOf(int track) => TrackWall.PageOf(track, menu.Scene);
        bool IsOpen(int track) => PageOf(track) == PageOf(seen);
        var page = new Group("ClassicPicks")
        {
            Children =
            {
                Kit.Header("Tracks", "ClassicTracksBack", () =>
                {
                    seen = 1;
                    menu.Back();
                }),
                new Label("PicksText") { At = new(0, 1030), Width = Kit.Width, OnGround = true }.WhenOpen(open => new(open.At.X, 1030))
                    .Follows(it => it.Text = TrackPool.Picked.Count() switch
                    {
                        0 => "Pick at least one track to race on.",
                        1 => "All races run on one track.",
                        var count => $"Races are drawn from {count} tracks.",
                    }),
                new Group
                {
                    At = new(0, -1120),
                    Children =
                    {
                        new Button("TrackPickAll", "All") { At = new(-491, 0), Size = new(330, 140), Pressed = { () => TrackPool.SetAll(true) } },
                        new Button("TrackPickNone", "None") { At = new(491, 0), Size = new(330, 140), Pressed = { () => TrackPool.SetAll(false) } },
                    },
                }.AtFoot(Foot).Follows(it => it.Shown = !IsOpen(Own)),
                Kit.Turner("PicksPrevious", "PicksNext", () => PageOf(seen), () => PageOf(Own), turned => seen = TrackWall.FirstOn(turned, menu.Scene)).AtFoot(Foot),
            },
        };
        page.Children.AddRange(TrackPool.Official.Select((track, i) => Tile(track, i + 1).Follows(it => it.Shown = IsOpen(i + 1))));
        page.Children.Add(new Group { Children = { Rack.Of([.. Playlist.Customs.Slots.Select(slot => OwnTile(slot, menu.Hub))], 2, scene => Room(scene) ?? Spread.Across(scene, 960, -990)) } }
            .Follows(it => it.Shown = IsOpen(Own)));
        return page;
    }

    /// <summary>Between the text and the buttons of two open pages.</summary>
    static Area? Room(Scene scene) => Spread.On(scene)?.Below(70).Above(Foot);

    /// <summary>A finished track is in or out. The next free place leads to the editor.</summary>
    static TrackSlot OwnTile(int slot, MainMenu menu)
    {
        var track = Playlist.Customs.NumberOf(slot);
        var own = new TrackSlot($"Pick{track}", slot, "", () =>
        {
            if (Playlist.IsSaved(slot))
                TrackPool.Flip(track);
            else
                Workshop.Open(slot, ClassicPages.Annex);
        });
        own.Children.Add(new Panel
        {
            HasShadow = false, TakesPointer = false, Corner = 20, Colour = Look.Field.Fade(0.7f),
        }.Follows(it => (it.Shown, it.Size) = (Playlist.IsSaved(slot) && !TrackPool.Has(track), own.Size)));
        own.Children.Add(Workshop.Bin(own, 1, slot, menu.Removal));
        own.Children.Add(Check(track, () => own.Size));
        return own;
    }

    static TrackButton Tile(int track, int number)
    {
        var tile = new TrackButton($"Pick{track}", () => TrackPool.Flip(track)) { Track = track }.Follows(it =>
        {
            it.IsFaint = !TrackPool.Has(track);
            (it.At, it.Size) = TrackWall.Cell(number, it.Scene!, Room(it.Scene!) ?? Spread.Across(it.Scene!, 962, -972), 26);
        });
        tile.Children.Add(Check(track, () => tile.Size));
        return tile;
    }

    /// <summary>In the lower corner of a track that races are drawn from.</summary>
    static Image Check(int track, Func<Vector2> size) => new Image("", "ui_circle")
    {
        Size = new(72), Tint = Look.Emerald, Children = { new Image("", "icon_check") { Size = new(48) } },
    }.Follows(it => (it.Shown, it.At) = (TrackPool.Has(track), size() / 2 * new Vector2(1, -1) + new Vector2(-48, 48)));
}
