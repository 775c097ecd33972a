using System.Numerics;

namespace Eightfold;

/// <summary>
/// Element of the battle screen with one layout for touch, and one for keyboard or gamepad, where it moves out of the
/// way or is hidden. The template defines the touch layout.
/// </summary>
public class KeysPlace : SceneComponent
{
    private (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Size) _home;
    private bool? _isByKeys;

    /// <summary>With keyboard or gamepad: anchor on the screen and pivot of the element, from 0 to 1.</summary>
    public Vector2 Corner { get; set; }

    /// <summary>With keyboard or gamepad: position relative to the anchor.</summary>
    public Vector2 Place { get; set; }

    /// <summary>With keyboard or gamepad: size of the element; zero keeps the size of the touch layout.</summary>
    public Vector2 Size { get; set; }

    /// <summary>Whether the element is visible with keyboard or gamepad. Its keys work either way.</summary>
    public bool IsSeen { get; set; } = true;

    /// <summary>Position in the touch layout.</summary>
    protected Vector2 Home { get; set; }

    protected override void OnCreated()
    {
        (_home, Home) = ((Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot, Rect.SizeDelta), Rect.AnchoredPosition);
        if (!IsSeen && Object.Get<Group>() is null) Object.Add<Group>();
    }

    protected override void OnEveryFrame()
    {
        if (_isByKeys != InputGameController.IsByKeys) Lay();
    }

    protected void Lay()
    {
        var isByKeys = InputGameController.IsByKeys;
        _isByKeys = isByKeys;
        if (!IsSeen)
        {
            var group = Object.Get<Group>()!;
            (group.Alpha, group.TakesPointer) = (isByKeys ? 0 : 1, !isByKeys);
            isByKeys = false;
        }
        (Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot, Rect.SizeDelta) =
            isByKeys ? (Corner, Corner, Corner, Size == Vector2.Zero ? _home.Size : Size) : _home;
        Rect.AnchoredPosition = isByKeys ? Place : Home;
    }
}
