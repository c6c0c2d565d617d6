using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>The player's own score looks the same beside every track and in every table.</summary>
public static class OwnMark
{
    /// <summary>Green, in a white frame like the ring around the own marble. A team keeps its colour.</summary>
    public static void Mark(this Panel plate, bool isOwn, Colour? otherwise = null, Colour? team = null) =>
        (plate.Colour, plate.Frame) = (team ?? (isOwn ? Look.Emerald.Darker(0.35f) : otherwise), isOwn ? Look.Text : null);
}
