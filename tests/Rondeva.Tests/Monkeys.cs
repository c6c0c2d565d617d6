namespace Rondeva.Tests;

[Collection(nameof(Monkeys))]
public sealed class Monkeys
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public Task A_monkey_breaks_nothing(int seed) => PlayedGame.Play("--fast", "--monkey", "600", "--seed", $"{seed}");
}
