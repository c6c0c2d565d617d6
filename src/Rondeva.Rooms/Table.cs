using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>Properties of a room or a player: whole numbers, floats, doubles and texts under their names.</summary>
public sealed class Table : Dictionary<string, object>
{
    const int Most = 128;
    const int LongestName = 40;
    const int LongestText = 200;

    /// <summary>Of all names and texts together: whoever joins gets the tables of a whole room in one message.</summary>
    const int MostLetters = 4000;

    enum Kind : byte
    {
        Int,
        Float,
        Double,
        Text,
    }

    /// <summary>None where there is no value, or one of another kind.</summary>
    public int? Int(string name) => this.GetValueOrDefault(name) is int value ? value : null;

    public float? Float(string name) => this.GetValueOrDefault(name) is float value ? value : null;

    public double? Double(string name) => this.GetValueOrDefault(name) is double value ? value : null;

    public string? Text(string name) => this.GetValueOrDefault(name) as string;

    /// <summary>Takes over all values of another table, and leaves the rest as it is. Throws a <see cref="FormatException"/> where it grows too large.</summary>
    public void Merge(Table changes)
    {
        foreach (var (name, value) in changes)
            this[name] = value;
        if (Count > Most || this.Sum(one => one.Key.Length + (one.Value as string ?? "").Length) > MostLetters)
            throw new FormatException("A table is too large.");
    }

    internal void Write(NetDataWriter to)
    {
        to.Put((byte)Count);
        foreach (var (name, value) in this)
        {
            to.Put(name, LongestName);
            switch (value)
            {
                case int whole:
                    to.Put((byte)Kind.Int);
                    to.Put(whole);
                    break;
                case float part:
                    to.Put((byte)Kind.Float);
                    to.Put(part);
                    break;
                case double fine:
                    to.Put((byte)Kind.Double);
                    to.Put(fine);
                    break;
                default:
                    to.Put((byte)Kind.Text);
                    to.Put($"{value}", LongestText);
                    break;
            }
        }
    }

    /// <summary>Throws a <see cref="FormatException"/> for what no table can hold.</summary>
    internal static Table Read(NetDataReader from)
    {
        var table = new Table();
        int count = from.GetByte();
        if (count > Most)
            throw new FormatException("A table is too large.");
        for (; count > 0; count--)
        {
            var name = from.GetString(LongestName);
            table[name] = (Kind)from.GetByte() switch
            {
                Kind.Int => from.GetInt(),
                Kind.Float => from.GetFloat(),
                Kind.Double => from.GetDouble(),
                Kind.Text => from.GetString(LongestText),
                _ => throw new FormatException("A table holds something unknown."),
            };
        }
        return table;
    }
}
