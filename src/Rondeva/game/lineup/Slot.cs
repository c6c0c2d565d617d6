using System.Globalization;
using Rondeva.Engine;

namespace Rondeva;

/// <summary>What one marble of a line-up wears. Kept under the keys that are named after its number.</summary>
public class Slot(string word, int team, int number, int flat, bool isOwn)
{
    /// <summary>1 for line-ups without teams.</summary>
    public int Team => Math.Max(1, team);

    /// <summary>Counts from 1 within the team.</summary>
    public int Number => number;

    /// <summary>Counts from 1 through all teams: the number in the marble's name.</summary>
    public int Flat => flat;

    /// <summary>The player's own: its looks must be bought.</summary>
    public bool IsOwn => isOwn;

    /// <summary>0 while nothing was ever chosen.</summary>
    public virtual int Skin
    {
        get => Settings.GetInt(Key("marble"));
        set
        {
            Settings.Set(Key("marble"), value);
            Settings.Set(Key("trail"), TrailText.Write(Trail));
        }
    }

    /// <summary>100 is none.</summary>
    public virtual int Eyes
    {
        get => Settings.GetInt(Key("eyes"));
        set => Settings.Set(Key("eyes"), value);
    }

    /// <summary>None while the player has switched eyes off.</summary>
    public int SeenEyes => Player.isEyes.IsOn ? Eyes : Looks.NoEyes;

    /// <summary>The colour that the player has given to the trail. None leaves it the one that belongs to the skin, which is kept beside the skin.</summary>
    public Colour? PickedTrail
    {
        get => Settings.GetInt(Key("trailpicked")) == 1 ? KeptTrail : null;
        set
        {
            if (value is null)
                Settings.Remove(Key("trailpicked"));
            else
                Settings.Set(Key("trailpicked"), 1);
            Settings.Set(Key("trail"), TrailText.Write(value ?? Looks.TrailOf(Skin)));
        }
    }

    public Colour Trail => PickedTrail ?? Looks.TrailOf(Skin);

    /// <summary>All that is seen of it.</summary>
    public (int, int, Colour) Looked => (Skin, Eyes, Trail);

    Colour? KeptTrail => TrailText.Read(Settings.GetText(Key("trail")));

    /// <summary>Earlier games kept the trail of the first skin, whatever was worn later, and didn't say whether the player had picked it. No skin has the others.</summary>
    public void MendTrail()
    {
        if (PickedTrail is null && KeptTrail is { } kept && kept != Trail)
            PickedTrail = Looks.All.Any(skin => skin.Trail == kept && (!IsOwn || Owns(skin))) ? null : kept;
    }

    /// <summary>What it can wear, besides pictures of the player's own.</summary>
    public virtual IReadOnlyList<Family> Families => Enum.GetValues<Family>();

    /// <summary>Only its skin can be chosen: it has no eyes, and the trail that belongs to the skin.</summary>
    public virtual bool IsPlain => false;

    /// <summary>1 is kept there once the player has bought that skin for it.</summary>
    public virtual string BoughtKey(Skin skin) => skin.BoughtKey;

    public virtual bool Owns(Skin skin) => Settings.GetInt(BoughtKey(skin)) == 1;

    /// <summary>As it goes into a game now.</summary>
    public Racer Racer => new(flat, Looks.Valid(Skin), SeenEyes, Trail, Team);

    public string Key(string what) => word + Some(team) + what + Some(number) + "id";

    static string Some(int number) => number == 0 ? "" : $"{number}";
}

/// <summary>How a trail's colour is stored.</summary>
public static class TrailText
{
    public static string Write(Colour colour) => $"RGBA({colour.R}, {colour.G}, {colour.B}, {colour.A})";

    public static Colour? Read(string text)
    {
        var parts = text.Replace("RGBA(", "").Replace(")", "").Split(',');
        Span<byte> channels = stackalloc byte[4];
        if (parts.Length < 4)
            return null;
        for (var i = 0; i < 4; i++)
            if (!byte.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out channels[i]))
                return null;
        return new(channels[0], channels[1], channels[2], channels[3]);
    }
}
