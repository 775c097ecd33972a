using System.Numerics;

namespace Eightfold;

/// <summary>On-screen battle control that the player can move.</summary>
public sealed class ControlConfiguration : KeysPlace, IDragTarget
{
    private Vector2 _start;

    public ButtonTypes ButtonType { get; set; }

    public bool IsModified { get; private set; }

    /// <summary>Covers the control while it can be moved, so that it can't be pressed.</summary>
    [FromTemplate] private SceneObject Handle { get; set; } = null!;

    private static List<ControlConfigurationElementData> Defaults => GameLoaders.ControlConfigurationDefaultData.Get()!.AnyControlConfigurationElements;

    /// <summary>Allows or prevents moving, and clears the flag for unsaved changes.</summary>
    public void Init(bool canMove) => (IsModified, Handle.ActiveSelf) = (false, canMove);

    /// <summary>Applies the saved position, or the default one.</summary>
    public void Load()
    {
        var place = (PlayerLocalData.Instance.CalculateControlConfigurationElement(ButtonType)
            ?? Defaults.Find(element => element.ButtonType == ButtonType))?.ButtonPosition ?? default;
        Home = new Vector2(place.x, place.y);
        Lay();
    }

    public ControlConfigurationElementData Save()
    {
        Home = Rect.AnchoredPosition;
        return new ControlConfigurationElementData(ButtonType, new SerializableVector3(Home.X, Home.Y, 0));
    }

    public bool OnDragBegin(Pointer pointer, Vector2 move)
    {
        _start = Rect.AnchoredPosition;
        return IsModified = true;
    }

    public void OnDrag(Pointer pointer, Vector2 move) => Rect.AnchoredPosition += move;

    /// <summary>Moves the control back to where the drag began if it isn't entirely on the screen.</summary>
    public void OnDragEnd(Pointer pointer)
    {
        var screen = (UiTransform)Rect.Parent!;
        var (least, most) = (Rect.To(screen, Rect.Area.Min), Rect.To(screen, Rect.Area.Max));
        if (!screen.Area.Contains(least) || !screen.Area.Contains(most)) Rect.AnchoredPosition = _start;
    }
}
