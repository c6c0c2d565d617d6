using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>What several pages are made of.</summary>
public static class Kit
{
    /// <summary>Under the round buttons at the top, and as wide as the margins allow.</summary>
    public const float Width = Area.Wide;

    /// <summary>The way back and what the page is called.</summary>
    public static Group Header(string title, string back, Action pressed) => Header(() => title, back, pressed);

    public static Group Header(Func<string> title, string back, Action pressed) => new()
    {
        Children =
        {
            InCorner(back, "icon_back", pressed, isWayOut: true),
            new Label { At = new(0, 1180), Height = Look.Heading, OnGround = true }.Follows(it => it.Text = title()),
        },
    };

    /// <summary>Beside the title: at the left, or with 1 at the right.</summary>
    public static Button InCorner(string name, string icon, Action pressed, int side = -1, bool isWayOut = false) =>
        new(name, icon: icon) { IsWayOut = isWayOut, At = new(side * 600, 1180), Size = new(128), Pressed = { pressed } };

    /// <summary>The one thing to do next.</summary>
    public static Button Next(string name, string text, string? icon, float height, params Action[] pressed)
    {
        var button = new Button(name, text, icon) { At = new(0, height), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70 };
        button.Pressed.AddRange(pressed);
        return button;
    }

    /// <summary>A number that can be typed, and stepped by one: again and again while the button is held.</summary>
    public static Group Amount(string name, string inputName, string title, Func<Option> option, Action? changed = null)
    {
        void Take(Action<Option> change)
        {
            change(option());
            changed?.Invoke();
        }

        return new()
        {
            Children =
            {
                new Label(name + "AmountText") { At = new(0, 134), Height = Look.Small, OnGround = true }
                    .Follows(it => it.Text = $"{title}\n({option().Least}-{option().Most})"),
                Step("Minus", -1, () => option() > option().Least),
                new TextField(inputName)
                {
                    Size = new(240, 128), Longest = 4, IsNumber = true, TextHeight = Look.Heading,
                    Ended = { text => Take(it => it.Value = int.TryParse(text, CultureInfo.InvariantCulture, out var typed) ? typed : it.Value) },
                }.Reads(() => $"{option().Value}"),
                Step("Plus", 1, () => option() < option().Most),
            },
        };

        // At the end of the range a faint one takes its place.
        Group Step(string way, int by, Func<bool> isOpen)
        {
            Button Make(string button) => new(button, icon: "icon_" + way.ToLowerInvariant()) { Size = new(128, 128), Repeats = true };
            var (step, end) = (Make(name + way + "Button"), Make(""));
            step.Pressed.Add(() => Take(it => it.Turn(by)));
            end.Enabled = false;
            return new Group { At = new(by * 212, 0), Children = { step, end } }.Follows(_ => (step.Shown, end.Shown) = (isOpen(), !isOpen()));
        }
    }

    /// <summary>Something that is on or off in every race, and says so.</summary>
    public static Panel OnOff(string name, string toggle, Option option) => new(name)
    {
        Children =
        {
            new Label(name + "Text") { At = new(0, 58), Height = Look.Small }
                .Follows(it => it.Text = $"{name.ToUpperInvariant()} {(option.IsOn ? "ON" : "OFF")}"),
            new Switch(toggle) { At = new(0, -36), Pressed = { option.Flip } }.Follows(it => it.IsOn = option.IsOn),
        },
    };

    /// <summary>Turns while something takes its time.</summary>
    public static Image Busy(Vector2 at, float size) =>
        new Image("", "icon_loop") { At = at, Size = new(size), Tint = Look.SoftText }.Follows(it => it.Angle = -(float)(Clock.RealNow * 200 % 360));

    /// <summary>Seen on what is switched on or chosen.</summary>
    public static Image Check(string name, Vector2 at, float size, Colour colour, Func<bool> isOn) =>
        new Image(name, "icon_check") { At = at, Size = new(size), Tint = colour }.Follows(it => it.Shown = isOn());

    /// <summary>Mixes a colour, with a row for each channel. Every place on a row shows what a press there would choose.</summary>
    public static Group[] Channels(Func<Colour> read, Action<Colour> mix) =>
    [
        Channel("R", read, mix, it => it.R, (it, value) => it with { R = value }),
        Channel("G", read, mix, it => it.G, (it, value) => it with { G = value }),
        Channel("B", read, mix, it => it.B, (it, value) => it with { B = value }),
    ];

    static Group Channel(string name, Func<Colour> read, Action<Colour> mix, Func<Colour, byte> part, Func<Colour, byte, Colour> with) => new()
    {
        Children =
        {
            new Label("Text" + name) { At = new(-610, 0), Align = Align.Left }.Follows(it => it.Text = $"{name}: {part(read())}"),
            new Slider("Slider" + name)
            {
                At = new(145, 0), Size = new(980, 120), Maximum = 255, IsWhole = true, Changed = { value => mix(with(read(), (byte)value)) },
            }.Follows(it =>
            {
                it.SetSilently(part(read()));
                it.Ends = (with(read(), 0), with(read(), 255));
            }),
        },
    };

    /// <summary>Shows what is set, except while the player types something else.</summary>
    public static TextField Reads(this TextField field, Func<string> text) => field.Follows(it => it.Text = it.IsTyped ? it.Text : text());

    /// <summary>Turns the pages of a list; not seen while there is only one.</summary>
    public static Group Turner(string previous, string next, Func<int> page, Func<int> last, Action<int> turn, bool onGround = true) => new()
    {
        At = new(0, -1120),
        Children =
        {
            new Button(previous, icon: "icon_back") { Turns = -1, At = new(-212, 0), Size = new(128, 112), Pressed = { () => turn(page() - 1) } }
                .Follows(it => it.Shown = page() > 1),
            new Label { OnGround = onGround }.Follows(it => it.Text = last() > 1 ? $"{page()} / {last()}" : ""),
            new Button(next, icon: "icon_next") { Turns = 1, At = new(212, 0), Size = new(128, 112), Pressed = { () => turn(page() + 1) } }
                .Follows(it => it.Shown = page() < last()),
        },
    };
}
