using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>The whole track, small, where there is room beside the one that is being built. A press looks there.</summary>
sealed class Overview : Tile
{
    /// <summary>What is seen of the world: the gate, the finish, and the walls.</summary>
    const float Top = 5.9f, Bottom = -16.6f, Reach = 2.81f, Finish = -15.75f, Square = 0.5f;

    /// <summary>Marbles are as large as in a race, or larger, as they would be lost here.</summary>
    const float Ball = 0.42f;

    readonly LevelBuilder builder;
    readonly Hand hand;
    readonly Trial trial;

    public Overview(LevelBuilder builder, Hand hand, Trial trial, EditMenu menu) : base("Overview", () => { })
    {
        (this.builder, this.hand, this.trial) = (builder, hand, trial);
        this.Follows(_ =>
        {
            Shown = Desk.IsBeside && (builder.IsTrying || builder.Selected is null || builder.Tool is Tool.Move or Tool.Rotate);
            var under = builder.Selected is null || builder.IsTrying ? EditMenu.Under : menu.End;
            var (at, room) = Desk.Row(Desk.Right, under, 2 * Desk.Top - under);
            (At, Size) = (at, new(Math.Min(room.X, room.Y * 2 * Reach / (Top - Bottom)), Math.Min(room.Y, room.X * (Top - Bottom) / (2 * Reach))));
        });
    }

    float Unit => Size.Y / (Top - Bottom);

    Vector2 On(Vector2 point) => Position + (point - new Vector2(0, (Top + Bottom) / 2)) * Unit;

    public override void Grabbed(Vector2 point) => Dragged(point);

    public override void Dragged(Vector2 point) => hand.GoTo((point.Y - Position.Y) / Unit + (Top + Bottom) / 2);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Within(Position, Size, () =>
        {
            painter.Box(Position, Size, Scene!.Camera.Ground);
            foreach (var side in new[] { -1, 1 })
                painter.Box(On(new(side * (Walls.Inner + Walls.Thick / 2), (Top + Bottom) / 2)), new(Walls.Thick * Unit, Size.Y), trial.Sides);
            for (var column = 0; column < 2 * Walls.Inner / Square; column++)
                for (var row = 0; row < 2; row++)
                    painter.Box(On(new((column + 0.5f) * Square - Walls.Inner, Finish + (row + 0.5f) * Square)), new(Square * Unit),
                        (column + row) % 2 == 0 ? Colour.White : Colour.Black);
            if (Scene.Find<Starter>() is not null)
                painter.Ring(On(Trial.Gate.Centre), Trial.Gate.Outer * Unit, 0.25f * Unit, Look.Gold);
            foreach (var obstacle in builder.Obstacles)
                obstacle.Sketch.Draw(painter, On(default), Unit, builder.Colour, default);
            foreach (var runner in trial.Runners)
                painter.Marble(runner.Racer.Skin, runner.Racer.Eyes, On(runner.Node.At), Ball * Unit);
            var (seen, reach) = (On(Scene.Camera.At), Scene.Camera.Reach * Unit);
            painter.Outline(seen, new(Size.X, 2 * reach), 16, Look.Text, Look.Text);
        });
    }
}
