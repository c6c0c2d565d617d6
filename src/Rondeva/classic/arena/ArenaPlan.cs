using System.Numerics;

namespace Rondeva.Classic.Arena;

/// <summary>Where a player sits: the column that the marble falls through, and the corner that the cannon stands in.</summary>
/// <param name="Targets">The middle of the column, at the height of its targets' tops.</param>
/// <param name="Top">The height at which the marble comes in again.</param>
/// <param name="Corner">Of the field: -1 or 1 to each side.</param>
/// <param name="From">Where the cannon's swing begins, in degrees; it goes on for a quarter turn.</param>
/// <param name="Quick">The part of the swing in which it shoots fast, in degrees from where it begins.</param>
/// <param name="Swings">Half the number of swings in a second.</param>
sealed record Seat(Vector2 Targets, float Top, Vector2 Corner, float From, (float Begin, float End) Quick, float Swings);

/// <summary>The arena for two players, and the one for four.</summary>
/// <param name="Tile">Side of a tile.</param>
/// <param name="Board">File of what stands in each column.</param>
sealed record ArenaPlan(int Columns, int Rows, float Tile, string Board, params Seat[] Seats)
{
    /// <summary>Half the width of a column, inside.</summary>
    public const float Column = 1.4f;

    /// <summary>Height of the targets.</summary>
    public const float Target = 0.6f;

    /// <summary>Below them lies the floor, which is also the ceiling of the column under it.</summary>
    public const float Floor = 0.5f;

    static readonly ArenaPlan two = new(12, 9, 1.05f, "arena/two.txt",
        new(new(-8.1f, -4.3f), 4.7f, new(-1, 1), -90, (20, 70), 0.2f),
        new(new(8.1f, -4.3f), 4.7f, new(1, -1), 90, (20, 80), 0.2f));

    static readonly ArenaPlan four = new(18, 14, 0.7f, "arena/four.txt",
        new(new(-8.1f, 0.9f), 4.7f, new(-1, 1), -90, (20, 70), 0.25f),
        new(new(8.1f, 0.9f), 4.7f, new(1, 1), 180, (20, 80), 0.5f),
        new(new(-8.1f, -4.3f), -0.5f, new(-1, -1), 0, (20, 70), 0.4f),
        new(new(8.1f, -4.3f), -0.5f, new(1, -1), 90, (20, 70), 0.5f));

    public static ArenaPlan For(int players) => players > 2 ? four : two;

    public Vector2 Half => new Vector2(Columns, Rows) * Tile / 2;

    /// <summary>The tile that a place lies on, counted from the lower left.</summary>
    public (int Column, int Row) TileAt(Vector2 at) => ((int)MathF.Floor((at.X + Half.X) / Tile), (int)MathF.Floor((at.Y + Half.Y) / Tile));

    public Vector2 MiddleOf(int column, int row) => new Vector2(column + 0.5f, row + 0.5f) * Tile - Half;

    /// <summary>The middle of the tile in a corner.</summary>
    public Vector2 MiddleOf(Seat seat) => seat.Corner * (Half - new Vector2(Tile / 2));

    /// <summary>Whose part of the field a place lies in at first, counted from 0.</summary>
    public int SeatAt(Vector2 at) =>
        Seats.Length == 2 ? (at.X < 0 ? 0 : 1) : Array.FindIndex(Seats, seat => seat.Corner.X * at.X > 0 && seat.Corner.Y * at.Y > 0);
}
