using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The mouse or one finger, in this frame.</summary>
public sealed class Pointer(int id)
{
    /// <summary>0 is the mouse.</summary>
    public int Id { get; } = id;

    /// <summary>In pixels of the window, y down.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Notches turned in this frame, y up.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool IsDown { get; internal set; }

    public bool WentDown { get; internal set; }

    public bool WentUp { get; internal set; }

    /// <summary>The user interface has this press; the game leaves it alone.</summary>
    public bool IsTaken { get; internal set; }

    /// <summary>It hasn't moved since a key was pressed: whoever uses keys doesn't mean what it happens to lie on.</summary>
    internal bool IsResting { get; set; }

    internal bool IsReported { get; set; }

    internal void Move(Vector2 position, bool isDown)
    {
        IsReported = true;
        if (isDown || position != Position) IsResting = false;
        Position = position;
        WentDown = isDown && !IsDown;
        WentUp = !isDown && IsDown;
        IsDown = isDown;
        if (WentDown) IsTaken = false;
    }
}
