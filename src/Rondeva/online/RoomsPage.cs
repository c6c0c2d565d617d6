using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>All rooms that can be joined. A few are large, and stand below the gate; of many, a name finds the right one.</summary>
sealed class RoomsPage(Launcher launcher)
{
    const int OnPage = 8, Few = 4;
    const float Lowest = -1190;

    int page = 1;
    string sought = "";

    IReadOnlyList<Listed> All => launcher.Client?.Rooms ?? [];

    bool IsFew => All.Count <= Few;

    bool IsLong => All.Count > OnPage;

    IReadOnlyList<Listed> Found => IsLong ? [.. All.Where(room => room.Name.Contains(sought.Trim(), StringComparison.OrdinalIgnoreCase))] : All;

    int LastPage => Math.Max(1, (Found.Count + OnPage - 1) / OnPage);

    int Racing => launcher.Client?.Racing ?? 0;

    /// <summary>Height of a room's button.</summary>
    float High => IsFew ? 270 : 184;

    /// <summary>The gate takes what the rooms leave.</summary>
    float Gate => Math.Min(Seats.Gate, Seats.Top - Lowest - All.Count * (High + Look.Gap));

    float Top => IsFew ? Seats.Top - Gate - Look.Gap : 1000;

    public Group Build()
    {
        var group = new Group("FindRoomUI")
        {
            Children =
            {
                Pieces.Header("Find a room", "GoMain", launcher.GoMain),
                Nobody().Follows(it => it.Shown = All.Count == 0),
                Seats.Alone(launcher).Follows(it => (it.Shown, it.At, it.Scale) = (All.Count > 0 && IsFew, new(0, Seats.Top - Gate / 2), new(Gate / Seats.Gate))),
                // The list holds only the newest.
                new TextField("SoughtInput") { At = new(0, -860), Size = new(900, 128), Hint = "Search by name", Changed = { name => sought = name } }.Follows(it => it.Shown = IsLong),
                NotListed().Follows(it => it.Shown = IsLong && Found.Count == 0),
                Pieces.Turner("RoomsPreviousButton", "RoomsNextButton", () => page = Math.Min(page, LastPage), () => LastPage, turned => page = turned),
            },
        };
        group.Children.AddRange(Enumerable.Range(0, OnPage).Select(Room));
        return group;
    }

    /// <summary>Whoever comes late must not take friends for absent.</summary>
    Group Nobody() => new()
    {
        Children =
        {
            Seats.Alone(launcher, Seats.Asleep).Follows(it => it.Shown = Racing == 0),
            Seats.Alone(launcher, Seats.Curious).Follows(it => it.Shown = Racing > 0),
            new Label("whyEmptyText") { At = new(0, -330), Height = Look.Heading, OnGround = true }.Follows(it => it.Text = Racing switch
            {
                0 => "Nobody has opened a room yet.",
                1 => "1 player is busy with a race.\nThe next room shows here.",
                var many => $"{many} players are busy with a race.\nThe next room shows here.",
            }),
            new Button("GoCreateRoom", "Open a room", "icon_plus") { At = new(0, -620), Size = new(900, 230), Colour = Look.Emerald, TextHeight = Look.Heading, Pressed = { launcher.GoCreateRoom } },
        },
    };

    Group NotListed() => new()
    {
        Children =
        {
            Seats.Alone(launcher, Seats.Curious),
            new Button("JoinSought", "", "icon_search") { At = new(0, -430), Size = new(1100, 230), TextHeight = Look.Heading, Colour = Look.Emerald, Pressed = { () => launcher.JoinRoom(sought) } }
                .Follows(it => it.Text = $"Join \"{sought.Trim()}\""),
        },
    };

    /// <summary>Its name, and how many of its places are taken.</summary>
    Button Room(int row)
    {
        // None even for a press, where the room has gone in the same frame.
        Listed? Shown() => Found.Skip((page - 1) * OnPage + row).Select(room => (Listed?)room).FirstOrDefault();
        var button = new Button("RoomListItem") { Pressed = { () => launcher.JoinRoom(Shown()?.Name ?? "") } };
        button.Children.Add(new Label { At = new(-590, 6), Width = 620, Height = Look.Heading, Align = Align.Left }.Follows(it => it.Text = Shown()?.Name ?? ""));
        for (var seat = 0; seat < Protocol.MostPlayers; seat++)
        {
            var taken = seat;
            var sign = new Image("", "icon_user") { Size = new(62) };
            button.Children.Add(new Image("", "ui_circle") { At = new(126 + seat * 114, 6), Size = new(102), Children = { sign } }
                .Follows(it => (it.Tint, sign.Tint) = taken < Shown()?.Players ? (Look.Gold, Look.DarkText) : (Look.Field, Look.Text.Fade(0.25f))));
        }
        return button.Follows(it => (it.Shown, it.Size, it.At) = (Shown() is not null, new(Pieces.Width, High), new(0, Top - High / 2 - row * (High + Look.Gap))));
    }
}
