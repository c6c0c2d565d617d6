using System.Buffers.Binary;
using System.Numerics;

namespace Rondeva.Online;

/// <summary>Where a marble is at a moment of the shared clock, as small as it can be sent.</summary>
readonly record struct Sighting(double Time, Vector2 At, float Angle, Vector2 Velocity)
{
    const int Length = 12;
    const float Fine = 300;
    const float Speed = 400;
    const double Around = 65.536;

    public byte[] Write()
    {
        var bytes = new byte[Length];
        BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)(Time % Around * 1000));
        Put(bytes, 2, At.X * Fine);
        Put(bytes, 4, At.Y * Fine);
        Put(bytes, 6, MathF.IEEERemainder(Angle, 360) * 180);
        Put(bytes, 8, Velocity.X * Speed);
        Put(bytes, 10, Velocity.Y * Speed);
        return bytes;
    }

    /// <summary>The moment is sent without its higher digits, so it is the one that lies closest to now.</summary>
    public static Sighting? Read(byte[] bytes, double now)
    {
        if (bytes.Length != Length)
            return null;
        var time = BinaryPrimitives.ReadUInt16LittleEndian(bytes) / 1000.0;
        time += Math.Round((now - time) / Around) * Around;
        return new(time, new(Get(bytes, 2) / Fine, Get(bytes, 4) / Fine), Get(bytes, 6) / 180, new(Get(bytes, 8) / Speed, Get(bytes, 10) / Speed));
    }

    static void Put(byte[] to, int at, float value) =>
        BinaryPrimitives.WriteInt16LittleEndian(to.AsSpan(at), (short)Math.Clamp(value, short.MinValue, short.MaxValue));

    static float Get(byte[] from, int at) => BinaryPrimitives.ReadInt16LittleEndian(from.AsSpan(at));
}
