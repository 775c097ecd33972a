using System.Numerics;

namespace Eightfold.Tests;

public class SmartPoolTests
{
    [Fact]
    public void CopiesComeBackAndEndWithTheirScene()
    {
        using var world = new GameWorld();
        var spark = Template.FromText("<object name='spark'/>", "effects/spark");
        var pool = SmartPool.Instance;
        pool.Preload(spark, 2);
        var first = pool.Spawn(spark, new Vector3(1, 2, 0), Quaternion.Identity);
        Assert.Equal(("spark_01", new Vector3(1, 2, 0)), (first.Name, first.Transform.Position));

        var hero = new SceneObject("hero").Transform;
        hero.Position = new Vector3(5, 0, 0);
        var carried = pool.Spawn(spark, new Vector3(1, 0, 0), Quaternion.Identity, hero, worldPositionStays: false);
        Assert.Equal(new Vector3(6, 0, 0), carried.Transform.Position);

        pool.ReturnPool(spark);
        Assert.Equal((false, true), (first.ActiveSelf, carried.ActiveSelf));
        pool.Despawn(carried);
        pool.Despawn(carried);
        // A reused object no longer follows its previous parent.
        Assert.Same(carried, pool.Spawn(spark, default, Quaternion.Identity));
        hero.Position = new Vector3(9, 0, 0);
        Assert.Equal(Vector3.Zero, carried.Transform.Position);
        Assert.Same(first, pool.Spawn(spark, default, Quaternion.Identity));

        pool.DestroyPool(spark);
        Assert.True(first == null);
        World.Scenes.Load("next", () => { });
        world.Step(2);
        Assert.Equal("spark_00", SmartPool.Instance.Spawn(spark, default, Quaternion.Identity).Name);
    }
}
