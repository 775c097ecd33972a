using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Transform of an object in a template. <c>anchor</c>, <c>x</c>, <c>y</c>, <c>size</c>, <c>pivot</c> and <c>margin</c>
/// make it a UI element.
/// </summary>
internal sealed class Placement
{
    private Vector3? _position;
    private Vector3? _rotation;
    private Vector3? _scale;
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2? _pivot;
    private Vector2 _offset;
    private Vector2? _size;

    /// <summary>Left, bottom, right, top.</summary>
    private Vector4 _margin;

    public bool IsUi { get; set; }

    /// <summary>Default size of an element: that of its sprite.</summary>
    public Vector2 NaturalSize { get; set; }

    /// <summary>Reads an attribute. Returns whether its value is valid, or null if the attribute doesn't belong to the placement.</summary>
    public bool? Read(string name, string text)
    {
        var numbers = Literals.ParseNumbers(text) ?? [];
        var isValid = name switch
        {
            "position" => Set(ref _position, Literals.Parse(typeof(Vector3), text)),
            "rotation" => Set(ref _rotation, numbers is [var angle] ? new Vector3(0, 0, angle) : Literals.Parse(typeof(Vector3), text)),
            "scale" => Set(ref _scale, numbers switch
            {
                [var all] => new Vector3(all),
                [var x, var y] => new Vector3(x, y, 1),
                _ => Literals.Parse(typeof(Vector3), text),
            }),
            "anchor" => ReadAnchor(text, numbers),
            "x" => Set(ref _offset.X, Literals.Parse(typeof(float), text)),
            "y" => Set(ref _offset.Y, Literals.Parse(typeof(float), text)),
            "size" => Set(ref _size, ReadPair(numbers)),
            "pivot" => Set(ref _pivot, ReadPair(numbers)),
            "margin" => Set(ref _margin, Literals.Parse(typeof(Vector4), text)),
            _ => (bool?)null,
        };
        IsUi |= isValid is not null && name is not ("position" or "rotation" or "scale");
        return isValid;
    }

    public void Apply(Transform transform)
    {
        if (transform is UiTransform element) Apply(element);
        if (_position is { } position) transform.LocalPosition = position;
        if (_rotation is { } rotation) transform.LocalEuler = rotation;
        if (_scale is { } scale) transform.LocalScale = scale;
    }

    private void Apply(UiTransform element)
    {
        // By default, the pivot matches the anchor, so that the element is inside its parent.
        var pivot = _pivot ?? (_anchorMin + _anchorMax) / 2;
        element.AnchorMin = _anchorMin;
        element.AnchorMax = _anchorMax;
        element.Pivot = pivot;
        // The size applies to axes with a point anchor, the margin to stretched ones.
        var size = _size ?? NaturalSize;
        var position = _offset;
        if (_anchorMax.X > _anchorMin.X) Stretch(ref size.X, ref position.X, _margin.X, _margin.Z, pivot.X);
        if (_anchorMax.Y > _anchorMin.Y) Stretch(ref size.Y, ref position.Y, _margin.Y, _margin.W, pivot.Y);
        element.SizeDelta = size;
        element.AnchoredPosition = position;
    }

    private static void Stretch(ref float size, ref float position, float startMargin, float endMargin, float pivot)
    {
        size = -startMargin - endMargin;
        position += startMargin + size * pivot;
    }

    private static bool Set<T>(ref T field, object? value)
    {
        if (value is null) return false;
        field = (T)value;
        return true;
    }

    private static object? ReadPair(float[] numbers) => numbers switch
    {
        [var both] => new Vector2(both),
        [var x, var y] => new Vector2(x, y),
        _ => null,
    };

    /// <summary>
    /// Reads an anchor: "fill", "top", "bottom left", "stretch left" for the whole left side; or a point or an area of
    /// the parent, 0 to 1.
    /// </summary>
    private bool ReadAnchor(string text, float[] numbers)
    {
        if (numbers is [var x, var y]) (_anchorMin, _anchorMax) = (new Vector2(x, y), new Vector2(x, y));
        if (numbers is [var left, var bottom, var right, var top]) (_anchorMin, _anchorMax) = (new Vector2(left, bottom), new Vector2(right, top));
        if (numbers.Length > 0) return numbers.Length is 2 or 4;

        (_anchorMin, _anchorMax) = (new Vector2(0.5f), new Vector2(0.5f));
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var word in words)
            switch (word)
            {
                case "left": _anchorMin.X = _anchorMax.X = 0; break;
                case "right": _anchorMin.X = _anchorMax.X = 1; break;
                case "bottom": _anchorMin.Y = _anchorMax.Y = 0; break;
                case "top": _anchorMin.Y = _anchorMax.Y = 1; break;
                case "fill": (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One); break;
                case "center" or "stretch": break;
                default: return false;
            }
        if (!words.Contains("stretch")) return words.Length > 0;
        if (words.Contains("left") || words.Contains("right")) (_anchorMin.Y, _anchorMax.Y) = (0, 1);
        else (_anchorMin.X, _anchorMax.X) = (0, 1);
        return true;
    }
}
