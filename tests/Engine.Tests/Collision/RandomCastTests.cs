using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class RandomCastTests
{
    private readonly Random _random = new(8);

    [Fact]
    public void TenThousandCastsFindWhatASlowSearchFinds()
    {
        using var world = new TestWorld();
        var things = Enumerable.Range(0, 40).Select(_ => Make(Between(-12, 12), new Vector2(Between(-12, 12), Between(-12, 12)))).ToList();
        var swept = Enumerable.Range(0, 5).Select(_ => Make(0, Vector2.Zero)).ToList();
        foreach (var (collider, _) in swept) collider.Object.Layer = 1;
        var hits = new Hit[4];
        var found = 0;

        for (var i = 0; i < 10_000; i++)
        {
            var from = new Vector2(Between(-15, 15), Between(-15, 15));
            var direction = Vector2.Normalize(new Vector2(Between(-1, 1), Between(-1, 1)));
            var length = Between(0, 12);
            Outline mover;
            int count;
            if (i % 2 == 0)
            {
                mover = new Outline([from], 0);
                count = World.Collisions.Raycast(from, direction, length, hits, layers: 1);
            }
            else
            {
                var (collider, outline) = swept[i % swept.Count];
                collider.Transform.Position = new Vector3(from, 0);
                mover = outline.At(from);
                count = World.Collisions.Sweep(collider, direction, length, hits, layers: 1);
            }
            if (count > 0) found++;
            double? got = count > 0 ? hits[0].Distance : null;
            // A cast that only grazes a collider, or starts in contact with one, may hit or miss. So results for
            // slightly shifted starts are accepted, too.
            var aside = new Vector2(-direction.Y, direction.X);
            Assert.True(
                Agree(got, Nearest(Vector2.Zero)) || Agree(got, Nearest(aside)) || Agree(got, Nearest(-aside)) || Agree(got, Nearest(direction)),
                $"cast {i} found {got}, the search {Nearest(Vector2.Zero)}");
            for (var h = 1; h < count; h++) Assert.True(hits[h - 1].Distance <= hits[h].Distance, $"cast {i} isn't in order");

            double? Nearest(Vector2 hair)
            {
                var start = mover.At(hair * 0.002f);
                return things.Min(thing => start.WayTo(thing.Outline, direction, length));
            }
        }
        Assert.InRange(found, 3_000, 9_000);
    }

    private static bool Agree(double? got, double? expected) =>
        got is null || expected is null ? got == expected : Math.Abs(got.Value - expected.Value) < 0.003;

    private (Collider Collider, Outline Outline) Make(float degrees, Vector2 place)
    {
        var made = new SceneObject("thing");
        made.Transform.Position = new Vector3(place, 0);
        made.Transform.LocalEuler = new Vector3(0, 0, degrees * 30);
        var size = new Vector2(Between(0.3f, 3), Between(0.3f, 3));
        var turn = made.Transform.ToPlane;
        switch (_random.Next(4))
        {
            case 0:
                var (half, across) = (size / 2, new Vector2(-size.X, size.Y) / 2);
                return (made.Add<BoxCollider>(box => box.Size = size), CreateOutline(0, half, across, -half, -across));
            case 1:
                return (made.Add<CircleCollider>(circle => circle.Radius = size.X / 2), CreateOutline(size.X / 2, Vector2.Zero));
            case 2:
                size.Y += size.X;
                var up = new Vector2(0, (size.Y - size.X) / 2);
                return (made.Add<CapsuleCollider>(capsule => capsule.Size = size), CreateOutline(size.X / 2, up, -up));
            default:
                Vector2[] points = [Vector2.Zero, new(size.X, 0.2f), new(size.X / 2, size.Y)];
                return (made.Add<PolygonCollider>(polygon => polygon.Points = points), CreateOutline(0, points));
        }

        Outline CreateOutline(float radius, params Vector2[] corners) => new([.. corners.Select(corner => Vector2.Transform(corner, turn))], radius);
    }

    private float Between(float from, float to) => from + _random.NextSingle() * (to - from);
}
