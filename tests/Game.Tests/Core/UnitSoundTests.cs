/*
 * Checks when the sound components of units and scenery start, delay, repeat and fade their
 * sounds. Each test builds an object from template text or spawns an enemy, runs a number of
 * frames and looks for a playing source. A second has 60 frames, so the frame counts are chosen to
 * fall shortly before or after the moment a sound is due.
 */
namespace Eightfold.Tests;

public class UnitSoundTests
{
    [Fact]
    public void SoundDelayRestartsOnActivation()
    {
        using var world = new GameWorld();
        var soundObject = Template.FromText("""
            <object name="thing">
              <IntervalSounds intervalSeconds="0.5" isLoop="false"><sound audioClip="world/rock_lands" /></IntervalSounds>
            </object>
            """).Create();
        world.Step(20);
        Assert.False(IsPlaying(soundObject));
        soundObject.ActiveSelf = false;
        world.Step(20);
        soundObject.ActiveSelf = true;
        // The object has now been active for 40 frames in all, more than the delay of 30. It's
        // still silent, as the delay started again 20 frames ago.
        world.Step(20);
        Assert.False(IsPlaying(soundObject));
        world.Step(15);
        Assert.True(IsPlaying(soundObject));
    }

    /// <summary>
    /// A time of 0.5 seconds is reached after 30 frames, between 25 and 35. Animation frame 15 is
    /// the same moment, at 30 animation frames per second. If both are given, playTimes wins, as
    /// frame 1 would have been heard by then. Without either, the sound plays at the start.
    /// </summary>
    [Theory]
    [InlineData("playTimes='0.5'", 25, "", false)]
    [InlineData("playTimes='0.5'", 35, "", true)]
    [InlineData("playTimes='0.5'", 35, "idle", false)]
    [InlineData("frames='15'", 25, "", false)]
    [InlineData("frames='15'", 35, "", true)]
    [InlineData("playTimes='0.5' frames='1'", 25, "", false)]
    [InlineData("", 5, "", true)]
    public void SoundPlaysAtItsTimeInAnimation(string timing, int frames, string nextAnimation, bool isPlaying)
    {
        using var world = new GameWorld();
        var unit = Template.FromText($"""
            <object name="unit">
              <Skeleton data="vuru" />
              <AnimationSounds>
                <soundTrigger anim="run" audioClip="world/rock_lands" {timing} />
              </AnimationSounds>
            </object>
            """).Create();
        var skeleton = unit.Get<Skeleton>()!;
        skeleton.Play(0, "run", loop: true);
        world.Step(4);
        // The change comes before the sound is due, so the sound of the previous animation must
        // not play any more.
        if (nextAnimation.Length > 0) skeleton.Play(0, nextAnimation, loop: true);
        // Four frames have already run, so the total is the given number.
        world.Step(frames - 4);
        Assert.Equal(isPlaying, IsPlaying(unit));
        Assert.Empty(world.LoggedProblems);
    }

    [Fact]
    public void SoundRepeatsAfterPauseOrReactivation()
    {
        using var world = new GameWorld();
        var gun = Template.FromText("""
            <object name="gun"><SoundController><sounds><sound key="laser" audioClip="ui/click" cooldownSeconds="1" /></sounds></SoundController></object>
            """).Create();
        var soundController = gun.Get<SoundController>()!;
        Assert.True(IsHeardAfter(0));
        Assert.False(IsHeardAfter(0.5f));
        // The last sound was heard 0.5 + 0.6 = 1.1 seconds ago, longer than the cooldown of 1. The
        // refused attempt in between didn't restart it.
        Assert.True(IsHeardAfter(0.6f));
        gun.ActiveSelf = false;
        gun.ActiveSelf = true;
        // Reactivation clears the cooldown, so 0.1 seconds are enough.
        Assert.True(IsHeardAfter(0.1f));

        bool IsHeardAfter(float seconds)
        {
            world.Step((int)(seconds * 60));
            // A sound that still plays from the previous call would be mistaken for a new one.
            soundController.StopAll();
            soundController.Play("laser");
            return IsPlaying(gun);
        }
    }

    /// <summary>A bishop rises from the ground when he wakes, a walker already stands there.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Bishop, true)]
    [InlineData(EnemyIdEnum.Walker, false)]
    public void SleepingEnemyIsSilentUntilItRises(EnemyIdEnum id, bool rises)
    {
        using var world = new GameWorld();
        var sleeper = EnemyController.Spawn(id.Template(), default, level: 1, isElite: false);
        sleeper.FallAsleep();
        world.Step(2);
        Assert.False(IsPlaying(sleeper.Object));
        sleeper.Wake();
        // No frame runs after waking, so the sound has to start within Wake itself.
        Assert.Equal(rises, IsPlaying(sleeper.Object));
    }

    [Fact]
    public void SoundListPlaysInOrder()
    {
        using var world = new GameWorld();
        var soundList = Template.FromText("""
            <object name="row">
              <SoundSequence>
                <listSound>
                  <sound audioClip="ui/click" />
                  <sound audioClip="hub/fire" isLoop="true"><fadeOut delay="1" duration="1" volume="0.2" /></sound>
                  <sound audioClip="ui/open" />
                </listSound>
              </SoundSequence>
              <object name="audioSource"><SoundSource /></object>
            </object>
            """).Create();
        var source = soundList.GetInChildren<SoundSource>()!;
        world.Step(2);
        Assert.Equal("ui/click", source.Clip!.Name);
        world.StepUntil(() => source.Clip.Name == "hub/fire");
        world.Step(90);
        // After 90 frames, the delay of 1 second and half of the fade are over. Halfway from 1 to
        // 0.2 is 0.6.
        Assert.InRange(source.Volume, 0.5f, 0.7f);
        world.Step(600);
        // A looping sound doesn't end, so the third one isn't reached even after ten more seconds.
        Assert.Equal("hub/fire", source.Clip.Name);
        Assert.Empty(world.LoggedProblems);
    }

    [Fact]
    public void RandomSoundFollowsRatesAndMayBeSilent()
    {
        using var world = new GameWorld();
        var (frequent, rare) = (World.Assets.Get<SoundClip>("ui/click"), World.Assets.Get<SoundClip>("ui/open"));
        // The rates are percentages, and the remaining 30 percent of the draws give no sound.
        SoundRandom[] sounds = [new() { AudioClip = frequent, Rate = 50 }, new() { AudioClip = rare, Rate = 20 }];
        var drawn = Enumerable.Range(0, 2000).Select(_ => SoundRandom.Choose(sounds)).ToList();
        // Of 2000 draws, 1000 and 400 are expected. Both ranges allow about five standard
        // deviations, so chance alone hardly ever fails the test.
        Assert.InRange(drawn.Count(clip => clip == frequent), 880, 1120);
        Assert.InRange(drawn.Count(clip => clip == rare), 310, 490);
    }

    /// <summary>
    /// Sources are searched below the object too, so a test needn't know which one a component
    /// plays through.
    /// </summary>
    private static bool IsPlaying(SceneObject soundObject)
    {
        var sources = new List<SoundSource>();
        soundObject.GetAllInChildren(sources);
        return sources.Exists(source => source.IsPlaying);
    }
}
