using System.Numerics;

namespace Eightfold;

/// <summary>
/// An ultimate has the stage to itself: all behind the hero grows dark, time holds its breath and the camera comes near.
/// With its last blow the whole stage answers.
/// </summary>
public sealed class Limelight : SceneComponent
{
    private const string Breath = "limelight";

    private const float Darkest = 0.66f, Darkening = 0.25f, Brightening = 0.6f;

    /// <summary>How slow time is while he gathers himself, and when the last blow lands; for so many real seconds.</summary>
    private static readonly (float Scale, float Seconds) Gathering = (0.45f, 0.5f), Landing = (0.25f, 0.3f);

    /// <summary>Near enough to see his face; then far enough to see what he does.</summary>
    private const float Near = 1.5f, Far = 1.08f;

    private PlayerController _hero = null!;
    private SpriteRenderer? _darkness;
    private CameraRig? _rig;

    /// <summary>What the camera followed before.</summary>
    private Transform? _followed;

    /// <summary>Only the player's own hero has the camera, and the time.</summary>
    private bool IsOwn => !_hero.IsHeroAI && !_hero.PlayerState.IsEnemy;

    /// <summary>To be called as he gathers himself.</summary>
    /// <param name="title">What he is about to do.</param>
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

    /// <summary>To be called when his last blow lands.</summary>
    public void Burst()
    {
        if (_darkness.OrNull() is not { } darkness) return;
        darkness.FadeTo(0, Brightening);
        BattleFx.Instance.Play("effectgfx/stage_answer", _hero.FindLandableSpawnPos(_hero.Middle), color: _hero.Color);
        if (!IsOwn) return;
        BattleFx.Instance.Play("effectgfx/flash", Vector2.Zero, color: _hero.Color);
        Hold(Landing);
    }

    /// <summary>However it ended.</summary>
    public void End()
    {
        SmartPool.Instance.Despawn(_darkness.OrNull()?.Object);
        _darkness = null;
        if (_rig.OrNull() is not { } rig) return;
        _rig = null;
        // Somebody else may have taken it meanwhile.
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
