using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>A marble of a classic roster: all that is kept of it is the number of its skin.</summary>
public sealed class ClassicSlot(Edition edition, string key, int team, int number, int flat, bool isOwn) : Slot(key, team, number, flat, isOwn)
{
    readonly string key = key;

    public override int Skin
    {
        get => edition.Read(key, IsOwn);
        set => edition.Write(key, value);
    }

    /// <summary>Nobody has ever chosen its skin.</summary>
    public bool IsBare => Settings.GetInt(key) == 0;

    public override int Eyes
    {
        get => Looks.NoEyes;
        set { }
    }

    public override IReadOnlyList<Family> Families => edition.Families;

    public override bool IsPlain => true;

    public override string BoughtKey(Skin skin) => skin.ClassicKey;

    /// <summary>The one that a newcomer wears was never bought, and stays the player's own.</summary>
    public override bool Owns(Skin skin) => skin.Number == edition.First || base.Owns(skin);
}
