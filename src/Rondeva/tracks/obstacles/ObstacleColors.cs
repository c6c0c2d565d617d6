using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Marks an obstacle that takes the theme's colour when a race is set up.</summary>
public sealed class ObstacleColors : Component
{
    /// <summary>Moving parts stand out against the rest.</summary>
    public float Lighter { get; init; }

    /// <summary>Kept, unless the player has mixed one.</summary>
    public Colour? Natural { get; init; }

    /// <summary>Less than 1 for pictures behind the marbles.</summary>
    public float Cover { get; init; } = 1;

    /// <summary>A node and all below it.</summary>
    /// <param name="isPure">All wear that very colour.</param>
    public static void TintAll(Node node, Colour colour, bool isPure = false)
    {
        node.Get<ObstacleColors>()?.Tint(colour, isPure);
        foreach (var child in node.Children)
            TintAll(child, colour, isPure);
    }

    public Colour Of(Colour colour, bool isPure) => (isPure ? colour : Natural ?? colour.Lighter(Lighter)).Fade(Cover);

    void Tint(Colour colour, bool isPure)
    {
        colour = Of(colour, isPure);
        if (Node.Get<Form>() is { } form)
            form.Colour = colour;
        else if (Node.Get<Sprite>() is { } sprite)
            sprite.Tint = colour;
    }
}
