using System.Numerics;

namespace Eightfold;

/// <summary>
/// Cinematic effects of an ultimate skill: darkens the background, slows time down and zooms in on the hero. The final
/// hit adds a flash and a ground effect.
/// </summary>
public sealed class UltimateCinematic : SceneComponent
{
    private const string TimeScaleKey = "limelight";

    private const float DarknessAlpha = 0.66f, FadeInSeconds = 0.25f, FadeOutSeconds = 0.6f;

    /// <summary>Slow motion during the wind-up and at the final hit: time scale, and duration in real seconds.</summary>
    private static readonly (float Scale, float Seconds) WindUpSlowMotion = (0.45f, 0.5f), FinalHitSlowMotion = (0.25f, 0.3f);

    /// <summary>Camera zoom during the wind-up, which shows the hero's face, and during the attack that follows.</summary>
    private const float WindUpZoom = 1.5f, AttackZoom = 1.08f;

    private PlayerController _hero = null!;
    private SpriteRenderer? _darkness;
    private CameraRig? _cameraRig;

    /// <summary>Target of the camera before the skill began.</summary>
    private Transform? _previousCameraTarget;

    /// <summary>Whether the hero belongs to the player. Other heroes don't affect the camera and the time scale.</summary>
    private bool IsPlayersHero => !_hero.IsBot && !_hero.PlayerState.IsOpponent;

    /// <summary>Call when the wind-up of the skill begins.</summary>
    /// <param name="title">Name of the skill, shown on the screen.</param>
    public void Begin(string title)
    {
        End();
        _darkness = SmartPool.Instance.Spawn<SpriteRenderer>(World.Assets.Template("effectgfx/DarkBg")!, Transform.Position, Quaternion.Identity, Transform);
        _darkness.FadeTo(DarknessAlpha, FadeInSeconds).From(0);
        if (!IsPlayersHero) return;
        BattleFx.Instance.Play("effectgfx/limelight", Vector2.Zero, color: _hero.Color).GetInChildren<Text>()!.Content = title.ToUpperInvariant();
        Start(SlowTime(WindUpSlowMotion));
        if (World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>() is not { } rig) return;
        (_cameraRig, _previousCameraTarget, rig.Target) = (rig, rig.Target, _hero.LinksHelperPlayer.CameraFollow);
        // The skill may have been interrupted before the second zoom.
        rig.ZoomTo(WindUpZoom, WindUpSlowMotion.Seconds / 2).InRealTime().OnComplete(() => _cameraRig.OrNull()?.ZoomTo(AttackZoom, WindUpSlowMotion.Seconds));
    }

    /// <summary>Call when the final hit lands.</summary>
    public void ShowFinalHit()
    {
        if (_darkness.OrNull() is not { } darkness) return;
        darkness.FadeTo(0, FadeOutSeconds);
        BattleFx.Instance.Play("effectgfx/stage_answer", _hero.FindStandingPosition(_hero.Middle), color: _hero.Color);
        if (!IsPlayersHero) return;
        BattleFx.Instance.Play("effectgfx/flash", Vector2.Zero, color: _hero.Color);
        Start(SlowTime(FinalHitSlowMotion));
    }

    /// <summary>Ends all effects, even if the skill was interrupted.</summary>
    public void End()
    {
        SmartPool.Instance.Despawn(_darkness.OrNull()?.Object);
        _darkness = null;
        if (_cameraRig.OrNull() is not { } rig) return;
        _cameraRig = null;
        // Leaves the camera's target alone if other code has changed it meanwhile.
        if (rig.Target == _hero.LinksHelperPlayer.CameraFollow) rig.Target = _previousCameraTarget;
        rig.ZoomTo(1, FadeOutSeconds);
    }

    protected override void OnCreated() => _hero = Object.Get<PlayerController>()!;

    protected override void OnDeactivated() => End();

    private IEnumerator<Wait> SlowTime((float Scale, float Seconds) slowMotion)
    {
        World.Time.Scale.Request(TimeScaleKey, slowMotion.Scale, Object);
        // The slow motion continues during hit pauses, but not while the player has paused the game.
        for (var seconds = 0f; seconds < slowMotion.Seconds; seconds += (float)Clock.FrameLength) yield return Wait.For(static () => !GameApp.IsPaused);
        World.Time.Scale.Release(TimeScaleKey, Object);
    }
}
