using System.Numerics;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using Vector2 = System.Numerics.Vector2;

namespace Eightfold.Engine;

/// <summary>Converts colliders to shapes of the physics library.</summary>
internal static class SolverShapes
{
    /// <summary>Adds the shape of a collider to a solver body that has the collider's position and is rotated by an angle.</summary>
    public static void Add(Body body, Collider collider, float angle, float friction, float bounce)
    {
        var toBodySpace = Matrix3x2.CreateRotation(-angle);
        var shape = collider.Shape;
        if (collider.Outlines is { } lines)
        {
            var transform = (collider.Transform.ToWorld2D with { Translation = Vector2.Zero }) * toBodySpace;
            foreach (var line in lines) Add(CreateChain(line, collider.Offset, transform));
            return;
        }
        for (var part = 0; part < shape.PartCount; part++)
        {
            var corners = shape.Corners(part);
            if (corners.Length > 2) Add(new PolygonShape(ToBodySpace(corners), 1));
            if (shape.Radius == 0) continue;
            foreach (var corner in corners)
                Add(new CircleShape(shape.Radius, 1) { Position = Vector2.Transform(corner, toBodySpace).ToAether() });
            if (corners.Length != 2 || corners[0] == corners[1]) continue;
            var offset = Vector2.Normalize(corners[1] - corners[0]) * shape.Radius;
            offset = new Vector2(-offset.Y, offset.X);
            Add(new PolygonShape(ToBodySpace([corners[0] - offset, corners[1] - offset, corners[1] + offset, corners[0] + offset]), 1));
        }

        void Add(Shape shape) => body.Add(new Fixture(shape) { Tag = collider, Friction = friction, Restitution = bounce });

        Vertices ToBodySpace(ReadOnlySpan<Vector2> corners)
        {
            var vertices = new Vertices(corners.Length);
            foreach (var corner in corners) vertices.Add(Vector2.Transform(corner, toBodySpace).ToAether());
            return vertices;
        }
    }

    /// <summary>
    /// Converts a polyline to a chain shape. Bodies slide over the joints between its segments without catching on
    /// them. The chain is closed if the last point repeats the first.
    /// </summary>
    private static ChainShape CreateChain(Vector2[] line, Vector2 offset, in Matrix3x2 transform)
    {
        var isClosed = line.Length > 3 && line[0] == line[^1];
        var vertices = new Vertices(line.Length);
        foreach (var point in isClosed ? line.AsSpan(1) : line) vertices.Add(Vector2.Transform(point + offset, transform).ToAether());
        return new ChainShape(vertices, isClosed);
    }
}
