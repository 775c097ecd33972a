using System.Numerics;

namespace Eightfold;

/// <summary>Camera target of a fight between two heroes: keeps both in view if possible, and always the player's hero.</summary>
public sealed class DuelCamera : SceneComponent
{
    /// <summary>Distance between the heroes above which the camera zooms out, in world units.</summary>
    private const float MaxUnzoomedDistance = 11;

    private const float MinZoom = 0.78f, ZoomSpeed = 3;

    /// <summary>Minimum distance between the player's hero and the edge of the view, in world units.</summary>
    private const float ScreenMargin = 2;

    /// <summary>Limits of the vertical offset from the player's hero, in world units. They keep the hero above the controls at the bottom.</summary>
    private const float MinOffsetY = -1, MaxOffsetY = 0.8f;

    /// <summary>Duration of the transition from the player's hero to both heroes.</summary>
    private const float TransitionSeconds = 0.8f;

    private ManagerModeBase _battle = null!;
    private CameraRig _rig = null!;
    private PlayerController? _hero;
    private Transform _heroTarget = null!;
    private float _transition;

    public static void Begin(ManagerModeBase battle, CameraRig rig) =>
        new SceneObject("duel").Add<DuelCamera>(view => (view._battle, view._rig) = (battle, rig));

    protected override void OnLateFrame()
    {
        if (_hero != _battle.PlayerTeam.CurrentHero) _heroTarget = HeroCameraTarget.GetOrCreate(_hero = _battle.PlayerTeam.CurrentHero);
        // While an ultimate skill plays, its cinematic controls the camera. Afterwards, the transition starts again.
        var isInControl = _rig.Target == Transform || _rig.Target == _heroTarget;
        _transition = isInControl ? Math.Min(1, _transition + World.Time.Delta / TransitionSeconds) : 0;
        var (heroPosition, opponentPosition) = (_heroTarget.DrawnPosition, _battle.OpponentTeam.CurrentHero.Transform.DrawnPosition);
        var offset = new Vector2(opponentPosition.X - heroPosition.X, opponentPosition.Y - heroPosition.Y);
        var maxOffsetX = _rig.Object.Get<Camera>()!.FullSize.X / 2 - ScreenMargin;
        Transform.Teleport(heroPosition
            + new Vector3(Vector2.Clamp(offset / 2, new(-maxOffsetX, MinOffsetY), new(maxOffsetX, MaxOffsetY)), 0) * Easing.Apply(Ease.InOutSine, _transition));
        if (!isInControl) return;
        _rig.Target = Transform;
        _rig.Zoom += (Math.Clamp(MaxUnzoomedDistance / offset.Length(), MinZoom, 1) - _rig.Zoom) * (1 - MathF.Exp(-ZoomSpeed * World.Time.Delta));
    }
}
