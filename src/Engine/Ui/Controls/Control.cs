using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Something that can be pressed, pointed at and chosen with keys. How it looks in each state is told by the
/// <see cref="StateLook"/>s on its object and below.
/// </summary>
public abstract class Control : SceneComponent, IPressTarget
{
    private bool _isPointedAt;
    private bool _isPressed;

    /// <summary>Without, it is shown as switched off and reacts to nothing.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Object is not null) ShowState();
        }
    } = true;

    /// <summary>Heard as soon as it is pressed.</summary>
    public SoundClip? Sound { get; set; }

    /// <summary>Where keys and gamepad begin. Nothing else has Enter.</summary>
    public bool IsFirst { get; set; }

    /// <summary>Another press takes back what this one does, or does it to what comes next: pressed twice at once, it is pressed once.</summary>
    public bool OncePerDoubleClick { get; set; }

    /// <summary>They press it from anywhere, as <see cref="Engine.Focus"/> decides.</summary>
    public Key[] Keys { get; set; } = [];

    public ControlState State { get; private set; }

    /// <summary>It can be used now: neither it nor a group above is switched off.</summary>
    public bool Reacts => Interactable && IsActive && Rect.Scope.Interactable;

    /// <summary>A pointer could press it now.</summary>
    public bool IsWithinReach => Reacts && IsUppermost;

    /// <summary>It is on the screen, and nothing lies over it.</summary>
    internal bool IsUppermost => Rect.Scope.Canvas?.Camera is { } camera && Rect.Area.Under(Rect.ToPlane).Center is var center && camera.View.Contains(center)
        && ReferenceEquals(World.Pointers.At(camera.ToScreen(center))?.Object.GetInParents<Control>(), this);

    /// <summary>Off is a state of its own for what can be switched on.</summary>
    internal virtual bool IsOff => false;

    internal List<StateLook> Looks { get; } = [];

    private bool HasFocus => World.Pointers.Focus is var focus && ReferenceEquals(focus.Control, this);

    /// <summary>Chooses it for keys and gamepad.</summary>
    public void Focus() => World.Pointers.Focus.Set(this);

    void IPressTarget.OnPointerEnter(Pointer pointer)
    {
        _isPointedAt = true;
        ShowState();
    }

    void IPressTarget.OnPointerLeave(Pointer pointer)
    {
        _isPointedAt = false;
        ShowState();
    }

    void IPressTarget.OnPress(Pointer pointer) => Press(pointer);

    void IPressTarget.OnRelease(Pointer pointer, bool inside) => Release(inside);

    protected internal override void OnActivated() => ShowState(atOnce: true);

    protected internal override void OnDeactivated()
    {
        Release(click: false);
        _isPointedAt = false;
        if (HasFocus) World.Pointers.Focus.BeginAt(this);
    }

    internal void Press(Pointer? pointer = null)
    {
        if (!Reacts || _isPressed) return;
        _isPressed = true;
        if (Sound is { } sound) World.Sound.Play(sound);
        ShowState();
        OnPressed(pointer);
    }

    internal void Release(bool click)
    {
        if (!_isPressed) return;
        _isPressed = false;
        ShowState();
        OnReleased(click && Reacts);
    }

    /// <summary>A direction key while it has the focus; false leaves it to move the focus on.</summary>
    internal virtual bool Step(Vector2 step) => false;

    internal virtual void FocusChanged() => ShowState();

    /// <param name="pointer">What pressed it; null for a key or the gamepad.</param>
    protected virtual void OnPressed(Pointer? pointer) { }

    /// <param name="click">It was let go on it, and not called off.</param>
    protected virtual void OnReleased(bool click) { }

    protected void ShowState(bool atOnce = false)
    {
        State = !Reacts ? ControlState.Disabled
            : _isPressed && (_isPointedAt || HasFocus && World.Pointers.Focus.IsShown) ? ControlState.Pressed
            : _isPointedAt || HasFocus && World.Pointers.Focus.IsShown ? ControlState.Hovered
            : ControlState.Normal;
        foreach (var look in Looks) look.Show(this, atOnce);
    }

    /// <summary>A group above was switched on or off.</summary>
    internal static void ShowStates(Transform from)
    {
        if (from.Object.Get<Control>() is { } control) control.ShowState();
        for (var i = 0; i < from.ChildCount; i++) ShowStates(from.Child(i));
    }
}

public enum ControlState : byte { Normal, Hovered, Pressed, Disabled }
