using System.Numerics;

namespace Eightfold;

/// <summary>Camera target of a fight between two heroes: keeps both in view if possible, and always the player's hero.</summary>
public sealed class DuelView : SceneComponent
{
    /// <summary>Distance between the heroes above which the camera zooms out, in world units.</summary>
    private const float Near = 11;

    private const float LeastZoom = 0.78f, ZoomSpeed = 3;

    /// <summary>Minimum distance between the player's hero and the edge of the view, in world units.</summary>
    private const float Aside = 2;

    /// <summary>Limits of the vertical offset from the player's hero, in world units. They keep the hero above the controls at the bottom.</summary>
    private const float Lower = -1, Higher = 0.8f;

    /// <summary>Duration of the transition from the player's hero to both heroes.</summary>
    private const float SecondsToBoth = 0.8f;

    private ManagerModeBase _battle = null!;
    private CameraRig _rig = null!;
    private PlayerController? _hero;
    private Transform _eye = null!;
    private float _share;

    public static void Begin(ManagerModeBase battle, CameraRig rig) => new SceneObject("duel").Add<DuelView>(view => (view._battle, view._rig) = (battle, rig));

    protected override void OnLateFrame()
    {
        if (_hero != _battle.UserInGame.CurrentController) _eye = HeroEye.Of(_hero = _battle.UserInGame.CurrentController);
        // While an ultimate skill plays, its cinematic controls the camera.
        if (_rig.Target != Transform && _rig.Target != _eye) return;
        _rig.Target = Transform;
        var (eye, other) = (_eye.DrawnPosition, _battle.UserAIInGame.CurrentController.Transform.DrawnPosition);
        var way = new Vector2(other.X - eye.X, other.Y - eye.Y);
        var most = _rig.Object.Get<Camera>()!.Size.X / 2 - Aside;
        _share = Math.Min(1, _share + World.Time.Delta / SecondsToBoth);
        Transform.Place(eye + new Vector3(Vector2.Clamp(way / 2, new(-most, Lower), new(most, Higher)), 0) * Easing.Apply(Ease.InOutSine, _share));
        _rig.Zoom += (Math.Clamp(Near / way.Length(), LeastZoom, 1) - _rig.Zoom) * Math.Min(1, ZoomSpeed * World.Time.Delta);
    }
}
