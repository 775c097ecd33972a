using System.Numerics;

namespace Eightfold;

/// <summary>Marker of <see cref="OffscreenEnemyMarkers"/>: an arrow towards enemies outside the view, with their number.</summary>
public sealed class OffscreenEnemyMarker : SceneComponent
{
    private int _count;
    private int _shownCount;

    [FromTemplate] private Transform Arrow { get; set; } = null!;

    /// <summary>Number of enemies, if there are several.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    public Vector2 Position => Rect.AnchoredPosition;

    /// <param name="direction">Direction from the middle of the screen.</param>
    public void Show(Vector2 position, Vector2 direction)
    {
        (Object.ActiveSelf, _count) = (true, 1);
        Rect.AnchoredPosition = position;
        Arrow.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)));
    }

    public void AddEnemy() => _count++;

    public void Hide() => Object.ActiveSelf = false;

    /// <summary>Shows the number, once all enemies of the frame are counted.</summary>
    public void ShowCount()
    {
        if (_count == _shownCount) return;
        _shownCount = _count;
        if (_count > 1) Count.Write($"{_count}");
        else Count.Content = "";
    }
}
