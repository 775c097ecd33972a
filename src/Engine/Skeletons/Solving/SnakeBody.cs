/*
 * Poses all links of the chain in one call, walking from the first joint to the tip and handing
 * each link's end to the next as its joint. Early links span the gap between two rest positions;
 * later ones are laid end to end by angle. The hips must be solved first, because their
 * displacement is read from the parts.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Body of a snake: the first links follow the hips, the middle ones stay where they are drawn, the last ones move freely.</summary>
internal sealed class SnakeBody(SnakeRules rules, int[] linkIndices, Joint[] joints, int hipsIndex, int coilValueIndex, int tailValueIndex)
{
    /// <summary>Minimum height of the free links' joints, so that the body rests on the ground.</summary>
    private const float MinHeight = 24;

    private readonly float[] _lengths = [.. linkIndices.Zip(linkIndices.Skip(1),
        (a, b) => Vector2.Distance(joints[a].PositionInDrawing, joints[b].PositionInDrawing))];

    public void Solve(Span<PartPose> parts, ReadOnlySpan<float> pose)
    {
        var (stretch, height, phase) = (pose[coilValueIndex], pose[coilValueIndex + 1], pose[coilValueIndex + 2]);
        var hipMovement = parts[hipsIndex].Position - joints[hipsIndex].PositionInDrawing;
        var position = RestPosition(0, stretch, height, phase, hipMovement);
        for (var i = 1; i < rules.FirstFreeLink; i++)
        {
            var next = RestPosition(i, stretch, height, phase, hipMovement);
            var offset = next - position;
            parts[linkIndices[i - 1]].Set(position, Angles.FromDirection(offset), new Vector2(1, offset.Length() / _lengths[i - 1]));
            position = next;
        }
        var (lift, bend, straightness) = (pose[tailValueIndex], pose[tailValueIndex + 1], pose[tailValueIndex + 2]);
        for (var i = rules.FirstFreeLink - 1; i < linkIndices.Length; i++)
        {
            // Straightness 0 keeps the drawn angle and 1 gives −90, which is horizontal: drawn at
            // −60 with 0.5, a link gets −75 before lift. The bend adds up along the tail, starting
            // at 0.
            var angle = Angles.ShortestRotation(-90, joints[linkIndices[i]].AngleInDrawing) * (1 - straightness) - 90 + lift
                + bend * (i + 1 - rules.FirstFreeLink);
            if (i == linkIndices.Length - 1)
            {
                parts[linkIndices[i]].Set(position, angle, Vector2.One);
                return;
            }
            var offset = Angles.Rotate(new Vector2(0, _lengths[i]), angle);
            // The next joint is put exactly at the minimum height, and x is recalculated to keep
            // the length: from y −30 with length 50, the offset becomes 6 down and about 49.6
            // sideways.
            if (position.Y + offset.Y > -MinHeight)
            {
                offset.Y = -MinHeight - position.Y;
                offset.X = MathF.CopySign(MathF.Sqrt(Math.Max(1, _lengths[i] * _lengths[i] - offset.Y * offset.Y)), offset.X);
                angle = Angles.FromDirection(offset);
            }
            parts[linkIndices[i]].Set(position, angle, Vector2.One);
            position += offset;
        }
    }

    private Vector2 RestPosition(int index, float stretch, float height, float phase, Vector2 hipMovement)
    {
        var positionInDrawing = joints[linkIndices[index]].PositionInDrawing;
        var hipsFraction = index < rules.HipMovementFractions.Length ? rules.HipMovementFractions[index] : 0;
        var restFraction = 1 - hipsFraction;
        var wave = height * restFraction * Math.Max(0, Angles.Cos(phase + positionInDrawing.X * rules.WaveDegreesPerUnit - 90));
        // A fraction of 1 follows the hips without stretch or wave. At fraction 0, a stretch of
        // 1.25 multiplies x by 1.25 and y by 0.92, so a longer body gets flatter.
        return new Vector2(
            positionInDrawing.X * (1 + (stretch - 1) * restFraction) + hipMovement.X * hipsFraction,
            positionInDrawing.Y * (1 + (1 / stretch - 1) * restFraction * 0.4f) + hipMovement.Y * hipsFraction - wave);
    }
}
