namespace Eightfold;

/// <summary>Input buffer for one action: keeps a press for a few frames until the hero can execute it.</summary>
internal sealed class BufferedInput(string action)
{
    private const int BufferFrames = 12;

    private int _remainingFrames;

    public bool IsHeld => World.Input[action].IsHeld;

    /// <summary>Whether a recent press hasn't been executed yet.</summary>
    public bool IsBuffered => _remainingFrames > 0;

    /// <summary>Updates the buffer. Call once per frame. A buffered press doesn't expire while the game is paused.</summary>
    /// <param name="isAccepted">Whether input counts now. If not, the buffered press is discarded.</param>
    /// <param name="neverExpires">Whether a buffered press is kept until the hero can execute it.</param>
    /// <returns>Whether the action was pressed in this frame.</returns>
    public bool Update(bool isAccepted, bool neverExpires)
    {
        var isNew = isAccepted && World.Input[action].WentDown;
        if (!isAccepted) _remainingFrames = 0;
        else if (isNew) _remainingFrames = BufferFrames;
        else if (_remainingFrames > 0 && !neverExpires && World.Time.Delta > 0) _remainingFrames--;
        return isNew;
    }

    public void Clear() => _remainingFrames = 0;
}
