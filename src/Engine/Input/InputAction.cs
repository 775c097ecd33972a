namespace Eightfold.Engine;

/// <summary>
/// Named action of the player, which can be triggered by keys, a stick or on-screen controls. It can be read as a
/// button or as an axis.
/// </summary>
public sealed class InputAction
{
    private readonly List<OnScreenInput> _onScreenInputs = [];
    private bool _waitsForRelease;

    /// <summary>Value of the action as an axis, −1 to 1; 0 while inactive.</summary>
    public float Value { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>Whether the action started in this frame.</summary>
    public bool WentDown { get; private set; }

    /// <summary>Whether the action ended in this frame.</summary>
    public bool WentUp { get; private set; }

    /// <summary>Keys that trigger the action. For an axis, these are the keys for up or right.</summary>
    public ReadOnlySpan<Key> Keys => BoundKeys;

    /// <summary>Keys for down or left, if the action is an axis.</summary>
    public ReadOnlySpan<Key> NegativeKeys => BoundNegativeKeys;

    internal Key[] BoundKeys { get; set; } = [];
    internal Key[] BoundNegativeKeys { get; set; } = [];
    internal Stick Stick { get; set; }

    /// <summary>
    /// Adds an on-screen control to the action. From then on, keys and sticks only trigger the action while one of its
    /// controls is active. This way, they can't do more than the visible buttons.
    /// </summary>
    public OnScreenInput AddControl()
    {
        var onScreenInput = new OnScreenInput(_onScreenInputs);
        _onScreenInputs.Add(onScreenInput);
        return onScreenInput;
    }

    /// <summary>Consumes the press, so that no other caller handles it.</summary>
    /// <returns>False if the action didn't start in this frame, or if another caller has consumed it.</returns>
    public bool Consume()
    {
        var wasPressed = WentDown;
        WentDown = false;
        return wasPressed;
    }

    internal void Update(InputState input)
    {
        var value = input.Read(this);
        var isAvailable = _onScreenInputs.Count == 0;
        foreach (var onScreenInput in _onScreenInputs)
        {
            if (!onScreenInput.IsAvailable) continue;
            isAvailable = true;
            value += onScreenInput.Value;
        }
        // A key that is still held when the action becomes available again doesn't count as a new press. An axis continues immediately.
        if (value == 0) _waitsForRelease = false;
        else if (!isAvailable) _waitsForRelease = BoundNegativeKeys.Length == 0 && Stick == Stick.None;

        var wasHeld = IsHeld;
        Value = isAvailable && !_waitsForRelease ? Math.Clamp(value, -1, 1) : 0;
        IsHeld = Value != 0;
        WentDown = IsHeld && !wasHeld;
        WentUp = !IsHeld && wasHeld;
    }
}
