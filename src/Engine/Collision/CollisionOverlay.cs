/*
 * Draws in layers: colliders first, then contacts, casts and finally skeletons, all through one
 * pen that is made anew for each frame. Casts are only recorded while the overlay is active,
 * because activation creates the list that they go into and deactivation removes it. Two lists
 * take turns, one being filled while the other is drawn.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Debug overlay: draws colliders, contacts and casts, and the bones and events of skeletons, over the scene. Solid
/// colliders are green, triggers yellow, rigid bodies blue and sleeping ones grey. Casts are white up to their first
/// hit.
/// </summary>
public sealed class CollisionOverlay : Renderer
{
    /// <summary>Number of animation frames for which the name of a skeleton's event is shown.</summary>
    private const float EventFrames = 20;

    private const int CircleSegments = 24;

    private static readonly Color SolidColor = Color.Hex("#4DE38A");
    private static readonly Color TriggerColor = Color.Hex("#F4C84A");
    private static readonly Color BodyColor = Color.Hex("#58B7FF");
    private static readonly Color SleepingColor = Color.Hex("#8A93A6");
    private static readonly Color ContactColor = Color.Hex("#FF4D5E");
    private static readonly Color BoneColor = Color.Hex("#E58BFF");

    private readonly TextLayout _label = new() { Style = new TextStyle { Size = 16, Wrap = false } };
    /// <summary>
    /// The casts on display, kept until a frame finds new ones.
    /// </summary>
    private List<RecordedCast> _casts = [];

    /// <summary>
    /// The last sorting layer and the highest order put the overlay after the other renderers.
    /// </summary>
    protected internal override void OnCreated() => (SortingLayer, Order) = (SortingLayer.Names[^1], int.MaxValue);

    protected internal override void OnActivated() => World.Collisions.RecordedCasts = [];

    protected internal override void OnDeactivated() => World.Collisions.RecordedCasts = null;

    protected internal override void Draw(Batch batch)
    {
        var pen = new OverlayPen(batch, _label);
        foreach (var collider in World.Collisions.Tree.Active) Draw(collider, pen);
        foreach (var contact in World.Collisions.Contacts.Current) Draw(contact, pen);
        DrawCasts(pen);
        foreach (var renderer in World.Painter.DrawnRenderers)
            if (renderer is Skeleton { Body: { } body } skeleton)
                Draw(skeleton, body, pen);
    }

    private static void Draw(Collider collider, OverlayPen pen)
    {
        // Being a trigger takes precedence over having a body, so the trigger of a rigid body is
        // yellow, even while the body sleeps.
        var color = collider.IsTrigger ? TriggerColor : collider.Body is { } body ? body.IsAsleep ? SleepingColor : BodyColor : SolidColor;
        var shape = collider.Shape;
        for (var part = 0; part < shape.PartCount; part++)
        {
            var corners = shape.Corners(part);
            if (shape.Radius == 0)
            {
                // The modulo joins the last corner to the first. A part with two corners has its
                // line drawn twice.
                for (var i = 0; i < corners.Length; i++)
                    pen.DrawLine(shape.Origin + corners[i], shape.Origin + corners[(i + 1) % corners.Length], color);
                continue;
            }
            // A rounded part is traced by its support points in 24 directions, 15 degrees apart.
            // Where the furthest corner changes, the line between two points becomes a straight
            // side, so circles and capsules need no code of their own.
            var previous = SupportPoint(shape, corners, 0);
            for (var i = 1; i <= CircleSegments; i++)
            {
                var next = SupportPoint(shape, corners, i * MathF.Tau / CircleSegments);
                pen.DrawLine(previous, next, color);
                previous = next;
            }
        }
    }

    /// <summary>Returns the support point: the point of a rounded part that is furthest in a direction.</summary>
    private static Vector2 SupportPoint(ColliderShape shape, ReadOnlySpan<Vector2> corners, float angle)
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
        if (!contact.IsValid) return;
        // For triggers the mark goes to the middle of the overlap of both bounding boxes instead
        // of the contact's point.
        pen.DrawCross(contact.IsTrigger ? contact.A.Bounds.Intersect(contact.B.Bounds).Center : contact.Point, ContactColor);
    }

    private void DrawCasts(OverlayPen pen)
    {
        // Most casts are made in fixed steps. A frame without a fixed step shows the previous casts again.
        if (World.Collisions.RecordedCasts is { Count: > 0 } recorded) (_casts, World.Collisions.RecordedCasts) = (recorded, _casts);
        // After a swap this list holds the casts shown before, which must go before new ones are
        // recorded.
        World.Collisions.RecordedCasts?.Clear();
        foreach (var (start, movement, hit) in _casts)
        {
            // The path is cut at the first hit. A cast without movement has no direction, and
            // normalizing it would give NaN.
            var travelled = hit is { } firstHit && movement != Vector2.Zero ? Vector2.Normalize(movement) * firstHit.Distance : movement;
            pen.DrawLine(start.Center, start.Center + travelled, Color.White.Fade(0.7f));
            // Casts that start from a point have no box to show at the end of their path.
            if (start.Size != Vector2.Zero) pen.DrawBox(start with { Min = start.Min + travelled }, Color.White.Fade(0.25f));
            if (hit is not { } nearestHit) continue;
            pen.DrawLine(nearestHit.Point, nearestHit.Point + nearestHit.Normal * 20 * pen.Unit, ContactColor);
        }
    }

    private static void Draw(Skeleton skeleton, SkeletonBody body, OverlayPen pen)
    {
        foreach (var part in body.Parts) pen.DrawLine(part.Position, part.Tip, BoneColor);
        // Labels start at the top centre of the skeleton's bounds, or at its position if it has
        // none.
        var labelPosition = skeleton.Bounds is { } bounds ? new Vector2(bounds.Center.X, bounds.Max.Y) : skeleton.Transform.Position.AsVector2();
        for (var track = 0; track < Skeleton.TrackCount; track++)
        {
            if (skeleton.CurrentEntry(track) is not { Clip: { } clip } entry) continue;
            foreach (var clipEvent in clip.Events)
            {
                // Age in frames since the event. With the event at frame 10 and the animation at
                // frame 15, it is 5 and the label has an opacity of 1 - 5 / 20 = 0.75. Events
                // still ahead have a negative age and are skipped.
                var age = entry.FrameAt(0) - clipEvent.Frame;
                if (age is < 0 or > EventFrames) continue;
                // Moving up before each label stacks the events of all tracks instead of printing
                // them over each other.
                labelPosition.Y += 20 * pen.Unit;
                pen.DrawLabel(clipEvent.Name, labelPosition, Color.White.Fade(1 - age / EventFrames));
            }
        }
    }
}
