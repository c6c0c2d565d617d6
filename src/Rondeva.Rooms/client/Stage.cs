namespace Rondeva.Rooms;

/// <summary>How far the way into a room is.</summary>
public enum Stage
{
    Offline,
    Connecting,
    Lobby,
    Room,
}
