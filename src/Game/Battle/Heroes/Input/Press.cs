namespace Eightfold;

/// <summary>Input buffer for one action: keeps a press for a few frames until the hero can execute it.</summary>
internal sealed class Press(string action)
{
    private const int Patience = 12;

    private int _left;

    public bool IsHeld => World.Input[action].IsHeld;

    /// <summary>Whether a recent press hasn't been executed yet.</summary>
    public bool IsWaiting => _left > 0;

    /// <summary>Updates the buffer. Call once per frame. A buffered press doesn't expire while the game is paused.</summary>
    /// <param name="isMeant">Whether input counts now. If not, the buffered press is discarded.</param>
    /// <param name="keeps">Whether a buffered press is kept without expiring.</param>
    /// <returns>Whether the action was pressed in this frame.</returns>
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
