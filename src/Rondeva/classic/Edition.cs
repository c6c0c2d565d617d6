using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>The classic game comes in several editions, which differ in what the marbles wear.</summary>
public sealed class Edition
{
    public static readonly Edition Colors = new("Colors", "Colors", "colors", "selectedskin", [Family.Color])
    {
        First = 401, ZombiePrice = 3, Lesson = ("Colors first", "Your gift buys {0} more of them."),
    };
    public static readonly Edition Countryballs = new("Countryballs", "CB", "countryballs", "selectedcountry", [Family.Country, Family.State])
    {
        First = 1, ZombiePrice = 5, Lesson = ("Now the countries", "A new gift buys {0} more of them."),
    };

    public static readonly Edition[] All = [Colors, Countryballs];

    const string Chosen = "colororcountry";

    readonly string ownKey;
    readonly int count;

    Edition(string name, string scene, string word, string ownKey, Family[] families)
    {
        (Name, Scene, Word, this.ownKey, Families) = (name, scene, word, ownKey, families);
        count = Looks.All.Count(skin => families.Contains(skin.Family));
        Own = new(this, ownKey, 1, 1, 1, true);
        Modes = ClassicModes.Of(this);
    }

    /// <summary>The one whose marble the player has dressed last.</summary>
    public static Edition OfPlayer => All.ElementAtOrDefault(Settings.GetInt(Chosen)) ?? Colors;

    public string Name { get; }

    /// <summary>The names of its scenes begin with it.</summary>
    public string Scene { get; }

    /// <summary>Stands in the keys of its own settings.</summary>
    public string Word { get; }

    public Family[] Families { get; }

    /// <summary>The skin that is stored as 1.</summary>
    public int First { get; private init; }

    /// <summary>Emeralds for a zombie's skin, which is then owned in all editions.</summary>
    public int ZombiePrice { get; private init; }

    /// <summary>What a newcomer is told while its shop is the next to visit. {0} is how many marbles the gift still buys.</summary>
    public (string Title, string Text) Lesson { get; private init; }

    /// <summary>The player's own marble.</summary>
    public ClassicSlot Own { get; }

    /// <summary>What its shop still sells. A marble pays nothing for what it wears.</summary>
    public IEnumerable<Skin> Missing =>
        Looks.All.Where(skin => Families.Contains(skin.Family) && skin.Number != Own.Skin && !Own.Owns(skin));

    /// <summary>The forty levels first, then everything else.</summary>
    public IReadOnlyList<ClassicMode> Modes { get; }

    public ClassicMode this[Kind kind] => Modes.First(mode => mode.Kind == kind);

    /// <summary>Some rosters serve all editions. Where one has fewer skins, its first ones stand in for the others.</summary>
    public int SkinOf(int stored) => First + Math.Max(0, stored - 1) % count;

    internal int Stored(int skin) => skin - First + 1;

    /// <summary>An opponent that nobody has missed yet wears the first skin; the player's team wears what the player does.</summary>
    internal int Read(string key, bool isOwn) => SkinOf(Settings.GetInt(key) is var stored && stored == 0 && isOwn ? Settings.GetInt(ownKey) : stored);

    internal void Write(string key, int skin)
    {
        Settings.Set(key, Stored(skin));
        if (key == ownKey)
            Settings.Set(Chosen, Array.IndexOf(All, this));
    }

    /// <summary>What its marbles wear is a colour, which paints their tiles too. The tiles of others get one of their own.</summary>
    public bool HasColours => Families.Contains(Family.Color);

    /// <summary>The player says which of its families opponents are drawn from.</summary>
    public bool HasChoice => Families.Length > 1;

    public Family[] Drawn => HasChoice && CountryState.Value is var family and (0 or 1) ? [Families[family]] : Families;

    /// <summary>The place of the family that opponents are drawn from, or 2 for both.</summary>
    public static readonly Option CountryState = new("countrystate", 0, 0, 2);

    /// <summary>Gives every opponent another skin. Some may be equal, and some like the player.</summary>
    public void Shuffle(LineUp lineUp) => Dress(lineUp.Slots, (skins, _) => Chance.Pick(skins));

    /// <summary>The first opponents that a player meets are the same for everybody, and far apart in the shop. Whoever was dressed before stays so.</summary>
    public void Introduce(LineUp lineUp)
    {
        Dress(lineUp.Slots.Where(slot => slot is ClassicSlot { IsBare: true }), (skins, i) =>
        {
            int At(int index) => skins[index * 37 % skins.Length];
            // None looks like the player: the skin of the player's own place is free.
            return At(i) == Own.Skin ? At(1) : At(i);
        });
    }

    void Dress(IEnumerable<Slot> slots, Func<int[], int, int> choose)
    {
        int[] skins = [.. from skin in Looks.All where Drawn.Contains(skin.Family) select skin.Number];
        foreach (var slot in slots)
            if (!slot.IsOwn)
                slot.Skin = choose(skins, slot.Flat);
    }
}
