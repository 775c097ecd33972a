using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Keys, mouse, touch and gamepad, read once a frame, as named actions and axes. The game names and binds them;
/// the user interface's own are there from the start: "back", "confirm", "left", "right", "up" and "down".
/// </summary>
public sealed class InputState(IInputSource source)
{
    private readonly IInputSource _source = source;

    /// <summary>The mouse first, then the fingers; one that went up is still there in that frame.</summary>
    public IReadOnlyList<Pointer> Pointers { get; } = [new Pointer(0)];

    /// <summary>The characters typed in this frame.</summary>
    public ReadOnlySpan<char> Typed => default;

    /// <summary>While a text is being typed, letters are letters: keys of the keyboard do no action but "back".</summary>
    public bool IsTyping { get; set; }

    public string Clipboard { get => _source.Clipboard; set => _source.Clipboard = value; }

    /// <summary>The action of that name; it may be bound later.</summary>
    public InputAction this[string action] => new();

    /// <summary>Lets these keys do the action, in place of those before.</summary>
    public void Bind(string action, params ReadOnlySpan<Key> keys) { }

    /// <summary>−1 to 1: an axis by its name, fed by two actions, a stick or an on-screen control.</summary>
    public float Axis(string name) => 0;

    /// <summary>Makes an axis of two actions.</summary>
    /// <param name="stick">Picks its part of the gamepad's left stick: X or Y, or neither.</param>
    public void BindAxis(string name, string negative, string positive, Vector2 stick = default) { }

    /// <summary>A plain key, for input fields and developer tools.</summary>
    public bool IsHeld(Key key) => false;

    public bool WentDown(Key key) => false;

    /// <summary>Went down in this frame, or is held long enough to repeat, as in a text.</summary>
    public bool Repeats(Key key) => false;

    /// <summary>Reads the source; the user interface then takes what it wants of the pointers.</summary>
    internal void Read() { }

    /// <summary>Settles the actions, once the user interface had its turn.</summary>
    internal void Settle() { }
}
