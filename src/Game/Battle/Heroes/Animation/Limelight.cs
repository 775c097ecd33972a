using System.Numerics;

namespace Eightfold;

/// <summary>
/// Cinematic effects of an ultimate skill: darkens the background, slows time down and zooms in on the hero. The final
/// hit adds a flash and a ground effect.
/// </summary>
public sealed class Limelight : SceneComponent
{
    private const string Breath = "limelight";

    private const float Darkest = 0.66f, Darkening = 0.25f, Brightening = 0.6f;

    /// <summary>Slow motion during the wind-up and at the final hit: time scale, and duration in real seconds.</summary>
    private static readonly (float Scale, float Seconds) Gathering = (0.45f, 0.5f), Landing = (0.25f, 0.3f);

    /// <summary>Camera zoom during the wind-up, which shows the hero's face, and during the attack.</summary>
    private const float Near = 1.5f, Far = 1.08f;

    private PlayerController _hero = null!;
    private SpriteRenderer? _darkness;
    private CameraRig? _rig;

    /// <summary>Target of the camera before the skill began.</summary>
    private Transform? _followed;

    /// <summary>Whether this is the player's own hero. Other heroes don't affect the camera and the time scale.</summary>
    private bool IsOwn => !_hero.IsHeroAI && !_hero.PlayerState.IsEnemy;

    /// <summary>Call when the wind-up of the skill begins.</summary>
    /// <param name="title">Name of the skill, shown on the screen.</param>
    public void Begin(string title)
    {
        End();
        _darkness = SmartPool.Instance.Spawn<SpriteRenderer>(World.Assets.Template("effectgfx/DarkBg")!, Transform.Position, Quaternion.Identity, Transform);
        _darkness.FadeTo(Darkest, Darkening).From(0);
        if (!IsOwn) return;
        BattleFx.Instance.Play("effectgfx/limelight", Vector2.Zero, color: _hero.Color).GetInChildren<Text>()!.Content = title.ToUpperInvariant();
        Hold(Gathering);
        if (World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>() is not { } rig) return;
        (_rig, _followed, rig.Target) = (rig, rig.Target, _hero.LinksHelperPlayer.CameraFollow);
        rig.ZoomTo(Near, Gathering.Seconds / 2).InRealTime().OnComplete(() => rig.ZoomTo(Far, Gathering.Seconds));
    }

    /// <summary>Call when the final hit lands.</summary>
    public void Burst()
    {
        if (_darkness.OrNull() is not { } darkness) return;
        darkness.FadeTo(0, Brightening);
        BattleFx.Instance.Play("effectgfx/stage_answer", _hero.FindLandableSpawnPos(_hero.Middle), color: _hero.Color);
        if (!IsOwn) return;
        BattleFx.Instance.Play("effectgfx/flash", Vector2.Zero, color: _hero.Color);
        Hold(Landing);
    }

    /// <summary>Ends all effects, even if the skill was interrupted.</summary>
    public void End()
    {
        SmartPool.Instance.Despawn(_darkness.OrNull()?.Object);
        _darkness = null;
        if (_rig.OrNull() is not { } rig) return;
        _rig = null;
        // The camera may have been given another target meanwhile.
        if (rig.Target == _hero.LinksHelperPlayer.CameraFollow) rig.Target = _followed;
        rig.ZoomTo(1, Brightening);
    }

    protected override void OnCreated() => _hero = Object.Get<PlayerController>()!;

    protected override void OnDeactivated() => End();

    private void Hold((float Scale, float Seconds) breath)
    {
        World.Time.Scale.Request(Breath, breath.Scale, Object);
        this.StartDelayMethodRealTime(breath.Seconds, () => World.Time.Scale.Release(Breath, Object));
    }
}
