using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>The field between the cannons. Every tile belongs to somebody, and shots of others turn it.</summary>
sealed class TileField : Visual
{
    const float Flash = 0.35f;

    readonly ArenaPlan plan;
    readonly Tile[,] tiles;

    sealed class Tile(Gunner owner)
    {
        public Gunner Owner = owner;

        /// <summary>Stands on this tile. A hit throws its owner out, and later ones take the cannon over.</summary>
        public Cannon? Cannon;

        public double TurnedAt = double.NegativeInfinity;
    }

    public TileField(ArenaPlan plan, IReadOnlyList<Gunner> gunners, IEnumerable<Cannon> cannons)
    {
        this.plan = plan;
        tiles = new Tile[plan.Columns, plan.Rows];
        for (var column = 0; column < plan.Columns; column++)
            for (var row = 0; row < plan.Rows; row++)
            {
                var owner = gunners[plan.SeatAt(plan.MiddleOf(column, row))];
                tiles[column, row] = new(owner);
                owner.Tiles++;
            }
        foreach (var (cannon, seat) in cannons.Zip(plan.Seats))
        {
            var (column, row) = plan.TileAt(plan.MiddleOf(seat));
            tiles[column, row].Cannon = cannon;
        }
    }

    /// <summary>Called when a shot of somebody else hits a cannon.</summary>
    public required Action<Gunner, Cannon> CannonHit { get; init; }

    /// <summary>Whether a shot ends at that place.</summary>
    public bool Stops(Gunner shooter, Vector2 at)
    {
        var (column, row) = plan.TileAt(at);
        if (column < 0 || row < 0 || column >= plan.Columns || row >= plan.Rows)
            return true;
        var tile = tiles[column, row];
        if (tile.Owner == shooter)
            return false;
        if (tile.Cannon is { } cannon)
        {
            CannonHit(shooter, cannon);
            if ((cannon.Captor ?? cannon.Owner) != shooter)
                return true;
        }
        tile.Owner.Tiles--;
        shooter.Tiles++;
        (tile.Owner, tile.TurnedAt) = (shooter, Clock.Now);
        return true;
    }

    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_tile") is not { } shape)
            return;
        for (var column = 0; column < plan.Columns; column++)
            for (var row = 0; row < plan.Rows; row++)
            {
                var tile = tiles[column, row];
                var flash = Math.Max(0, 1 - (float)(Clock.Now - tile.TurnedAt) / Flash);
                // Land of somebody who is out has lost its colour.
                var colour = (tile.Owner.IsOut ? tile.Owner.Colour.Mix(new(70, 68, 86), 0.75f) : tile.Owner.Colour).Lighter(0.1f).Mix(Hollows.Dark, 0.16f)
                    .Lighter(0.6f * flash);
                painter.Draw(shape, plan.MiddleOf(column, row), new(plan.Tile * (0.93f + 0.25f * flash)), colour.Lighter(0.13f), colour);
                tile.Owner.Mark(painter, plan.MiddleOf(column, row), plan.Tile * 0.8f);
            }
    }
}
