namespace Eightfold.Engine;

/// <summary>Keys, mouse, touch and gamepad as named actions and axes, read once a frame.</summary>
public sealed class InputState
{
    internal void Read() { }
}
