using System.Numerics;

namespace Eightfold;

/// <summary>Routines that move an object to a target position in 1 / speed seconds of game time.</summary>
public static class MovementUtils
{
    /// <summary>Moves an object to another one. The target may move meanwhile.</summary>
    public static IEnumerator<Wait> MoveTo(Transform moved, Transform target, float speed, Action? onReached = null) =>
        Move(moved, () => target.Position, speed, onReached);

    public static IEnumerator<Wait> MoveTo(Transform moved, float x, float y, float speed, Action? onReached = null) =>
        Move(moved, () => new Vector3(x, y, 0), speed, onReached);

    private static IEnumerator<Wait> Move(Transform moved, Func<Vector3> target, float speed, Action? onReached)
    {
        var start = moved.Position;
        for (var progress = 0f; progress < 1;)
        {
            progress += World.Time.Delta * speed;
            moved.Position = Vector3.Lerp(start, target(), Math.Min(progress, 1)) with { Z = 0 };
            yield return Wait.NextFrame;
        }
        moved.Position = target();
        onReached?.Invoke();
    }
}
