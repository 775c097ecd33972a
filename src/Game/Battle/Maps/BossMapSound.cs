namespace Eightfold;

/// <summary>Background sound of a boss map: ambience first, then the sound of the boss's cutscene.</summary>
public sealed class BossMapSound : SceneComponent
{
    private const float FadeInSeconds = 1, FadeOutSeconds = 3;

    /// <summary>Source of the looping sound: the ambience first, then that of the cutscene.</summary>
    [FromTemplate] private SoundSource StartingMapLoopSound { get; set; } = null!;

    /// <summary>Source of the sound that begins the cutscene.</summary>
    [FromTemplate] private SoundSource StartingCutScene { get; set; } = null!;

    /// <summary>Played once when the cutscene begins.</summary>
    [FromTemplate] private SoundClip? CutSceneAwakeAudio { get; set; }

    /// <summary>Replaces the ambience when the cutscene begins.</summary>
    [FromTemplate] private SoundClip? CutSceneLoopAudio { get; set; }

    /// <summary>Ambience before the cutscene.</summary>
    [FromTemplate] private SoundClip? StartingMapAudio { get; set; }

    protected override void OnFirstFrame()
    {
        BattleSignals.CutsceneStarted.Listen(this, OnCutScene);
        BattleSignals.CutsceneEnded.Listen(this, () => StartingCutScene.Stop());
        BattleSignals.EnemyKilled.Listen(this, enemy =>
        {
            if (enemy.IsBoss && !enemy.HasSuccessor) Start(SoundFader.Fade(StartingMapLoopSound, 0, FadeOutSeconds, 0));
        });
        PlayLooping(StartingMapAudio, volume: 1);
    }

    private void OnCutScene()
    {
        StartingCutScene.Volume = 1;
        StartingCutScene.PlayOnce(CutSceneAwakeAudio);
        PlayLooping(CutSceneLoopAudio, volume: 0);
        Start(SoundFader.Fade(StartingMapLoopSound, 0, FadeInSeconds, 1));
    }

    private void PlayLooping(SoundClip? clip, float volume)
    {
        (StartingMapLoopSound.Clip, StartingMapLoopSound.Loops, StartingMapLoopSound.Volume) = (clip, true, volume);
        StartingMapLoopSound.Play();
    }
}
