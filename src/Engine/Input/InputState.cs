using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// State of keys, mouse, touch and gamepad, read once per frame and mapped to named actions. The game defines its own
/// actions. Those for the UI are predefined: "back", "confirm", "left", "right", "up" and "down".
/// </summary>
public sealed class InputState
{
    /// <summary>
    /// Minimum deflections of a stick, 0 to 1. The dead zone applies while the player uses the gamepad. Otherwise, and
    /// where a stick acts as keys, the higher push threshold applies.
    /// </summary>
    internal const float DeadZone = 0.25f, PushThreshold = 0.5f;

    private readonly IInputSource _source;
    private readonly InputSnapshot _snapshot = new();
    private readonly KeySet _held = new();
    private readonly KeySet _previouslyHeld = new();
    private readonly KeyRepeat _repeat = new();
    private readonly Dictionary<string, InputAction> _actionsByName = [];
    private readonly List<InputAction> _actions = [];
    private readonly List<Pointer> _pointers = [new Pointer(0)];

    /// <summary>Pointers of lifted fingers. A new touch with the same id reuses its pointer.</summary>
    private readonly List<Pointer> _liftedFingers = [];

    public InputState(IInputSource source)
    {
        _source = source;
        Bind("back", Key.Escape, Key.PadEast);
        Bind("confirm", Key.Enter, Key.Space, Key.PadSouth);
        Bind("left", Key.Left, Key.PadLeft, Key.StickLeft);
        Bind("right", Key.Right, Key.PadRight, Key.StickRight);
        Bind("up", Key.Up, Key.PadUp, Key.StickUp);
        Bind("down", Key.Down, Key.PadDown, Key.StickDown);
    }

    /// <summary>Device that the player used last.</summary>
    public InputDevice Device { get; private set; }

    /// <summary>Whether the gamepad in use was disconnected in this frame, for example because its battery is empty.</summary>
    public bool HasLostGamepad { get; private set; }

    /// <summary>The mouse, followed by the fingers. A finger is included up to the frame in which it's lifted.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>Characters typed in this frame. '\b' is Backspace, '\r' is Enter.</summary>
    public ReadOnlySpan<char> TypedCharacters => CollectionsMarshal.AsSpan(_snapshot.TypedCharacters);

    /// <summary>Whether the player types a text. Keyboard keys then trigger no actions, except Escape.</summary>
    public bool IsTyping { get; set; }

    public string Clipboard { get => _source.Clipboard; set => _source.Clipboard = value; }

    /// <inheritdoc cref="IInputSource.PrintedCharacter"/>
    public char? PrintedCharacter(Key key) => _source.PrintedCharacter(key);

    /// <summary>Returns the key on which a letter is printed, for shortcuts that depend on the letter and not on the position.</summary>
    public Key KeyForLetter(char letter)
    {
        for (var key = Key.A; key <= Key.Grave; key++)
            if (PrintedCharacter(key) == letter)
                return key;
        return (Key)((int)Key.A + letter - 'A');
    }

    /// <summary>Returns the action with a name, and creates it if necessary. It can be bound later.</summary>
    public InputAction this[string action]
    {
        get
        {
            if (_actionsByName.TryGetValue(action, out var inputAction)) return inputAction;
            _actions.Add(inputAction = new InputAction());
            return _actionsByName[action] = inputAction;
        }
    }

    /// <summary>Binds keys to an action, and replaces the previous ones.</summary>
    public void Bind(string action, params ReadOnlySpan<Key> keys) => Bind(action, [], keys);

    /// <summary>Binds both directions of an axis.</summary>
    public void Bind(string action, ReadOnlySpan<Key> negative, ReadOnlySpan<Key> positive, Stick stick = Stick.None)
    {
        var bound = this[action];
        bound.BoundNegativeKeys = negative.ToArray();
        bound.BoundKeys = positive.ToArray();
        bound.Stick = stick;
    }

    /// <summary>Whether a key is down, for input fields and developer tools.</summary>
    public bool IsHeld(Key key) => _held[key];

    public bool WentDown(Key key) => _held[key] && !_previouslyHeld[key];

    /// <summary>First key that was pressed in this frame, or none.</summary>
    public Key PressedKey => _held.FirstNotIn(_previouslyHeld);

    /// <summary>
    /// Returns the first of several keys that the current device has, as a hint for the player. Returns none for touch,
    /// and ignores mouse buttons, which need no hint.
    /// </summary>
    public Key FindKeyOnDevice(ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
            if (Device switch { InputDevice.Keyboard => key < Key.MouseLeft, InputDevice.Gamepad => key >= Key.PadSouth, _ => false })
                return key;
        return Key.None;
    }

    /// <summary>Whether the key was pressed in this frame, or repeats while it's held, as in a text editor.</summary>
    public bool WentDownOrRepeats(Key key) => WentDown(key) || _repeat.IsDue && _repeat.Key == key;

