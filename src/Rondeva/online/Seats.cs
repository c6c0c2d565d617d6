using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>Friends wait for their race in the start gate, the host at the top.</summary>
static class Seats
{
    /// <summary>Its size across.</summary>
    public const float Gate = 1240;

    /// <summary>So large five marbles lie side by side in it.</summary>
    const float Seat = 360;

    /// <summary>Whoever comes sits as far from the others as the gate allows.</summary>
    static readonly int[] around = [0, 2, 3, 4, 1];

    /// <summary>The gate's upper end, on all pages, so that it stands still while they change.</summary>
    public const float Top = 1040;

    static readonly Vector2 middle = new(0, Top - Gate / 2);

    /// <summary>Eyes that say it.</summary>
    public const int Curious = 2, Asleep = 4, Sad = 28;

    /// <summary>Seconds in which nobody has read what stands there now. All move up when somebody leaves, and some press twice: the host would send out a friend.</summary>
    const double Surprise = 0.8;

    /// <summary>The room's players, and what can be done with each.</summary>
    public static Group Room(Launcher launcher)
    {
        var gate = new Group { At = middle, Children = { new GateRing { Size = new(Gate) } } };
        for (var i = 0; i < Protocol.MostPlayers; i++)
            gate.Children.Add(Player(launcher, i));
        return gate;
    }

    static Marble Player(Launcher launcher, int index)
    {
        // None even for a press, where the player has left in the same frame.
        Friend? Shown() => launcher.Client?.Players.ElementAtOrDefault(index);
        bool IsOwn() => Shown() is { } player && player.Number == launcher.Client?.Own;
        Racer? worn = null;
        var (wornAt, changedAt) = (double.NegativeInfinity, double.NegativeInfinity);
        bool IsRead() => Clock.RealNow - changedAt > Surprise;
        void Press()
        {
            if (!IsRead())
                return;
            changedAt = Clock.RealNow;
            launcher.PlayerClick(Shown()?.Number ?? 0);
        }
        void SendOut()
        {
            if (IsRead())
                launcher.KickPlayer();
        }
        var name = new Panel
        {
            At = new(0, -140), Size = new(380, 84), Corner = 42, TakesPointer = false,
            Children = { new Label { Height = 50, Width = 340 }.Follows(it => it.Text = Shown()?.Name ?? "") },
        }.Follows(it =>
        {
            it.Shown = Shown() is not null;
            it.Mark(IsOwn());
        });
        return new Marble("PlayerItem", Press)
        {
            At = Dial.At((float)around[index] / around.Length) * 385, Size = new(Seat),
            Children =
            {
                Free().Follows(it => it.Shown = Shown() is null),
                name,
                new Image("", "crown") { At = new(0, 185), Size = new(150) }.Follows(it => it.Shown = Shown() is { } player && player == launcher.Client?.Master),
                new Button("Dress", icon: "icon_dress") { At = new(132, 118), Size = new(Look.Touch), Corner = 100, Pressed = { Press } }
                    .Follows(it => it.Shown = IsOwn()),
                // Above the name, so that it can be read who goes.
                new Button("KickButton", "Send out") { At = new(0, -20), Size = new(380, 130), Colour = Look.Danger, Pressed = { SendOut } }
                    .Follows(it => it.Shown = Shown() is { } player && player.Number == launcher.Marked),
            },
        }.Follows(it =>
        {
            it.Enabled = Shown() is not null;
            var player = Shown();
            var isAnother = player?.Number != worn?.Number;
            if (isAnother)
                changedAt = Clock.RealNow;
            // Guests who change theirs all the time would fill the memory with pictures.
            if (isAnother || IsOwn() || Clock.RealNow - wornAt > 1)
                // The player needn't wait until the room knows the own marble.
                (worn, wornAt) = (player is null ? null : RoomRules.Racer(IsOwn() ? player with { Properties = RoomRules.Worn(launcher.Own) } : player, RoomRules.HasEyes(launcher.Client!)), Clock.RealNow);
            it.Wear(worn);
        });
    }

    /// <summary>A place for somebody who may still come.</summary>
    static Image Free() => new("", "ui_circle")
    {
        Size = new(Seat * 0.9f), Tint = Look.Panel,
        Children = { new Image("", "icon_user") { Size = new(150), Tint = Look.Text.Fade(0.2f) } },
    };

    /// <summary>A room's places side by side, and which are taken.</summary>
    public static Group Row(Func<int, bool> isTaken)
    {
        const float pitch = 114;
        var row = new Group();
        for (var seat = 0; seat < Protocol.MostPlayers; seat++)
        {
            var i = seat;
            var sign = new Image("", "icon_user") { Size = new(62) };
            row.Children.Add(new Image("", "ui_circle") { At = new((seat - (Protocol.MostPlayers - 1) / 2f) * pitch, 0), Size = new(102), Children = { sign } }
                .Follows(it => (it.Tint, sign.Tint) = isTaken(i) ? (Look.Gold, Look.DarkText) : (Look.Field, Look.Text.Fade(0.25f))));
        }
        return row;
    }

    /// <summary>The player's marble alone in the gate. Other eyes than its own tell how things are.</summary>
    public static Group Alone(Launcher launcher, int? eyes = null) => new()
    {
        At = middle,
        Children =
        {
            new GateRing { Size = new(Gate) },
            new Marble { At = new(0, -170), Size = new(780), IsAlive = true }.Follows(it =>
            {
                if (eyes is { } mood)
                    it.Wear(launcher.Own.Skin, mood);
                else
                    it.Wear(launcher.Own);
            }),
        },
    };

    /// <summary>It rolls to and fro, and looks for others.</summary>
    public static Group Searching(Launcher launcher)
    {
        const float size = 480, way = Gate / 2 - GateRing.Thick - size / 2;
        return new()
        {
            At = middle,
            Children =
            {
                new GateRing { Size = new(Gate) },
                new Marble { Size = new(size) }.Follows(it =>
                {
                    var swing = Motions.Wave(2) * 0.9f;
                    var (sin, cos) = MathF.SinCos(swing);
                    (it.At, it.Angle) = (new Vector2(sin, -cos) * way, -swing * way / (size / 2) * 180 / MathF.PI);
                    it.Wear(launcher.Own.Skin, Curious);
                }),
            },
        };
    }
}
