using System.Text;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>Properties of a room or a player: whole numbers, floats, doubles and texts under their names.</summary>
public sealed class Table : Dictionary<string, object>
{
    const int Most = 128;

    /// <summary>Bytes of all names and texts together: whoever joins gets the tables of a whole room in one message.</summary>
    const int MostText = 2000;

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

    bool IsTooLarge => Count > Most || this.Sum(one => Encoding.UTF8.GetByteCount(one.Key) + Encoding.UTF8.GetByteCount(one.Value as string ?? "")) > MostText;

    /// <summary>
    /// Takes over all values of another table, and leaves the rest as it is. Where both together are too much, only the new
    /// ones stay: whoever has filled a table up before keeps nobody else from using it.
    /// </summary>
    public void Merge(Table changes)
    {
        var merged = new Table();
        foreach (var (name, value) in this.Concat(changes))
            merged[name] = value;
        Clear();
        foreach (var (name, value) in merged.IsTooLarge ? changes : merged)
            this[name] = value;
    }

    internal void Write(NetDataWriter to)
    {
        to.Put((byte)Count);
        foreach (var (name, value) in this)
        {
            to.Put(name, Protocol.LongestWord);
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
                    to.Put($"{value}", Protocol.LongestText);
                    break;
            }
        }
    }

    /// <summary>Throws a <see cref="FormatException"/> for what no table can hold.</summary>
    internal static Table Read(NetDataReader from)
    {
        var table = new Table();
        for (int count = from.GetByte(); count > 0; count--)
        {
            var name = from.Word();
            table[name] = (Kind)from.GetByte() switch
            {
                Kind.Int => from.GetInt(),
                Kind.Float => (float)Reading.Sane(from.GetFloat()),
                Kind.Double => from.Number(),
                Kind.Text => from.Text(),
                _ => throw new FormatException("A table holds something unknown."),
            };
        }
        return table.IsTooLarge ? throw new FormatException("A table is too large.") : table;
    }
}