    /// <summary>
    /// Consumes the key presses of this frame: later callers don't see them, and a text field doesn't insert their
    /// characters. Actions aren't affected.
    /// </summary>
    internal void ConsumePresses()
    {
        _previouslyHeld.CopyFrom(_held);
        _snapshot.TypedCharacters.Clear();
    }

    /// <summary>Reads the source. Afterwards, the UI handles the pointers that belong to it.</summary>
    internal void Read()
    {
        _snapshot.Clear();
        _source.Read(_snapshot);
        _previouslyHeld.CopyFrom(_held);
        _held.CopyFrom(_snapshot.Keys);
        ReadStickAsKeys();
        ReadPointers();
        UpdateDevice();
        HasLostGamepad = Device == InputDevice.Gamepad && !_snapshot.HasGamepad;
        if (HasLostGamepad) Device = InputDevice.Keyboard;
        for (var key = Key.None + 1; key < Key.MouseLeft; key++)
            if (WentDown(key)) _repeat.Start(key);
        _repeat.Advance(_held);
        if (_repeat is { IsDue: true, Key: Key.Backspace }) _snapshot.TypedCharacters.Add('\b');
    }

    /// <summary>Updates the actions, after the UI has handled its input.</summary>
    internal void UpdateActions()
    {
        _held[Key.MouseLeft] = _pointers[0] is { IsDown: true, IsHandled: false };
        foreach (var action in _actions) action.Update(this);
    }

    /// <summary>Returns the value of an action, from keys and sticks.</summary>
    internal float Read(InputAction action) =>
        (IsAnyHeld(action.BoundKeys) ? 1 : 0) - (IsAnyHeld(action.BoundNegativeKeys) ? 1 : 0) + Read(action.Stick);

    private float Read(Stick stick)
    {
        var value = stick switch
        {
            Stick.LeftX => _snapshot.LeftStick.X,
            Stick.LeftY => _snapshot.LeftStick.Y,
            Stick.RightX => _snapshot.RightStick.X,
            Stick.RightY => _snapshot.RightStick.Y,
            _ => 0,
        };
        return MathF.Abs(value) < (Device == InputDevice.Gamepad ? DeadZone : PushThreshold) ? 0 : value;
    }

    private bool IsAnyHeld(Key[] keys)
    {
        foreach (var key in keys)
            if (_held[key] && !(IsTyping && key < Key.MouseLeft && key != Key.Escape))
                return true;
        return false;
    }

    private void UpdateDevice()
    {
        foreach (var pointer in _pointers)
            if (pointer is { Id: > 0, WentDown: true }) Device = InputDevice.Touch;
        if (PressedKey is not (Key.None or Key.MouseLeft)) Device = PressedKey >= Key.PadSouth ? InputDevice.Gamepad : InputDevice.Keyboard;
        if (PressedKey is not (Key.None or >= Key.MouseLeft and <= Key.MouseForward)) _pointers[0].IsIdle = !_pointers[0].IsDown;
    }

    private void ReadStickAsKeys()
    {
        var stick = _snapshot.LeftStick;
        _held[Key.StickLeft] = stick.X < -PushThreshold;
        _held[Key.StickRight] = stick.X > PushThreshold;
        _held[Key.StickDown] = stick.Y < -PushThreshold;
        _held[Key.StickUp] = stick.Y > PushThreshold;
        // A player who pushes the stick hard can press it down by accident.
        if (stick.Length() > PushThreshold) _previouslyHeld[Key.PadLeftStick] = _held[Key.PadLeftStick];
    }

    private void ReadPointers()
    {
        for (var i = _pointers.Count - 1; i > 0; i--)
        {
            if (_pointers[i].IsDown) continue;
            _liftedFingers.Add(_pointers[i]);
            _pointers.RemoveAt(i);
        }
        foreach (var pointer in _pointers) pointer.IsReported = false;
        foreach (var (id, position, isDown) in _snapshot.Pointers)
            if (id == 0 || isDown || Find(_pointers, id) is not null)
                GetPointer(id).Update(position, isDown);
        // A finger that the source no longer reports was lifted at its last position.
        foreach (var pointer in _pointers)
            if (!pointer.IsReported) pointer.Update(pointer.Position, false);
        _pointers[0].Wheel = _snapshot.Wheel;
        _pointers[0].IsOutside = _snapshot.IsMouseOutside && !_pointers[0].IsDown;
    }

    private Pointer GetPointer(int id)
    {
        if (Find(_pointers, id) is { } pointer) return pointer;
        var finger = Find(_liftedFingers, id);
        if (finger is null) finger = new Pointer(id);
        else _liftedFingers.Remove(finger);
        _pointers.Add(finger);
        return finger;
    }

    private static Pointer? Find(List<Pointer> pointers, int id)
    {
        foreach (var pointer in pointers)
            if (pointer.Id == id) return pointer;
        return null;
    }
}
