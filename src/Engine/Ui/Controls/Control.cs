using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Base of controls that can be pressed, hovered and focused. The <see cref="StateVisual"/>s on its object and below show its state.</summary>
public abstract class Control : SceneComponent, IPressTarget
{
    private bool _isHovered;
    private bool _isPressed;

    /// <summary>If false, the control is shown as disabled and ignores input.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Object is not null) UpdateState();
        }
    } = true;

    /// <summary>Sound that is played when the control is pressed.</summary>
    public SoundClip? Sound { get; set; }

    /// <summary>
    /// Whether this is the default control of its screen: it gets the initial focus, and reacts to Enter even without
    /// the focus if Enter is one of its <see cref="ShortcutKeys"/>.
    /// </summary>
    public bool IsDefault { get; set; }

    /// <summary>
    /// Whether the second press of a double click is ignored. For controls where it would undo the first press, or hit
    /// a control that has just appeared.
    /// </summary>
    public bool IgnoresDoubleClicks { get; set; }

    /// <summary>
    /// Shortcut keys, which work independently of the focus. <see cref="Engine.Focus"/> chooses between controls with
    /// the same key.
    /// </summary>
    public Key[] ShortcutKeys { get; set; } = [];

    public ControlState State { get; private set; }

    /// <summary>Whether the control is usable now: it's active, and neither it nor a parent group is disabled.</summary>
    public bool IsUsable => Interactable && IsActive && Rect.Scope.Interactable;

    /// <summary>Whether a pointer could press the control now.</summary>
    public bool IsPressable => IsUsable && IsTopmost;

    /// <summary>Whether the centre of the control is on the screen and not covered.</summary>
    internal bool IsTopmost => Rect.Scope.Canvas?.Camera is { } camera
        && Rect.Area.Transformed(Rect.ToWorld2D).Center is var center && camera.View.Contains(center)
        && ReferenceEquals(World.Pointers.GraphicAt(camera.ToScreen(center))?.Object.GetInParents<Control>(), this);

    /// <summary>Whether this is a toggle that is off. <see cref="StateVisual"/>s can show that as a state of its own.</summary>
    internal virtual bool IsOff => false;

    internal List<StateVisual> StateVisuals { get; } = [];

    private bool HasFocus => World.Pointers.Focus is var focus && ReferenceEquals(focus.Control, this);

    /// <summary>Gives the control the focus of keys and gamepad.</summary>
    public void Focus() => World.Pointers.Focus.Set(this);

    void IPressTarget.OnPointerEnter(Pointer pointer)
    {
        _isHovered = true;
        UpdateState();
    }

    void IPressTarget.OnPointerLeave(Pointer pointer)
    {
        _isHovered = false;
        UpdateState();
    }

    void IPressTarget.OnPress(Pointer pointer) => Press(pointer);

    void IPressTarget.OnRelease(Pointer pointer, bool inside) => Release(inside);

    protected internal override void OnActivated() => UpdateState(instantly: true);

    protected internal override void OnDeactivated()
    {
        Release(click: false);
        _isHovered = false;
        if (HasFocus) World.Pointers.Focus.SetInvisibly(this);
    }

    internal void Press(Pointer? pointer = null)
    {
        if (!IsUsable || _isPressed) return;
        _isPressed = true;
        if (Sound is { } sound) World.Sound.Play(sound);
        UpdateState();
        OnPressed(pointer);
    }

    internal void Release(bool click)
    {
        if (!_isPressed) return;
        _isPressed = false;
        if (click)
        {
            if (Rect.Scope.Canvas is { WaitsForImages: true }) World.Painter.WaitForImagesInNextFrame();
            // Whatever the click causes must not repeat the sound of the press.
            Sound?.LastStartedFrame = World.Time.FrameNumber;
        }
        UpdateState();
        OnReleased(click && IsUsable);
    }

    /// <summary>Handles a direction key while the control has the focus. Returns false to let the focus move on.</summary>
    internal virtual bool HandleDirection(Vector2 direction) => false;

    internal virtual void OnFocusChanged() => UpdateState();

    /// <param name="pointer">The pointer that pressed the control; null for a key or the gamepad.</param>
    protected virtual void OnPressed(Pointer? pointer) { }

    /// <param name="click">Whether the press was released on the control, and not cancelled.</param>
    protected virtual void OnReleased(bool click) { }

    protected void UpdateState(bool instantly = false)
    {
        State = !IsUsable ? ControlState.Disabled
            : _isPressed && (_isHovered || HasFocus && World.Pointers.Focus.IsVisible) ? ControlState.Pressed
            : _isHovered || HasFocus && World.Pointers.Focus.IsVisible ? ControlState.Hovered
            : ControlState.Normal;
        foreach (var visual in StateVisuals) visual.Show(this, instantly);
    }

    /// <summary>Updates all controls below, after a group was enabled or disabled.</summary>
    internal static void UpdateStates(Transform root)
    {
        if (root.Object.Get<Control>() is { } control) control.UpdateState();
        for (var i = 0; i < root.ChildCount; i++) UpdateStates(root.Child(i));
    }
}

public enum ControlState : byte { Normal, Hovered, Pressed, Disabled }
