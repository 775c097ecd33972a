using System.Numerics;

namespace Eightfold.Engine;

/// <summary>State of the mouse or one finger in this frame.</summary>
public sealed class Pointer(int id)
{
    /// <summary>Id of the pointer; 0 is the mouse.</summary>
    public int Id { get; } = id;

    /// <summary>In pixels of the window, y down.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Wheel movement of this frame in notches, y up.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool IsDown { get; internal set; }

    public bool WentDown { get; internal set; }

    public bool WentUp { get; internal set; }

    /// <summary>Whether the UI has handled this press. The game then ignores it.</summary>
    public bool IsHandled { get; internal set; }

    /// <summary>
    /// Whether the mouse hasn't moved since a key was pressed. The player then uses keys, and the mouse doesn't
    /// highlight anything.
    /// </summary>
    internal bool IsIdle { get; set; }

    /// <summary>Whether the mouse has left the window, without holding a press.</summary>
    internal bool IsOutside { get; set; }

    /// <summary>Whether the input source has reported this pointer in this frame.</summary>
    internal bool IsReported { get; set; }

    internal void Update(Vector2 position, bool isDown)
    {
        IsReported = true;
        if (isDown || position != Position) IsIdle = false;
        Position = position;
        WentDown = isDown && !IsDown;
        WentUp = !isDown && IsDown;
        IsDown = isDown;
        if (WentDown) IsHandled = false;
    }
}
