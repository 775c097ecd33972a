using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Minkowski difference of two convex shapes: all offsets of the moving shape at which they overlap. The result is
/// convex as well. Distance and cast tests of two shapes become tests of this area against the origin.
/// </summary>
internal sealed class MinkowskiDifference
{
    private Vector2[] _corners = new Vector2[16];
    private Edge[] _edges = new Edge[16];
    private int _cornerCount;
    private int _edgeCount;
    private float _radius;

    /// <summary>An edge of the area, without the rounding radius.</summary>
    private readonly record struct Edge(Vector2 From, Vector2 Direction, float Length)
    {
        public Vector2 Normal => new(Direction.Y, -Direction.X);
        public Vector2 To => From + Direction * Length;
    }

    public void Set(ColliderShape moving, int movingPart, ColliderShape stationary, int stationaryPart)
    {
        _radius = moving.Radius + stationary.Radius;
        Merge(
            moving.Corners(movingPart),
            stationary.Corners(stationaryPart),
            (double)stationary.Origin.X - moving.Origin.X,
            (double)stationary.Origin.Y - moving.Origin.Y);
        FindEdges();
    }

    /// <summary>Returns the contact point on the surface of the stationary part, after the moving part has moved by an offset.</summary>
    public static Vector2 ContactPoint(ColliderShape moving, int movingPart, ColliderShape stationary, int stationaryPart, Vector2 offset, Vector2 normal)
    {
        var offsetBetweenOrigins = stationary.Origin - moving.Origin;
        var tangent = new Vector2(-normal.Y, normal.X);
        var (distance, from, to) = SupportEdge(stationary.Corners(stationaryPart), normal, tangent);
        var (_, movingFrom, movingTo) = SupportEdge(moving.Corners(movingPart), -normal, tangent);
        var tangentOffset = Vector2.Dot(offsetBetweenOrigins, tangent);
        var movingTangentOffset = Vector2.Dot(offset, tangent);
        var middle = (MathF.Max(from + tangentOffset, movingFrom + movingTangentOffset) + MathF.Min(to + tangentOffset, movingTo + movingTangentOffset)) / 2;
        return moving.Origin + tangent * middle + normal * (distance + Vector2.Dot(offsetBetweenOrigins, normal) + stationary.Radius);
    }

    /// <summary>
    /// Finds the edge or corner that is furthest in a direction. Returns its distance in that direction, and its two
    /// ends along the tangent.
    /// </summary>
    private static (float Distance, float From, float To) SupportEdge(ReadOnlySpan<Vector2> corners, Vector2 direction, Vector2 tangent)
    {
        const float flatTolerance = 0.002f;
        var distance = float.MinValue;
        foreach (var corner in corners) distance = MathF.Max(distance, Vector2.Dot(corner, direction));
        var (from, to) = (float.MaxValue, float.MinValue);
        foreach (var corner in corners)
        {
            if (Vector2.Dot(corner, direction) < distance - flatTolerance) continue;
            var position = Vector2.Dot(corner, tangent);
            (from, to) = (MathF.Min(from, position), MathF.Max(to, position));
        }
        return (distance, from, to);
    }

    /// <summary>
    /// Returns the signed distance of the shapes; negative is the penetration depth. The normal points away from the
    /// stationary shape.
    /// </summary>
    public float SignedDistance(out Vector2 normal)
    {
        if (_edgeCount == 0) return DistanceToCorner(_corners[0], out normal);

        var maxGap = float.MinValue;
        var edge = 0;
        for (var i = 0; i < _edgeCount; i++)
        {
            var gap = -Vector2.Dot(_edges[i].From, _edges[i].Normal);
            if (gap <= maxGap) continue;
            maxGap = gap;
            edge = i;
        }
        var nearest = _edges[edge];
        normal = nearest.Normal;
        if (maxGap <= 0) return maxGap - _radius;
        var position = -Vector2.Dot(nearest.From, nearest.Direction);
        return position < 0 ? DistanceToCorner(nearest.From, out normal)
            : position > nearest.Length ? DistanceToCorner(nearest.To, out normal)
            : maxGap - _radius;
    }

    /// <summary>Casts the moving shape in a direction until it touches the stationary one. The shapes must not touch at the start.</summary>
    public bool Cast(Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        const float tolerance = 1e-5f;
        (distance, normal) = (float.MinValue, default);
        if (_edgeCount == 0) return CastToCorner(_corners[0], direction, length, out distance, out normal);

        var exitDistance = float.MaxValue;
        var entryEdge = 0;
        for (var i = 0; i < _edgeCount; i++)
        {
            var planeDistance = Vector2.Dot(_edges[i].From, _edges[i].Normal) + _radius;
            var speed = Vector2.Dot(direction, _edges[i].Normal);
            if (MathF.Abs(speed) < 1e-8f)
            {
                if (planeDistance < 0) return false;
                continue;
            }
            var crossing = planeDistance / speed;
            if (speed > 0) exitDistance = MathF.Min(exitDistance, crossing);
            else if (crossing > distance) (distance, entryEdge) = (crossing, i);
        }
        if (distance > exitDistance + tolerance || distance > length) return false;

        var edge = _edges[entryEdge];
        normal = edge.Normal;
        if (_radius > 0)
        {
            var position = Vector2.Dot(direction * distance - edge.From, edge.Direction);
            if (position < 0) return CastToCorner(edge.From, direction, length, out distance, out normal);
            if (position > edge.Length) return CastToCorner(edge.To, direction, length, out distance, out normal);
        }
        return distance >= 0;
    }

