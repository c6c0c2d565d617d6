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

    public static Annex Annex { get; } = new("EditorClick", "Create", "icon_edit", Build) { Sells = () => true };

    /// <summary>Leaves an editor, or a test, for the page that led there.</summary>
    public static void ComeBack()
    {
        isComingBack = true;
        Scenes.LoadFirst();
    }

    static Control Build(MainMenu menu)
    {
        var removal = new Removal();
        var shelves = new Group("EditorSelectionUI")
        {
            Children =
            {
                Pieces.Header("Create", "BackEditor", menu.HomeClick),
                Switches(),
                Title("Your tracks", 770),
                Title("Your marbles", -330),
            },
        };
        for (var slot = 1; slot <= Playlist.Customs; slot++)
            shelves.Children.Add(Track(slot, removal));
        for (var slot = 1; slot <= Looks.Customs; slot++)
            shelves.Children.Add(new MarbleSlot(slot, removal) { At = new((slot - 1) % 8 * 168 - 588, -480 - (slot - 1) / 8 * 172), Size = new(156) });
        shelves.Children.Add(removal.Card);
        return new Group("EditorUI")
        {
            Parts = { new Return(menu) },
            Children = { shelves.Follows(it => it.Shown = MarbleEditor.numberMarble == 0), new MarbleEditor().Build() },
        };
    }

    static Label Title(string text, float height) => new("", text) { At = new(-656, height), Align = Align.Left, Height = Look.Heading, OnGround = true };

    static Group Switches()
    {
        var group = new Group { At = new(0, 925), Children = { new Label("", "In every race") { At = new(-656, 136), Align = Align.Left, Height = Look.Small, OnGround = true } } };
        (string Name, string Text, Option Option)[] switches = [("Trail", "Trails", Player.isTrail), ("Eyes", "Eyes", Player.isEyes), ("Countdown", "Countdown", Player.isCountdown)];
        var wide = 1332 / switches.Length;
        for (var place = 0; place < switches.Length; place++)
        {
            var (name, text, option) = switches[place];
            group.Children.Add(new Panel(name)
            {
                At = new((place - (switches.Length - 1) / 2f) * wide, 0), Size = new(wide - 20, 200),
                Children =
                {
                    new Label(name + "Text", text) { At = new(0, 56), Height = Look.Small },
                    new Switch(name + "ToggleClick") { At = new(0, -32), Pressed = { option.Flip } }.Follows(it => it.IsOn = option.IsOn),
                },
            });
        }
        return group;
    }

    /// <summary>Goes on with a track. A finished one isn't opened again.</summary>
    public static void Build(int slot)
    {
        if (Playlist.IsSaved(slot))
            return;
        LevelBuilder.numberTrack = slot;
        Scenes.Load("LevelBuilder");
    }

    static TrackSlot Track(int slot, Removal removal)
    {
        return new TrackSlot(slot, () => Build(slot))
        {
            At = new((slot - 1) % 6 * 222 - 555, 470 - (slot - 1) / 6 * 500), Size = new(200, 470),
            Children =
            {
                new Button($"CustomTrackRemove{slot}", icon: "icon_trash") { At = new(0, -175), Size = new(Look.Touch), Colour = Look.Danger, Pressed = { () => removal.Ask("Throw this track away?", () => RemoveTrack(slot)) } }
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

    /// <summary>Where levels were made of it, the first track takes its place.</summary>
    static void RemoveTrack(int slot)
    {
        try
        {
            OwnTracks.Remove(slot);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Notice.Show($"This track can't be thrown away. {fault.Message}");
            return;
        }
        if (!Playlist.IsSaved(slot))
            return;
        foreach (var playlist in Mode.All.Append(Mode.Online).Select(mode => mode.Playlist).OfType<Playlist>())
            playlist.Replace(Playlist.FirstCustom + slot - 1, 1);
        Settings.Set($"isMyTrack{slot}", 0);
        Settings.Set("mytrackamount", Math.Max(0, Settings.GetInt("mytrackamount") - 1));
    }
}

/// <summary>Asks before something is thrown away.</summary>
sealed class Removal
{
    readonly Label question = new("RemoveText") { Height = Look.Heading, Size = new(900, 110), Width = 960 };
    Action? remove;

    public Removal()
    {
        var card = new Panel("RemoveCard") { Size = new(1100, 0), Corner = 72 };
        Control[] rows =
        [
            question,
            new Button("RemoveClick", "Throw it away", "icon_trash") { Size = new(900, 150), Colour = Look.Danger, Pressed = { () => remove?.Invoke(), () => remove = null } },
            new Button("KeepClick", "Keep it", "icon_back") { IsWayOut = true, Size = new(900, 150), Pressed = { () => remove = null } },
        ];
        card.Children.AddRange(rows);
        card.Stack(rows);
        Card = new Group("RemoveUI") { Children = { new Shade(), card } }.Follows(it => it.Shown = remove is not null);
    }

    public Group Card { get; }

    public void Ask(string text, Action then) => (question.Text, remove) = (text, then);
}
