using System.Text;

namespace Rondeva.Rooms;

/// <summary>Properties of a room or a player: whole numbers, floats, doubles and texts under their names.</summary>
public sealed class Table : OrderedDictionary<string, object>
{
    const int Most = 128;

    /// <summary>Bytes of all names and texts together.</summary>
    const int MostText = 2000;

    /// <summary>Bytes of a table in a message, which also says whose it is.</summary>
    const int MostPart = Protocol.LongestMessage - 20;

    /// <summary>A dictionary's own one is quicker, until somebody makes up names that are all alike to it.</summary>
    static readonly EqualityComparer<string> names = EqualityComparer<string>.Create(string.Equals, name => name.GetHashCode());

    public Table() : base(names) { }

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

    static int LengthOf(KeyValuePair<string, object> text) => Encoding.UTF8.GetByteCount(text.Key) + Encoding.UTF8.GetByteCount(text.Value as string ?? "");

    /// <summary>The same in tables that fit into a message each. At least one.</summary>
    internal List<Table> Parts()
    {
        List<Table> parts = [[]];
        var length = 0;
        foreach (var one in this)
        {
            // With its number, or what says how long its texts are.
            var more = LengthOf(one) + 11;
            if ((length += more) > MostPart)
            {
                parts.Add([]);
                length = more;
            }
            parts[^1].Add(one.Key, one.Value);
        }
        return parts;
    }

    /// <summary>
    /// Takes over all values of another table, and leaves the rest as it is. Where both together are too much, those make way that were set first:
    /// whoever has filled a table up before keeps nobody else from using it.
    /// </summary>
    public void Merge(Table changes)
    {
        // To take one out moves all that follow. For many of them that would take longer than a new table.
        if (changes.Count > 8)
            Fill([.. this.Where(one => !changes.ContainsKey(one.Key)), .. changes]);
        else
            foreach (var (name, value) in changes)
            {
                Remove(name);
                Add(name, value);
            }
        if (Excess(this) is > 0 and var excess)
            Fill([.. this.Skip(excess)]);
    }

    void Fill(KeyValuePair<string, object>[] all)
    {
        Clear();
        foreach (var (name, value) in all)
            Add(name, value);
    }

    /// <summary>How many are to make way.</summary>
    static int Excess(IReadOnlyList<KeyValuePair<string, object>> all)
    {
        var (count, length) = (0, all.Sum(LengthOf));
        for (; all.Count - count > Most || length > MostText; count++)
            length -= LengthOf(all[count]);
        return count;
    }

    internal Table Over(Line line)
    {
        var table = new Table();
        foreach (var (name, value) in line.Many([.. this], Most, one => KeyValuePair.Create(line.Word(one.Key), Value(line, one.Value))))
            table[name] = value;
        return Excess(table) > 0 ? throw new FormatException("A table is too large.") : table;
    }

    static object Value(Line line, object value) => (Kind)line.Byte((byte)KindOf(value)) switch
    {
        Kind.Int => line.Whole(value as int? ?? 0),
        Kind.Float => line.Float(value as float? ?? 0),
        Kind.Double => line.Number(value as double? ?? 0),
        Kind.Text => line.Text(value as string ?? ""),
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
