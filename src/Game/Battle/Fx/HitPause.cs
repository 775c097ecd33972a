namespace Eightfold;

/// <summary>Freezes the game for a few frames when an attack hits, to make the hit feel heavy.</summary>
public sealed class HitPause : SceneComponent
{
    private const string Request = "hit pause";

    private int _left;

    /// <summary>Starts a pause. Pauses don't add up: the longest one counts.</summary>
    public void Hold(int frames)
    {
        if (frames <= _left) return;
        _left = frames;
        World.Time.Scale.Request(Request, 0, Object);
    }

    protected override void OnEveryFrame()
    {
        if (_left > 0 && --_left == 0) World.Time.Scale.Release(Request, Object);
    }

    protected override void OnDeactivated() => _left = 0;
}
