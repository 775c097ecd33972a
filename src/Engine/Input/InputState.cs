using System.Numerics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// Keys, mouse, touch and gamepad, read once a frame, as named actions. The game names and binds its own; those of
/// the user interface are there from the start: "back", "confirm", "left", "right", "up" and "down".
/// </summary>
public sealed class InputState
{
    /// <summary>Of a stick: less is none. While the player uses something else, only half of its way is one.</summary>
    internal const float DeadZone = 0.25f, Push = 0.5f;

    private readonly IInputSource _source;
    private readonly InputSnapshot _snapshot = new();
    private readonly KeySet _held = new();
    private readonly KeySet _heldBefore = new();
    private readonly KeyRepeat _repeat = new();
    private readonly Dictionary<string, InputAction> _byName = [];
    private readonly List<InputAction> _actions = [];
    private readonly List<Pointer> _pointers = [new Pointer(0)];
    private readonly List<Pointer> _lifted = [];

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

    /// <summary>What the player used last.</summary>
    public InputDevice Device { get; private set; }

    /// <summary>In this frame the gamepad that the player used has gone: somebody pulled it out, or its battery is empty.</summary>
    public bool HasLostGamepad { get; private set; }

    /// <summary>The mouse first, then the fingers; one that went up is still there in that frame.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>The characters typed in this frame; '\b' takes the one before back, '\r' is Enter.</summary>
    public ReadOnlySpan<char> Typed => CollectionsMarshal.AsSpan(_snapshot.Typed);

    /// <summary>While a text is being typed, letters are letters: of the keyboard, only Escape still does actions.</summary>
    public bool IsTyping { get; set; }

    public string Clipboard { get => _source.Clipboard; set => _source.Clipboard = value; }

    /// <inheritdoc cref="IInputSource.PrintedOn"/>
    public char? PrintedOn(Key key) => _source.PrintedOn(key);

    /// <summary>The key on which a letter is printed, for those who go by the letter and not by the place.</summary>
    public Key KeyOf(char letter)
    {
        for (var key = Key.A; key <= Key.Grave; key++)
            if (PrintedOn(key) == letter)
                return key;
        return (Key)((int)Key.A + letter - 'A');
    }

    /// <summary>The action of that name; it may be bound later.</summary>
    public InputAction this[string action]
    {
        get
        {
            if (_byName.TryGetValue(action, out var known)) return known;
            _actions.Add(known = new InputAction());
            return _byName[action] = known;
        }
    }

    /// <summary>Lets these keys do the action, in place of those before.</summary>
    public void Bind(string action, params ReadOnlySpan<Key> keys) => Bind(action, [], keys);

    /// <summary>Binds both directions of an axis.</summary>
    public void Bind(string action, ReadOnlySpan<Key> negative, ReadOnlySpan<Key> positive, Stick stick = Stick.None)
    {
        var bound = this[action];
        bound.Negative = negative.ToArray();
        bound.Positive = positive.ToArray();
        bound.Stick = stick;
    }

    /// <summary>A plain key, for input fields and developer tools.</summary>
    public bool IsHeld(Key key) => _held[key];

    public bool WentDown(Key key) => _held[key] && !_heldBefore[key];

    /// <summary>The key that went down in this frame, the first of several; or none.</summary>
    public Key Pressed => _held.FirstBeyond(_heldBefore);

    /// <summary>The first of these keys that is part of what the player uses, or none: fingers have none, and the mouse is found by itself.</summary>
    public Key FindAtHand(ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
            if (Device switch { InputDevice.Keyboard => key < Key.MouseLeft, InputDevice.Gamepad => key >= Key.PadSouth, _ => false })
                return key;
        return Key.None;
    }

    /// <summary>Went down in this frame, or is held long enough to repeat, as in a text.</summary>
    public bool Repeats(Key key) => WentDown(key) || _repeat.IsDue && _repeat.Key == key;

