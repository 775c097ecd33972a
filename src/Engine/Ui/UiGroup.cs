namespace Eightfold.Engine;

/// <summary>Fades, blocks or disables everything below it at once.</summary>
public sealed class UiGroup : SceneComponent, IFaded
{
    public float Alpha { get; set; } = 1;

    /// <summary>If false, presses pass through everything below.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>
    /// If false, direction keys don't move the focus to the controls below, and the gamepad's confirm button doesn't
    /// press them. Their shortcut keys still work. For buttons that are visible during a battle.
    /// </summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>If false, the controls below are shown as disabled and ignore input.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Object is not null) Control.UpdateStates(Transform);
        }
    } = true;

    internal override void OnAttached() => Rect.InvalidateScope();

    protected internal override void OnTeardown() => Rect.InvalidateScope();
}
