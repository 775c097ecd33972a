/*
 * Checks that a crowded fight, once warmed up, steps without allocating on the calling thread.
 */
using System.Diagnostics;

namespace Eightfold.Engine.Tests.Collision;

public class SteadyStepTests
{
    [Fact]
    public void ACrowdedFightAllocatesNothing()
    {
        using var world = new TestWorld();
        var fight = new CrowdedFight();
        world.Step(300);
        var (contacts, hits) = (fight.Contacts, fight.Hits);
        var before = GC.GetAllocatedBytesForCurrentThread();
        world.Step(120);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // An idle fight would pass the allocation check too, so units must average over 300
        // contacts each in 120 steps.
        Assert.True(fight.Contacts - contacts > 100 * CrowdedFight.UnitCount * 3, $"only {fight.Contacts - contacts} contacts");
        Assert.True(fight.Hits - hits > 100 * CrowdedFight.UnitCount);
    }
}
