/*
 * Polls the pointers once per frame and tracks at most one press at a time. While none is held, it
 * looks for a new one over this object; after that, it only waits for that same pointer to go up.
 */
namespace Eightfold;

/// <summary>Reports presses on any collider of its object, by mouse or touch.</summary>
public sealed class ColliderPressEvents : SceneComponent
{
    /// <summary>
    /// Refilled by each query: only the first `count` entries are current.
    /// </summary>
    private readonly Collider[] _collidersUnderPointer = new Collider[16];
    private Pointer? _pressedPointer;

    public Listeners<Pointer> Pressed { get; } = new();

    /// <summary>Raised when the press ends, even if the pointer has left the object.</summary>
    public Listeners<Pointer> Released { get; } = new();

    protected override void OnEveryFrame()
    {
        if (_pressedPointer is null) FindPress();
        else if (!_pressedPointer.IsDown)
        {
            var pointer = _pressedPointer;
            // Cleared before the listeners run, so that this release can't be reported twice.
            _pressedPointer = null;
            Released.Notify(pointer);
        }
    }

    /// <summary>
    /// A press cut short this way is forgotten without raising Released.
    /// </summary>
    protected override void OnDeactivated() => _pressedPointer = null;

    private void FindPress()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
        {
            // A pointer that fails here doesn't end the search; the next may still press.
            if (pointers[i] is not { WentDown: true, IsHandled: false } pointer || !IsUnder(pointer)) continue;
            _pressedPointer = pointer;
            Pressed.Notify(pointer);
            return;
        }
    }

    private bool IsUnder(Pointer pointer)
    {
        if (World.Painter.MainCamera.OrNull() is not { } camera) return false;
        var count = World.Collisions.OverlapPoint(camera.FromScreen(pointer.Position), _collidersUnderPointer);
        for (var i = 0; i < count; i++)
            if (_collidersUnderPointer[i].Object == Object)
                return true;
        return false;
    }
}
