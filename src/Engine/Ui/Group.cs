namespace Eightfold.Engine;

/// <summary>Fades, blocks or switches off everything below it at once.</summary>
public sealed class Group : SceneComponent, IFaded
{
    public float Alpha { get; set; } = 1;

    /// <summary>Without, presses fall through all of it.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>Without, keys and gamepad pass its controls by: for buttons that lie over a fight.</summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>Without, its controls are shown as switched off and react to nothing.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Object is not null) Control.ShowStates(Transform);
        }
    } = true;

    internal override void OnAttached() => Rect.ForgetScope();

    protected internal override void OnTeardown() => Rect.ForgetScope();
}
