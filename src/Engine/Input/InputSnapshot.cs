using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What an <see cref="IInputSource"/> reports for one frame. It is empty when the source gets it.</summary>
public sealed class InputSnapshot
{
    /// <summary>Down now, or pressed and released again since the last frame.</summary>
    public KeySet Keys { get; } = new();

    /// <summary>The mouse as 0, whether pressed or not, then the fingers that touch.</summary>
    public List<(int Id, Vector2 Position, bool IsDown)> Pointers { get; } = [];

    /// <summary>Notches of the wheel, y up.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>The characters typed, in order; '\b' takes the one before back, '\r' is Enter.</summary>
    public List<char> Typed { get; } = [];

    /// <summary>There is one at least.</summary>
    public bool HasGamepad { get; set; }

    /// <summary>The sticks of the gamepad, −1 to 1, y up.</summary>
    public Vector2 LeftStick { get; set; }

    public Vector2 RightStick { get; set; }

    internal void Clear()
    {
        Keys.Clear();
        Pointers.Clear();
        Typed.Clear();
        Wheel = LeftStick = RightStick = default;
        HasGamepad = false;
    }
}
