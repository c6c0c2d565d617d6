using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Runs its handlers when it is pressed, in the order in which they were added.</summary>
public sealed class Button : Control
{
    /// <summary>Until a held button repeats itself for the first time, and then, shorter and shorter.</summary>
    const float Patience = 0.45f, Slowest = 0.12f, Fastest = 0.03f;

    float sunk;
    float glow;

    double repeatsAt;
    float pause;

    public Button(string name = "", string text = "", string? icon = null) : base(name)
    {
        TakesPointer = true;
        Size = new(480, 140);
        Text = text;
        Icon = icon;
    }

    public List<Action> Pressed { get; } = [];

    public string Text { get; set; }

    public string? Icon { get; set; }

    public Colour? Colour { get; set; }

    /// <summary>None for one that can be read on the button's colour.</summary>
    public Colour? TextColour { get; set; }

    public float TextHeight { get; set; } = Look.Body;

    public float Corner { get; set; } = Look.Corner;

    /// <summary>Only its icon and text are seen.</summary>
    public bool IsBare { get; set; }

    /// <summary>Instead of beside the text, which can be larger then.</summary>
    public bool HasIconAbove { get; set; }

    /// <summary>The one chosen among several.</summary>
    public bool IsSelected { get; set; }

    /// <summary>Leads back to where the player came from. The escape key presses it too.</summary>
    public bool IsWayOut { get; set; }

    /// <summary>Stands below a text, and leads on to the next one.</summary>
    public bool EndsReading { get; init; }

    /// <summary>Turns the pages of a list, forward or back. The wheel presses it too.</summary>
    public int Turns { get; init; }

    /// <summary>Held down it presses itself again and again: nobody wants to click a hundred times.</summary>
    public bool Repeats { get; init; }

    /// <summary>Below it: buttons that need a line stand near the upper edge.</summary>
    protected override float TipHeight => -base.TipHeight;

    public override void Grabbed(Vector2 point) => (repeatsAt, pause) = (Clock.RealNow + Patience, 0);

    public override void Dragged(Vector2 point)
    {
        if (!Repeats || !IsHovered || Clock.RealNow < repeatsAt)
            return;
        pause = pause == 0 ? Slowest : Math.Max(Fastest, pause * 0.93f);
        repeatsAt = Clock.RealNow + pause;
        Press();
    }

    public override void Released(bool isPress)
    {
        if (isPress && pause == 0)
            Press();
    }

    public void Press()
    {
        foreach (var handler in Pressed.ToArray())
            handler();
    }

    public override void Draw(Painter painter)
    {
        var step = Math.Min(1, Clock.RealDelta * 18);
        sunk += ((IsHeld && IsHovered ? 1 : 0) - sunk) * step;
        glow += ((IsHovered && Enabled ? 1 : 0) - glow) * step;

        var scale = WorldScale;
        var size = Size * scale;
        var lip = IsBare ? 0 : Math.Min(Look.Lip, size.Y * 0.09f);
        var face = Position + new Vector2(0, lip / 2 - lip * 0.8f * sunk);
        var colour = IsSelected ? Look.Emerald : Colour ?? Look.Button;
        if (!Enabled)
            colour = colour.Mix(Look.Panel, 0.65f);
        colour = colour.Lighter(0.13f * glow);
        if (!IsBare)
        {
            var corner = Corner * scale.Y;
            var tall = size - new Vector2(0, lip);
            painter.Plate(Position - new Vector2(0, lip / 2), tall, corner, colour.Darker(0.38f), Enabled);
            painter.Round(face, tall, corner, colour.Lighter(0.1f), colour);
            painter.Rim(face, tall, corner, Enabled ? 0.3f : 0.08f);
        }
        var ink = TextColour ?? (IsBare ? Look.Text : Look.TextOn(colour));
        DrawFace(painter, face, size, Enabled ? ink : ink.Fade(0.45f), scale.Y * (IsBare ? 1 + 0.08f * glow - 0.08f * sunk : 1));
    }

    void DrawFace(Painter painter, Vector2 face, Vector2 size, Colour colour, float scale)
    {
        var height = TextHeight * scale;
        var picture = Icon is null ? null : Pictures.Find(Icon);
        // Signs take the colour of the text, pictures keep their own.
        var tint = Icon?.StartsWith("icon_") == true ? colour : Engine.Colour.White with { A = colour.A };
        if (Text == "")
        {
            if (picture is not null)
                painter.Draw(picture, face, new(Math.Min(size.X, size.Y) * (IsBare ? 0.9f : 0.6f) * scale / WorldScale.Y), 0, tint);
            return;
        }
        if (HasIconAbove && picture is not null)
        {
            // It takes what the text leaves.
            var above = Math.Clamp(size.Y - 2.4f * height, 1.3f * height, 2.4f * height);
            painter.Draw(picture, face + new Vector2(0, height * 0.6f), new(above), 0, tint);
            painter.Fitted(Text, face - new Vector2(0, above / 2 + height * 0.1f), height, size.X - height * 0.5f, false, colour, Align.Middle);
            return;
        }
        var icon = picture is null ? 0 : height * 1.25f;
        var gap = picture is null ? 0 : height * 0.35f;
        var room = size.X - icon - gap - Math.Min(size.Y * 0.5f, 64);
        var width = Math.Min(room, Text.Split('\n').Max(line => painter.Measure(line, height)));
        if (picture is not null)
            painter.Draw(picture, face - new Vector2((width + gap) / 2, 0), new(icon), 0, tint);
        painter.Fitted(Text, face + new Vector2((icon + gap) / 2, 0), height, room, false, colour, Align.Middle);
    }
}
