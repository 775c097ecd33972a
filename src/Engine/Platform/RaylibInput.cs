using System.Numerics;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Keyboard, mouse, touch and gamepad input of the window. The input is polled each time the window processes system
/// events, which may be more or less often than the game reads it.
/// </summary>
public sealed class RaylibInput : IInputSource
{
    private static readonly Dictionary<KeyboardKey, Key> KeyAliases = new()
    {
        [KeyboardKey.Zero] = Key.D0, [KeyboardKey.One] = Key.D1, [KeyboardKey.Two] = Key.D2, [KeyboardKey.Three] = Key.D3,
        [KeyboardKey.Four] = Key.D4, [KeyboardKey.Five] = Key.D5, [KeyboardKey.Six] = Key.D6, [KeyboardKey.Seven] = Key.D7,
        [KeyboardKey.Eight] = Key.D8, [KeyboardKey.Nine] = Key.D9,
        [KeyboardKey.Back] = Key.Escape, [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.LeftShift] = Key.Shift, [KeyboardKey.RightShift] = Key.Shift,
        [KeyboardKey.LeftControl] = Key.Control, [KeyboardKey.RightControl] = Key.Control,
        [KeyboardKey.LeftAlt] = Key.Alt, [KeyboardKey.RightAlt] = Key.Alt,
    };

    /// <summary>Maps the library's keys to the game's keys. The keypad's digits count as the number keys.</summary>
    private static readonly (KeyboardKey From, Key To)[] KeyMap =
    [
        .. from key in Enum.GetValues<KeyboardKey>()
        let to = KeyAliases.TryGetValue(key, out var alias) ? alias : Enum.TryParse<Key>(key.ToString().Replace("Kp", "D"), out var parsedKey) ? parsedKey
            : Key.None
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

    private const int MaxGamepads = 4;

    private readonly Lazy<Dictionary<Key, char>> _printedCharacters = new(KeyboardLayout.Read);

    private readonly PressBuffer _pressBuffer = new();
    private readonly TypedTextBuffer _typedText = new();
    private Vector2 _wheel;

    /// <summary>Whether the mouse has been in the window. Until then, the library considers it outside, even if the window has opened below it.</summary>
    private bool _hasEntered;

    /// <summary>Position at which the mouse has left the window; null while it's inside.</summary>
    private Vector2? _exitPosition;

    /// <summary>Gamepad whose stick was pushed last. The sticks of others are ignored, since a worn stick doesn't return exactly to the centre.</summary>
    private int _activeGamepadIndex;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public char? PrintedCharacter(Key key) => _printedCharacters.Value.TryGetValue(key, out var printed) ? printed : null;

    /// <summary>Must be called when the window has opened.</summary>
    public void Begin() => _typedText.Begin();

    /// <summary>Makes the window process system events, and collects the input.</summary>
    public void Poll()
    {
        var pending = PendingPresses.Find();
        Raylib.PollInputEvents();
        var handledButtons = 0;
        foreach (var (button, position) in pending)
        {
            handledButtons |= 1 << (int)button;
            Add(button, position);
        }
        // A press that arrived after the search for pending presses is only visible in the current state of the button.
        for (var button = 0; button < MouseButtons.Length; button++)
            if ((handledButtons >> button & 1) == 0 && Raylib.IsMouseButtonPressed((MouseButton)button)) Add((MouseButton)button, Raylib.GetMousePosition());
        while (Raylib.GetKeyPressed() is > 0 and var pressed)
        {
            foreach (var (from, to) in KeyMap)
                if ((int)from == pressed) _pressBuffer.Add(to);
            _typedText.HandleKey((KeyboardKey)pressed);
        }
        _typedText.HandleRemaining();

        _wheel += Raylib.GetMouseWheelMoveV();
    }

    public void Read(InputSnapshot snapshot)
    {
        _typedText.Read(snapshot.TypedCharacters);
        snapshot.Wheel = _wheel;
        _wheel = default;
        snapshot.IsMouseOutside = IsMouseOutside();
        PendingPresses.ReleaseLostKeys();

        foreach (var (from, to) in KeyMap)
            if (Raylib.IsKeyDown(from)) snapshot.Keys[to] = true;
        for (var button = 0; button < MouseButtons.Length; button++)
            if (Raylib.IsMouseButtonDown((MouseButton)button)) snapshot.Keys[MouseButtons[button]] = true;
        // While the player types, keys are reported together with their characters.
        _pressBuffer.Read(snapshot.Keys, hasPolled: World.InputFrames > 0, keepsOrder: World.InputFrames != 1 && !World.Input.IsTyping);

        var (position, isDown) = _pressBuffer.Read(Raylib.GetMousePosition(), Raylib.IsMouseButtonDown(MouseButton.Left));
        snapshot.Pointers.Add((0, position, isDown));
        for (var i = 0; i < Raylib.GetTouchPointCount(); i++)
            snapshot.Pointers.Add((Raylib.GetTouchPointId(i) + 1, Raylib.GetTouchPosition(i), true));

        for (var pad = 0; pad < MaxGamepads; pad++)
            if (Raylib.IsGamepadAvailable(pad)) ReadGamepad(pad, snapshot);
    }

    /// <summary>
    /// Whether the mouse has left the window, and hasn't moved since. On macOS, the library can miss that it returns, but
    /// still reports its movement.
    /// </summary>
    private bool IsMouseOutside()
    {
        var position = Raylib.GetMousePosition();
        if (Raylib.IsCursorOnScreen()) (_hasEntered, _exitPosition) = (true, null);
        else if (_hasEntered) _exitPosition ??= position;
        return _exitPosition == position;
    }

    private void Add(MouseButton button, Vector2 position)
    {
        if (button == MouseButton.Left) _pressBuffer.AddClick(position);
        else _pressBuffer.Add(MouseButtons[(int)button]);
    }

    private void ReadGamepad(int pad, InputSnapshot snapshot)
    {
        snapshot.HasGamepad = true;
        // Without the focus, the player uses the gamepad for another program.
        if (!Raylib.IsWindowFocused()) return;
        foreach (var (from, to) in PadButtons)
            if (Raylib.IsGamepadButtonDown(pad, from)) snapshot.Keys[to] = true;
        var left = ReadStick(pad, GamepadAxis.LeftX, GamepadAxis.LeftY);
        if (left.Length() > InputState.PushThreshold) _activeGamepadIndex = pad;
        if (pad == _activeGamepadIndex) (snapshot.LeftStick, snapshot.RightStick) = (left, ReadStick(pad, GamepadAxis.RightX, GamepadAxis.RightY));
    }

    private static Vector2 ReadStick(int pad, GamepadAxis x, GamepadAxis y) =>
        new(Raylib.GetGamepadAxisMovement(pad, x), -Raylib.GetGamepadAxisMovement(pad, y));
}
