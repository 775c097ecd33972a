namespace Eightfold.Engine;

/// <summary>Something the player can do, whatever key, button or on-screen control does it.</summary>
public sealed class InputAction
{
    public bool IsHeld { get; private set; }

    /// <summary>Begun in this frame.</summary>
    public bool WentDown { get; private set; }

    /// <summary>Ended in this frame.</summary>
    public bool WentUp { get; private set; }
}
