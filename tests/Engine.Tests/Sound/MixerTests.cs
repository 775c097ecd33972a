namespace Eightfold.Engine.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly TestSpeaker _speaker = new();
    private readonly TestWorld _world;

    public MixerTests() => _world = new TestWorld(speaker: _speaker);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TheSameSoundTwiceInAFramePlaysOnce()
    {
        var click = Ready("ui/notification");
        World.Sound.Play(click);
        var once = _speaker.Listen(30);
        _speaker.Listen(200);

        World.Sound.Play(click);
        World.Sound.Play(click);
        Assert.Equal(once, _speaker.Listen(30), 0.001f);
    }

    [Fact]
    public void ANewFadeReplacesTheRunningOneAndEndsAtItsTargetAfterALongFrame()
    {
        var ended = "";
        World.Sound.Music.Fade(0, 2, () => ended += "first");
        _world.Step(30);
        Assert.Equal(0.75f, World.Sound.Music.Volume, 0.01f);
        World.Sound.Music.Fade(0.5f, 1, () => ended += "second");
        _world.Step(6);
        World.Frame(hitchSeconds: 5);
        Assert.Equal(0.5f, World.Sound.Music.Volume);
        _world.Step(120);
        Assert.Equal((0.5f, "second"), (World.Sound.Music.Volume, ended));

        World.Sound.Music.Fade(0, 0, () => ended += " third");
        Assert.Equal((0f, "second third"), (World.Sound.Music.Volume, ended));
    }

    [Fact]
    public void ASourceIsHeardWhileItsObjectIsActive()
    {
        var home = new SceneObject("home");
        var source = home.Add<SoundSource>(source => (source.Clip, source.Loop, source.PlaysOnActivation) = (Ready("ui/level_up"), true, true));
        Assert.True(source.IsPlaying && _speaker.Listen(400) > 0.1f);

        source.Pause();
        _speaker.Listen(10);
        Assert.Equal((false, 0), (source.IsPlaying, _speaker.Listen(10)));
        source.Resume();
        Assert.True(_speaker.Listen(100) > 0.1f);

        home.ActiveSelf = false;
        _speaker.Listen(10);
        Assert.Equal((false, 0), (source.IsPlaying, _speaker.Listen(10)));
    }

    [Fact]
    public void WhatStartsWhileTheGroupIsHaltedIsHeard()
    {
        var battle = new SceneObject("battle").Add<SoundSource>(source => (source.Clip, source.Loop) = (Ready("ui/level_up"), true));
        battle.Play();
        _speaker.Listen(10);
        World.Sound.Pause(SoundGroup.Effects);
        _speaker.Listen(10);
        Assert.Equal(0, _speaker.Listen(10));
        World.Sound.Play(Ready("ui/click"));
        Assert.True(_speaker.Listen(10) > 0.05f);
        World.Sound.Resume(SoundGroup.Effects);
        Assert.True(battle.IsPlaying);
    }

    [Theory]
    [InlineData(-100, 0)]
    [InlineData(float.NegativeInfinity, 0)]
    [InlineData(float.NaN, 1)]
    [InlineData(float.PositiveInfinity, 2)]
    public void AnyVolumeLeavesSoundWithinItsLimits(float decibels, float most)
    {
        World.Sound.SetVolume(SoundGroup.Effects, decibels);
        _speaker.Listen(20);
        World.Sound.Play(Ready("ui/confirm"));
        Assert.InRange(_speaker.Listen(30), 0, most * 0.5f + 0.00001f);
    }

    [Fact]
    public void SlowMotionTakesTheBrightnessAndGivesItBack()
    {
        var coin = Ready("ui/coin");
        World.Sound.Play(coin);
        var bright = _speaker.Listen(60);
        World.Sound.SlowMotion = true;
        _speaker.Listen(10);
        World.Sound.Play(coin);
        Assert.InRange(_speaker.Listen(120), bright * 0.01f, bright * 0.5f);
        World.Sound.SlowMotion = false;
        _speaker.Listen(10);
        World.Sound.Play(coin);
        Assert.Equal(bright, _speaker.Listen(60), bright * 0.1f);
    }

    [Fact]
    public void MusicGoesOnWhenThereAreTooManyLoops()
    {
        var clip = Ready("ui/notification");
        var music = World.Sound.Start(clip, null, SoundGroup.Music, isOneShot: false, 1, 1, loop: true);
        var loops = Enumerable.Range(0, 64).Select(_ => World.Sound.Start(clip, null, SoundGroup.Effects, isOneShot: false, 1, 1, loop: true)).ToList();
        Assert.Equal(SoundGroup.Music, music.Group);
        // The last loop has taken over the voice of the first one.
        Assert.Same(loops[0], loops[^1]);
    }

    [Fact]
    public void MusicPlaysWithoutAllocatingUntilItIsStopped()
    {
        var click = Ready("ui/click");
        World.Sound.Music.Play("title", fadeSeconds: 0);
        World.Sound.Music.Play("title");
        Assert.True(SpinWait.SpinUntil(() => _speaker.Listen() > 0.01f, TimeSpan.FromMinutes(1)));

        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var i = 0; i < 60; i++)
            {
                World.Sound.Play(click);
                World.Sound.Advance();
                _speaker.Listen();
            }
        }));

        World.Sound.Music.Stop(0.1f);
        // On a busy machine, the last samples can arrive late.
        Assert.True(SpinWait.SpinUntil(() => _speaker.Listen(60) == 0, TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public void WithoutASoundCardSoundsStillEnd()
    {
        using var silent = new TestWorld();
        var source = new SceneObject("home").Add<SoundSource>();
        var clip = Ready("ui/click");
        source.PlayOnce(clip);
        World.Frame();
        Assert.True(source.IsPlaying);
        silent.Step((int)(clip.Length * 60) + 2);
        Assert.False(source.IsPlaying);
    }

    private SoundClip Ready(string name)
    {
        var clip = World.Assets.Get<SoundClip>(name)!;
        _world.StepUntil(() => clip.IsReady);
        return clip;
    }
}
