using System.Numerics;

namespace Eightfold;

/// <summary>On-screen battle control that the player can move.</summary>
public sealed class MovableControl : InputDeviceLayout, IDragTarget
{
    private Vector2 _dragStartPosition;

    public BattleControlKind ControlKind { get; set; }

    /// <summary>Whether the player has moved the control since the last save.</summary>
    public bool IsModified { get; private set; }

    /// <summary>Covers the control while it can be moved, so that it can't be pressed.</summary>
    [FromTemplate] private SceneObject Handle { get; set; } = null!;

    private static List<ControlPosition> Defaults => GameAssetPaths.DefaultControlLayout.Get()!.Positions;

    /// <summary>Allows or prevents moving, and clears the flag for unsaved changes.</summary>
    public void Init(bool canMove) => (IsModified, Handle.ActiveSelf) = (false, canMove);

    /// <summary>Applies the saved position, or the default one.</summary>
    public void ApplySavedPosition()
    {
        var position = (PlayerLocalData.Instance.FindControlPosition(ControlKind)
            ?? Defaults.Find(element => element.Control == ControlKind))?.Position ?? default;
        TouchPosition = new Vector2(position.x, position.y);
        ApplyLayout();
    }

    public ControlPosition RecordPosition()
    {
        TouchPosition = Rect.AnchoredPosition;
        return new ControlPosition(ControlKind, new SerializableVector3(TouchPosition.X, TouchPosition.Y, 0));
    }

    /// <summary>During a fight, a finger that slides off the control neither moves it nor ends the press.</summary>
    public bool OnDragBegin(Pointer pointer, Vector2 move)
    {
        if (!Handle.ActiveSelf) return false;
        _dragStartPosition = Rect.AnchoredPosition;
        return IsModified = true;
    }

    public void OnDrag(Pointer pointer, Vector2 move) => Rect.AnchoredPosition += move;

    /// <summary>Moves the control back to where the drag began if it isn't entirely on the screen.</summary>
    public void OnDragEnd(Pointer pointer)
    {
        var screen = (UiTransform)Rect.Parent!;
        var (min, max) = (Rect.ConvertTo(screen, Rect.Area.Min), Rect.ConvertTo(screen, Rect.Area.Max));
        if (!screen.Area.Contains(min) || !screen.Area.Contains(max)) Rect.AnchoredPosition = _dragStartPosition;
    }
}