    /// <summary>What went down in this frame has its answer: whoever comes by that hears nothing of it, and a field takes it for no letter.</summary>
    internal void Forget()
    {
        _heldBefore.CopyFrom(_held);
        _snapshot.Typed.Clear();
    }

    /// <summary>Reads the source; the user interface then takes what it wants of the pointers.</summary>
    internal void Read()
    {
        _snapshot.Clear();
        _source.Read(_snapshot);
        _heldBefore.CopyFrom(_held);
        _held.CopyFrom(_snapshot.Keys);
        ReadStickAsKeys();
        ReadPointers();
        NoteDevice();
        HasLostGamepad = Device == InputDevice.Gamepad && !_snapshot.HasGamepad;
        if (HasLostGamepad) Device = InputDevice.Keyboard;
        for (var key = Key.None + 1; key < Key.MouseLeft; key++)
            if (WentDown(key)) _repeat.Begin(key);
        _repeat.Advance(_held);
        if (_repeat is { IsDue: true, Key: Key.Backspace }) _snapshot.Typed.Add('\b');
    }

    /// <summary>Settles the actions, once the user interface had its turn.</summary>
    internal void Settle()
    {
        _held[Key.MouseLeft] = _pointers[0] is { IsDown: true, IsTaken: false };
        foreach (var action in _actions) action.Settle(this);
    }

    /// <summary>What keys and stick say about an action.</summary>
    internal float Read(InputAction action) =>
        (IsAnyHeld(action.Positive) ? 1 : 0) - (IsAnyHeld(action.Negative) ? 1 : 0) + Read(action.Stick);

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
        return MathF.Abs(value) < (Device == InputDevice.Gamepad ? DeadZone : Push) ? 0 : value;
    }

    private bool IsAnyHeld(Key[] keys)
    {
        foreach (var key in keys)
            if (_held[key] && !(IsTyping && key < Key.MouseLeft && key != Key.Escape))
                return true;
        return false;
    }

    private void NoteDevice()
    {
        foreach (var pointer in _pointers)
            if (pointer is { Id: > 0, WentDown: true }) Device = InputDevice.Touch;
        if (Pressed is not (Key.None or Key.MouseLeft)) Device = Pressed >= Key.PadSouth ? InputDevice.Gamepad : InputDevice.Keyboard;
        if (Pressed is not (Key.None or >= Key.MouseLeft and <= Key.MouseForward)) _pointers[0].IsResting = !_pointers[0].IsDown;
    }

    private void ReadStickAsKeys()
    {
        var stick = _snapshot.LeftStick;
        _held[Key.StickLeft] = stick.X < -Push;
        _held[Key.StickRight] = stick.X > Push;
        _held[Key.StickDown] = stick.Y < -Push;
        _held[Key.StickUp] = stick.Y > Push;
        // Who runs leans on the stick, and doesn't mean to press it down.
        if (stick.Length() > Push) _heldBefore[Key.PadLeftStick] = _held[Key.PadLeftStick];
    }

    private void ReadPointers()
    {
        for (var i = _pointers.Count - 1; i > 0; i--)
        {
            if (_pointers[i].IsDown) continue;
            _lifted.Add(_pointers[i]);
            _pointers.RemoveAt(i);
        }
        foreach (var pointer in _pointers) pointer.IsReported = false;
        foreach (var (id, position, isDown) in _snapshot.Pointers)
            if (id == 0 || isDown || Find(_pointers, id) is not null)
                Pointer(id).Move(position, isDown);
        // A finger that the source no longer names was lifted where it was.
        foreach (var pointer in _pointers)
            if (!pointer.IsReported) pointer.Move(pointer.Position, false);
        _pointers[0].Wheel = _snapshot.Wheel;
    }

    private Pointer Pointer(int id)
    {
        if (Find(_pointers, id) is { } here) return here;
        var finger = Find(_lifted, id);
        if (finger is null) finger = new Pointer(id);
        else _lifted.Remove(finger);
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
