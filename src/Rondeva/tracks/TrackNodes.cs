using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Builds what a track file describes.</summary>
static class TrackNodes
{
    const float ShuttleStrength = 400;

    /// <summary>What a motor drives passes through all that stands fixed.</summary>
    public const short Fixed = 1000;

    /// <param name="luck">Draws what chance decides on the track, and nothing else.</param>
    public static Node Build(IReadOnlyList<PieceGroup> groups, Random luck)
    {
        var track = new Node();
        var bonds = new Dictionary<Bond, int>();
        var coins = groups.Select(group => group.Toss?.Coin).OfType<object>().Distinct().ToDictionary(coin => coin, _ => luck.Next(2) == 0);
        var thrown = groups.Where(group => group.Toss is not { } toss || coins[toss.Coin] == toss.IsMirrored);
        foreach (var group in thrown.Select(group => group.Drawn(bonds, luck)))
        {
            Node? carrier = null;
            foreach (var alike in group.Pieces.GroupBy(piece => piece.Surface).OrderByDescending(alike => alike.Key.IsSolid))
                if (carrier is not null && !alike.Key.IsFelt)
                    carrier.Children.Add(Decoration(group, alike.Key, [.. alike]));
                else
                {
                    var node = Build(group, alike.Key, [.. alike]);
                    track.Children.Add(node);
                    if (group.Moves || group.IsMounted)
                        carrier ??= node;
                }
        }
        if (groups.Any(group => group.Passes))
            track.Children.Add(BoxScript.Stopper());
        return track;
    }

    /// <summary>Goes along with something solid.</summary>
    static Node Decoration(PieceGroup group, Surface surface, Piece[] pieces)
    {
        var node = new Node();
        Paint(node, group, surface, pieces);
        return node;
    }

    static Node Build(PieceGroup group, Surface surface, Piece[] pieces)
    {
        var node = new Node(surface.Name)
        {
            At = group.Pivot,
            Tag = surface.Kills ? "Killer" : surface.Belt != default ? "VelocityStay" : surface.Boost != default ? "VelocityEnter" : "",
        };
        if (surface.IsFelt || group.Moves)
            node.Parts.Add(new Body([.. pieces.Where(_ => surface.IsFelt).SelectMany(piece => piece.Solid)])
            {
                Trigger = surface.IsWind,
                Kind = group.IsMounted ? BodyKind.Dynamic : group.Moves ? BodyKind.Kinematic : BodyKind.Fixed,
                Bounce = surface.Bounce,
                Friction = surface.Grip,
                Density = group.Weight,
                Falls = group.Shuttling is null,
                Sleeps = group.Shuttling is null,
                Flock = group.Shuttling is not null || !group.Moves && !group.IsMounted ? Fixed : (short)0,
            });
        if (surface.Push != default)
            node.Parts.Add(new ObstacleVelocity(surface.Push, surface.Fast));
        if (group.Passes)
            node.Parts.Add(new BoxScript());
        else if (group.Moves)
            node.Parts.Add(new ObstacleAnimation
            {
                Path = group.Path,
                Angles = [.. group.Angles],
                Scales = group.Scales,
                Sweeps = [.. group.Sweeps],
                Strikes = [.. group.Strikes],
                Varies = group.Varies,
                Tempo = group.Tempo,
                Luck = new(group.Seed),
            });
        if (group.Swings is { } limit)
            node.Parts.Add(new Hinge { Limit = limit, Drag = group.Drag });
        if (group.Shuttling is { } way)
        {
            node.Parts.Add(way.Way == default
                ? new Hinge { Limits = (Math.Min(0, way.Degrees), Math.Max(0, way.Degrees)), Torque = ShuttleStrength }
                : new Rail(way.Way) { Limits = (0, way.Way.Length()), Force = ShuttleStrength });
            node.Parts.Add(new Shuttle(way.Slowest, way.Fastest) { Return = way.Return, Wait = way.Wait, Luck = new(group.Seed) });
        }
        Paint(node, group, surface, pieces);
        return node;
    }

    internal static void Paint(Node node, PieceGroup group, Surface surface, Piece[] pieces)
    {
        if (surface.IsUnseen)
            return;
        var form = new Form([.. pieces.SelectMany(piece => piece.Seen)]) { Layer = surface.IsPaint ? -1 : surface.IsInk ? 1 : 0 };
        node.Parts.Add(form);
        if (!surface.IsPaint)
            node.Parts.Add(new Edge(form));
        if (surface.IsInk && !surface.IsTinted)
            form.Colour = surface.Colour ?? new Colour(16, 14, 34).Fade(0.75f);
        else if (surface.Kills)
            form.Colour = Look.Danger;
        else if (surface.Push != default && !surface.IsWind)
            form.Colour = Look.Emerald.Darker(0.25f);
        else if (surface.Colour is { } colour && !surface.IsTinted)
            form.Colour = colour.Fade(surface.IsPaint ? surface.Cover : 1);
        else
        {
            node.Parts.Add(new ObstacleColors
            {
                Natural = surface.Colour,
                Lighter = group.Moves || group.IsMounted ? 0.35f : surface.Bounce >= 0.5f ? 0.2f : 0,
                Cover = surface.IsPaint ? surface.Cover : 1,
            });
        }
        if (surface.Push != default && !surface.IsWind)
            node.Parts.Add(new Form([.. pieces.SelectMany(piece => piece.Arrows).Select(at => Outlines.Arrow(at, surface.Push))])
            {
                Colour = Look.Emerald.Lighter(0.75f),
                Rim = 0,
                Layer = 1,
            });
    }
}
