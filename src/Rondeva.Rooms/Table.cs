using System.Text;

namespace Rondeva.Rooms;

/// <summary>Properties of a room or a player: whole numbers, floats, doubles and texts under their names.</summary>
public sealed class Table : OrderedDictionary<string, object>
{
    /// <summary>In bytes. All rules of a room take half of that.</summary>
    const int Most = 3000;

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

    /// <summary>In bytes, at most.</summary>
    int Length => this.Sum(one => 12 + Encoding.UTF8.GetByteCount(one.Key) + Encoding.UTF8.GetByteCount(one.Value as string ?? ""));

    /// <summary>
    /// Takes over all values of another table, and leaves the rest as it is. Where both together are too much, those make way that were set first:
    /// whoever has filled a table up before keeps nobody else from using it.
    /// </summary>
    public void Merge(Table changes)
    {
        foreach (var (name, value) in changes)
        {
            Remove(name);
            Add(name, value);
        }
        while (Length > Most)
            RemoveAt(0);
    }

    /// <summary>What another table doesn't hold, or holds otherwise.</summary>
    public Table Beyond(Table known)
    {
        var news = new Table();
        foreach (var (name, value) in this)
            if (!value.Equals(known.GetValueOrDefault(name)))
                news.Add(name, value);
        return news;
    }

    internal Table Over(Wire wire)
    {
        var table = new Table();
        foreach (var (name, value) in wire.Many([.. this], one => KeyValuePair.Create(wire.Word(one.Key), Value(wire, one.Value))))
            table[name] = value;
        return table.Length <= Most ? table : throw new FormatException("A table is too large.");
    }

    static object Value(Wire wire, object value) => (Kind)wire.Byte((byte)KindOf(value)) switch
    {
        Kind.Int => wire.Whole(value as int? ?? 0),
        Kind.Float => wire.Float(value as float? ?? 0),
        Kind.Double => wire.Number(value as double? ?? 0),
        Kind.Text => wire.Text(value as string ?? ""),
        _ => throw new FormatException("A table holds something unknown."),
    };

    static Kind KindOf(object value) => value switch
    {
        int => Kind.Int,
        float => Kind.Float,
        double => Kind.Double,
        _ => Kind.Text,
    };
}
