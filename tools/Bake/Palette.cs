namespace Rondeva.Bake;

/// <summary>Finds the 256 colours that show a picture best. A ball has few hues in many shades, so nobody sees the difference.</summary>
sealed class Palette
{
    /// <summary>Red, green, blue and alpha, one after the other.</summary>
    public readonly List<byte[]> Colours = [];

    public readonly byte[] Indexes;

    const int Most = 256;

    sealed class Shade(byte[] colour)
    {
        public readonly byte[] Colour = colour;
        public int Pixels;
    }

    public Palette(Picture picture)
    {
        var shades = new Dictionary<int, Shade>();
        for (var i = 0; i < picture.Pixels.Length; i += 4)
        {
            var key = BitConverter.ToInt32(picture.Pixels, i);
            if (!shades.TryGetValue(key, out var shade))
                shades[key] = shade = new(picture.Pixels[i..(i + 4)]);
            shade.Pixels++;
        }

        var boxes = new PriorityQueue<Shade[], double>();
        boxes.Enqueue([.. shades.Values], 0);
        while (boxes.Count < Most && boxes.TryPeek(out var widest, out _) && widest.Length > 1)
            foreach (var half in Split(boxes.Dequeue()))
                boxes.Enqueue(half, -Spread(half).Amount);

        var spots = new Dictionary<int, byte>();
        foreach (var (box, _) in boxes.UnorderedItems)
        {
            foreach (var shade in box)
                spots[BitConverter.ToInt32(shade.Colour)] = (byte)Colours.Count;
            Colours.Add([Mean(box, 0), Mean(box, 1), Mean(box, 2), Mean(box, 3)]);
        }
        Indexes = new byte[picture.Width * picture.Height];
        for (var i = 0; i < Indexes.Length; i++)
            Indexes[i] = spots[BitConverter.ToInt32(picture.Pixels, i * 4)];
    }

    static Shade[][] Split(Shade[] box)
    {
        var channel = Spread(box).Channel;
        var middle = MeanOf(box, channel);
        Shade[] low = [.. box.Where(shade => shade.Colour[channel] <= middle)];
        Shade[] high = [.. box.Where(shade => shade.Colour[channel] > middle)];
        return [low, high];
    }

    /// <summary>The channel in which the colours of a box differ most, and the error made by showing them as one.</summary>
    static (int Channel, double Amount) Spread(Shade[] box)
    {
        var worst = (Channel: 0, Amount: -1.0);
        for (var channel = 0; channel < 4; channel++)
        {
            var mean = MeanOf(box, channel);
            var amount = box.Sum(shade => shade.Pixels * (shade.Colour[channel] - mean) * (shade.Colour[channel] - mean));
            if (amount > worst.Amount)
                worst = (channel, amount);
        }
        return worst;
    }

    static double MeanOf(Shade[] box, int channel) =>
        box.Sum(shade => (double)shade.Pixels * shade.Colour[channel]) / box.Sum(shade => (double)shade.Pixels);

    static byte Mean(Shade[] box, int channel) => (byte)Math.Round(MeanOf(box, channel));
}
