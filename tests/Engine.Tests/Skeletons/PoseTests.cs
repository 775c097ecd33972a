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
        foreach (var line in File.ReadLines(Path.Combine(Figures.Folder, "poses.csv")))
        {
            var comma = line.IndexOf(',');
            frames.Add(line[..comma], line[(comma + 1)..]);
        }
        return frames;
    }

    [Theory]
    [MemberData(nameof(Frames))]
    public void EveryPartStandsWhereItWasMadeToStand(string unitAnimationFrame, string parts)
    {
        var (unit, animation, frame) = unitAnimationFrame.Split(' ') is [var u, var a, var f] ? (u, a, int.Parse(f)) : default;
        var data = Figures.Get(unit);
        var figure = Play(data, data.Clip(animation)!, frame);
        foreach (var part in parts.Split(','))
        {
            var words = part.Split(' ');
            var n = words[1..].Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            ref var pose = ref figure.Parts[Array.FindIndex(data.Rig.Parts, p => p.Name == words[0])];
            AssertNear(new Vector2(n[0], n[1]), Vector2.Transform(pose.Position, figure.FigureTransform), $"{words[0]}, joint");
            AssertNear(new Vector2(n[2], n[3]), Vector2.Transform(pose.ToUnitSpace(new Vector2(0, 100)), figure.FigureTransform), $"{words[0]}, end");
        }
    }

    [Theory]
    [InlineData("vuru", 0.41f)]
    [InlineData("vuru", -0.41f)]
    [InlineData("runner", 0.41f)]
    public void SolesLieOnASlopeFromHeelToToe(string unit, float slope)
    {
        var data = Figures.Get(unit);
        var figure = new PoseSolver(data.SolverRig) { Slope = slope };
        figure.Solve(data.RestPose, isAirborne: false, default, 0);
        foreach (var leg in data.SolverRig.Legs)
            foreach (var end in (float[])[leg.HeelX, leg.ToeX])
            {
                var foot = figure.Parts[leg.LowerPart];
                var touches = Vector2.Transform(foot.Position + Angles.Rotate(new Vector2(end, leg.AnkleHeight), foot.Angle - leg.FlatAngle),
                    figure.FigureTransform);
                AssertNear(touches with { Y = -slope * touches.X }, touches, $"{data.Rig.Parts[leg.LowerPart].Name}, sole");
            }
    }

    /// <summary>Solves all frames up to the given one. Starts before the first frame, to let the cloth settle.</summary>
    private static PoseSolver Play(SkeletonData data, Clip clip, int last)
    {
        var figure = new PoseSolver(data.SolverRig);
        var pose = new float[data.SolverRig.NumberCount];
        var travel = new Vector2(clip.GroundSpeed * data.Motion.Rules.UnitsPerWorldUnit / 60, 0);
        for (var frame = clip.Loops ? -Math.Max(60, (int)clip.Length) : -20; frame <= last; frame++)
        {
            clip.Sample(clip.Loops ? frame + Math.Max(60, (int)clip.Length) * (frame < 0 ? 1 : 0) : Math.Max(frame, 0), pose);
            figure.Solve(pose, clip.IsAirborne, travel, 1);
        }
        return figure;
    }

    private static void AssertNear(Vector2 wanted, Vector2 found, string what) =>
        Assert.True(Vector2.Distance(wanted, found) < 0.5f, $"{what}: {found} instead of {wanted}");
}
