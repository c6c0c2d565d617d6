namespace Rondeva.Race;

/// <summary>How large a marble is, and how it rolls: here one on a track. Its mass is so small that a nudge shows in a crowd.</summary>
public sealed record Physique(float Width = MarbleScript.Width, float Mass = 0.03f, float Bounce = 0.25f, float Friction = 0.15f, float Drag = 0);
