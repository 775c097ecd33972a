using System.Numerics;

namespace Eightfold;

/// <summary>
/// Element of the battle screen with two layouts: one for touch, which the template defines, and one for keyboard or
/// gamepad. With keyboard or gamepad, the element moves to another position or is hidden.
/// </summary>
public class InputDeviceLayout : SceneComponent
{
    private (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Size) _touchLayout;
    private bool? _isKeyLayout;

    /// <summary>With keyboard or gamepad: anchor on the screen and pivot of the element, from 0 to 1.</summary>
    public Vector2 KeyAnchor { get; set; }

    /// <summary>With keyboard or gamepad: position relative to the anchor.</summary>
    public Vector2 KeyPosition { get; set; }

    /// <summary>With keyboard or gamepad: size of the element; zero keeps the size of the touch layout.</summary>
    public Vector2 KeySize { get; set; }

    /// <summary>Whether the element is visible with keyboard or gamepad. The keys of a hidden element still work.</summary>
    public bool IsVisibleWithKeys { get; set; } = true;

    /// <summary>Position in the touch layout.</summary>
    protected Vector2 TouchPosition { get; set; }

    protected override void OnCreated()
    {
        (_touchLayout, TouchPosition) = ((Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot, Rect.SizeDelta), Rect.AnchoredPosition);
        if (!IsVisibleWithKeys && Object.Get<UiGroup>() is null) Object.Add<UiGroup>();
    }

    protected override void OnEveryFrame()
    {
        if (_isKeyLayout != BattleControls.IsKeyInput) ApplyLayout();
    }

    protected void ApplyLayout()
    {
        var isKeyLayout = BattleControls.IsKeyInput;
        _isKeyLayout = isKeyLayout;
        if (!IsVisibleWithKeys)
        {
            var group = Object.Get<UiGroup>()!;
            (group.Alpha, group.TakesPointer) = (isKeyLayout ? 0 : 1, !isKeyLayout);
            isKeyLayout = false;
        }
        (Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot, Rect.SizeDelta) =
            isKeyLayout ? (KeyAnchor, KeyAnchor, KeyAnchor, KeySize == Vector2.Zero ? _touchLayout.Size : KeySize) : _touchLayout;
        Rect.AnchoredPosition = isKeyLayout ? KeyPosition : TouchPosition;
    }
}
