using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Methods that start tweens: <c>Rect.SlideTo(position, 0.3f).Ease(Ease.OutBack).OnComplete(Close)</c>.</summary>
public static class TweenExtensions
{
    private static readonly TweenProperty<Transform> Position = new(t => t.Position.AsVector4(), (t, v) => t.Position = v.AsVector3());
    private static readonly TweenProperty<Transform> Angles = new(t => t.LocalEuler.AsVector4(), (t, v) => t.LocalEuler = v.AsVector3());
    private static readonly TweenProperty<Transform> Scale = new(t => t.LocalScale.AsVector4(), (t, v) => t.LocalScale = v.AsVector3());
    private static readonly TweenProperty<UiTransform> AnchoredPosition =
        new(t => t.AnchoredPosition.AsVector4(), (t, v) => t.AnchoredPosition = v.AsVector2());
    private static readonly TweenProperty<ITinted> TintAlpha = new(t => new Vector4(t.Color.A), (t, v) => t.Color = t.Color with { A = v.X });
    private static readonly TweenProperty<IFaded> Alpha = new(t => new Vector4(t.Alpha), (t, v) => t.Alpha = v.X);
    private static readonly TweenProperty<Action<float>> Callback = new(_ => default, (show, v) => show(v.X));

    /// <summary>Animates any property. The other methods are short forms for common properties.</summary>
    public static Tween Animate<T>(this SceneObject owner, T target, TweenProperty<T> property, Vector4 to, float seconds)
        where T : class => new PropertyTween(owner, target, property, to, seconds);

    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) =>
        transform.Object.Animate(transform, Position, position.AsVector4(), seconds);

    /// <summary>Rotates to local Euler angles in degrees, by the shortest rotation.</summary>
    public static Tween RotateTo(this Transform transform, Vector3 euler, float seconds) =>
        new PropertyTween(transform.Object, transform, Angles, euler.AsVector4(), seconds, TweenTargetKind.Angle);

    /// <summary>Rotates by local Euler angles in degrees, which may be more than a full turn.</summary>
    public static Tween RotateBy(this Transform transform, Vector3 euler, float seconds) =>
        new PropertyTween(transform.Object, transform, Angles, euler.AsVector4(), seconds, TweenTargetKind.Offset);

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        transform.Object.Animate(transform, Scale, scale.AsVector4(), seconds);

    public static Tween ScaleTo(this Transform transform, float scale, float seconds) =>
        transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Shakes the object with decreasing strength.</summary>
    public static Tween Shake(this Transform transform, Vector3 strength, float seconds) =>
        new ShakeTween(transform, strength, seconds).Ease(Ease.Linear);

    /// <summary>Animates the anchored position of a UI element.</summary>
    public static Tween SlideTo(this UiTransform element, Vector2 position, float seconds) =>
        element.Object.Animate(element, AnchoredPosition, position.AsVector4(), seconds);

    /// <summary>Animates the alpha of the component's colour.</summary>
    public static Tween FadeTo(this ITinted target, float alpha, float seconds) =>
        target.Object.Animate(target, TintAlpha, new Vector4(alpha), seconds);

    public static Tween FadeTo(this IFaded target, float alpha, float seconds) =>
        target.Object.Animate(target, Alpha, new Vector4(alpha), seconds);

    /// <summary>Calls <paramref name="show"/> with each intermediate value, for numbers that count up.</summary>
    public static Tween AnimateNumber(this SceneObject owner, float from, float to, float seconds, Action<float> show) =>
        owner.Animate(show, Callback, new Vector4(to), seconds).From(from);

    public static Sequence Sequence(this SceneObject owner) => new(owner);

    /// <summary>Stops the object's tweens at their current values: all of them, or only those with a name.</summary>
    public static void KillTweens(this SceneObject owner, string? name = null) => World.Tweens.Kill(owner, name);
}

/// <summary>A component whose colour can be animated.</summary>
public interface ITinted
{
    SceneObject Object { get; }
    Color Color { get; set; }
}

/// <summary>A component whose opacity can be animated, including that of its content.</summary>
public interface IFaded
{
    SceneObject Object { get; }
    float Alpha { get; set; }
}
