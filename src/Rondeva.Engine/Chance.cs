namespace Rondeva.Engine;

/// <summary>The one source of chance.</summary>
public static class Chance
{
    static Random random = new(), apart = new();

    public static void Seed(int seed) => (random, apart) = (new(seed), new(seed));

    /// <summary>A source for one thing alone: what it draws later depends on nothing else that happens.</summary>
    public static Random Apart() => new(apart.Next());

    /// <summary>A whole number from the first up to, but not including, the second.</summary>
    public static int Int(int from, int below) => below <= from ? from : random.Next(from, below);

    public static float Float(float from, float to) => from + (to - from) * random.NextSingle();

    public static T Pick<T>(IReadOnlyList<T> list) => list[random.Next(list.Count)];

    public static void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var other = random.Next(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
