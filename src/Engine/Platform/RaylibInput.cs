using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Keyboard, mouse, touch and gamepad of the window. The window polls it each time it has asked the system for events,
/// which may be more or less often than the game reads it.
/// </summary>
public sealed class RaylibInput : IInputSource
{
    private static readonly Dictionary<KeyboardKey, Key> OtherNames = new()
    {
        [KeyboardKey.Zero] = Key.D0, [KeyboardKey.One] = Key.D1, [KeyboardKey.Two] = Key.D2, [KeyboardKey.Three] = Key.D3,
        [KeyboardKey.Four] = Key.D4, [KeyboardKey.Five] = Key.D5, [KeyboardKey.Six] = Key.D6, [KeyboardKey.Seven] = Key.D7,
        [KeyboardKey.Eight] = Key.D8, [KeyboardKey.Nine] = Key.D9,
        [KeyboardKey.Back] = Key.Escape, [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.LeftShift] = Key.Shift, [KeyboardKey.RightShift] = Key.Shift,
        [KeyboardKey.LeftControl] = Key.Control, [KeyboardKey.RightControl] = Key.Control,
        [KeyboardKey.LeftAlt] = Key.Alt, [KeyboardKey.RightAlt] = Key.Alt,
    };

    private static readonly (KeyboardKey From, Key To)[] Keys =
    [
        .. from key in Enum.GetValues<KeyboardKey>()
        let to = OtherNames.TryGetValue(key, out var other) ? other : Enum.TryParse<Key>(key.ToString(), out var same) ? same : Key.None
        where to != Key.None
        select (key, to),
    ];

    private static readonly (GamepadButton From, Key To)[] PadButtons =
    [
        (GamepadButton.RightFaceDown, Key.PadSouth), (GamepadButton.RightFaceRight, Key.PadEast),
        (GamepadButton.RightFaceLeft, Key.PadWest), (GamepadButton.RightFaceUp, Key.PadNorth),
        (GamepadButton.LeftFaceLeft, Key.PadLeft), (GamepadButton.LeftFaceRight, Key.PadRight),
        (GamepadButton.LeftFaceUp, Key.PadUp), (GamepadButton.LeftFaceDown, Key.PadDown),
        (GamepadButton.LeftTrigger1, Key.PadLeftShoulder), (GamepadButton.RightTrigger1, Key.PadRightShoulder),
        (GamepadButton.LeftTrigger2, Key.PadLeftTrigger), (GamepadButton.RightTrigger2, Key.PadRightTrigger),
        (GamepadButton.MiddleRight, Key.PadStart), (GamepadButton.MiddleLeft, Key.PadSelect),
    ];

    private const int MostGamepads = 4;

    private readonly Lazy<Dictionary<Key, char>> _printed = new(PrintedKeys.Read);

    /// <summary>Pressed since the game last read, though perhaps already released.</summary>
    private readonly KeySet _pressed = new();

    private readonly List<char> _typed = [];
    private readonly int[] _waiting = new int[3];
    private Vector2 _wheel;

    /// <summary>Presses of the left button that the game hasn't read yet.</summary>
    private int _clicks;
    private bool _wasDown;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public char? PrintedOn(Key key) => _printed.Value.TryGetValue(key, out var printed) ? printed : null;

    /// <summary>Has the window ask the system what happened, and gathers it.</summary>
    public void Poll()
    {
        WaitingPresses.Count(_waiting);
        Raylib.PollInputEvents();
        while (Raylib.GetKeyPressed() is > 0 and var pressed)
            foreach (var (from, to) in Keys)
                if ((int)from == pressed) _pressed[to] = true;

        Span<char> letters = stackalloc char[2];
        while (Raylib.GetCharPressed() is > 0 and var typed)
            if (Rune.TryCreate(typed, out var rune))
                _typed.AddRange(letters[..rune.EncodeToUtf16(letters)]);

        _wheel += Raylib.GetMouseWheelMoveV();
        _clicks += PressesOf(MouseButton.Left);
        if (PressesOf(MouseButton.Right) > 0) _pressed[Key.MouseRight] = true;
        if (PressesOf(MouseButton.Middle) > 0) _pressed[Key.MouseMiddle] = true;
    }

    public void Read(InputSnapshot into)
    {
        into.Keys.CopyFrom(_pressed);
        into.Typed.AddRange(_typed);
        into.Wheel = _wheel;
        _pressed.Clear();
        _typed.Clear();
        _wheel = default;

        foreach (var (from, to) in Keys)
            if (Raylib.IsKeyDown(from)) into.Keys[to] = true;
        if (Raylib.IsMouseButtonDown(MouseButton.Right)) into.Keys[Key.MouseRight] = true;
        if (Raylib.IsMouseButtonDown(MouseButton.Middle)) into.Keys[Key.MouseMiddle] = true;

        // Each press is seen for a frame, and that it ended before the next one.
        _wasDown = _clicks > 0 ? !_wasDown : Raylib.IsMouseButtonDown(MouseButton.Left);
        if (_wasDown && _clicks > 0) _clicks--;
        into.Pointers.Add((0, Raylib.GetMousePosition(), _wasDown));
        for (var i = 0; i < Raylib.GetTouchPointCount(); i++)
            into.Pointers.Add((Raylib.GetTouchPointId(i) + 1, Raylib.GetTouchPosition(i), true));

        for (var pad = 0; pad < MostGamepads; pad++)
            if (Raylib.IsGamepadAvailable(pad)) ReadGamepad(pad, into);
    }

    /// <summary>Since the window asked before. One that came in between is only seen by how the button stands now.</summary>
    private int PressesOf(MouseButton button) => Math.Max(_waiting[(int)button], Raylib.IsMouseButtonPressed(button) ? 1 : 0);

    private static void ReadGamepad(int pad, InputSnapshot into)
    {
        foreach (var (from, to) in PadButtons)
            if (Raylib.IsGamepadButtonDown(pad, from)) into.Keys[to] = true;
        into.LeftStick += Stick(pad, GamepadAxis.LeftX, GamepadAxis.LeftY);
        into.RightStick += Stick(pad, GamepadAxis.RightX, GamepadAxis.RightY);
    }

    private static Vector2 Stick(int pad, GamepadAxis x, GamepadAxis y) =>
        new(Raylib.GetGamepadAxisMovement(pad, x), -Raylib.GetGamepadAxisMovement(pad, y));
}
