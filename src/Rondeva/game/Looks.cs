using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Rondeva;

public enum Family
{
    Country,
    State,
    Color,
}

/// <summary>What marbles can wear.</summary>
public static class Looks
{
    public const int Eyes = 52;
    public const int NoEyes = 100;

    /// <summary>Skins that are pictures of the player's own.</summary>
    public static readonly Customs Customs = new(601, 32);

    /// <summary>Worn when there is nothing else to wear.</summary>
    public const int Plain = 401;

    /// <summary>From this size on, the shared sheets are too coarse.</summary>
    const float Large = 270;

    static readonly Dictionary<int, Skin> skins = Read();

    /// <summary>In the order of their numbers.</summary>
    public static IReadOnlyCollection<Skin> All => skins.Values;

    public static Skin? Find(int skin) => skins.GetValueOrDefault(skin);

    /// <summary>Every skin that the player has bought.</summary>
    public static IEnumerable<int> Owned => from skin in All where Settings.GetInt(skin.BoughtKey) == 1 select skin.Number;

    public static string NameOf(int skin) => Find(skin)?.Name ?? (Customs.SlotOf(skin) is null ? "" : "My marble");

    /// <summary>A marble that was never dressed still races.</summary>
    public static int Valid(int skin) => Customs.SlotOf(skin) is not null || Find(skin) is not null ? skin : Plain;

    /// <summary>The trail that belongs to a skin.</summary>
    public static Colour TrailOf(int skin) => Find(skin)?.Trail ?? Colour.White;

    /// <summary>The player has made that picture, and kept it.</summary>
    public static bool IsMade(int custom) => Settings.GetInt($"iscustomskin{custom}") == 2;

    public static void SetMade(int custom, bool isThere)
    {
        Settings.Set($"iscustomskin{custom}", isThere ? 2 : 1);
        Settings.Set("mymarbleamount", Math.Max(0, Settings.GetInt("mymarbleamount") + (isThere ? 1 : -1)));
    }

    /// <summary>2 once a place for a picture of the player's own is paid for.</summary>
    public static string SlotKey(int custom) => $"customskin{custom}bought";

    /// <summary>Pictures of which the settings know nothing have outlived them: no other may be written over one.</summary>
    public static void FindLost()
    {
        foreach (var custom in Customs.Slots.Where(custom => Settings.GetInt($"iscustomskin{custom}") == 0 && File.Exists(CustomFile(custom))))
        {
            Settings.Set(SlotKey(custom), 2);
            SetMade(custom, true);
        }
    }

    /// <summary>A picture of the player's own where there is one; none for a number that names nothing.</summary>
    public static Picture? PictureOf(int skin) => Customs.SlotOf(skin) is { } custom ? Pictures.FromFile(CustomFile(custom)) : Pictures.Find("skin" + skin);

    public static Picture? EyesOf(int eyes) => Pictures.Find("eyes" + eyes);

    /// <summary>As it looks best so wide.</summary>
    public static Picture? Sharp(string name, float wide) => wide < Large ? Pictures.Find(name) : Pictures.FindLarge(name);

    /// <summary>Draws a marble with its eyes. A riddle stands for a skin that isn't there.</summary>
    public static void Marble(this Painter painter, int skin, int eyes, Vector2 at, float wide, float degrees = 0)
    {
        var found = Customs.SlotOf(skin) is null ? Sharp("skin" + skin, wide) : PictureOf(skin);
        if ((found ?? Sharp("marble_question", wide)) is { } ball)
            painter.Draw(ball, at, new(wide), degrees);
        if (Sharp("eyes" + eyes, wide) is { } pair)
            painter.Draw(pair, at, new(wide), degrees);
    }

    public static string CustomFile(int custom) => Path.Combine(UserFolders.Data, $"customMarble{custom}.png");

    static Dictionary<int, Skin> Read()
    {
        Dictionary<int, Skin> read = [];
        foreach (var (i, line) in File.ReadLines(Path.Combine(AppContext.BaseDirectory, "assets", "marbles.tsv")).Index().Skip(1))
            try
            {
                var skin = Read(line.Split('\t'));
                if (!read.TryAdd(skin.Number, skin))
                    throw new InvalidDataException($"{skin.Number} is taken.");
            }
            catch (Exception fault)
            {
                throw new InvalidDataException($"marbles.tsv, line {i + 1}: {fault.Message}");
            }
        return read;
    }

    static Skin Read(string[] cells)
    {
        var (number, family) = (int.Parse(cells[0], CultureInfo.InvariantCulture), Enum.Parse<Family>(cells[1], true));
        var (first, end) = family == Family.Color ? (Plain, Customs.First) : (1, Plain);
        if (number < first || number >= end)
            throw new InvalidDataException($"{number} is no number for a {cells[1]}.");
        return new(number, family, cells[2], Colour.Hex(int.Parse(cells[4], NumberStyles.HexNumber, CultureInfo.InvariantCulture)));
    }
}

/// <summary>A marble's picture, its name, and the trail that belongs to it.</summary>
public sealed record Skin(int Number, Family Family, string Name, Colour Trail)
{
    /// <summary>1 once the player owns it.</summary>
    public string BoughtKey { get; } = $"skin{Family.ToString().ToLowerInvariant()}{Number}bought";

    /// <summary>1 once the player owns it in the classic game.</summary>
    public string ClassicKey { get; } = Family == Family.Color ? $"Skin{Number - 400}Bought" : $"Skin{Family}{Number}Bought";
}
