namespace Rondeva;

/// <summary>Slots for things of the player's own. They count from 1, and have numbers beyond all things that come with the game.</summary>
public readonly record struct Customs(int First, int Count)
{
    public IEnumerable<int> Slots => Enumerable.Range(1, Count);

    public IEnumerable<int> Numbers => Enumerable.Range(First, Count);

    public int NumberOf(int slot) => First + slot - 1;

    /// <summary>None for something that comes with the game.</summary>
    public int? SlotOf(int number) => number >= First && number < First + Count ? number - First + 1 : null;
}
