using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Marks an obstacle that takes the theme's colour when a race is set up.</summary>
public sealed class ObstacleColors : Component
{
    /// <summary>Moving parts stand out against the rest.</summary>
    public float Lighter { get; init; }

    /// <summary>How much of the ground's colour is in it. What only frames the track steps back.</summary>
    public float Dimmer { get; init; }

    /// <summary>Less than 1 for pictures behind the marbles.</summary>
    public float Cover { get; init; } = 1;

    public static void TintAll(Scene scene, Colour colour) => TintAll(scene.World, colour);

    /// <summary>A node and all below it.</summary>
    public static void TintAll(Node node, Colour colour)
    {
        node.Get<ObstacleColors>()?.Tint(colour);
        foreach (var child in node.Children)
            TintAll(child, colour);
    }

    /// <summary>What it wears before a ground.</summary>
    public Colour Of(Colour colour, Colour ground) => colour.Lighter(Lighter).Mix(ground, Dimmer).Fade(Cover);

    public void Tint(Colour colour)
    {
        colour = Of(colour, Scene.Camera.Background);
        if (Node.Get<Form>() is { } form)
            form.Colour = colour;
        else if (Node.Get<Sprite>() is { } sprite)
            sprite.Tint = colour;
    }
}
