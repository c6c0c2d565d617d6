using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Parts;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>The lobby's panels: one is seen at a time.</summary>
static class LobbyPage
{
    public static Control Build(MainMenu menu)
    {
        var launcher = new Launcher(menu);
        return new Group("MultiplayerUI")
        {
            Parts = { launcher },
            Children =
            {
                Title(launcher, menu).On(launcher, Lobby.Title),
                CreateRoom(launcher).On(launcher, Lobby.CreateRoom),
                new RoomsPage(launcher).Build().On(launcher, Lobby.FindRoom),
                Room(launcher).On(launcher, Lobby.Room),
                Loading(launcher).On(launcher, Lobby.Loading),
                Error(launcher).On(launcher, Lobby.Error),
            },
        };
    }

    static Group On(this Group group, Launcher launcher, Lobby panel) => group.Follows(it => it.Shown = launcher.Panel == panel);

    static Group Title(Launcher launcher, MainMenu menu) => new("LobbyMainUI")
    {
        Fold = 30,
        Children =
        {
            Kit.Header("Online", "HomeClick", menu.LeaveClick),
            new GateRing { At = new(0, 560), Size = new(960) },
            OwnMarble.New("ShowSkinMyMultiplayer", menu, () => launcher.Own, new(0, 590), 660, true),
            // The name stands on a plate, as it will in the room.
            new TextField("UsernameInput")
            {
                At = new(0, 130), Size = new(900, 140), Longest = 20, TextHeight = 64, Hint = "Your name",
                Changed = { name => Launcher.Username = name },
            }.Reads(() => Launcher.Username),
            new Image("", "icon_edit") { At = new(392, 130), Size = new(56), Tint = Look.SoftText },
            new Label { At = new(0, -50), OnGround = true }
                .Follows(it => it.Text = "Up to five friends in one race.\n" + (Launcher.IsClassic ? "Your rooms race on classic tracks." : "Each of you steers a marble.")),
            new Button("GoFindRoom", "Find a room", "icon_search")
            {
                At = new(0, -330), Size = new(900, 200), Colour = Look.Emerald, TextHeight = Look.Heading,
                Pressed = { launcher.GoFindRoom },
            },
            new Button("GoCreateRoom", "Open a room", "icon_plus") { At = new(0, -560), Size = new(900, 180), Pressed = { launcher.GoCreateRoom } },
            Address(launcher),
        },
    };

    static Group Address(Launcher launcher) => new("AddressUI")
    {
        Children =
        {
            new Label("addressText") { At = new(0, -808), Width = 1200, OnGround = true }.Follows(it => (it.Text, it.Height) = launcher.Client?.Trouble is { } trouble
                ? (trouble, Look.Heading)
                : ("Friends on the same network find each other.\nElsewhere you all enter the address of one server:", Look.Small)),
            new TextField("AddressInput")
            {
                At = new(0, -980), Size = new(900, 112), Longest = 60, Hint = "Home network",
                Changed = { address => Settings.Set(Connection.AddressKey, address.Trim()) },
                Ended = { _ => launcher.LookElsewhere() },
            }.Reads(() => Settings.GetText(Connection.AddressKey)),
        },
    };

    static Group CreateRoom(Launcher launcher) => new("CreateRoomUI")
    {
        Fold = -220,
        Children =
        {
            Kit.Header("Open a room", "GoMain", launcher.GoMain),
            Seats.Alone(launcher),
            new Label("", "What is your room called?\nYour friends look for this name.") { At = new(0, -310), OnGround = true },
            new TextField("RoomNameInput")
            {
                At = new(0, -490), Size = new(1100, 150), Longest = 24, TextHeight = Look.Heading, Hint = "Room name",
                Changed = { name => Launcher.RoomName = name }, Entered = { launcher.CreateRoom },
            }.Reads(() => Launcher.RoomName),
            Kit.Next("CreateRoom", "OPEN", "icon_plus", -780, launcher.CreateRoom)
                .Follows(it => it.Enabled = Launcher.RoomName.Trim() != ""),
        },
    };

