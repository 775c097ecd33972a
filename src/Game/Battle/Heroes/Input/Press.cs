namespace Eightfold;

/// <summary>A press that is kept for a few frames, until the hero can follow it.</summary>
internal sealed class Press(string action)
{
    private const int Patience = 12;

    private int _left;

    public bool IsHeld => World.Input[action].IsHeld;

    /// <summary>Pressed a moment ago, and nothing came of it yet.</summary>
    public bool IsWaiting => _left > 0;

    /// <summary>Once a frame. While time stands still, patience doesn't end.</summary>
    /// <param name="isMeant">Otherwise what was pressed is forgotten.</param>
    /// <param name="keeps">It waits on.</param>
    /// <returns>Whether it began now.</returns>
    public bool Read(bool isMeant, bool keeps)
    {
        var isNew = isMeant && World.Input[action].WentDown;
        if (!isMeant) _left = 0;
        else if (isNew) _left = Patience;
        else if (_left > 0 && !keeps && World.Time.Delta > 0) _left--;
        return isNew;
    }

    public void Forget() => _left = 0;
}
