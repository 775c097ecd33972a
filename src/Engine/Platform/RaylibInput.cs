using System.Numerics;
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

    /// <summary>A number is the same one on both sides of the keyboard.</summary>
    private static readonly (KeyboardKey From, Key To)[] Keys =
    [
        .. from key in Enum.GetValues<KeyboardKey>()
        let to = OtherNames.TryGetValue(key, out var other) ? other : Enum.TryParse<Key>(key.ToString().Replace("Kp", "D"), out var same) ? same : Key.None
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
        (GamepadButton.LeftThumb, Key.PadLeftStick), (GamepadButton.RightThumb, Key.PadRightStick),
    ];

    /// <summary>In the order of <see cref="MouseButton"/>.</summary>
    private static readonly Key[] MouseButtons = [Key.MouseLeft, Key.MouseRight, Key.MouseMiddle, Key.MouseBack, Key.MouseForward];

    private const int MostGamepads = 4;

    private readonly Lazy<Dictionary<Key, char>> _printed = new(PrintedKeys.Read);

    private readonly UnseenPresses _unseen = new();
    private readonly TypedLetters _typed = new();
    private Vector2 _wheel;

    /// <summary>The gamepad whose stick was pushed last: another one may lie on the table, with a stick that doesn't rest in its middle.</summary>
    private int _pushed;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public char? PrintedOn(Key key) => _printed.Value.TryGetValue(key, out var printed) ? printed : null;

    /// <summary>To be called once the window is open.</summary>
    public void Begin() => _typed.Begin();

    /// <summary>Has the window ask the system what happened, and gathers it.</summary>
    public void Poll()
    {
        var waiting = WaitingPresses.Find();
        Raylib.PollInputEvents();
        var heard = 0;
        foreach (var (button, place) in waiting)
        {
            heard |= 1 << (int)button;
            Add(button, place);
        }
        // One that came in between is only seen by how the button stands now.
        for (var button = 0; button < MouseButtons.Length; button++)
            if ((heard >> button & 1) == 0 && Raylib.IsMouseButtonPressed((MouseButton)button)) Add((MouseButton)button, Raylib.GetMousePosition());
        while (Raylib.GetKeyPressed() is > 0 and var pressed)
        {
            foreach (var (from, to) in Keys)
                if ((int)from == pressed) _unseen.Add(to);
            _typed.Hear((KeyboardKey)pressed);
        }
        _typed.HearRest();

        _wheel += Raylib.GetMouseWheelMoveV();
    }

    public void Read(InputSnapshot into)
    {
        _typed.Read(into.Typed);
        into.Wheel = _wheel;
        _wheel = default;
        WaitingPresses.LetGoOfKeys();

        foreach (var (from, to) in Keys)
            if (Raylib.IsKeyDown(from)) into.Keys[to] = true;
        for (var button = 0; button < MouseButtons.Length; button++)
            if (Raylib.IsMouseButtonDown((MouseButton)button)) into.Keys[MouseButtons[button]] = true;
        _unseen.Read(into.Keys);

        var (place, isDown) = _unseen.Read(Raylib.GetMousePosition(), Raylib.IsMouseButtonDown(MouseButton.Left));
        into.Pointers.Add((0, place, isDown));
        for (var i = 0; i < Raylib.GetTouchPointCount(); i++)
            into.Pointers.Add((Raylib.GetTouchPointId(i) + 1, Raylib.GetTouchPosition(i), true));

        for (var pad = 0; pad < MostGamepads; pad++)
            if (Raylib.IsGamepadAvailable(pad)) ReadGamepad(pad, into);
    }

    private void Add(MouseButton button, Vector2 place)
    {
        if (button == MouseButton.Left) _unseen.AddClick(place);
        else _unseen.Add(MouseButtons[(int)button]);
    }

    private void ReadGamepad(int pad, InputSnapshot into)
    {
        into.HasGamepad = true;
        // Who plays something else with it doesn't mean this game.
        if (!Raylib.IsWindowFocused()) return;
        foreach (var (from, to) in PadButtons)
            if (Raylib.IsGamepadButtonDown(pad, from)) into.Keys[to] = true;
        var left = Stick(pad, GamepadAxis.LeftX, GamepadAxis.LeftY);
        if (left.Length() > InputState.Push) _pushed = pad;
        if (pad == _pushed) (into.LeftStick, into.RightStick) = (left, Stick(pad, GamepadAxis.RightX, GamepadAxis.RightY));
    }

    private static Vector2 Stick(int pad, GamepadAxis x, GamepadAxis y) =>
        new(Raylib.GetGamepadAxisMovement(pad, x), -Raylib.GetGamepadAxisMovement(pad, y));
}
