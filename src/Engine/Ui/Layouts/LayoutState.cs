namespace Eightfold.Engine;

/// <summary>Layout components of an element, with a cache of the sizes that it requested last.</summary>
internal struct LayoutState
{
    public LayoutGroup? Group;
    public FitContent? Fit;
    public LayoutItem? Item;
    public bool IsQueued;

    private SizeRequest _width;
    private SizeRequest _height;
    private float _widthForHeight;
    private bool _hasWidth;
    private bool _hasHeight;

    public void ClearCache() => _hasWidth = _hasHeight = false;

    /// <summary>
    /// Width that a layout group assumes: the explicit one of the element, or else the requested one. An element that
    /// is anchored to both sides of its parent takes all available space.
    /// </summary>
    public SizeRequest GetWidthInGroup(UiTransform element)
    {
        if (element.Stretch.X > 0) return GetRequestedWidth(element) with { Flexible = 1 };
        if (Fit is { Enabled: true, FitsWidth: true } fit) return fit.MeasureWidth();
        return element.BaseSize.X is > 0 and var explicitSize ? ApplyOverrides(SizeRequest.Fixed(explicitSize), 0) : GetRequestedWidth(element);
    }

    public SizeRequest GetHeightInGroup(UiTransform element, float width)
    {
        if (element.Stretch.Y > 0) return GetRequestedHeight(element, width) with { Flexible = 1 };
        if (Fit is { Enabled: true, FitsHeight: true }) return GetRequestedHeight(element, width);
        return element.BaseSize.Y is > 0 and var explicitSize ? ApplyOverrides(SizeRequest.Fixed(explicitSize), 1) : GetRequestedHeight(element, width);
    }

    /// <summary>Width requested by the element's components, with the overrides of its <see cref="LayoutItem"/>.</summary>
    public SizeRequest GetRequestedWidth(UiTransform element)
    {
        if (_hasWidth) return _width;
        var request = default(SizeRequest);
        var components = element.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeasured measured && components[i].Enabled)
                request = request.MaxWith(measured.MeasureWidth());
        _width = ApplyOverrides(request, 0);
        _hasWidth = true;
        return _width;
    }

    public SizeRequest GetRequestedHeight(UiTransform element, float width)
    {
        if (_hasHeight && _widthForHeight == width) return _height;
        var request = default(SizeRequest);
        var components = element.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeasured measured && components[i].Enabled)
                request = request.MaxWith(measured.MeasureHeight(width));
        _height = ApplyOverrides(request, 1);
        (_widthForHeight, _hasHeight) = (width, true);
        return _height;
    }

    private readonly SizeRequest ApplyOverrides(SizeRequest request, int axis) =>
        Item is { Enabled: true } item ? request.WithOverrides(item.Min[axis], item.Preferred[axis], item.Flexible[axis]) : request;
}
