using Rondeva.Engine;

namespace Rondeva;

/// <summary>A marble as it goes into a game: its number in the line-up, its team, and what it wears.</summary>
public sealed record Racer(int Number, int Skin, int Eyes, Colour Trail, int Team = 1)
{
    public string Name => Looks.NameOf(Skin);
}
