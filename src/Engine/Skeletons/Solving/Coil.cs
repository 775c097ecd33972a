/*
 * Places a chain of links one after another, each starting where the one before it ends. Solve
 * first takes the links before the free end from points that Lying computes, then turns the rest
 * by angles from the pose. The hips must already be placed in the same frame, because the first
 * links move with them.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The body of a snake: the first links go with the hips, the middle lies where it is drawn, the end is free.
/// </summary>
internal sealed class Coil(CoilRules rules, int[] links, Joint[] joints, int hips, int coil, int tail)
{
    /// <summary>The free end lies on the ground where it meets it.</summary>
    private const float Lies = 24;

    private readonly float[] _lengths = [.. links.Zip(links.Skip(1), (a, b) => Vector2.Distance(joints[a].Drawn, joints[b].Drawn))];

    public void Solve(Span<PartPose> parts, ReadOnlySpan<float> pose)
    {
        var (stretch, height, phase) = (pose[coil], pose[coil + 1], pose[coil + 2]);
        var moved = parts[hips].At - joints[hips].Drawn;
        var at = Lying(0, stretch, height, phase, moved);
        for (var i = 1; i < rules.Free; i++)
        {
            var next = Lying(i, stretch, height, phase, moved);
            var way = next - at;
            // Stretches the link to reach the next point: 50 units with a drawn length of 40 give
            // a size of 1.25.
            parts[links[i - 1]].Place(at, Angles.Of(way), new Vector2(1, way.Length() / _lengths[i - 1]));
            at = next;
        }
        var (lift, bend, straight) = (pose[tail], pose[tail + 1], pose[tail + 2]);
        for (var i = rules.Free - 1; i < links.Length; i++)
        {
            // Straight 0 gives the drawn angle, 1 gives level. The first free link gets no bend,
            // the next one bend, then two, so the end curls.
            var angle = Angles.Turn(-90, joints[links[i]].DrawnAngle) * (1 - straight) - 90 + lift + bend * (i + 1 - rules.Free);
            if (i == links.Length - 1)
            {
                parts[links[i]].Place(at, angle, Vector2.One);
                return;
            }
            var way = Angles.Rotate(new Vector2(0, _lengths[i]), angle);
            if (at.Y + way.Y > -Lies)
            {
                // With its height cut, the link takes its width from Pythagoras, which keeps its
                // length and its side.
                way.Y = -Lies - at.Y;
                way.X = MathF.CopySign(MathF.Sqrt(Math.Max(1, _lengths[i] * _lengths[i] - way.Y * way.Y)), way.X);
                angle = Angles.Of(way);
            }
            parts[links[i]].Place(at, angle, Vector2.One);
            at += way;
        }
    }

    private Vector2 Lying(int link, float stretch, float height, float phase, Vector2 moved)
    {
        var drawn = joints[links[link]].Drawn;
        var carried = link < rules.Carry.Length ? rules.Carry[link] : 0;
        var lies = 1 - carried;
        var wave = height * lies * Math.Max(0, Angles.Cos(phase + drawn.X * rules.Wave - 90));
        // At stretch 1.25 a link that isn't carried gets 1.25 of its x and 0.92 of its y.
        return new Vector2(
            drawn.X * (1 + (stretch - 1) * lies) + moved.X * carried,
            drawn.Y * (1 + (1 / stretch - 1) * lies * 0.4f) + moved.Y * carried - wave);
    }
}
