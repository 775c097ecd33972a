namespace Eightfold;

/// <summary>Keeps the controls below it in one state, as if a pointer were on them all the time.</summary>
public sealed class StateOnShow : SceneComponent
{
    private static readonly Pointer Nobody = new(-1);

    private readonly List<Control> _controls = [];

    public ControlState State { get; set; }

    protected override void OnCreated()
    {
        Object.GetAllInChildren(_controls, includeInactive: true);
        foreach (var control in _controls)
        {
            control.Sound = null;
            control.Interactable = State != ControlState.Disabled;
        }
    }

    protected override void OnEveryFrame()
    {
        foreach (var control in _controls)
            if (control.State != State)
                Touch(control);
    }

    /// <summary>Buttons and toggles can be held by nobody; a slider would follow his hand.</summary>
    private void Touch(IPressTarget control)
    {
        control.OnPointerEnter(Nobody);
        if (State == ControlState.Pressed && control is Button or Toggle) control.OnPress(Nobody);
    }
}
