using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>The whole track, small, where there is room beside the one that is being built. A press looks there.</summary>
sealed class Overview : Tile
{
    /// <summary>What is seen of the world: from above the gate to below the finish, with its walls.</summary>
    const float Top = 6.1f, Bottom = -16.4f, HalfWide = Walls.Inner + Walls.Thick;

    const float Finish = -15.75f;

    /// <summary>Larger than they are, or marbles would be lost here.</summary>
    const float Ball = 0.55f;

    /// <summary>In less height nothing could be seen.</summary>
    const float Least = 300;

    readonly LevelBuilder builder;
    readonly Hand hand;
    readonly Trial trial;

    public Overview(LevelBuilder builder, Hand hand, Trial trial, EditMenu menu) : base("Overview", () => { })
    {
        (this.builder, this.hand, this.trial) = (builder, hand, trial);
        this.Follows(it =>
        {
            var high = 2 * Desk.Top - menu.Free;
            it.Shown = Desk.IsBeside && high > Least;
            (it.At, it.Size) = Desk.Row(Desk.Right, menu.Free, high);
        });
    }

    /// <summary>Of the canvas, for one of the world.</summary>
    float Unit => Math.Min(Size.Y / (Top - Bottom), Size.X / (2 * HalfWide));

    Vector2 On(float x, float y) => Position + new Vector2(x, y - (Top + Bottom) / 2) * Unit;

    public override void Grabbed(Vector2 point) => Dragged(point);

    public override void Dragged(Vector2 point) => hand.GoTo((point.Y - Position.Y) / Unit + (Top + Bottom) / 2);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var ground = Scene!.Camera.Ground;
        painter.Round(Position, Size, 28, ground.Darker(0.3f));
        painter.Within(Position, new(2 * HalfWide * Unit, Size.Y), () =>
        {
            painter.Box(Position, Size, ground);
            foreach (var side in new[] { -1, 1 })
                painter.Box(Position + new Vector2(side * (HalfWide - Walls.Thick / 2) * Unit, 0), new(Walls.Thick * Unit, Size.Y), trial.Sides);
            painter.Chequers(On(-Walls.Inner, Finish), 0.5f, Unit);
            if (Scene.Find<Starter>() is not null)
                painter.Ring(On(Trial.Gate.Centre.X, Trial.Gate.Centre.Y), Trial.Gate.Outer * Unit, 0.25f * Unit, Look.Gold);
            foreach (var obstacle in builder.Obstacles)
                obstacle.Sketch.Draw(painter, On(0, 0), Unit, builder.Colour, default);
            foreach (var runner in trial.Runners)
                painter.Marble(runner.Racer.Skin, runner.Racer.Eyes, On(runner.Node.At.X, runner.Node.At.Y), Ball * Unit);
        });
        var seen = new Vector2(2 * HalfWide * Unit + 12, 2 * Scene.Camera.Reach * Unit);
        painter.Outline(On(0, Scene.Camera.At.Y), seen, 16, Look.TextOnGround, Look.TextOnGround);
    }
}
