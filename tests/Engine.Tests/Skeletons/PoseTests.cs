/*
 * Checks the pose solver directly, without a world or scene objects. One test solves an animation
 * frame by frame up to the wanted one and compares every listed part with the reference file, the
 * other puts a unit in its rest pose on a slope and checks both ends of each sole. The solver's
 * state carries over from one call of Solve to the next, so the frames have to be solved in order.
 * Results are converted with the solver's figure transform before they are compared.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine.Tests;

/// <summary>
/// Compares the poses of all parts with reference values from the tool in which the animations were first made. Each
/// line of poses.csv has a unit, an animation and a frame, followed by the position of each part's joint and of a point
/// 100 units along the part.
/// </summary>
public class PoseTests
{
    public static TheoryData<string, string> Frames()
    {
        var frames = new TheoryData<string, string>();
        foreach (var line in File.ReadLines(Path.Combine(TestSkeletons.Folder, "poses.csv")))
        {
            var comma = line.IndexOf(',');
            // Only the first comma separates the frame from the parts; the later ones separate the
            // parts from each other. "vuru run 12,head 1 2 3 4" becomes "vuru run 12" and "head 1
            // 2 3 4".
            frames.Add(line[..comma], line[(comma + 1)..]);
        }
        return frames;
    }

    [Theory]
    [MemberData(nameof(Frames))]
    public void PosesMatchTheReferenceValues(string unitAnimationFrame, string parts)
    {
        var (unit, animation, frame) = unitAnimationFrame.Split(' ') is [var u, var a, var f] ? (u, a, int.Parse(f)) : default;
        var data = TestSkeletons.LoadData(unit);
        var solver = SolveUpTo(data, data.Clip(animation)!, frame);
        foreach (var part in parts.Split(','))
        {
            var fields = part.Split(' ');
            // The file has decimal points, which the current culture might read differently.
            var coordinates = fields[1..].Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            // A part name that isn't in the rig gives the index -1, so the test stops with an
            // exception instead of skipping the part.
            ref var pose = ref solver.Parts[Array.FindIndex(data.Rig.Parts, p => p.Name == fields[0])];
            AssertNear(new Vector2(coordinates[0], coordinates[1]), Vector2.Transform(pose.Position, solver.FigureTransform), $"{fields[0]}, joint");
            AssertNear(new Vector2(coordinates[2], coordinates[3]), Vector2.Transform(pose.ToUnitSpace(new Vector2(0, 100)), solver.FigureTransform),
                $"{fields[0]}, end");
        }
    }

    [Theory]
    [InlineData("vuru", 0.41f)]
    [InlineData("vuru", -0.41f)]
    [InlineData("runner", 0.41f)]
    public void SolesTouchASlopeFromHeelToToe(string unit, float slope)
    {
        var data = TestSkeletons.LoadData(unit);
        var solver = new PoseSolver(data.SolverRig) { Slope = slope };
        solver.Solve(data.RestPose, isAirborne: false, default, 0);
        foreach (var leg in data.SolverRig.Legs)
            foreach (var soleEnd in (float[])[leg.HeelX, leg.ToeX])
            {
                var foot = solver.Parts[leg.LowerPartIndex];
                // The sole's end is given relative to the ankle of a flat foot. The foot's angle
                // minus its flat angle is therefore the rotation that has to be applied to it.
                var contactPoint = Vector2.Transform(foot.Position + Angles.Rotate(new Vector2(soleEnd, leg.AnkleHeight), foot.Angle - leg.FlatAngle),
                    solver.FigureTransform);
                // The ground passes through the origin and has the height -slope * X: with a slope
                // of 0.41, it is at -41 for an X of 100.
                AssertNear(contactPoint with { Y = -slope * contactPoint.X }, contactPoint, $"{data.Rig.Parts[leg.LowerPartIndex].Name}, sole");
            }
    }

    /// <summary>Solves all frames up to the given one. Starts before the first frame, to let the cloth settle.</summary>
    private static PoseSolver SolveUpTo(SkeletonData data, SkeletonClip clip, int lastFrame)
    {
        var solver = new PoseSolver(data.SolverRig);
        var pose = new float[data.SolverRig.NumberCount];
        // World units per second become drawing units per frame, at 60 frames per second.
        var travel = new Vector2(clip.GroundSpeed * data.MotionSet.Rules.DrawingUnitsPerWorldUnit / 60, 0);
        // A loop of 40 frames starts at -60, one of 90 frames at -90. Other clips start at -20.
        for (var frame = clip.Loops ? -Math.Max(60, (int)clip.LengthFrames) : -20; frame <= lastFrame; frame++)
        {
            // Negative frames of a loop are shifted up by the length of the lead-in, so -60
            // samples frame 0 and -1 samples frame 59. A clip that doesn't loop holds its first
            // frame during the lead-in.
            clip.Sample(clip.Loops ? frame + Math.Max(60, (int)clip.LengthFrames) * (frame < 0 ? 1 : 0) : Math.Max(frame, 0), pose);
            solver.Solve(pose, clip.IsAirborne, travel, 1);
        }
        return solver;
    }

    /// <summary>
    /// The tolerance is a distance of half a drawing unit, not a limit for each coordinate.
    /// </summary>
    private static void AssertNear(Vector2 expected, Vector2 actual, string name) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.5f, $"{name}: {actual} instead of {expected}");
}
