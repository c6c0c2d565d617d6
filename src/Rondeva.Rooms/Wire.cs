using System.Globalization;
using System.Text;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Writes a message, or reads it. Each call writes the value that it is given and returns it, or ignores it and returns what was read: so one description
/// of a message serves both sides. What can't be throws.
/// </summary>
class Wire
{
    /// <summary>More seconds than a service runs. Marbles that move by an endless number, or by none, stop the game for good.</summary>
    const double Largest = 1e9;

    readonly NetDataReader? from;
    readonly NetDataWriter? to;

    public Wire(NetDataReader from) => this.from = from;

    public Wire(NetDataWriter to) => this.to = to;

    /// <summary>None for what neither a game nor a service says.</summary>
    public static T? Read<T>(NetDataReader said, Func<Wire, T> over) where T : class
    {
        try
        {
            var told = over(new(said));
            return said.EndOfData ? told : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Tests say here what no game would.</summary>
    protected virtual T Part<T>(T value, Func<NetDataReader, T> read, Action<NetDataWriter, T> write)
    {
        if (from is not null)
            return read(from);
        write(to!, value);
        return value;
    }

    public byte Byte(byte value) => Part(value, it => it.GetByte(), (it, value) => it.Put(value));

    public bool Yes(bool value) => Part(value, it => it.GetBool(), (it, value) => it.Put(value));

    public int Whole(int value) => Part(value, it => it.GetInt(), (it, value) => it.Put(value));

    public long Long(long value) => Part(value, it => it.GetLong(), (it, value) => it.Put(value));

    public float Float(float value) => Part(value, it => (float)Sane(it.GetFloat()), (it, value) => it.Put(value));

    public double Number(double value) => Part(value, it => Sane(it.GetDouble()), (it, value) => it.Put(value));

    /// <summary>Of a player or a room. Empty for what is none: some letters take up more room once they are tidied.</summary>
    public string Name(string value) =>
        Part(value, it => Tidy(it.GetString(Protocol.LongestName)) is { Length: <= Protocol.LongestName } name ? name : "", (it, value) => it.Put(value, Protocol.LongestName));

    /// <summary>Of a call or a property. Empty for a longer one, as is a text.</summary>
    public string Word(string value) => Part(value, it => it.GetString(Protocol.LongestWord), (it, value) => it.Put(value, Protocol.LongestWord));

    public string Text(string value) => Part(value, it => it.GetString(Protocol.LongestText), (it, value) => it.Put(value, Protocol.LongestText));

    /// <summary>What is left of a message.</summary>
    public byte[] Spot(byte[] value) => Part(value,
        it => it.AvailableBytes <= Protocol.LongestSpot ? it.GetRemainingBytes() : throw new FormatException("A spot is too long."), (it, value) => it.Put(value));

    public T[] Many<T>(T[] values, Func<T, T> part) where T : struct =>
        [.. Enumerable.Range(0, Byte((byte)values.Length)).Select(i => part(values.ElementAtOrDefault(i)))];

    /// <summary>With nothing, up to so many bytes.</summary>
    public void Fill(int length)
    {
        to?.Put(new byte[length - to.Length]);
        from?.SkipBytes(from.AvailableBytes);
    }

    /// <summary>Of another one, nothing else can be read.</summary>
    public void Language(int own)
    {
        if (Whole(own) != own)
            throw new FormatException("Somebody speaks another language.");
    }

    static double Sane(double number) => Math.Abs(number) <= Largest ? number : throw new FormatException("A number is none.");

    /// <summary>Without line breaks, and without anything that has no width: two names that look alike are the same name.</summary>
    static string Tidy(string name) => string.Concat(name.Normalize().EnumerateRunes().Where(IsSeen)).Trim();

    static bool IsSeen(Rune letter) => Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator
        or UnicodeCategory.ParagraphSeparator or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.OtherNotAssigned);
}
