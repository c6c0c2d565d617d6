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
    /// <summary>From the title of the marbles up to that of the tracks.</summary>
    const float Beside = 1030 - 44;

    static bool isComingBack;

    /// <summary>The part of the game from which the track editor was opened, where it isn't this one.</summary>
    static Annex? opener;

    public static Annex Annex { get; } = new("EditorClick", "Create", "icon_edit", Build) { Sells = () => MarbleEditor.numberMarble == 0 };

    /// <summary>Leaves an editor, or a test, for the page that led there.</summary>
    public static void ComeBack()
    {
        isComingBack = true;
        Scenes.LoadFirst();
    }

    static Control Build(MainMenu menu)
    {
        ObstacleCatalogue.Prepare();
        var shelves = new Group("EditorSelectionUI")
        {
            Children =
            {
                Kit.Header("Create", "BackEditor", menu.HomeClick),
                Title("Your tracks", 1030, Playlist.Customs, slot => Playlist.IsSaved(slot) || OwnTracks.HasUnfinished(slot)),
                Rack.Of([.. Playlist.Customs.Slots.Select(slot => Track(slot, menu.Removal))], 2.6f,
                    scene => Area.Between(973, Spread.On(scene)?.Bottom ?? 112)),
                new Group
                {
                    Children =
                    {
                        Title("Your marbles", 44, Looks.Customs, Looks.IsMade),
                        new MarbleSlot.Spare { At = new(420, 40) }.Follows(it => it.Shown = MarbleSlot.Spare.IsOffered),
                        // Above the switches.
                        Rack.Of([.. Looks.Customs.Slots.Select(slot => new MarbleSlot(slot, menu.Removal))], 1,
                            scene => Spread.On(scene) is { } open ? Area.Between(973 - Beside, open.Bottom + 370 - Beside) : Area.Between(-32, -832)),
                    },
                }.WhenOpen(_ => new(Spread.Pitch, Beside)),
                Switches(),
            },
        };
        return new Group("EditorUI")
        {
            Parts = { new Return(menu) },
            Children = { shelves.Follows(it => it.Shown = MarbleEditor.numberMarble == 0), new MarbleEditor().Build() },
        };
    }

    static Label Title(string text, float height) => new("", text) { At = new(-656, height), Align = Align.Left, Height = Look.Heading, OnGround = true };

    /// <summary>With how many of the slots are taken.</summary>
    static Label Title(string text, float height, Customs customs, Func<int, bool> isTaken) =>
        Title(text, height).Follows(it => it.Text = $"{text}  {customs.Slots.Count(isTaken)} / {customs.Count}");

    static Group Switches()
    {
        Panel[] switches =
        [
            Kit.OnOff("Trail", "TrailToggleClick", Player.isTrail),
            Kit.OnOff("Eyes", "EyesToggleClick", Player.isEyes),
            Kit.OnOff("Countdown", "CountdownToggleClick", Player.isCountdown),
        ];
        Columns.Beside(0, switches, 216, 20);
        var group = new Group { At = new(0, -1110), Children = { Title("In every race", 174) } };
        group.Children.AddRange(switches);
        return group.WhenOpen(open => new(Spread.Pitch, open.Bottom + 108));
    }

    /// <summary>Goes on with a track. A finished one isn't opened again.</summary>
    public static void Open(int slot, Annex? from = null)
    {
        if (Playlist.IsSaved(slot))
            return;
        (LevelBuilder.numberTrack, opener) = (slot, from);
        Scenes.Load("LevelBuilder");
    }

    static TrackSlot Track(int slot, Removal removal)
    {
        // A finished one isn't opened again. Whoever presses it wants to race on it.
        var track = new TrackSlot($"CustomTrackClick{slot}", slot, "To race on it, choose it under Play, Tracks", () => Open(slot));
        track.Children.Add(Bin(track, -1, slot, removal));
        return track;
    }

    /// <summary>Throws a track away, once the player has said so. It lies in the upper corner, or with -1 in the lower one.</summary>
    internal static Button Bin(TrackSlot track, int side, int slot, Removal removal) =>
        new Button($"CustomTrackRemove{slot}", icon: "icon_trash") { Size = new(Look.Touch), Corner = Look.Touch / 2, Pressed = { () => Ask(slot, removal) } }
            .Follows(it => (it.Shown, it.At) = (track.Cost is null, (track.Size / 2 - new Vector2(70)) * new Vector2(1, side)));

    static void Ask(int slot, Removal removal)
    {
        var isSaved = Playlist.IsSaved(slot);
        var sketch = new TrackSketch(Playlist.Customs.NumberOf(slot), () => isSaved ? OwnTracks.Load(slot) : OwnTracks.Unfinished(slot));
        removal.Ask("Throw this track away?", LevelsOf(slot).Count > 0 ? "In your levels, the first track takes its place." : "",
            (painter, at, high) => sketch.Draw(painter, at, new(0.36f * high, high)), () => RemoveTrack(slot));
    }

    /// <summary>Whoever comes from an editor goes on here.</summary>
    sealed class Return(MainMenu menu) : Component
    {
        public override void Started()
        {
            if (isComingBack)
                menu.Enter(opener ?? Annex);
            (isComingBack, opener) = (false, null);
        }
    }

    /// <summary>Where levels are made of a track. A room's levels hold none of the player's own.</summary>
    static List<(Playlist Playlist, int Level, int Segment)> LevelsOf(int slot) =>
    [
        .. from playlist in Mode.All.Select(mode => mode.Playlist).OfType<Playlist>()
           from use in playlist.UsesOf(Playlist.Customs.NumberOf(slot))
           select (playlist, use.Level, use.Segment),
    ];

    /// <summary>Where levels were made of it, the first track takes its place.</summary>
    static void RemoveTrack(int slot)
    {
        var (levels, before) = (LevelsOf(slot), Playlist.UseOf(slot));
        void Set(int track, TrackUse use)
        {
            foreach (var (playlist, level, segment) in levels)
                playlist[level, segment] = track;
            Playlist.SetUse(slot, use);
        }

        Set(1, TrackUse.None);
        // Whatever ends the game now, no track is left without its files.
        Settings.Save();
        try
        {
            OwnTracks.Remove(slot);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Set(Playlist.Customs.NumberOf(slot), before);
            Log.Write(fault.Message);
            Notice.Show("This track can't be thrown away. Is the game's folder locked?");
        }
    }
}