    static Group Room(Launcher launcher)
    {
        IReadOnlyList<Friend> Players() => [.. launcher.Client?.Players ?? []];
        bool IsClassic() => launcher.Client is { } client && RoomRules.IsClassic(client);
        var group = new Group("RoomUI")
        {
            Fold = -215,
            Children =
            {
                Kit.Header("", "LeaveRoom", launcher.LeaveRoom),
                new Label("roomNameText") { At = new(0, 1180), Height = Look.Heading, Width = 960, OnGround = true }
                    .Follows(it => it.Text = launcher.Client?.RoomName ?? ""),
                Seats.Room(launcher),
                new Panel
                {
                    At = new(0, -395), Size = new(Kit.Width, 330),
                    Children =
                    {
                        new Image("", Mode.Online.Picture) { At = new(-460, 0), Size = new(280) },
                        new Figures("infoText") { At = new(175, 0), Size = new(830, 250) }.Follows(it =>
                            it.Show(new("POINTS TO WIN", $"{Mode.Online.Rule}"), IsClassic() ? new("TRACKS", "classic") : new("LEVELS", $"{Mode.Online.Playlist!.Amount}"))),
                    },
                },
                Columns.Row(-670, Look.Gap,
                    (Set("PropertiesClick", "Rules", "icon_sliders", launcher.PropertiesClick), () => launcher.IsMaster),
                    // Classic races draw theirs.
                    (Set("TracksClick", "Tracks", "icon_road", launcher.TracksClick), () => launcher.IsMaster && !IsClassic()),
                    (Set("ThemeClick", "Theme", "icon_palette", launcher.ThemeClick), () => launcher.IsMaster)),
                Kit.Next("StartRaceClick", "START", "icon_flag", -890, launcher.StartRaceClick)
                    .Follows(it => it.Shown = launcher.CanStart),
                new Label { At = new(0, -820), Height = Look.Heading, Width = 1200, OnGround = true }
                    .Follows(it => (it.Shown, it.Text) = (!launcher.CanStart, $"{launcher.Client?.Master?.Name} starts the race.")),
                new Label { Width = 1200, OnGround = true }.Follows(it =>
                {
                    (it.At, it.Height) = (new(0, launcher.CanStart ? -1090 : -990), Players().Count == 1 ? Look.Heading : Look.Small);
                    it.Text = launcher.Client?.IsCutOff == true ? Connection.Silent
                        : Players().Count == 1 ? "Friends see this room under \"Find a room\"."
                        : launcher.IsMaster ? "To send somebody out, press the marble." : "Press your marble to dress it.";
                }),
            },
        };
        return group;

        static Button Set(string name, string text, string icon, Action pressed) => new(name, text, icon) { Size = new(416, 150), Pressed = { pressed } };
    }

    static Group Loading(Launcher launcher) => new("LoadingUI")
    {
        Fold = -300,
        Children =
        {
            Kit.Header("Online", "StayOut", launcher.LeaveRoom),
            Seats.Searching(launcher),
            new Label("", "On the way into the room ...") { At = new(0, -400), Height = Look.Heading, OnGround = true },
            // They light up one after the other.
            Seats.Row(seat => seat == (int)(Clock.RealNow * 3) % Protocol.MostPlayers).Follows(it => (it.At, it.Scale) = (new(0, -730), new(2))),
        },
    };

    static Group Error(Launcher launcher) => new("ErrorUI")
    {
        Fold = -220,
        Children =
        {
            Kit.Header("Online", "GoBack", launcher.GoLeaveRoom),
            Seats.Alone(launcher, Seats.Sad),
            new Label("errorText") { At = new(0, -400), Height = Look.Heading, Width = Kit.Width, Wraps = true, OnGround = true }
                .Follows(it => it.Text = launcher.ErrorText),
            Kit.Next("GoLeaveRoom", "OK", null, -740, launcher.GoLeaveRoom),
        },
    };
}
