namespace Eightfold;

/// <summary>Forces all controls below this object into one visual state, such as hovered or pressed.</summary>
public sealed class ForcedControlState : SceneComponent
{
    private static readonly Pointer FakePointer = new(-1);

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
                ApplyState(control);
    }

    /// <summary>Sliders aren't pressed, because they would follow the pointer.</summary>
    private void ApplyState(IPressTarget control)
    {
        control.OnPointerEnter(FakePointer);
        if (State == ControlState.Pressed && control is Button or Toggle) control.OnPress(FakePointer);
    }
}
