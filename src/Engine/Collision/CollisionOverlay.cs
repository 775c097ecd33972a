using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// For developers: draws colliders, contacts and casts, and the bones and events of skeletons, over the scene.
/// Solid is green, felt is yellow, a loose body blue and a sleeping one grey; casts are white up to what they met.
/// </summary>
public sealed class CollisionOverlay : Renderer
{
    /// <summary>How long an event is shown.</summary>
    private const float EventFrames = 20;

    private const int RoundCorners = 24;

    private static readonly Color Solid = Color.Hex("#4DE38A");
    private static readonly Color Felt = Color.Hex("#F4C84A");
    private static readonly Color Moved = Color.Hex("#58B7FF");
    private static readonly Color Asleep = Color.Hex("#8A93A6");
    private static readonly Color Touching = Color.Hex("#FF4D5E");
    private static readonly Color Bone = Color.Hex("#E58BFF");

    private readonly TextLayout _label = new() { Style = new TextStyle { Size = 16, Wrap = false } };
    private List<CastTrace> _casts = [];

    protected internal override void OnCreated() => (SortingLayer, Order) = (SortingLayer.Names[^1], int.MaxValue);

    protected internal override void OnActivated() => World.Collisions.Traces = [];

    protected internal override void OnDeactivated() => World.Collisions.Traces = null;

    protected internal override void Draw(Batch batch)
    {
        var pen = new OverlayPen(batch, _label);
        foreach (var collider in World.Collisions.Tree.Active) Draw(collider, pen);
        foreach (var contact in World.Collisions.Contacts.Current) Draw(contact, pen);
        DrawCasts(pen);
        foreach (var renderer in World.Painter.Drawn)
            if (renderer is Skeleton { Body: { } body } skeleton)
                Draw(skeleton, body, pen);
    }

    private static void Draw(Collider collider, OverlayPen pen)
    {
        var color = collider.IsTrigger ? Felt : collider.Loose is { } body ? body.IsAsleep ? Asleep : Moved : Solid;
        var shape = collider.Shape;
        for (var part = 0; part < shape.PartCount; part++)
        {
            var corners = shape.Corners(part);
            if (shape.Radius == 0)
            {
                for (var i = 0; i < corners.Length; i++)
                    pen.Line(shape.Origin + corners[i], shape.Origin + corners[(i + 1) % corners.Length], color);
                continue;
            }
            var last = Rim(shape, corners, 0);
            for (var i = 1; i <= RoundCorners; i++)
            {
                var next = Rim(shape, corners, i * MathF.Tau / RoundCorners);
                pen.Line(last, next, color);
                last = next;
            }
        }
    }

    /// <summary>The point of a rounded part that lies furthest in a direction.</summary>
    private static Vector2 Rim(ColliderShape shape, ReadOnlySpan<Vector2> corners, float angle)
    {
        var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        var furthest = corners[0];
        foreach (var corner in corners)
            if (Vector2.Dot(corner, direction) > Vector2.Dot(furthest, direction))
                furthest = corner;
        return shape.Origin + furthest + direction * shape.Radius;
    }

    private static void Draw(in Contact contact, OverlayPen pen)
    {
        if (!contact.IsOn) return;
        pen.Cross(contact.IsFelt ? contact.A.Bounds.Intersect(contact.B.Bounds).Center : contact.Point, Touching);
    }

    private void DrawCasts(OverlayPen pen)
    {
        // Most are made in fixed steps, and some frames have none: those show what the last one had.
        if (World.Collisions.Traces is { Count: > 0 } traces) (_casts, World.Collisions.Traces) = (traces, _casts);
        World.Collisions.Traces?.Clear();
        foreach (var (start, way, hit) in _casts)
        {
            var reached = hit is { } met && way != Vector2.Zero ? Vector2.Normalize(way) * met.Distance : way;
            pen.Line(start.Center, start.Center + reached, Color.White.Fade(0.7f));
            if (start.Size != Vector2.Zero) pen.Box(start with { Min = start.Min + reached }, Color.White.Fade(0.25f));
            if (hit is not { } there) continue;
            pen.Line(there.Point, there.Point + there.Normal * 20 * pen.Dot, Touching);
        }
    }

    private static void Draw(Skeleton skeleton, SkeletonBody body, OverlayPen pen)
    {
        foreach (var part in body.Parts) pen.Line(part.Position, part.Tip, Bone);
        var line = skeleton.Bounds is { } bounds ? new Vector2(bounds.Center.X, bounds.Max.Y) : skeleton.Transform.Position.AsVector2();
        for (var track = 0; track < Skeleton.TrackCount; track++)
        {
            if (skeleton.Current(track) is not { Clip: { } clip } entry) continue;
            foreach (var due in clip.Events)
            {
                var age = entry.At(0) - due.Frame;
                if (age is < 0 or > EventFrames) continue;
                line.Y += 20 * pen.Dot;
                pen.Write(due.Name, line, Color.White.Fade(1 - age / EventFrames));
            }
        }
    }
}
