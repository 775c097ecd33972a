namespace Eightfold;

/// <summary>Lets the game stand still for a few frames when a blow lands: that is its weight.</summary>
public sealed class HitPause : SceneComponent
{
    private const string Request = "hit pause";

    private int _left;

    /// <summary>A longer pause outlasts a shorter one; they never add up.</summary>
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