    private float DistanceToCorner(Vector2 corner, out Vector2 normal)
    {
        var distance = corner.Length();
        normal = distance > 0 ? -corner / distance : Vector2.UnitY;
        return distance - _radius;
    }

    private bool CastToCorner(Vector2 corner, Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        var perpendicular = ColliderShape.Cross(direction, corner);
        var discriminant = _radius * _radius - perpendicular * perpendicular;
        distance = Vector2.Dot(corner, direction) - MathF.Sqrt(MathF.Max(discriminant, 0));
        normal = _radius > 0 ? (direction * distance - corner) / _radius : -direction;
        return discriminant >= 0 && distance >= 0 && distance <= length;
    }

    /// <summary>Builds the corners of the area by merging the edges of both shapes, sorted by angle.</summary>
    private void Merge(ReadOnlySpan<Vector2> moving, ReadOnlySpan<Vector2> stationary, double offsetX, double offsetY)
    {
        if (_corners.Length < moving.Length + stationary.Length)
        {
            Array.Resize(ref _corners, (moving.Length + stationary.Length) * 2);
            Array.Resize(ref _edges, _corners.Length);
        }
        var a = FindExtreme(moving, -1);
        var b = FindExtreme(stationary, 1);
        var remainingA = moving.Length == 1 ? 0 : moving.Length;
        var remainingB = stationary.Length == 1 ? 0 : stationary.Length;
        _cornerCount = 0;
        do
        {
            _corners[_cornerCount++] = new Vector2(
                (float)(stationary[b].X + offsetX - moving[a].X),
                (float)(stationary[b].Y + offsetY - moving[a].Y));
            var nextA = a + 1 == moving.Length ? 0 : a + 1;
            var nextB = b + 1 == stationary.Length ? 0 : b + 1;
            var comparison = remainingA == 0 ? 1 : remainingB == 0 ? -1 : CompareDirections(stationary[nextB] - stationary[b], moving[a] - moving[nextA]);
            if (comparison >= 0 && remainingB > 0) (b, remainingB) = (nextB, remainingB - 1);
            if (comparison <= 0 && remainingA > 0) (a, remainingA) = (nextA, remainingA - 1);
        } while (remainingA + remainingB > 0);
    }

    /// <summary>Compares two directions: 1 if the second is further counter-clockwise than the first, 0 if they are equal, −1 otherwise.</summary>
    private static int CompareDirections(Vector2 first, Vector2 second)
    {
        var cross = ColliderShape.Cross(first, second);
        // A line segment has two edges with opposite directions. They are parallel, but must not count as equal.
        var areEqual = Vector2.Dot(first, second) > 0 && cross * cross <= 1e-12f * first.LengthSquared() * second.LengthSquared();
        return areEqual ? 0 : MathF.Sign(cross);
    }

    /// <summary>
    /// Returns the index of the lowest corner, or of the highest if the sign is −1. Of several lowest corners, the left
    /// one is returned; of several highest ones, the right one.
    /// </summary>
    private static int FindExtreme(ReadOnlySpan<Vector2> corners, float sign)
    {
        var found = 0;
        for (var i = 1; i < corners.Length; i++)
        {
            var height = (corners[i].Y - corners[found].Y) * sign;
            if (height < 0 || (height == 0 && (corners[i].X - corners[found].X) * sign < 0)) found = i;
        }
        return found;
    }

    private void FindEdges()
    {
        _edgeCount = 0;
        for (var i = 0; i < _cornerCount; i++)
        {
            var edge = _corners[i + 1 == _cornerCount ? 0 : i + 1] - _corners[i];
            var length = edge.Length();
            if (length < 1e-6f) continue;
            _edges[_edgeCount++] = new Edge(_corners[i], edge / length, length);
        }
        if (_edgeCount != 2) return;
        // The two edges of a line segment don't stop movement along it. An edge of length 0 at each end does.
        var (forward, backward) = (_edges[0], _edges[1]);
        _edges[1] = new Edge(forward.To, forward.Normal * -1, 0);
        _edges[2] = backward;
        _edges[3] = new Edge(backward.To, forward.Normal, 0);
        _edgeCount = 4;
    }
}
