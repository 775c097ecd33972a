/*
 * Compares a round through the object pool with plain allocation of the same parts, and fails if
 * the pool itself allocates. Run fills the pool, warms it up, checks one round for allocated
 * bytes, and only then lets Medians time TakeAndReturn against MakePlain. All of this happens
 * between World.Start and World.Stop.
 */
using System.Numerics;

namespace Eightfold.Bench;

/// <summary>
/// Takes projectiles from a pool and returns them. Each has a collider, a behaviour and a sprite on a child object. The
/// result is the duration relative to creating the same components as plain objects.
/// </summary>
internal sealed class Pooling() : Measure("taking and returning 1,000 pooled objects", 20)
{
    private const int Count = 1000;

    /// <summary>
    /// Kept in a field so that holding the objects adds no allocation to the check in Run.
    /// </summary>
    private readonly SceneObject[] _taken = new SceneObject[Count];
    private object[] _plain = [];

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        var pool = new Pool("bullet", parent =>
        {
            var bullet = new SceneObject("bullet", parent);
            bullet.Add<BoxCollider>(box => box.IsTrigger = true);
            bullet.Add<Bullet>();
            new SceneObject("picture", bullet.Transform).Add<SpriteRenderer>();
            return bullet;
        });
        pool.Fill(Count);
        // This round and the frame after it come before the check, so that what is allocated only
        // the first time isn't counted.
        TakeAndReturn(pool);
        World.Frame(draw: false);
        var before = GC.GetAllocatedBytesForCurrentThread();
        TakeAndReturn(pool);
        if (GC.GetAllocatedBytesForCurrentThread() - before is var bytes and > 0)
            throw new InvalidOperationException($"pooling allocates {bytes} bytes");
        var (ours, other) = Medians(201, () => TakeAndReturn(pool), MakePlain);
        World.Stop();
        return ours / other;
    }

    private void TakeAndReturn(Pool pool)
    {
        for (var i = 0; i < Count; i++) _taken[i] = pool.Take(new Vector3(i, 0, 0));
        foreach (var bullet in _taken) pool.Return(bullet);
    }

    private void MakePlain()
    {
        // Five slots per projectile: a transform each for the bullet and its picture, and three
        // components.
        _plain = new object[Count * 5];
        for (var i = 0; i < _plain.Length;)
        {
            _plain[i++] = new Transform();
            _plain[i++] = new BoxCollider();
            _plain[i++] = new Bullet();
            _plain[i++] = new Transform();
            _plain[i++] = new SpriteRenderer();
        }
    }

    private sealed class Bullet : SceneComponent
    {
        private float _age;

        protected override void OnActivated() => _age = 0;

        protected override void OnEveryFrame() => _age += World.Time.Delta;
    }
}
