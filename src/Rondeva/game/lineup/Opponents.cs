using Rondeva.Engine;

namespace Rondeva;

/// <summary>Dresses every marble that has nothing to wear: opponents at random, the player's own in what was bought.</summary>
public static class Opponents
{
    static int AnyEyes => Chance.Int(1, Looks.Eyes + 1);

    static IEnumerable<LineUp> LineUps => Mode.All.Select(mode => mode.LineUp).OfType<LineUp>();

    static Option SwitchOf(Family family) =>
        family switch { Family.Country => Player.randomCountries, Family.State => Player.randomStates, _ => Player.randomColors };

    public static void Dress()
    {
        foreach (var lineUp in LineUps)
        {
            // Whoever wears a picture that the player has thrown away gets something else.
            foreach (var slot in lineUp.Slots)
                if (Looks.Customs.SlotOf(slot.Skin) is { } custom && !Looks.IsMade(custom))
                    slot.Skin = 0;
            Deal(lineUp, lineUp.Slots.Where(slot => slot is { IsOwn: false, Skin: 0 }));
            foreach (var slot in lineUp.Slots.Where(slot => slot.Eyes == 0))
                slot.Eyes = slot.IsOwn ? 1 : AnyEyes;
        }
        // A new player's marbles wait until one has been bought.
        if (!Player.HasLearned)
            return;
        DressOwn();
        if (Settings.GetInt("newtrails") == 0 || Settings.GetInt("newexpansion120") == 0)
            PopulateDefaultTrails();
        foreach (var slot in LineUps.Append(LineUp.Online).SelectMany(lineUp => lineUp.Slots))
            slot.MendTrail();
        if (Settings.GetInt("newmultiplayer") == 0)
            MultiplayerNewClick();
    }

    /// <summary>Gives an owned skin to those of the player's own marbles that never had one.</summary>
    static void DressOwn()
    {
        var bare = LineUps.SelectMany(lineUp => lineUp.Slots).Where(slot => slot is { IsOwn: true, Skin: 0 }).ToList();
        if (bare.Count == 0)
            return;
        var skin = DrawOwned();
        foreach (var slot in bare)
            slot.Skin = skin;
        // Opponents were dressed before: whoever happens to look like it would be taken for the player's own.
        foreach (var lineUp in LineUps.Where(lineUp => lineUp.Slots.Intersect(bare).Any()))
            Deal(lineUp, lineUp.Slots.Where(slot => !slot.IsOwn && slot.Skin == skin));
        Settings.Set("firstdone", 1);
    }

    /// <summary>The player's own pictures don't go online: a marble that wears one, or nothing yet, gets a skin that the player owns.</summary>
    public static void DressForFriends()
    {
        if (Looks.Find(Mode.Online.Own!.Skin) is null)
            Mode.Online.Own.Skin = DrawOwned();
    }

    static int DrawOwned()
    {
        var owned = Looks.Owned.ToList();
        if (owned.Count > 0)
            return Chance.Pick(owned);
        Settings.Set(Looks.Find(Looks.Plain)!.BoughtKey, 1);
        return Looks.Plain;
    }

    /// <summary>Every marble gets the trail that belongs to its skin, whatever was picked before.</summary>
    static void PopulateDefaultTrails()
    {
        foreach (var slot in LineUps.SelectMany(lineUp => lineUp.Slots))
            slot.PickedTrail = null;
        Settings.Set("newtrails", 1);
        Settings.Set("newexpansion120", 1);
    }

    /// <summary>Online the player first races with the same marble as at home.</summary>
    static void MultiplayerNewClick()
    {
        var (first, online) = (Mode.Elimination.Own!, Mode.Online.Own!);
        (online.Skin, online.Eyes, online.PickedTrail) = (first.Skin, first.Eyes, first.PickedTrail);
        Settings.Set("newmultiplayer", 1);
    }

    public static void ShuffleSkins(LineUp lineUp) => Deal(lineUp, lineUp.Slots.Where(slot => !slot.IsOwn));

    public static void ShuffleEyes(LineUp lineUp)
    {
        foreach (var slot in lineUp.Slots)
            if (!slot.IsOwn)
                slot.Eyes = AnyEyes;
    }

    /// <summary>Deals skins of the families that are switched on. None comes twice before all of them were dealt.</summary>
    static void Deal(LineUp lineUp, IEnumerable<Slot> dressed)
    {
        var slots = dressed.ToList();
        if (slots.Count == 0)
            return;
        var isAnyOn = Enum.GetValues<Family>().Any(family => SwitchOf(family).IsOn);
        int[] allowed = [.. from skin in Looks.All where !isAnyOn || SwitchOf(skin.Family).IsOn select skin.Number];
        int[] free = [.. allowed.Except(lineUp.Slots.Except(slots).Select(slot => slot.Skin))];
        List<int> pool = [];
        foreach (var slot in slots)
        {
            // A family may be smaller than the line-up, so that each of its skins is worn already.
            if (pool.Count == 0)
                pool = [.. free.Length > 0 ? free : allowed];
            slot.Skin = Chance.Pick(pool);
            pool.Remove(slot.Skin);
        }
    }
}
