using System.Numerics;

namespace Eightfold;

/// <summary>A control of the battle that the player can put somewhere else.</summary>
public sealed class ControlConfiguration : KeysPlace, IDragTarget
{
    private Vector2 _start;

    public ButtonTypes ButtonType { get; set; }

    public bool IsModified { get; private set; }

    /// <summary>Lies over it while it can be moved, so that nothing else is pressed.</summary>
    [FromTemplate] private SceneObject Handle { get; set; } = null!;

    private static List<ControlConfigurationElementData> Defaults => GameLoaders.ControlConfigurationDefaultData.Get()!.AnyControlConfigurationElements;

    /// <summary>What was moved since then isn't lost without a question.</summary>
    public void Init(bool canMove) => (IsModified, Handle.ActiveSelf) = (false, canMove);

    /// <summary>To where the player put it, or else where it always lies.</summary>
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

    /// <summary>What would be cut off by the edge goes back.</summary>
    public void OnDragEnd(Pointer pointer)
    {
        var screen = (UiTransform)Rect.Parent!;
        var (least, most) = (Rect.To(screen, Rect.Area.Min), Rect.To(screen, Rect.Area.Max));
        if (!screen.Area.Contains(least) || !screen.Area.Contains(most)) Rect.AnchoredPosition = _start;
    }
}
