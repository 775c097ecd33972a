using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Base of components that show the state of the control on this object or above. A state without a value of its own
/// looks normal, but a pressed control then looks hovered.
/// </summary>
public abstract class StateVisual : SceneComponent
{
    private static readonly TweenProperty<StateVisual> TransitionProperty = new(_ => default, (visual, progress) => visual.ShowTransition(progress.X));

    private Control? _control;
    private Tween? _transition;

    /// <summary>Duration of the transition.</summary>
    public float Seconds { get; set; } = 0.08f;

    protected internal override void OnCreated()
    {
        _control = Object.GetInParents<Control>();
        _control?.StateVisuals.Add(this);
    }

    protected internal override void OnActivated()
    {
        if (_control.OrNull() is { } control) Show(control, instantly: true);
    }

    protected internal override void OnTeardown() => _control?.StateVisuals.Remove(this);

    internal void Show(Control control, bool instantly)
    {
        if (!SetTarget(control)) return;
        _transition?.Kill();
        _transition = null;
        if (instantly || Seconds <= 0 || !IsActive) ShowTransition(1);
        else _transition = Object.Animate(this, TransitionProperty, Vector4.One, Seconds).Ease(Ease.OutSine).InRealTime();
    }

    /// <summary>
    /// Shows the current state again without a transition, after its value has changed. Used when a button gets another
    /// function while the pointer is over it.
    /// </summary>
    protected void Refresh()
    {
        if (_control.OrNull() is { } control) Show(control, instantly: true);
    }

    /// <summary>Sets the target of the transition. Returns false if it's the same as before.</summary>
    protected abstract bool SetTarget(Control control);

    /// <summary>Displays the transition at a progress of 0 to 1.</summary>
    protected abstract void ShowTransition(float progress);

    /// <summary>Returns the value for the control's state. Hovered takes precedence over off if both have one.</summary>
    protected static T? Pick<T>(Control control, T? off, T? hovered, T? pressed, T? disabled) => control switch
    {
        { State: ControlState.Disabled } when disabled is not null => disabled,
        { State: ControlState.Pressed } when pressed is not null => pressed,
        { State: ControlState.Pressed or ControlState.Hovered } when hovered is not null => hovered,
        { IsOff: true } => off,
        _ => default,
    };
}
