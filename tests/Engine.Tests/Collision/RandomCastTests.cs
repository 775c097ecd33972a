/*
 * Compares raycasts and sweeps with a slow reference search over random scenes. AddCollider
 * creates a collider together with an Outline of the same shape in world space. For each cast the
 * test moves such an outline along the same path and takes the smallest distance to any target,
 * which has to match the first hit. Results must also be sorted by distance.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class RandomCastTests
{
    /// <summary>
    /// The fixed seed repeats the same casts in every run. Adding or reordering random calls
    /// changes all that follow, so "cast 17" then means a different one.
    /// </summary>
    private readonly Random _random = new(8);

    [Fact]
    public void RandomCastsMatchABruteForceSearch()
    {
        using var world = new TestWorld();
        var targets = Enumerable.Range(0, 40).Select(_ => AddCollider(NextFloat(-12, 12), new Vector2(NextFloat(-12, 12), NextFloat(-12, 12)))).ToList();
        var sweptColliders = Enumerable.Range(0, 5).Select(_ => AddCollider(0, Vector2.Zero)).ToList();
        // The casts use mask 1, which is the bit of layer 0. On layer 1 the swept colliders stay
        // out of the results and can't hit one another.
        foreach (var (collider, _) in sweptColliders) collider.Object.Layer = 1;
        var hits = new Hit[4];
        var castsWithHits = 0;

        for (var i = 0; i < 10_000; i++)
        {
            var from = new Vector2(NextFloat(-15, 15), NextFloat(-15, 15));
            var direction = Vector2.Normalize(new Vector2(NextFloat(-1, 1), NextFloat(-1, 1)));
            var length = NextFloat(0, 12);
            Outline movingOutline;
            int count;
            if (i % 2 == 0)
            {
                // A ray is an outline with a single corner and no radius.
                movingOutline = new Outline([from], 0);
                count = World.Collisions.Raycast(from, direction, length, hits, layerMask: 1);
            }
            else
            {
                // Only odd numbers get here, but they still reach all five colliders: 1, 3, 5, 7,
                // 9 give the indexes 1, 3, 0, 2, 4.
                var (collider, outline) = sweptColliders[i % sweptColliders.Count];
                collider.Transform.Position = new Vector3(from, 0);
                // The outline was created with its object at the origin, so moving it by the start
                // is enough to follow the collider.
                movingOutline = outline.MovedBy(from);
                count = World.Collisions.Sweep(collider, direction, length, hits, layerMask: 1);
            }
            if (count > 0) castsWithHits++;
            double? actual = count > 0 ? hits[0].Distance : null;
            // A cast that only grazes a collider, or starts in contact with one, may hit or miss. So results for
            // slightly shifted starts are accepted, too.
            var perpendicular = new Vector2(-direction.Y, direction.X);
            Assert.True(
                AreClose(actual, Nearest(Vector2.Zero)) || AreClose(actual, Nearest(perpendicular)) || AreClose(actual, Nearest(-perpendicular))
                    || AreClose(actual, Nearest(direction)),
                $"cast {i} found {actual}, the search {Nearest(Vector2.Zero)}");
            for (var h = 1; h < count; h++) Assert.True(hits[h - 1].Distance <= hits[h].Distance, $"cast {i} isn't in order");

            double? Nearest(Vector2 shift)
            {
                var start = movingOutline.MovedBy(shift * 0.002f);
                // Min skips targets that aren't reached (null) and returns null if none is, which
                // stands for a miss.
                return targets.Min(target => start.DistanceUntilContact(target.Outline, direction, length));
            }
        }
        // Guards against a scene in which nearly all casts miss or nearly all hit, where the
        // comparison would prove little.
        Assert.InRange(castsWithHits, 3_000, 9_000);
    }

    /// <summary>
    /// A miss matches only a miss. The tolerance of 0.003 is larger than the shift of 0.002, so a
    /// start shifted along the direction stays comparable.
    /// </summary>
    private static bool AreClose(double? actual, double? expected) =>
        actual is null || expected is null ? actual == expected : Math.Abs(actual.Value - expected.Value) < 0.003;

    private (Collider Collider, Outline Outline) AddCollider(float degrees, Vector2 position)
    {
        var sceneObject = new SceneObject("thing");
        sceneObject.Transform.Position = new Vector3(position, 0);
        sceneObject.Transform.LocalEuler = new Vector3(0, 0, degrees * 30);
        var size = new Vector2(NextFloat(0.3f, 3), NextFloat(0.3f, 3));
        // Includes the position as well as the rotation, so it has to be read after both are set.
        var rotation = sceneObject.Transform.ToWorld2D;
        switch (_random.Next(4))
        {
            case 0:
                // The corners must go around the box in order, since Outline joins neighbours to
                // edges.
                var (corner, otherCorner) = (size / 2, new Vector2(-size.X, size.Y) / 2);
                return (sceneObject.Add<BoxCollider>(box => box.Size = size), CreateOutline(0, corner, otherCorner, -corner, -otherCorner));
            case 1:
                return (sceneObject.Add<CircleCollider>(circle => circle.Radius = size.X / 2), CreateOutline(size.X / 2, Vector2.Zero));
            case 2:
                // Makes the capsule higher than wide. A size of (1, 2) becomes (1, 3): radius 0.5
                // and an axis from -1 to 1, which together reach 1.5 up and down.
                size.Y += size.X;
                var halfAxis = new Vector2(0, (size.Y - size.X) / 2);
                return (sceneObject.Add<CapsuleCollider>(capsule => capsule.Size = size), CreateOutline(size.X / 2, halfAxis, -halfAxis));
            default:
                Vector2[] points = [Vector2.Zero, new(size.X, 0.2f), new(size.X / 2, size.Y)];
                return (sceneObject.Add<PolygonCollider>(polygon => polygon.Points = points), CreateOutline(0, points));
        }

        Outline CreateOutline(float radius, params Vector2[] corners) => new([.. corners.Select(corner => Vector2.Transform(corner, rotation))], radius);
    }

    private float NextFloat(float from, float to) => from + _random.NextSingle() * (to - from);
}
