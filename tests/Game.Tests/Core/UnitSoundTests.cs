namespace Eightfold.Tests;

public class UnitSoundTests
{
    [Fact]
    public void AThingIsHeardFromTimeToTimeWhileItIsThere()
    {
        using var world = new GameWorld();
        var thing = Template.FromText("""
            <object name="thing">
              <PlayingSoundByTimeController secondDelays="0.5" isLoop="false"><sound audioClip="world/rock_lands" /></PlayingSoundByTimeController>
            </object>
            """).Create();
        world.Step(20);
        Assert.False(IsHeard(thing));
        thing.ActiveSelf = false;
        world.Step(20);
        thing.ActiveSelf = true;
        world.Step(20);
        Assert.False(IsHeard(thing));
        world.Step(15);
        Assert.True(IsHeard(thing));
    }

    [Theory]
    [InlineData("playTimes='0.5'", 25, "", false)]
    [InlineData("playTimes='0.5'", 35, "", true)]
    [InlineData("playTimes='0.5'", 35, "idle", false)]
    [InlineData("frames='15'", 25, "", false)]
    [InlineData("frames='15'", 35, "", true)]
    [InlineData("playTimes='0.5' frames='1'", 25, "", false)]
    [InlineData("", 5, "", true)]
    public void ASoundWaitsForItsMomentInTheAnimation(string moment, int frames, string next, bool isHeard)
    {
        using var world = new GameWorld();
        var unit = Template.FromText($"""
            <object name="unit">
              <Skeleton data="vuru" />
              <PlayingSoundByAnimationController>
                <soundTrigger anim="run" audioClip="world/rock_lands" {moment} />
              </PlayingSoundByAnimationController>
            </object>
            """).Create();
        var skeleton = unit.Get<Skeleton>()!;
        skeleton.Set(0, "run", loop: true);
        world.Step(4);
        if (next.Length > 0) skeleton.Set(0, next, loop: true);
        world.Step(frames - 4);
        Assert.Equal(isHeard, IsHeard(unit));
        Assert.Empty(world.Complaints);
    }

    [Fact]
    public void ALaserHumsOnceASecondAndAgainForWhoComesBack()
    {
        using var world = new GameWorld();
        var gun = Template.FromText("""
            <object name="gun"><SoundController><sounds><sound key="laser" audioClip="ui/click" pause="1" /></sounds></SoundController></object>
            """).Create();
        var voice = gun.Get<SoundController>()!;
        Assert.True(IsHeardAfter(0));
        Assert.False(IsHeardAfter(0.5f));
        Assert.True(IsHeardAfter(0.6f));
        gun.ActiveSelf = false;
        gun.ActiveSelf = true;
        Assert.True(IsHeardAfter(0.1f));

        bool IsHeardAfter(float seconds)
        {
            world.Step((int)(seconds * 60));
            voice.FinishAllSound();
            voice.Play("laser");
            return IsHeard(gun);
        }
    }

    [Fact]
    public void SoundsInARowWaitForEachOther()
    {
        using var world = new GameWorld();
        var row = Template.FromText("""
            <object name="row">
              <PlayingListSound>
                <listSound>
                  <sound audioClip="ui/click" />
                  <sound audioClip="hub/fire" isLoop="true"><fadeOut delay="1" duration="1" volume="0.2" /></sound>
                  <sound audioClip="ui/open" />
                </listSound>
              </PlayingListSound>
              <object name="audioSource"><SoundSource /></object>
            </object>
            """).Create();
        var source = row.GetInChildren<SoundSource>()!;
        world.Step(2);
        Assert.Equal("ui/click", source.Clip!.Name);
        world.StepUntil(() => source.Clip.Name == "hub/fire");
        world.Step(90);
        Assert.InRange(source.Volume, 0.5f, 0.7f);
        world.Step(600);
        Assert.Equal("hub/fire", source.Clip.Name);
        Assert.Empty(world.Complaints);
    }

    [Fact]
    public void SoundsAreDrawnByTheirChanceAndOtherwiseNothingIsHeard()
    {
        using var world = new GameWorld();
        var (often, seldom) = (World.Assets.Get<SoundClip>("ui/click"), World.Assets.Get<SoundClip>("ui/open"));
        SoundRandom[] sounds = [new() { AudioClip = often, Rate = 50 }, new() { AudioClip = seldom, Rate = 20 }];
        var drawn = Enumerable.Range(0, 2000).Select(_ => SoundRandom.Choose(sounds)).ToList();
        Assert.InRange(drawn.Count(clip => clip == often), 880, 1120);
        Assert.InRange(drawn.Count(clip => clip == seldom), 310, 490);
    }

    private static bool IsHeard(SceneObject thing)
    {
        var sources = new List<SoundSource>();
        thing.GetAllInChildren(sources);
        return sources.Exists(source => source.IsPlaying);
    }
}
