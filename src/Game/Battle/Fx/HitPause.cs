namespace Eightfold;

/// <summary>Freezes the game for a few frames when an attack hits, to make the hit feel heavy.</summary>
public sealed class HitPause : SceneComponent
{
    private const string RequestName = "hit pause";

    private int _remainingFrames;

    /// <summary>Starts a pause. Pauses don't add up: the longest one counts.</summary>
    public void Freeze(int frames)
    {
        if (frames <= _remainingFrames) return;
        _remainingFrames = frames;
        World.Time.Scale.Request(RequestName, 0, Object);
    }

    protected override void OnEveryFrame()
    {
        if (_remainingFrames > 0 && --_remainingFrames == 0) World.Time.Scale.Release(RequestName, Object);
    }

    protected override void OnDeactivated() => _remainingFrames = 0;
}
