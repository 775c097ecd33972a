using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shows the state of the control on this object or above. What a state leaves open looks as it normally does.</summary>
public abstract class StateLook : SceneComponent
{
    private static readonly TweenProperty<StateLook> Progress = new(_ => default, (look, share) => look.Blend(share.X));

    private Control? _control;
    private Tween? _change;

    /// <summary>From one look to the next.</summary>
    public float Seconds { get; set; } = 0.08f;

    protected internal override void OnCreated()
    {
        _control = Object.GetInParents<Control>();
        _control?.Looks.Add(this);
    }

    protected internal override void OnActivated()
    {
        if (_control.OrNull() is { } control) Show(control, atOnce: true);
    }

    protected internal override void OnTeardown() => _control?.Looks.Remove(this);

    internal void Show(Control control, bool atOnce)
    {
        if (!Aim(control)) return;
        _change?.Kill();
        _change = null;
        if (atOnce || Seconds <= 0 || !IsActive) Blend(1);
        else _change = Object.Animate(this, Progress, Vector4.One, Seconds).Ease(Ease.OutSine).InRealTime();
    }

    /// <summary>A button that turns into another under the pointer has the other's look at once.</summary>
    protected void Renew()
    {
        if (_control.OrNull() is { } control) Show(control, atOnce: true);
    }

    /// <summary>Chooses the look to go to; false if that is the one it shows or goes to already.</summary>
    protected abstract bool Aim(Control control);

    /// <summary>Shows it on the way from the look before, 0 to 1.</summary>
    protected abstract void Blend(float share);

    /// <summary>The entry for the control's state: being pointed at shows over being off, where both have one.</summary>
    protected static T? Pick<T>(Control control, T? off, T? hovered, T? pressed, T? disabled) => control switch
    {
        { State: ControlState.Disabled } when disabled is not null => disabled,
        { State: ControlState.Pressed } when pressed is not null => pressed,
        { State: ControlState.Pressed or ControlState.Hovered } when hovered is not null => hovered,
        { IsOff: true } => off,
        _ => default,
    };
}
