using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Marbles of a team may look as different as they like: what they share is the colour of the ring around them.</summary>
public static class TeamColours
{
    static readonly Colour[] colours =
    [
        Look.Emerald, Look.Danger, Look.Calm, Look.Gold, new(164, 92, 226), new(244, 128, 44),
        new(70, 206, 224), new(246, 138, 194), new(176, 216, 64), new(150, 98, 66), new(236, 236, 244), new(120, 126, 150),
    ];

    /// <summary>Teams count from 1.</summary>
    public static Colour Of(int team) => colours[team - 1];

    /// <summary>For texts on that colour.</summary>
    public static Colour TextOn(int team) => Look.TextOn(Of(team));

    /// <summary>For a marble that is so wide.</summary>
    public static Sprite Ring(int team, float width) => new() { Picture = Pictures.Find("ui_circle"), Size = new(width * 1.3f), Tint = Of(team), Layer = 9 };
}
