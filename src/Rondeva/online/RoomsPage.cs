using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>All rooms that can be joined. A few are large, and stand below the gate; of many, a name finds the right one.</summary>
sealed class RoomsPage(Launcher launcher)
{
    const int OnPage = 8, Few = 4;

    /// <summary>Above the button that opens another one.</summary>
    const float Lowest = -960;

    /// <summary>A few rooms leave so much to the gate.</summary>
    const float LeastGate = 640;

    int page = 1;
    string sought = "";

    /// <summary>A few stand alike for all friends, who tell each other which one it is.</summary>
    IReadOnlyList<Listed> All => launcher.Client?.Rooms is not { } rooms ? []
        : rooms.Count > Few ? rooms : [.. rooms.OrderBy(room => room.Name, StringComparer.OrdinalIgnoreCase)];

    bool IsFew => All.Count <= Few;

    bool IsLong => All.Count > OnPage;

    /// <summary>First the one with just that name.</summary>
    IReadOnlyList<Listed> Found => IsLong
        ? [.. All.Where(room => room.Name.Contains(sought.Trim(), StringComparison.OrdinalIgnoreCase)).OrderByDescending(room => room.Name.Length == sought.Trim().Length)]
        : All;

    int LastPage => Math.Max(1, (Found.Count + OnPage - 1) / OnPage);

    int Racing => launcher.Client?.Racing ?? 0;

    /// <summary>Height of a room's button.</summary>
    float High => IsLong ? 184 : Math.Min(440, (Seats.Top - Lowest - (IsFew ? LeastGate : 0)) / Math.Max(1, All.Count) - Look.Gap);

    /// <summary>The seats stand below the room's name.</summary>
    bool IsStacked => High > 270;

    float Rows => All.Count * (High + Look.Gap);

    /// <summary>The gate takes what the rooms leave.</summary>
    float Gate => Math.Min(Seats.Gate, Seats.Top - Lowest - Rows);

    /// <summary>A few stand midway between the gate and the button.</summary>
    float Top => IsFew ? (Seats.Top - Gate + Lowest + Rows - Look.Gap) / 2 : Seats.Top;

    /// <summary>An open page is folded below the gate, or below half of the rooms.</summary>
    float Fold => Found.Count == 0 ? -220 : IsFew ? Seats.Top - Gate : Top + Look.Gap / 2 - (Math.Min(All.Count, OnPage) + 1) / 2 * (High + Look.Gap);

    public Group Build()
    {
        var group = new Group("FindRoomUI")
        {
            Children =
            {
                Kit.Header("Find a room", "GoMain", launcher.GoMain),
                Nobody().Follows(it => it.Shown = All.Count == 0),
                Seats.Alone(launcher)
                    .Follows(it => (it.Shown, it.At, it.Scale) = (All.Count > 0 && IsFew, new(0, Seats.Top - Gate / 2), new(Gate / Seats.Gate))),
                new Button("GoCreateRoom", "Open a room", "icon_plus") { TextHeight = Look.Heading, Pressed = { launcher.GoCreateRoom } }.Follows(it =>
                {
                    (it.Shown, it.Colour) = (!IsLong, All.Count == 0 ? Look.Emerald : null);
                    (it.At, it.Size) = All.Count == 0 ? (new Vector2(0, -960), new Vector2(1000, 230)) : (new Vector2(0, -1090), new Vector2(900, 170));
                }),
                new TextField("SoughtInput") { At = new(0, -860), Size = new(900, 128), Hint = "Search by name", Changed = { Seek } }.Follows(it => it.Shown = IsLong),
                Seats.Alone(launcher, Seats.Curious).Follows(it => it.Shown = IsLong && Found.Count == 0),
                Kit.Turner("RoomsPreviousButton", "RoomsNextButton", () => page = Math.Min(page, LastPage), () => LastPage, turned => page = turned),
            },
        };
        group.Children.AddRange(Enumerable.Range(0, OnPage).Select(Room));
        return group.Follows(it => (it.Fold, it.Rows) = (Fold, IsFew ? null : Top + Look.Gap / 2));
    }

    /// <summary>Also among those that the service has not listed.</summary>
    void Seek(string name)
    {
        sought = name;
        launcher.Client?.Sought = name.Trim();
    }

    /// <summary>Whoever comes late must not take friends for absent.</summary>
    Group Nobody() => new()
    {
        Children =
        {
            Seats.Alone(launcher, Seats.Asleep).Follows(it => it.Shown = Racing == 0),
            Seats.Alone(launcher, Seats.Curious).Follows(it => it.Shown = Racing > 0),
            new Label("whyEmptyText") { At = new(0, -330), Height = Look.Heading, Width = Kit.Width, OnGround = true }.Follows(it => it.Text = Racing switch
            {
                _ when launcher.Client?.Trouble is { } trouble => trouble,
                0 when launcher.Client?.IsAlone == true => "This device is in no network.",
                0 => "Nobody has opened a room yet.",
                1 => "1 player is busy with a race.\nThe next room shows here.",
                var many => $"{many} players are busy with a race.\nThe next room shows here.",
            }),
            Seats.Row(_ => false).Follows(it => (it.At, it.Scale) = (new(0, -560), new(2))),
            new Label { At = new(0, -762), Height = Look.Small, Width = 1200, OnGround = true }.Follows(it => it.Text =
                $"All of you need the same address and version of the game.\nYours: {(launcher.Client is { Address: not "" and var address } ? address : "home network")}, version {Protocol.Version}."),
        },
    };

    /// <summary>Its name, and how many of its places are taken.</summary>
    Button Room(int row)
    {
        // The room that can be read there: the list may have changed in the same frame.
        Listed? shown = null;
        var name = new Label { Height = Look.Heading, Width = 600 };
        var seats = Seats.Row(seat => seat < shown?.Players);
        return new Button("RoomListItem") { Pressed = { () => launcher.JoinRoom(shown!.Value) }, Children = { name, seats } }.Follows(it =>
        {
            shown = Found.Skip((page - 1) * OnPage + row).Select(room => (Listed?)room).FirstOrDefault();
            (it.Shown, it.Size, it.At) = (shown is not null, new(Kit.Width, High), new(0, Top - High / 2 - row * (High + Look.Gap)));
            name.Text = shown?.Name ?? "";
            (name.At, name.Width, name.Align) = IsStacked ? (new Vector2(0, High * 0.28f), 1100, Align.Middle) : (new Vector2(-590, 6), 560, Align.Left);
            (seats.At, seats.Scale) = IsStacked ? (new Vector2(0, High * -0.14f), new Vector2(High * 0.0043f)) : (new Vector2(311, 6), Vector2.One);
        });
    }
}
