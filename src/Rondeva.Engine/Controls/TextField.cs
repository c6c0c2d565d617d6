namespace Rondeva.Engine;

/// <summary>A line that the player types.</summary>
public sealed class TextField : Control
{
    /// <summary>Tells whether a letter can be drawn.</summary>
    internal static Func<int, bool> CanShow { get; set; } = _ => true;

    /// <summary>When a letter was typed that can't be drawn.</summary>
    double refusedAt = double.NegativeInfinity;

    /// <summary>The whole text is marked: the next letter takes its place.</summary>
    bool isMarked;

    public TextField(string name = "") : base(name) => (TakesPointer, Size) = (true, new(640, 128));

    /// <summary>Told after every change by the player.</summary>
    public List<Action<string>> Changed { get; } = [];

    /// <summary>Told once the player is done with the line.</summary>
    public List<Action<string>> Ended { get; } = [];

    /// <summary>Told after that if it was the enter key, which also does what the line is there for.</summary>
    public List<Action> Entered { get; } = [];

    /// <summary>Set by code, it tells nobody.</summary>
    public string Text { get; set; } = "";

    /// <summary>Stands there while the field is empty.</summary>
    public string Hint { get; set; } = "";

    public int Longest { get; set; } = 24;

    /// <summary>Takes whole numbers only.</summary>
    public bool IsNumber { get; set; }

    public float TextHeight { get; set; } = Look.Body;

    public bool IsTyped => Scene?.Controls.Typed == this;

    /// <summary>A second press puts the cursor behind the text instead.</summary>
    internal void Begin(bool again) => isMarked = !again && Text != "";

    internal void Type(string letters)
    {
        var shown = string.Concat(letters.EnumerateRunes().Where(letter => CanShow(letter.Value)));
        if (shown != letters)
            refusedAt = Clock.RealNow;
        var fitting = new string([.. shown.Where(letter => !char.IsControl(letter) && (!IsNumber || letter == '-' || char.IsAsciiDigit(letter)))]);
        if (fitting == "")
            return;
        var longer = isMarked ? fitting : Text + fitting;
        var end = Math.Min(Longest, longer.Length);
        // Some letters are two characters long, and half of one is nothing that can be stored.
        Change(longer[..(char.IsHighSurrogate(longer[end - 1]) ? end - 1 : end)]);
    }

    internal void Erase()
    {
        if (Text != "")
            Change(isMarked ? "" : Text[..^(Text.Length > 1 && char.IsLowSurrogate(Text[^1]) ? 2 : 1)]);
    }

    internal void End()
    {
        foreach (var handler in Ended.ToArray())
            handler(Text);
    }

    internal void Enter()
    {
        foreach (var handler in Entered.ToArray())
            handler();
    }

    void Change(string to)
    {
        isMarked = false;
        if (to == Text)
            return;
        Text = to;
        foreach (var handler in Changed.ToArray())
            handler(Text);
    }

    public override string Tip => IsRefused ? "This letter can't be used here." : "";

    protected override bool IsRefused => Clock.RealNow - refusedAt < 3;

    public override void Draw(Painter painter)
    {
        var size = Size * WorldScale;
        painter.Round(Position, size, Math.Min(Look.Corner, size.Y / 2), Look.Field.Lighter(IsHovered ? 0.06f : 0));
        var edge = IsTyped ? Look.Emerald : Look.PanelEdge;
        painter.Outline(Position, size, Math.Min(Look.Corner, size.Y / 2), edge, edge);
        var line = Text == "" && !IsTyped ? Hint : Text;
        var height = TextHeight * WorldScale.Y;
        var room = size.X - 64;
        height *= Math.Min(1, room / Math.Max(1, painter.Measure(line, height)));
        var left = Position.X - painter.Measure(line, height) / 2;
        if (IsTyped && isMarked)
            painter.Round(new(left + painter.Measure(line, height) / 2, Position.Y), new(painter.Measure(line, height) + 24, height * 1.15f), 12,
                Look.Emerald.Fade(0.45f));
        painter.Text(line, new(left, Position.Y), height, Text == "" ? Look.SoftText : Look.Text, Align.Left);
        if (IsTyped && !isMarked && Clock.RealNow % 1 < 0.55)
            painter.Box(new(left + painter.Measure(line, height) + 6, Position.Y), new(5, height * 0.9f), Look.Emerald);
    }
}
