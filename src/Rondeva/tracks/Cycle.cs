namespace Rondeva.Tracks;

/// <summary>Keys of things that move and come back.</summary>
static class Cycle
{
    /// <summary>Goes gently from 0 to 1 and back, and rests at both ends.</summary>
    public static List<Key<T>> ThereAndBack<T>(float seconds, float wait, Func<float, T> value)
    {
        var steps = Math.Max(1, (int)MathF.Round(seconds / 0.1f));
        List<Key<T>> keys = [];
        foreach (var (start, back) in new[] { (0, false), (seconds + wait, true) })
            for (var i = 0; i <= steps; i++)
            {
                var part = (1 - MathF.Cos(MathF.PI * i / steps)) / 2;
                if (i > 0 || !back || wait > 0)
                    keys.Add(new(start + seconds * i / steps, value(back ? 1 - part : part)));
            }
        if (wait > 0)
            keys.Add(new(2 * (seconds + wait), value(0)));
        return keys;
    }

    /// <summary>The same round, begun at a later part of it (0..1).</summary>
    public static List<Key<T>> From<T>(float phase, List<Key<T>> keys, Func<T, T, float, T> between)
    {
        if (phase == 0 || keys.Count < 2)
            return keys;
        var whole = keys[^1].Seconds;
        var start = phase % 1 * whole;
        var next = keys.FindIndex(key => key.Seconds > start);
        var (before, after) = (keys[next - 1], keys[next]);
        var value = between(before.Value, after.Value, (start - before.Seconds) / (after.Seconds - before.Seconds));
        return
        [
            new(0, value),
            .. keys.Skip(next).Select(key => key with { Seconds = key.Seconds - start }),
            // A round that ends elsewhere than it began jumps back on its way.
            .. Equals(keys[0].Value, keys[^1].Value) ? [] : new Key<T>[] { new(whole - start, keys[0].Value) },
            .. keys.Take(next).Skip(1).Select(key => key with { Seconds = key.Seconds + whole - start }),
            new(whole, value),
        ];
    }
}
