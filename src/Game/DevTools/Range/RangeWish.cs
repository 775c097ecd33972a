namespace Eightfold;

/// <summary>A press that is kept for a few frames, until the hero can follow it.</summary>
internal sealed class RangeWish(string action)
{
    private const int Patience = 12;

    private int _left;

    public bool IsHeld => World.Input[action].IsHeld;

    public void Read() => _left = World.Input[action].WentDown ? Patience : Math.Max(0, _left - 1);

    /// <summary>Whether it waits and can be done now; then it is.</summary>
    public bool Take(bool canDo)
    {
        if (_left == 0 || !canDo) return false;
        _left = 0;
        return true;
    }
}
