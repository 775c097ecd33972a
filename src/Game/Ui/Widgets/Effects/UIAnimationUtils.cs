using System.Numerics;

namespace Eightfold;

public static class UIAnimationUtils
{
    /// <summary>Moves an element to a position in the scene. It slows down as it gets closer.</summary>
    /// <param name="speedCurve">Increase of the interpolation factor (0 to 1) per second, as a function of the elapsed seconds.</param>
    public static IEnumerator<Wait> MoveToPosition(UiTransform element, Vector3 endPoint, Curve speedCurve, Action? finishCallback = null)
    {
        var (elapsed, progress) = (0f, 0f);
        while (progress < 1)
        {
            yield return Wait.NextFrame;
            progress += speedCurve.At(elapsed) * World.Time.Delta;
            elapsed += World.Time.Delta;
            element.Position = Vector3.Lerp(element.Position, endPoint, Math.Min(1, progress));
        }
        finishCallback?.Invoke();
    }
}
