using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Something in a template that changes over time, written as <c>title/icon:color</c> (an object, and a member of one of
/// its components) or <c>y</c> (of the object itself). Objects have <c>x</c>, <c>y</c>, <c>position</c>, <c>offset</c>,
/// <c>rotation</c>, <c>scale</c> and <c>size</c>.
/// </summary>
public sealed record AnimatedField(object Target, TweenProperty<object> Property)
{
    private static readonly Dictionary<string, TweenProperty<object>> OfObjects = new()
    {
        ["x"] = Placed(place => new Vector4(place.X), (place, value) => place with { X = value.X }),
        ["y"] = Placed(place => new Vector4(place.Y), (place, value) => place with { Y = value.X }),
        ["position"] = Placed(place => new Vector4(place, 0), (place, value) => new Vector3(value.X, value.Y, place.Z)),
        ["offset"] = Element(element => element.Offset, (element, value) => element.Offset = value),
        ["size"] = Element(element => element.SizeDelta, (element, value) => element.SizeDelta = value),
        ["rotation"] = new(
            transform => new Vector4(((Transform)transform).LocalEuler.Z),
            (transform, value) => ((Transform)transform).LocalEuler = ((Transform)transform).LocalEuler with { Z = value.X }),
        ["scale"] = new(
            transform => new Vector4(((Transform)transform).LocalScale, 0),
            (transform, value) => ((Transform)transform).LocalScale = new Vector3(value.X, value.Y, 1)),
    };

    /// <summary>For a field that couldn't be found: changing it does nothing.</summary>
    internal static readonly AnimatedField Nothing = new(new object(), new TweenProperty<object>(_ => default, (_, _) => { }));

    /// <summary>A property of every object's transform, or null.</summary>
    internal static TweenProperty<object>? OfObject(string name) => OfObjects.GetValueOrDefault(name);

    /// <summary>A member of a component as up to four numbers; null when it has none between which one could go.</summary>
    internal static TweenProperty<object>? Of(Member member)
    {
        var type = member.Type;
        if (type == typeof(float)) return Of<float>(member, value => new Vector4(value), value => value.X);
        if (type == typeof(int)) return Of<int>(member, value => new Vector4(value), value => (int)MathF.Round(value.X));
        if (type == typeof(Vector2)) return Of<Vector2>(member, value => new Vector4(value, 0, 0), value => new Vector2(value.X, value.Y));
        if (type == typeof(Vector3)) return Of<Vector3>(member, value => new Vector4(value, 0), value => new Vector3(value.X, value.Y, value.Z));
        if (type == typeof(Vector4)) return Of<Vector4>(member, value => value, value => value);
        if (type == typeof(Color)) return Of<Color>(member, value => value.AsVector(), value => new Color(value.X, value.Y, value.Z, value.W));
        return null;
    }

    private static TweenProperty<object> Of<T>(Member member, Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers)
    {
        var (get, set) = member.Access<T>();
        return new TweenProperty<object>(owner => toNumbers(get(owner)), (owner, value) => set(owner, fromNumbers(value)));
    }

    private static TweenProperty<object> Placed(Func<Vector3, Vector4> read, Func<Vector3, Vector4, Vector3> write) => new(
        transform => read(Place((Transform)transform)),
        (transform, value) =>
        {
            var place = write(Place((Transform)transform), value);
            if (transform is UiTransform element) element.AnchoredPosition = new Vector2(place.X, place.Y);
            else ((Transform)transform).LocalPosition = place;
        });

    private static Vector3 Place(Transform transform) =>
        transform is UiTransform element ? new Vector3(element.AnchoredPosition, 0) : transform.LocalPosition;

    private static TweenProperty<object> Element(Func<UiTransform, Vector2> read, Action<UiTransform, Vector2> write) => new(
        transform => new Vector4(read((UiTransform)transform), 0, 0),
        (transform, value) => write((UiTransform)transform, new Vector2(value.X, value.Y)));
}
