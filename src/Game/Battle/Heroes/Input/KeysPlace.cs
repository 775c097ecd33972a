using System.Numerics;

namespace Eightfold;

/// <summary>
/// Who has keys needs no buttons under the thumbs: a part of the battle's screen goes where it covers nobody who fights, or
/// isn't seen at all. For fingers it lies as its template says.
/// </summary>
public class KeysPlace : SceneComponent
{
    private (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Size) _home;
    private bool? _isByKeys;

    /// <summary>The point of the screen that it is tied to, and of itself; 0 to 1.</summary>
    public Vector2 Corner { get; set; }

    public Vector2 Place { get; set; }

    /// <summary>Keeps its own unless set.</summary>
    public Vector2 Size { get; set; }

    /// <summary>Without, only its keys are left.</summary>
    public bool IsSeen { get; set; } = true;

    /// <summary>Where fingers find it.</summary>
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
