using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Input of one frame. An <see cref="IInputSource"/> fills in the empty snapshot.</summary>
public sealed class InputSnapshot
{
    /// <summary>Keys that are down, or that were pressed and released since the last frame.</summary>
    public KeySet Keys { get; } = new();

    /// <summary>The mouse with id 0, even if it isn't pressed, then the fingers that touch the screen.</summary>
    public List<(int Id, Vector2 Position, bool IsDown)> Pointers { get; } = [];

    /// <summary>Whether the mouse has left the window. Its last position inside is still reported.</summary>
    public bool IsMouseOutside { get; set; }

    /// <summary>Wheel movement in notches, y up.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>Typed characters in order. '\b' is Backspace, '\r' is Enter.</summary>
    public List<char> TypedCharacters { get; } = [];

    /// <summary>Whether at least one gamepad is connected.</summary>
    public bool HasGamepad { get; set; }

    /// <summary>Position of the gamepad's left stick, −1 to 1, y up.</summary>
    public Vector2 LeftStick { get; set; }

    /// <summary>Position of the gamepad's right stick, −1 to 1, y up.</summary>
    public Vector2 RightStick { get; set; }

    internal void Clear()
    {
        Keys.Clear();
        Pointers.Clear();
        TypedCharacters.Clear();
        Wheel = LeftStick = RightStick = default;
        HasGamepad = IsMouseOutside = false;
    }
}
