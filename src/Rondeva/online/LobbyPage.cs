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
    const int RoomsOnPage = 8;

    /// <summary>So many rooms leave a place above them.</summary>
    const int Few = 4;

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
                FindRoom(launcher).On(launcher, Lobby.FindRoom),
                Room(launcher).On(launcher, Lobby.Room),
                Loading(launcher, menu).On(launcher, Lobby.Loading),
                Error(launcher, menu).On(launcher, Lobby.Error),
            },
        };
    }

    static Group On(this Group group, Launcher launcher, Lobby panel) => group.Follows(it => it.Shown = launcher.Panel == panel);

    static Group Title(Launcher launcher, MainMenu menu) => new("LobbyMainUI")
    {
        Children =
        {
            Pieces.Header("Online", "HomeClick", menu.HomeClick),
            new GateRing { At = new(0, 560), Size = new(960) },
            OwnMarble.New("ShowSkinMyMultiplayer", menu, () => launcher.Own, new(0, 590), 660, true),
            // The name stands on a plate, as it will in the room.
            new TextField("UsernameInput") { At = new(0, 130), Size = new(900, 140), Longest = 20, TextHeight = 64, Hint = "Your name", Changed = { name => Launcher.Username = name } }.Reads(() => Launcher.Username),
            new Image("", "icon_edit") { At = new(392, 130), Size = new(56), Tint = Look.SoftText },
            new Label { At = new(0, -50), OnGround = true }
                .Follows(it => it.Text = "Up to five friends in one race.\n" + (Launcher.IsClassic ? "Rooms that you open race on classic levels." : "Each of you steers a marble.")),
            new Button("GoFindRoom", "Find a room", "icon_search") { At = new(0, -330), Size = new(900, 200), Colour = Look.Emerald, TextHeight = Look.Heading, Pressed = { launcher.GoFindRoom } },
            new Button("GoCreateRoom", "Open a room", "icon_plus") { At = new(0, -560), Size = new(900, 180), Pressed = { launcher.GoCreateRoom } },
            Address(launcher),
        },
    };

    static Group Address(Launcher launcher) => new("AddressUI")
    {
        Children =
        {
            new Label("", "Friends in the same network find each other.\nElsewhere you all enter the address of one server:") { At = new(0, -830), Height = Look.Small, Width = 1200, OnGround = true },
            new TextField("AddressInput") { At = new(0, -980), Size = new(900, 112), Longest = 60, Hint = "Home network", Changed = { address => Settings.Set(Connection.AddressKey, address.Trim()) }, Ended = { _ => launcher.Reconnect() } }
                .Reads(() => Settings.GetText(Connection.AddressKey)),
        },
    };

    static Group CreateRoom(Launcher launcher) => new("CreateRoomUI")
    {
        Children =
        {
            Pieces.Header("Open a room", "GoMain", launcher.GoMain),
            Seats.Alone(launcher),
            new Label("", "What is your room called?\nYour friends look for this name.") { At = new(0, -310), OnGround = true },
            new TextField("RoomNameInput") { At = new(0, -490), Size = new(1100, 150), Longest = 24, TextHeight = Look.Heading, Hint = "Room name", Changed = { name => Launcher.RoomName = name } }.Reads(() => Launcher.RoomName),
            new Button("CreateRoom", "OPEN", "icon_plus") { At = new(0, -780), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { launcher.CreateRoom } }
                .Follows(it => it.Enabled = Launcher.RoomName.Trim() != ""),
        },
    };

    static Group FindRoom(Launcher launcher)
    {
        var page = 1;
        var sought = "";
        IReadOnlyList<Listed> All() => launcher.Client?.Rooms ?? [];
        bool IsLong() => All().Count > RoomsOnPage;
        IReadOnlyList<Listed> Rooms() => IsLong() ? [.. All().Where(room => room.Name.Contains(sought.Trim(), StringComparison.OrdinalIgnoreCase))] : All();
        int Racing() => launcher.Client?.Racing ?? 0;
        int Last() => Math.Max(1, (Rooms().Count + RoomsOnPage - 1) / RoomsOnPage);
        // A few rooms are larger, and stand below the gate.
        const float lowest = -1190;
        float High() => All().Count <= Few ? 270 : 184;
        float Gate() => Math.Min(Seats.Gate, Seats.Top - lowest - All().Count * (High() + Look.Gap));
        float Top() => All().Count <= Few ? Seats.Top - Gate() - Look.Gap : 1000;
        var group = new Group("FindRoomUI")
        {
            Children =
            {
                Pieces.Header("Find a room", "GoMain", launcher.GoMain),
                Seats.Alone(launcher, Seats.Asleep).Follows(it => it.Shown = All().Count == 0 && Racing() == 0),
                Seats.Alone(launcher, Seats.Curious).Follows(it => it.Shown = All().Count == 0 && Racing() > 0),
                Seats.Alone(launcher).Follows(it => (it.Shown, it.At, it.Scale) = (All().Count is > 0 and <= Few, new(0, Seats.Top - Gate() / 2), new(Gate() / Seats.Gate))),
                // Whoever comes late must not take friends for absent.
                new Label("whyEmptyText") { At = new(0, -330), Height = Look.Heading, OnGround = true }
                    .Follows(it => (it.Shown, it.Text) = (All().Count == 0, Racing() switch
                    {
                        0 => "Nobody has opened a room yet.",
                        1 => "1 player is racing just now.\nThe next room shows here.",
                        var many => $"{many} players are racing just now.\nThe next room shows here.",
                    })),
                new Button("GoCreateRoom", "Open a room", "icon_plus") { At = new(0, -620), Size = new(900, 230), Colour = Look.Emerald, TextHeight = Look.Heading, Pressed = { launcher.GoCreateRoom } }.Follows(it => it.Shown = All().Count == 0),
                // The list holds only the newest.
                new TextField("SoughtInput") { At = new(0, -860), Size = new(900, 128), Hint = "Search by name", Changed = { name => sought = name } }.Follows(it => it.Shown = IsLong()),
                Seats.Alone(launcher, Seats.Curious).Follows(it => it.Shown = IsLong() && Rooms().Count == 0),
                new Button("JoinSought", "", "icon_search") { At = new(0, -430), Size = new(1100, 230), TextHeight = Look.Heading, Colour = Look.Emerald, Pressed = { () => launcher.JoinRoom(sought) } }
                    .Follows(it => (it.Shown, it.Text) = (IsLong() && Rooms().Count == 0, $"Join \"{sought.Trim()}\"")),
                Pieces.Turner("RoomsPreviousButton", "RoomsNextButton", () => page = Math.Min(page, Last()), Last, turned => page = turned),
            },
        };
        for (var place = 0; place < RoomsOnPage; place++)
        {
            var row = place;
            // None even for a press, where the room has gone in the same frame.
            Listed? Shown() => Rooms().Skip((page - 1) * RoomsOnPage + row).Select(room => (Listed?)room).FirstOrDefault();
            var button = new Button("RoomListItem") { Size = new(Pieces.Width, 184), Pressed = { () => launcher.JoinRoom(Shown()?.Name ?? "") } };
            button.Children.Add(new Label { At = new(-590, 6), Width = 620, Height = Look.Heading, Align = Align.Left }.Follows(it => it.Text = Shown()?.Name ?? ""));
            for (var seat = 0; seat < Protocol.MostPlayers; seat++)
            {
                var taken = seat;
                var sign = new Image("", "icon_user") { Size = new(62) };
                button.Children.Add(new Image("", "ui_circle") { At = new(126 + seat * 114, 6), Size = new(102), Children = { sign } }
                    .Follows(it => (it.Tint, sign.Tint) = taken < Shown()?.Players ? (Look.Gold, Look.DarkText) : (Look.Field, Look.Text.Fade(0.25f))));
            }
            group.Children.Add(button.Follows(it => (it.Shown, it.Size, it.At) = (Shown() is not null, new(Pieces.Width, High()), new(0, Top() - High() / 2 - row * (High() + Look.Gap)))));
        }
        return group;
    }

    static Group Room(Launcher launcher)
    {
        IReadOnlyList<Friend> Players() => [.. launcher.Client?.Players ?? []];
        Table Rules() => launcher.Client?.Properties ?? [];
        bool IsClassic() => launcher.Client is { } client && RoomRules.IsClassic(client);
        var group = new Group("RoomUI")
        {
            Children =
            {
                Pieces.Header("", "LeaveRoom", launcher.LeaveRoom),
                new Label("roomNameText") { At = new(0, 1180), Height = Look.Heading, Width = 960, OnGround = true }.Follows(it => it.Text = launcher.Client?.RoomName ?? ""),
                Seats.Room(launcher),
                new Panel
                {
                    At = new(0, -395), Size = new(Pieces.Width, 330),
                    Children =
                    {
                        new Image("", Mode.Online.Picture) { At = new(-460, 0), Size = new(280) },
                        new Figures("infoText") { At = new(175, 0), Size = new(830, 250) }.Follows(it => it.Text = $"POINTS TO WIN: {Rules().Int("battlePoints")}\nLEVELS: {(IsClassic() ? "classic" : Rules().Int("levelsAmount"))}"),
                    },
                },
                Set("PropertiesClick", "Rules", "icon_sliders", -448, launcher.PropertiesClick),
                // Classic races draw theirs.
                Set("TracksClick", "Tracks", "icon_road", 0, launcher.TracksClick).Follows(it => it.Shown &= !IsClassic()),
                Set("ThemeClick", "Theme", "icon_palette", 448, launcher.ThemeClick),
                new Button("StartRaceClick", "START", "icon_flag") { At = new(0, -890), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { launcher.StartRaceClick } }
                    .Follows(it => it.Shown = launcher.CanStart),
                new Label { At = new(0, -890), Height = Look.Heading, Width = 1200, OnGround = true }
                    .Follows(it => (it.Shown, it.Text) = (!launcher.CanStart, $"{Players().FirstOrDefault()?.Name} starts the race.")),
                new Label { At = new(0, -1090), Height = Look.Small, Width = 1200, OnGround = true }
                    .Follows(it => it.Text = Players().Count == 1 ? "Friends see this room under \"Find a room\"." : launcher.IsMaster ? "To send somebody out, press the marble." : "Press your marble to dress it."),
            },
        };
        return group;

        Button Set(string name, string text, string icon, float x, Action pressed) =>
            new Button(name, text, icon) { Size = new(416, 150), Pressed = { pressed } }
                .Follows(it => (it.Shown, it.At) = (launcher.IsMaster, new(IsClassic() ? x / 2 : x, -670)));
    }

    static Group Loading(Launcher launcher, MainMenu menu) => new("LoadingUI")
    {
        Children =
        {
            Pieces.Header("Online", "HomeClick", menu.HomeClick),
            Seats.Searching(launcher),
            new Label("", "Looking for other players ...") { At = new(0, -330), Height = Look.Heading, OnGround = true },
        },
    };

    static Group Error(Launcher launcher, MainMenu menu) => new("ErrorUI")
    {
        Children =
        {
            Pieces.Header("Online", "HomeClick", menu.HomeClick),
            Seats.Alone(launcher, Seats.Sad),
            new Label("errorText") { At = new(0, -330), Height = Look.Heading, Width = Pieces.Width, Wraps = true, OnGround = true }.Follows(it => it.Text = launcher.ErrorText),
            new Button("GoLeaveRoom", "OK") { At = new(0, -610), Size = new(800, 230), TextHeight = 110, Corner = 70, Colour = Look.Emerald, Pressed = { launcher.GoLeaveRoom } }.Follows(it => it.Text = launcher.Client is null ? "Try again" : "OK"),
            // A wrong address must not lock the player out.
            Address(launcher).Follows(it => it.Shown = launcher.Client is null),
        },
    };
}
