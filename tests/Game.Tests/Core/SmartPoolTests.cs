/*
 * Checks that a pool reuses its objects, detaches them from former parents and ends with its
 * scene. One template goes through preloading, spawning, returning and destruction in a single
 * test, so each step depends on which objects the previous ones left in the pool.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class SmartPoolTests
{
    [Fact]
    public void PooledObjectsAreReusedUntilTheirSceneEnds()
    {
        using var world = new GameWorld();
        var template = Template.FromText("<object name='spark'/>", "effects/spark");
        var pool = SmartPool.Instance;
        pool.Preload(template, 2);
        var first = pool.Spawn(template, new Vector3(1, 2, 0), Quaternion.Identity);
        Assert.Equal(("spark_01", new Vector3(1, 2, 0)), (first.Name, first.Transform.Position));

        var hero = new SceneObject("hero").Transform;
        hero.Position = new Vector3(5, 0, 0);
        var attached = pool.Spawn(template, new Vector3(1, 0, 0), Quaternion.Identity, hero, keepsWorldPosition: false);
        // The position counts from the parent here: 5 + 1 = 6.
        Assert.Equal(new Vector3(6, 0, 0), attached.Transform.Position);

        pool.ReturnPool(template);
        // Returning the whole pool leaves out the object attached to the hero.
        Assert.Equal((false, true), (first.ActiveSelf, attached.ActiveSelf));
        pool.Despawn(attached);
        // The second call must have no effect. If the object were pooled twice, the last spawn
        // below would return it again instead of the first one.
        pool.Despawn(attached);
        // A reused object no longer follows its previous parent.
        Assert.Same(attached, pool.Spawn(template, default, Quaternion.Identity));
        hero.Position = new Vector3(9, 0, 0);
        Assert.Equal(Vector3.Zero, attached.Transform.Position);
        Assert.Same(first, pool.Spawn(template, default, Quaternion.Identity));

        pool.DestroyPool(template);
        Assert.True(first == null);
        World.Scenes.Load("next", () => { });
        world.Step(2);
        // The new scene has a new pool, so numbering restarts at 00.
        Assert.Equal("spark_00", SmartPool.Instance.Spawn(template, default, Quaternion.Identity).Name);
    }
}
