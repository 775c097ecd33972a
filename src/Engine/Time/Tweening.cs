using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What can be animated: <c>Rect.SlideTo(place, 0.3f).Ease(Ease.OutBack).OnComplete(Close)</c>.</summary>
public static class Tweening
{
    /// <summary>Any property; the others are short forms of it.</summary>
    public static Tween Animate<T>(this SceneObject owner, T target, TweenProperty<T> property, Vector4 to, float seconds)
        where T : class => new();

    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) => new();
    public static Tween MoveLocallyTo(this Transform transform, Vector3 position, float seconds) => new();

    /// <summary>Local, in degrees, the short way round.</summary>
    public static Tween TurnTo(this Transform transform, Vector3 euler, float seconds) => new();

    /// <summary>Local, in degrees; may be more than a whole turn.</summary>
    public static Tween TurnBy(this Transform transform, Vector3 euler, float seconds) => new();
    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) => new();
    public static Tween ScaleTo(this Transform transform, float scale, float seconds) => new();

    /// <summary>Trembles about its place, less and less.</summary>
    public static Tween Shake(this Transform transform, Vector3 strength, float seconds) => new();

    /// <summary>Its anchored position.</summary>
    public static Tween SlideTo(this UiTransform element, Vector2 position, float seconds) => new();
    public static Tween ResizeTo(this UiTransform element, Vector2 size, float seconds) => new();

    public static Tween ColorTo(this ITinted target, Color color, float seconds) => new();

    /// <summary>The alpha of its colour.</summary>
    public static Tween FadeTo(this ITinted target, float alpha, float seconds) => new();

    public static Tween FadeTo(this IFaded target, float alpha, float seconds) => new();

    public static Tween FillTo(this IFilled target, float fill, float seconds) => new();

    /// <summary>Gives every value on the way: for numbers that count up.</summary>
    public static Tween Count(this SceneObject owner, float from, float to, float seconds, Action<float> show) => new();

    public static Sequence Sequence(this SceneObject owner) => new();

    /// <summary>Ends the object's tweens where they are: all of them, or those of a name.</summary>
    public static void KillTweens(this SceneObject owner, string? name = null) { }
}

/// <summary>A component with a colour that tweens can change.</summary>
public interface ITinted
{
    SceneObject Object { get; }
    Color Color { get; set; }
}

/// <summary>A component that fades all that it holds.</summary>
public interface IFaded
{
    SceneObject Object { get; }
    float Alpha { get; set; }
}

/// <summary>A component that shows a share of itself, 0 to 1.</summary>
public interface IFilled
{
    SceneObject Object { get; }
    float Fill { get; set; }
}
