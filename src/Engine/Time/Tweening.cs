using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Methods that start tweens: <c>Rect.SlideTo(place, 0.3f).Ease(Ease.OutBack).OnComplete(Close)</c>.</summary>
public static class Tweening
{
    private static readonly TweenProperty<Transform> Position = new(t => t.Position.AsVector4(), (t, v) => t.Position = v.AsVector3());
    private static readonly TweenProperty<Transform> Angles = new(t => t.LocalEuler.AsVector4(), (t, v) => t.LocalEuler = v.AsVector3());
    private static readonly TweenProperty<Transform> Scale = new(t => t.LocalScale.AsVector4(), (t, v) => t.LocalScale = v.AsVector3());
    private static readonly TweenProperty<UiTransform> AnchoredPosition =
        new(t => t.AnchoredPosition.AsVector4(), (t, v) => t.AnchoredPosition = v.AsVector2());
    private static readonly TweenProperty<ITinted> TintAlpha = new(t => new Vector4(t.Color.A), (t, v) => t.Color = t.Color with { A = v.X });
    private static readonly TweenProperty<IFaded> Alpha = new(t => new Vector4(t.Alpha), (t, v) => t.Alpha = v.X);
    private static readonly TweenProperty<Action<float>> Number = new(_ => default, (show, v) => show(v.X));

    /// <summary>Any property; the others are short forms of it.</summary>
    public static Tween Animate<T>(this SceneObject owner, T target, TweenProperty<T> property, Vector4 to, float seconds)
        where T : class => new PropertyTween(owner, target, property, to, seconds);

    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) =>
        transform.Object.Animate(transform, Position, position.AsVector4(), seconds);

    /// <summary>Local, in degrees, the short way round.</summary>
    public static Tween TurnTo(this Transform transform, Vector3 euler, float seconds) =>
        new PropertyTween(transform.Object, transform, Angles, euler.AsVector4(), seconds, TweenTarget.Angle);

    /// <summary>Local, in degrees; may be more than a whole turn.</summary>
    public static Tween TurnBy(this Transform transform, Vector3 euler, float seconds) =>
        new PropertyTween(transform.Object, transform, Angles, euler.AsVector4(), seconds, TweenTarget.Offset);

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        transform.Object.Animate(transform, Scale, scale.AsVector4(), seconds);

    public static Tween ScaleTo(this Transform transform, float scale, float seconds) =>
        transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Shakes the object, with decreasing strength.</summary>
    public static Tween Shake(this Transform transform, Vector3 strength, float seconds) =>
        new ShakeTween(transform, strength, seconds).Ease(Ease.Linear);

    /// <summary>Its anchored position.</summary>
    public static Tween SlideTo(this UiTransform element, Vector2 position, float seconds) =>
        element.Object.Animate(element, AnchoredPosition, position.AsVector4(), seconds);

    /// <summary>The alpha of its colour.</summary>
    public static Tween FadeTo(this ITinted target, float alpha, float seconds) =>
        target.Object.Animate(target, TintAlpha, new Vector4(alpha), seconds);

    public static Tween FadeTo(this IFaded target, float alpha, float seconds) =>
        target.Object.Animate(target, Alpha, new Vector4(alpha), seconds);

    /// <summary>Gives every value on the way: for numbers that count up.</summary>
    public static Tween Count(this SceneObject owner, float from, float to, float seconds, Action<float> show) =>
        owner.Animate(show, Number, new Vector4(to), seconds).From(from);

    public static Sequence Sequence(this SceneObject owner) => new(owner);

    /// <summary>Stops the object's tweens at their current values: all of them, or only those of that name.</summary>
    public static void KillTweens(this SceneObject owner, string? name = null) => World.Tweens.Kill(owner, name);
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
