using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The parts of an element that have a say in its size, and what they said last.</summary>
internal struct LayoutState
{
    public LayoutGroup? Group;
    public FitContent? Fit;
    public LayoutItem? Item;
    public bool IsQueued;

    private SizeWish _width;
    private SizeWish _height;
    private float _heightFor;
    private bool _knowsWidth;
    private bool _knowsHeight;

    public void ForgetWishes() => _knowsWidth = _knowsHeight = false;

    /// <summary>
    /// What a layout above reckons with: the size that the element was written with, or else what it wishes. One that is
    /// tied to both sides of its parent takes all the room it can get.
    /// </summary>
    public SizeWish WidthInGroup(UiTransform element)
    {
        if (element.Stretch.X > 0) return Width(element) with { Flexible = 1 };
        if (Fit is { Enabled: true, Width: true } fit) return fit.WishWidth();
        return element.OwnSize.X is > 0 and var own ? Corrected(SizeWish.Fixed(own), 0) : Width(element);
    }

    public SizeWish HeightInGroup(UiTransform element, float width)
    {
        if (element.Stretch.Y > 0) return Height(element, width) with { Flexible = 1 };
        if (Fit is { Enabled: true, Height: true }) return Height(element, width);
        return element.OwnSize.Y is > 0 and var own ? Corrected(SizeWish.Fixed(own), 1) : Height(element, width);
    }

    /// <summary>What the element's components wish, and its <see cref="LayoutItem"/> corrects.</summary>
    public SizeWish Width(UiTransform element)
    {
        if (_knowsWidth) return _width;
        var wish = default(SizeWish);
        var components = element.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeasured measured && components[i].Enabled)
                wish = wish.Or(measured.WishWidth());
        _width = Corrected(wish, 0);
        _knowsWidth = true;
        return _width;
    }

    public SizeWish Height(UiTransform element, float width)
    {
        if (_knowsHeight && _heightFor == width) return _height;
        var wish = default(SizeWish);
        var components = element.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeasured measured && components[i].Enabled)
                wish = wish.Or(measured.WishHeight(width));
        _height = Corrected(wish, 1);
        (_heightFor, _knowsHeight) = (width, true);
        return _height;
    }

    private readonly SizeWish Corrected(SizeWish wish, int axis) =>
        Item is { Enabled: true } item ? wish.Corrected(item.Min[axis], item.Preferred[axis], item.Flexible[axis]) : wish;
}
