namespace Eightfold;

/// <summary>What shakes the picture hard splits its colours for a moment.</summary>
public sealed class FringePulse : SceneComponent
{
    private const float Strength = 0.5f;

    private CameraRig? _rig;
    private float _seconds;
    private float _left;

    /// <summary>A longer one outlasts a shorter one.</summary>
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
