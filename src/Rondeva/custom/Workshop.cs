using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;
using Rondeva.Tracks;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Custom;

/// <summary>The player's own tracks and marbles, and the switches that hold for every race.</summary>
public static class Workshop
{
    static bool isComingBack;

    public static Annex Annex { get; } = new("EditorClick", "Create", "icon_edit", Build);

    static Control Build(MainMenu menu)
    {
        var removal = new Removal();
        var page = new Group("EditorUI")
        {
            Parts = { new Return(menu) },
            Children =
            {
                Pieces.Header("Create", "BackEditor", menu.HomeClick),
                Switches(),
                new Label("", "Your tracks") { At = new(-656, 750), Align = Align.Left, Height = Look.Heading, OnGround = true },
            },
        };
        for (var slot = 1; slot <= Playlist.Customs; slot++)
            page.Children.Add(Track(slot, removal));
        page.Children.Add(removal.Card);
        return page;
    }

    static Group Switches()
    {
        var group = new Group { At = new(0, 960) };
        (string Name, string Text, Option Option)[] switches = [("Trail", "Trails", Player.isTrail), ("Eyes", "Eyes", Player.isEyes), ("Countdown", "Countdown", Player.isCountdown)];
        for (var place = 0; place < switches.Length; place++)
        {
            var (name, text, option) = switches[place];
            group.Children.Add(new Panel(name)
            {
                At = new((place - 1) * 444, 0), Size = new(424, 210),
                Children =
                {
                    new Label(name + "Text", text) { At = new(0, 52), Height = Look.Small },
                    new Switch(name + "ToggleClick") { At = new(0, -36), Pressed = { option.Flip } }.Follows(it => it.IsOn = option == 2),
                },
            });
        }
        return group;
    }

    static TrackSlot Track(int slot, Removal removal)
    {
        void Open()
        {
            // A finished track isn't opened again.
            if (Playlist.IsSaved(slot))
                return;
            (LevelBuilder.numberTrack, isComingBack) = (slot, true);
            Scenes.Load("LevelBuilder");
        }
        return new TrackSlot(slot, Open)
        {
            At = new((slot - 1) % 6 * 222 - 555, 400 - (slot - 1) / 6 * 660), Size = new(200, 600),
            Children =
            {
                new Button($"CustomTrackRemove{slot}", icon: "icon_trash") { At = new(0, -240), Size = new(Look.Touch), Colour = Look.Danger, Pressed = { () => removal.Ask(slot) } }
                    .Follows(it => it.Shown = Playlist.IsSaved(slot) || OwnTracks.HasUnfinished(slot)),
            },
        };
    }

    /// <summary>Whoever comes from an editor goes on here.</summary>
    sealed class Return(MainMenu menu) : Component
    {
        public override void Started()
        {
            if (isComingBack)
                menu.Enter(Annex);
            isComingBack = false;
        }
    }

    /// <summary>Asks before a track is thrown away.</summary>
    sealed class Removal
    {
        int slot;

        public Removal()
        {
            var card = new Panel("RemoveCard") { Size = new(1100, 0), Corner = 72 };
            Control[] rows =
            [
                new Label("", "Throw this track away?") { Height = Look.Heading, Size = new(900, 110), Width = 960 },
                new Button("CustomTrackRemoveClick", "Throw away", "icon_trash") { Size = new(900, 150), Colour = Look.Danger, Pressed = { Remove } },
                new Button("KeepTrack", "Keep it", "icon_back") { IsWayOut = true, Size = new(900, 150), Pressed = { () => slot = 0 } },
            ];
            card.Children.AddRange(rows);
            card.Stack(rows);
            Card = new Group("RemoveTrackUI") { Children = { new Shade(), card } }.Follows(it => it.Shown = slot > 0);
        }

        public Group Card { get; }

        public void Ask(int of) => slot = of;

        /// <summary>Where levels were made of it, the first track takes its place.</summary>
        void Remove()
        {
            OwnTracks.Forget(slot);
            if (Playlist.IsSaved(slot))
            {
                OwnTracks.Remove(slot);
                foreach (var playlist in Mode.All.Append(Mode.Online).Select(mode => mode.Playlist).OfType<Playlist>())
                    playlist.Replace(Playlist.FirstCustom + slot - 1, 1);
                Settings.Set($"isMyTrack{slot}", 0);
                Settings.Set("mytrackamount", Settings.GetInt("mytrackamount") - 1);
            }
            slot = 0;
        }
    }
}

/// <summary>A place for a track: a plus, the track, or what there is of it so far.</summary>
sealed class TrackSlot(int slot, Action pressed) : Tile($"CustomTrackClick{slot}", pressed)
{
    Sketch? sketch;
    bool wasThere;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (isSaved, isBegun) = (Playlist.IsSaved(slot), OwnTracks.HasUnfinished(slot));
        if (sketch is null || wasThere != (isSaved || isBegun))
            (sketch, wasThere) = (new(isSaved ? OwnTracks.Load(slot) : OwnTracks.Unfinished(slot)), isSaved || isBegun);
        painter.Round(Position, Size + new Vector2(10), 34, isSaved ? Look.Emerald : isBegun ? Look.Gold : Look.PanelEdge.Lighter(0.3f * Glow));
        painter.Round(Position, Size, 30, Look.Field.Lighter(isSaved ? 0 : 0.12f * Glow));
        if (!wasThere)
            painter.Draw("track_plus", Position, new(112 + 12 * Glow));
        sketch.Draw(painter, Position, Size.Y / 18, TrackColours.Rails(Playlist.FirstCustom + slot - 1, Theme.Current), Sketch.TrackMiddle);
        if (isBegun && !isSaved)
            painter.Draw("icon_edit", Position, new(100 + 12 * Glow), 0, Look.Gold);
    }
}
