using System.Numerics;

namespace Eightfold;

/// <summary>What the camera looks at while two heroes fight each other: both are seen, or at least the player.</summary>
public sealed class DuelView : SceneComponent
{
    /// <summary>Units between two who are both well seen; whoever is further away makes the picture wider.</summary>
    private const float Near = 11;

    private const float LeastZoom = 0.78f, ZoomSpeed = 3;

    /// <summary>The player comes no closer to the edge of the picture.</summary>
    private const float Aside = 2;

    /// <summary>How far it looks down and up to the other one: the player stays above what is written below.</summary>
    private const float Lower = -1, Higher = 0.8f;

    /// <summary>Until it has turned from the player to both.</summary>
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
        // An ultimate has the picture to itself.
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
