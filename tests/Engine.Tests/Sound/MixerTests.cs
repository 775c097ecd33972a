/*
 * Checks playback, fades, groups, voices and slow motion, mainly by listening to the mixed output.
 * The speaker is handed to the world and only takes samples when a test calls MeasurePeak. Each
 * frame measured there also runs a frame of the world, so measuring moves time on. Several tests
 * therefore measure once and drop the result, to let old sound or a change of volume pass before
 * the measurement that counts. Clips aren't ready at once, so LoadClip steps the world until they
 * are.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly TestSpeaker _speaker = new();
    private readonly TestWorld _world;

    public MixerTests() => _world = new TestWorld(speaker: _speaker);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void SameSoundTwiceInAFramePlaysOnce()
    {
        var click = LoadClip("ui/notification");
        World.Sound.Play(click);
        var singlePeak = _speaker.MeasurePeak(30);
        // Lets the first click die away, as its tail would add to the next peak.
        _speaker.MeasurePeak(200);

        // No frame runs between these calls. If both were mixed, the peak could be twice as high.
        World.Sound.Play(click);
        World.Sound.Play(click);
        Assert.Equal(singlePeak, _speaker.MeasurePeak(30), 0.001f);
    }

    [Fact]
    public void NewFadeReplacesTheRunningOneAndReachesItsTarget()
    {
        var endedFades = "";
        World.Sound.Music.FadeVolume(0, 2, () => endedFades += "first");
        _world.Step(30);
        // The fade is linear: 30 frames are 0.5 of its 2 seconds, so the volume has gone a quarter
        // of the way from 1 to 0.
        Assert.Equal(0.75f, World.Sound.Music.Volume, 0.01f);
        World.Sound.Music.FadeVolume(0.5f, 1, () => endedFades += "second");
        _world.Step(6);
        // This one frame is longer than the whole fade, which must stop exactly at 0.5 instead of
        // overshooting.
        World.RunFrame(hitchSeconds: 5);
        Assert.Equal(0.5f, World.Sound.Music.Volume);
        // By now the first fade would have run out too, but its callback must stay silent because
        // it was replaced.
        _world.Step(120);
        Assert.Equal((0.5f, "second"), (World.Sound.Music.Volume, endedFades));

        // A fade of 0 seconds sets the volume and calls back before it returns, without waiting
        // for a frame.
        World.Sound.Music.FadeVolume(0, 0, () => endedFades += " third");
        Assert.Equal((0f, "second third"), (World.Sound.Music.Volume, endedFades));
    }

    [Fact]
    public void SourceIsOnlyAudibleWhileItsObjectIsActive()
    {
        var sceneObject = new SceneObject("home");
        var source = sceneObject.Add<SoundSource>(source => (source.Clip, source.Loops, source.PlaysOnActivation) = (LoadClip("ui/level_up"), true, true));
        Assert.True(source.IsPlaying && _speaker.MeasurePeak(400) > 0.1f);

        source.Pause();
        // The output needn't be silent right after the pause, so only the next ten frames have to
        // be exactly 0.
        _speaker.MeasurePeak(10);
        Assert.Equal((false, 0), (source.IsPlaying, _speaker.MeasurePeak(10)));
        source.Resume();
        Assert.True(_speaker.MeasurePeak(100) > 0.1f);

        sceneObject.ActiveSelf = false;
        _speaker.MeasurePeak(10);
        Assert.Equal((false, 0), (source.IsPlaying, _speaker.MeasurePeak(10)));
    }

    /// <summary>The map can extend far from the origin of the world.</summary>
    [Fact]
    public void SoundInViewIsLouderThanOneFarAway()
    {
        // The camera is at x = 100 and the bell still at 0. If loudness went by the distance from
        // the origin, the bell would be loud now and quiet later.
        new SceneObject("camera").Add<Camera>().Transform.Position = new Vector3(100, 0, 0);
        var bell = new SceneObject("bell").Add<SoundSource>(source => (source.Clip, source.IsPositional) = (LoadClip("ui/level_up"), true));
        bell.Play();
        var farPeak = _speaker.MeasurePeak(60);
        bell.Transform.Position = new Vector3(100, 0, 0);
        bell.Play();
        Assert.InRange(farPeak, 0, _speaker.MeasurePeak(60) / 10);
    }

    /// <summary>Jingles are only loaded when they are played.</summary>
    [Fact]
    public void LongSoundIsHeardOnceItIsRendered()
    {
        World.Sound.Play("signature/chapter");
        _speaker.MeasurePeak(30);
        // This only waits for the clip. What is heard afterwards comes from the earlier call of
        // Play.
        LoadClip("signature/chapter");
        Assert.True(_speaker.MeasurePeak(120) > 0.1f);
    }

    [Fact]
    public void SoundStartedInAPausedGroupIsAudible()
    {
        var battle = new SceneObject("battle").Add<SoundSource>(source => (source.Clip, source.Loops) = (LoadClip("ui/level_up"), true));
        battle.Play();
        _speaker.MeasurePeak(10);
        World.Sound.Pause(SoundGroup.Effects);
        _speaker.MeasurePeak(10);
        Assert.Equal(0, _speaker.MeasurePeak(10));
        // Pausing a group holds the voices that are playing, but not those that start later. The
        // looping source is silent, so this peak is the click's.
        World.Sound.Play(LoadClip("ui/click"));
        Assert.True(_speaker.MeasurePeak(10) > 0.05f);
        World.Sound.Resume(SoundGroup.Effects);
        Assert.True(battle.IsPlaying);
    }

    /// <summary>
    /// The second value is the highest gain allowed: NaN counts as unchanged volume and infinity is
    /// capped at 2. A level of -100 decibels is a gain of 10^(-100 / 20) = 0.00001, which the small
    /// margin below lets pass as 0.
    /// </summary>
    [Theory]
    [InlineData(-100, 0)]
    [InlineData(float.NegativeInfinity, 0)]
    [InlineData(float.NaN, 1)]
    [InlineData(float.PositiveInfinity, 2)]
    public void ExtremeVolumesAreClamped(float decibels, float maxGain)
    {
        World.Sound.SetVolume(SoundGroup.Effects, decibels);
        _speaker.MeasurePeak(20);
        World.Sound.Play(LoadClip("ui/confirm"));
        // At gain 1, the clip must stay within 0.5. A NaN among the samples would pass through
        // Math.Max into the peak and fail here as well.
        Assert.InRange(_speaker.MeasurePeak(30), 0, maxGain * 0.5f + 0.00001f);
    }

    [Fact]
    public void SlowMotionMufflesSounds()
    {
        var coin = LoadClip("ui/coin");
        World.Sound.Play(coin);
        var normalPeak = _speaker.MeasurePeak(60);
        World.Sound.IsSlowMotion = true;
        _speaker.MeasurePeak(10);
        World.Sound.Play(coin);
        // The lower limit makes sure that the coin is muffled but not lost.
        Assert.InRange(_speaker.MeasurePeak(120), normalPeak * 0.01f, normalPeak * 0.5f);
        World.Sound.IsSlowMotion = false;
        _speaker.MeasurePeak(10);
        World.Sound.Play(coin);
        Assert.Equal(normalPeak, _speaker.MeasurePeak(60), normalPeak * 0.1f);
    }

    [Fact]
    public void SlowMotionStartsWithoutClick()
    {
        var bus = new MixerBus(slowCutoff: 500, slowSpeed: 1);
        // A constant level passes a low-pass filter unchanged once it has settled. If the filter
        // only began with slow motion, its output would climb from 0, which is heard as a click.
        float[] input = [.. Enumerable.Repeat(0.5f, 512)], output = new float[512];
        bus.Mix(input, output, isSlowMotion: false);
        // Only the block mixed in slow motion is to be checked.
        Array.Clear(output);
        bus.Mix(input, output, isSlowMotion: true);
        Assert.All(output, sample => Assert.Equal(0.5f, sample, 0.01f));
    }

    [Fact]
    public void MusicKeepsItsVoiceWhenThereAreTooManyLoops()
    {
        var clip = LoadClip("ui/notification");
        var music = World.Sound.StartVoice(clip, null, SoundGroup.Music, isOneShot: false, 1, 1, loop: true);
        // ToList starts the loops now, as Select is lazy. The music has the oldest voice, so
        // simply taking the oldest one would cut it off.
        var loops = Enumerable.Range(0, 64).Select(_ => World.Sound.StartVoice(clip, null, SoundGroup.Effects, isOneShot: false, 1, 1, loop: true)).ToList();
        Assert.Equal(SoundGroup.Music, music.Group);
        // The last loop has taken over the voice of the first one.
        Assert.Same(loops[0], loops[^1]);
    }

    [Fact]
    public void MusicPlaysWithoutAllocatingAndStops()
    {
        var click = LoadClip("ui/click");
        World.Sound.Music.Play("title", fadeSeconds: 0);
        World.Sound.Music.Play("title");
        Assert.True(SpinWait.SpinUntil(() => _speaker.MeasurePeak() > 0.01f, TimeSpan.FromMinutes(1)));

        Assert.Equal(0, Garbage.Measure(() =>
        {
            for (var i = 0; i < 60; i++)
            {
                World.Sound.Play(click);
                World.Sound.Advance();
                _speaker.MeasurePeak();
            }
        }));

        World.Sound.Music.Stop(0.1f);
        // On a busy machine, the last samples can arrive late.
        Assert.True(SpinWait.SpinUntil(() => _speaker.MeasurePeak(60) == 0, TimeSpan.FromMinutes(1)));
    }

    /// <summary>A scene starts its own music before it opens a screen, which may have that of the previous scene.</summary>
    [Fact]
    public void MusicContinuesIfItIsRequestedAgainDuringItsFade()
    {
        var (music, other) = (LoadClip("ui/account_up"), LoadClip("ui/level_up"));
        World.Sound.Music.Play(music, fadeSeconds: 0);
        _speaker.MeasurePeak(10);
        World.Sound.Music.Play(other);
        World.Sound.Music.Play(music);
        // Two stretches are measured because a fade that still went on could pass the first one.
        Assert.True(_speaker.MeasurePeak(5) > 0.1f && _speaker.MeasurePeak(5) > 0.1f);
    }

    [Fact]
    public void WithoutASoundCardSoundsStillEnd()
    {
        using var silentWorld = new TestWorld();
        var source = new SceneObject("home").Add<SoundSource>();
        var clip = LoadClip("ui/click");
        source.PlayOnce(clip);
        World.RunFrame();
        Assert.True(source.IsPlaying);
        // The frame count is rounded down, so the extra frames cover the lost fraction. The source
        // has to end by time alone, as nobody takes samples.
        silentWorld.Step((int)(clip.Length * 60) + 2);
        Assert.False(source.IsPlaying);
    }

    private SoundClip LoadClip(string name)
    {
        var clip = World.Assets.Get<SoundClip>(name)!;
        _world.StepUntil(() => clip.IsReady);
        return clip;
    }
}
