using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>What happens to a marble that touches a piece.</summary>
readonly record struct Surface()
{
    public float Bounce { get; init; }
    public float Grip { get; init; } = 0.1f;

    /// <summary>Sends the marble back.</summary>
    public bool Kills { get; init; }

    /// <summary>Force on every step of contact.</summary>
    public Vector2 Belt { get; init; }

    /// <summary>Force at the first touch.</summary>
    public Vector2 Boost { get; init; }

    /// <summary>Seconds for which a boosted marble may go faster than others.</summary>
    public float Fast { get; init; }

    /// <summary>Only a picture behind the marbles.</summary>
    public bool IsPaint { get; init; }

    /// <summary>How much of the ground paint hides.</summary>
    public float Cover { get; init; } = 0.25f;

    /// <summary>One that it keeps in every theme.</summary>
    public Colour? Colour { get; init; }

    /// <summary>A theme that the player has mixed gives it its own colour instead.</summary>
    public bool IsTinted { get; init; }

    /// <summary>Only a mark on top of other forms: eyes, windows.</summary>
    public bool IsInk { get; init; }

    /// <summary>What the game knows it by: a goal, or a belt.</summary>
    public string Name { get; init; } = "";

    /// <summary>There, but without a picture.</summary>
    public bool IsUnseen { get; init; }

    public bool IsSolid => !IsPaint && !IsInk;

    /// <summary>Pushes those in front of it, and lets them through.</summary>
    public bool IsWind => IsPaint && Push != default;

    public bool IsFelt => IsSolid || IsWind;

    public Vector2 Push => Belt + Boost;
}
