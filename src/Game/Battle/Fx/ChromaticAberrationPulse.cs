namespace Eightfold;

/// <summary>Short chromatic aberration that accompanies strong camera shakes.</summary>
public sealed class ChromaticAberrationPulse : SceneComponent
{
    private const float MaxIntensity = 0.5f;

    private CameraRig? _rig;
    private float _totalSeconds;
    private float _remainingSeconds;

    /// <summary>Starts the effect, unless the current one lasts longer.</summary>
    public void Begin(CameraRig rig, float seconds)
    {
        if (seconds > _remainingSeconds) (_rig, _totalSeconds, _remainingSeconds) = (rig, seconds, seconds);
    }

    protected override void OnEveryFrame()
    {
        if (_remainingSeconds <= 0 || _rig == null) return;
        _remainingSeconds = Math.Max(0, _remainingSeconds - World.Time.Delta);
        _rig.ChromaticAberration = MaxIntensity * _remainingSeconds / _totalSeconds;
    }
}
