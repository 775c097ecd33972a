namespace Eightfold.Tests;

public class UnitSoundTests
{
    [Fact]
    public void AThingIsHeardFromTimeToTimeWhileItIsThere()
    {
        using var world = new GameWorld();
        var thing = Template.FromText("""
            <object name="thing"><PlayingSoundByTimeController sounds="world/rock_lands" secondDelays="0.5" isLoop="false" /></object>
            """).Create();
        world.Step(20);
        Assert.False(thing.Get<SoundSource>()!.IsPlaying);
        thing.ActiveSelf = false;
        world.Step(20);
        thing.ActiveSelf = true;
        world.Step(20);
        Assert.False(thing.Get<SoundSource>()!.IsPlaying);
        world.Step(15);
        Assert.True(thing.Get<SoundSource>()!.IsPlaying);
    }

    [Theory]
    [InlineData(25, "", false)]
    [InlineData(35, "", true)]
    [InlineData(35, "idle", false)]
    public void ASoundWaitsForItsMomentInTheAnimation(int frames, string next, bool isHeard)
    {
        using var world = new GameWorld();
        var unit = Template.FromText("""
            <object name="unit">
              <Skeleton data="vuru" />
              <PlayingSoundByAnimationController>
                <soundTrigger anim="run" sounds="world/rock_lands" playTimes="0.5" />
              </PlayingSoundByAnimationController>
            </object>
            """).Create();
        var skeleton = unit.Get<Skeleton>()!;
        skeleton.Set(0, "run", loop: true);
        world.Step(10);
        if (next.Length > 0) skeleton.Set(0, next, loop: true);
        world.Step(frames - 10);
        Assert.Equal(isHeard, unit.Get<SoundSource>()!.IsPlaying);
        Assert.Empty(world.Complaints);
    }
}
