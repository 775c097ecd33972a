namespace Eightfold;

/// <summary>Short chromatic aberration that accompanies strong camera shakes.</summary>
public sealed class FringePulse : SceneComponent
{
    private const float Strength = 0.5f;

    private CameraRig? _rig;
    private float _seconds;
    private float _left;

    /// <summary>Starts the effect, unless the current one lasts longer.</summary>
    public void Begin(CameraRig rig, float seconds)
    {
        if (seconds > _left) (_rig, _seconds, _left) = (rig, seconds, seconds);
    }

    protected override void OnEveryFrame()
    {
        if (_left <= 0 || _rig == null) return;
        _left = Math.Max(0, _left - World.Time.Delta);
        _rig.ChromaticAberration = Strength * _left / _seconds;
    }
}
