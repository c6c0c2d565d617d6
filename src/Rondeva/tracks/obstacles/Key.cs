namespace Rondeva.Tracks;

/// <summary>A moment in the round of a moving obstacle, and its place, its angle or its size then.</summary>
public readonly record struct Key<T>(float Seconds, T Value);
