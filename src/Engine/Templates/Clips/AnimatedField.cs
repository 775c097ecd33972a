using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// An animatable member in a template, written as <c>title/icon:color</c> (an object, and a member of one of its
/// components) or <c>y</c> (of the object itself). Objects have <c>x</c>, <c>y</c>, <c>position</c>, <c>offset</c>,
/// <c>rotation</c>, <c>scale</c> and <c>size</c>.
/// </summary>
public sealed record AnimatedField(object Target, TweenProperty<object> Property)
{
    private static readonly Dictionary<string, TweenProperty<object>> TransformProperties = new()
    {
        ["x"] = CreatePositionProperty(position => new Vector4(position.X), (position, value) => position with { X = value.X }),
        ["y"] = CreatePositionProperty(position => new Vector4(position.Y), (position, value) => position with { Y = value.X }),
        ["position"] = CreatePositionProperty(position => new Vector4(position, 0), (position, value) => new Vector3(value.X, value.Y, position.Z)),
        ["offset"] = CreateElementProperty(element => element.ExtraOffset, (element, value) => element.ExtraOffset = value),
        ["size"] = CreateElementProperty(element => element.SizeDelta, (element, value) => element.SizeDelta = value),
        ["rotation"] = new(
            transform => new Vector4(((Transform)transform).LocalEuler.Z),
            (transform, value) => ((Transform)transform).LocalEuler = ((Transform)transform).LocalEuler with { Z = value.X }),
        ["scale"] = new(
            transform => new Vector4(((Transform)transform).LocalScale, 0),
            (transform, value) => ((Transform)transform).LocalScale = new Vector3(value.X, value.Y, 1)),
    };

    /// <summary>Fallback for a field that couldn't be found. Changing it has no effect.</summary>
    internal static readonly AnimatedField None = new(new object(), new TweenProperty<object>(_ => default, (_, _) => { }));

    /// <summary>Finds a property that every object has through its transform, such as <c>y</c>; null if there is none.</summary>
    internal static TweenProperty<object>? GetTransformProperty(string name) => TransformProperties.GetValueOrDefault(name);

    /// <summary>Creates a property that accesses a member of a component as up to four numbers; null if its type can't be interpolated.</summary>
    internal static TweenProperty<object>? CreateProperty(Member member)
    {
        var type = member.Type;
        if (type == typeof(float)) return CreateProperty<float>(member, value => new Vector4(value), value => value.X);
        if (type == typeof(int)) return CreateProperty<int>(member, value => new Vector4(value), value => (int)MathF.Round(value.X));
        if (type == typeof(Vector2)) return CreateProperty<Vector2>(member, value => new Vector4(value, 0, 0), value => new Vector2(value.X, value.Y));
        if (type == typeof(Vector3)) return CreateProperty<Vector3>(member, value => new Vector4(value, 0), value => new Vector3(value.X, value.Y, value.Z));
        if (type == typeof(Vector4)) return CreateProperty<Vector4>(member, value => value, value => value);
        if (type == typeof(Color)) return CreateProperty<Color>(member, value => value.AsVector(), value => new Color(value.X, value.Y, value.Z, value.W));
        return null;
    }

    private static TweenProperty<object> CreateProperty<T>(Member member, Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers)
    {
        var (get, set) = member.CreateAccessors<T>();
        return new TweenProperty<object>(owner => toNumbers(get(owner)), (owner, value) => set(owner, fromNumbers(value)));
    }

    private static TweenProperty<object> CreatePositionProperty(Func<Vector3, Vector4> read, Func<Vector3, Vector4, Vector3> write) => new(
        transform => read(PositionOf((Transform)transform)),
        (transform, value) =>
        {
            var position = write(PositionOf((Transform)transform), value);
            if (transform is UiTransform element) element.AnchoredPosition = new Vector2(position.X, position.Y);
            else ((Transform)transform).LocalPosition = position;
        });

    private static Vector3 PositionOf(Transform transform) =>
        transform is UiTransform element ? new Vector3(element.AnchoredPosition, 0) : transform.LocalPosition;

    private static TweenProperty<object> CreateElementProperty(Func<UiTransform, Vector2> read, Action<UiTransform, Vector2> write) => new(
        transform => new Vector4(read((UiTransform)transform), 0, 0),
        (transform, value) => write((UiTransform)transform, new Vector2(value.X, value.Y)));
}
