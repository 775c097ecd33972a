namespace Eightfold;

/// <summary>A press that is kept for a few frames, until the hero can follow it.</summary>
internal sealed class RangeWish(string action)
{
    private const int Patience = 12;

    private int _left;

    public bool IsHeld => World.Input[action].IsHeld;

    /// <param name="keeps">What is pressed now isn't forgotten yet.</param>
    public void Read(bool keeps = false)
    {
        if (World.Input[action].WentDown) _left = Patience;
        else if (_left > 0 && !keeps) _left--;
    }

    /// <summary>Whether it waits and can be done now; then it is.</summary>
    public bool Take(bool canDo)
    {
        if (_left == 0 || !canDo) return false;
        _left = 0;
        return true;
    }
}
