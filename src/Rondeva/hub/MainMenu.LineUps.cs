using Rondeva.Engine;

namespace Rondeva.Hub;

// Who races: the opponents are dealt at random, the player's own marbles wear what was bought.
public sealed partial class MainMenu
{
    static IEnumerable<LineUp> LineUps => Mode.All.Select(mode => mode.LineUp).OfType<LineUp>();

    static Option SwitchOf(Family family) => family switch { Family.Country => randomCountries, Family.State => randomStates, _ => randomColors };

    /// <summary>Fills whatever was never set, and mends rules that no race could keep.</summary>
    public static void GetPlayInfo()
    {
        Mode.TeamCount.Mend();
        foreach (var mode in Mode.All)
        {
            mode.Rule.Fit();
            mode.Marbles.Mend();
            mode.Playlist?.Keep();
        }
        Nations.Keep();
        foreach (var lineUp in LineUps)
        {
            Deal(lineUp, lineUp.Slots.Where(slot => slot is { IsOwn: false, Skin: 0 }));
            foreach (var slot in lineUp.Slots.Where(slot => slot.Eyes == 0))
                slot.Eyes = slot.IsOwn ? 1 : AnyEyes;
        }
        // Both wait until the player's first marble has been bought.
        if (Mode.Elimination.LineUp![1] is not { Skin: not 0 } first)
            return;
        if (Settings.GetInt("newtrails") == 0 || Settings.GetInt("newexpansion120") == 0)
            PopulateDefaultTrails();
        if (Settings.GetInt("newmultiplayer") == 0)
            MultiplayerNewClick(first);
    }

    /// <summary>Every marble gets the trail that belongs to its skin. From then on it keeps its trail, whatever it wears.</summary>
    static void PopulateDefaultTrails()
    {
        foreach (var slot in LineUps.SelectMany(lineUp => lineUp.Slots))
            slot.Trail = Looks.TrailOf(slot.Skin);
        Settings.Set("newtrails", 1);
        Settings.Set("newexpansion120", 1);
    }

    /// <summary>Online the player first races with the same marble.</summary>
    static void MultiplayerNewClick(Slot first)
    {
        (LineUp.Online.Skin, LineUp.Online.Eyes, LineUp.Online.Trail) = (first.Skin, first.Eyes, first.Trail);
        Settings.Set("newmultiplayer", 1);
    }

    /// <summary>Whoever wears a picture that the player has thrown away gets something else.</summary>
    void CheckMarbles()
    {
        foreach (var lineUp in LineUps)
        {
            var bare = lineUp.Slots.Where(slot => Looks.IsCustom(slot.Skin) && !Looks.IsMade(slot.Skin)).ToList();
            foreach (var slot in bare)
                slot.Skin = 0;
            Deal(lineUp, bare.Where(slot => !slot.IsOwn));
        }
        Skins.GetStartingMarble();
    }

    public void RandomClick()
    {
        if (Mode.LineUp is { } lineUp)
            Deal(lineUp, lineUp.Slots.Where(slot => !slot.IsOwn));
    }

    public void RandomEyesClick()
    {
        foreach (var slot in Mode.LineUp?.Slots ?? [])
            if (!slot.IsOwn)
                slot.Eyes = AnyEyes;
    }

    static int AnyEyes => Chance.Int(1, Looks.Eyes + 1);

    /// <summary>Deals skins of the families that are switched on. None comes twice before all of them were dealt.</summary>
    static void Deal(LineUp lineUp, IEnumerable<Slot> places)
    {
        var slots = places.ToList();
        var isAnyOn = Enum.GetValues<Family>().Any(family => SwitchOf(family) == 2);
        int[] allowed = [.. from skin in Looks.All where !isAnyOn || SwitchOf(skin.Family) == 2 select skin.Number];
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
