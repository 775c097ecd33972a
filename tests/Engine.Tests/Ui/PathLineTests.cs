/*
 * Checks that PointAt gives a PathLine's own points at whole positions, counted from 0, and stays
 * at the end points outside that range.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class PathLineTests
{
    /// <summary>Positions before the first and after the last point are clamped.</summary>
    [Fact]
    public void PathPassesThroughItsPointsAndEndsThere()
    {
        var line = new PathLine { Points = [new Vector2(0, 0), new Vector2(100, 80), new Vector2(300, 20)] };
        foreach (var (position, expected) in ((float, Vector2)[])[(-1, line.Points[0]), (0, line.Points[0]), (1, line.Points[1]),
            (2, line.Points[2]), (7, line.Points[2])])
            Assert.True(Vector2.Distance(expected, line.PointAt(position)) < 0.01f, $"{line.PointAt(position)} at {position}");
        // A line without points gives the zero vector instead of failing.
        Assert.Equal(Vector2.Zero, new PathLine().PointAt(1));
    }
}
