using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Red marbles that stand on each other's heads in the way of the shots.</summary>
sealed class Defenders : Visual
{
    const float Wide = 0.38f;
    const int Red = 430, Angry = 5;

    public override void Draw(Painter painter)
    {
        for (var i = -1; i <= 1; i++)
            painter.Marble(Red, Angry, Pose.Position + new Vector2(0, i * Wide * 0.97f), Wide);
    }
}
