using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>Strangers send all kinds of things; each would be a line in the log.</summary>
sealed class Silence : INetLogger
{
    public void WriteNet(NetLogLevel level, string text, params object[] arguments) { }
}
