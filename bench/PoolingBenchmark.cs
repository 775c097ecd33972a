/*
 * Sets the time of 1,000 takes and returns against that of allocating equivalent plain objects.
 * Run builds and fills the pool, plays one round and one frame as a warm-up, and throws if a
 * second round allocates anything. After that, Medians alternates TakeAndReturn and
 * CreatePlainObjects, and the quotient of the two medians is the result.
 */
using System.Numerics;

namespace Eightfold.Bench;

/// <summary>
/// Takes projectiles from a pool and returns them. Each has a collider, a behaviour and a sprite on a child object. The
/// result is the duration relative to creating the same components as plain objects.
/// </summary>
internal sealed class PoolingBenchmark() : Benchmark("taking and returning 1,000 pooled objects", 20)
{
    private const int Count = 1000;

    private readonly SceneObject[] _bullets = new SceneObject[Count];
    private object[] _plainObjects = [];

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
        TakeAndReturn(pool);
        World.RunFrame(draw: false);
        // The counter covers only this thread, so allocations on other threads don't disturb the
        // check.
        var before = GC.GetAllocatedBytesForCurrentThread();
        TakeAndReturn(pool);
        if (GC.GetAllocatedBytesForCurrentThread() - before is var bytes and > 0)
            throw new InvalidOperationException($"pooling allocates {bytes} bytes");
        var (pooledSeconds, plainSeconds) = Medians(201, () => TakeAndReturn(pool), CreatePlainObjects);
        World.Stop();
        return pooledSeconds / plainSeconds;
    }

    private void TakeAndReturn(Pool pool)
    {
        // All objects are taken before the first goes back, so the pool has to hand out 1,000
        // different ones instead of the same one again and again.
        for (var i = 0; i < Count; i++) _bullets[i] = pool.Take(new Vector3(i, 0, 0));
        foreach (var bullet in _bullets) pool.Return(bullet);
    }

    private void CreatePlainObjects()
    {
        // The index advances inside the loop body, five steps per projectile, so the length has to
        // stay a multiple of five.
        _plainObjects = new object[Count * 5];
        for (var i = 0; i < _plainObjects.Length;)
        {
            _plainObjects[i++] = new Transform();
            _plainObjects[i++] = new BoxCollider();
            _plainObjects[i++] = new Bullet();
            _plainObjects[i++] = new Transform();
            _plainObjects[i++] = new SpriteRenderer();
        }
    }

    private sealed class Bullet : SceneComponent
    {
        private float _age;

        protected override void OnActivated() => _age = 0;

        protected override void OnEveryFrame() => _age += World.Time.Delta;
    }
}
