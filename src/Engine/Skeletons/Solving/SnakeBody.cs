using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Body of a snake: the first links follow the hips, the middle ones stay where they are drawn, the last ones move freely.</summary>
internal sealed class SnakeBody(SnakeRules rules, int[] links, Joint[] joints, int hipsIndex, int coilChannel, int tailChannel)
{
    /// <summary>Minimum height of the free links' joints, so that the body rests on the ground.</summary>
    private const float MinHeight = 24;

    private readonly float[] _lengths = [.. links.Zip(links.Skip(1), (a, b) => Vector2.Distance(joints[a].DrawnPosition, joints[b].DrawnPosition))];

    public void Solve(Span<PartPose> parts, ReadOnlySpan<float> pose)
    {
        var (stretch, height, phase) = (pose[coilChannel], pose[coilChannel + 1], pose[coilChannel + 2]);
        var hipMovement = parts[hipsIndex].Position - joints[hipsIndex].DrawnPosition;
        var position = RestPosition(0, stretch, height, phase, hipMovement);
        for (var i = 1; i < rules.FirstFreeLink; i++)
        {
            var next = RestPosition(i, stretch, height, phase, hipMovement);
            var offset = next - position;
            parts[links[i - 1]].Set(position, Angles.FromDirection(offset), new Vector2(1, offset.Length() / _lengths[i - 1]));
            position = next;
        }
        var (lift, bend, straight) = (pose[tailChannel], pose[tailChannel + 1], pose[tailChannel + 2]);
        for (var i = rules.FirstFreeLink - 1; i < links.Length; i++)
        {
            var angle = Angles.ShortestRotation(-90, joints[links[i]].DrawnAngle) * (1 - straight) - 90 + lift + bend * (i + 1 - rules.FirstFreeLink);
            if (i == links.Length - 1)
            {
                parts[links[i]].Set(position, angle, Vector2.One);
                return;
            }
            var offset = Angles.Rotate(new Vector2(0, _lengths[i]), angle);
            if (position.Y + offset.Y > -MinHeight)
            {
                offset.Y = -MinHeight - position.Y;
                offset.X = MathF.CopySign(MathF.Sqrt(Math.Max(1, _lengths[i] * _lengths[i] - offset.Y * offset.Y)), offset.X);
                angle = Angles.FromDirection(offset);
            }
            parts[links[i]].Set(position, angle, Vector2.One);
            position += offset;
        }
    }

    private Vector2 RestPosition(int index, float stretch, float height, float phase, Vector2 hipMovement)
    {
        var drawnPosition = joints[links[index]].DrawnPosition;
        var hipsFraction = index < rules.HipMovementFractions.Length ? rules.HipMovementFractions[index] : 0;
        var restFraction = 1 - hipsFraction;
        var wave = height * restFraction * Math.Max(0, Angles.Cos(phase + drawnPosition.X * rules.WaveDegreesPerUnit - 90));
        return new Vector2(
            drawnPosition.X * (1 + (stretch - 1) * restFraction) + hipMovement.X * hipsFraction,
            drawnPosition.Y * (1 + (1 / stretch - 1) * restFraction * 0.4f) + hipMovement.Y * hipsFraction - wave);
    }
}
