/*
 * Runs a CrowdedFight next to ten falling boxes and asserts that two seconds of it allocate
 * nothing once warm.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class CollisionAllocationTests
{
    [Fact]
    public void CrowdedFightDoesNotAllocate()
    {
        using var world = new TestWorld();
        var fight = new CrowdedFight();
        for (var i = 0; i < 10; i++)
        {
            var debris = new SceneObject("debris");
            debris.Transform.Position = new Vector3(i * 3, 5, 0);
            debris.Add<BoxCollider>(box => box.Size = new Vector2(0.3f));
            debris.Add<RigidBody>();
        }
        // The warm-up comes first so that its allocations aren't measured.
        world.Step(900);
        var (contacts, hits) = (fight.Contacts, fight.Hits);
        Assert.Equal(0, Garbage.Measure(() => world.Step(120)));
        // Frames last 1/60 s and fixed steps 0.02 s, so 120 frames make 100 steps.
        Assert.True(fight.Contacts - contacts > 100 * CrowdedFight.UnitCount * 3, $"only {fight.Contacts - contacts} contacts");
        Assert.True(fight.Hits - hits > 100 * CrowdedFight.UnitCount);
    }
}
