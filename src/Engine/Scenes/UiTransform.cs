using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Position and size of a UI element: anchored to its parent's rectangle, in units of the 1920×1080 design, y up.</summary>
public sealed class UiTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _extraOffset;
    private float _extraScale = 1;
    private Vector2 _sizeDelta;
    private Vector2 _layoutSize = NoLayoutSize;
    private Vector2 _size;
    private bool _isSizeOutdated = true;
    private UiScope? _scope;

    /// <summary>Marks a width or height that isn't determined by a layout.</summary>
    private static readonly Vector2 NoLayoutSize = new(float.NaN);

    /// <summary>Lower left corner of the parent's area to which the element is anchored; 0 to 1 over the parent.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Resize(ref _anchorMin, value); }

    /// <summary>Upper right corner of the parent's area to which the element is anchored; 0 to 1 over the parent.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Resize(ref _anchorMax, value); }

    /// <summary>Point of the element that is placed at its position, and the centre for rotation and scale; 0 to 1.</summary>
    public Vector2 Pivot { get => _pivot; set => Resize(ref _pivot, value); }

    /// <summary>Offset from the anchor to the pivot. A layout of the parent overwrites it when it updates.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return _anchoredPosition;
        }
        set => Move(ref _anchoredPosition, value);
    }

    /// <summary>Additional offset that doesn't affect layouts, for animations that slide or shake the element.</summary>
    public Vector2 ExtraOffset { get => _extraOffset; set => Move(ref _extraOffset, value); }

    /// <summary>Additional scale that doesn't affect layouts, for example for an element that grows under the pointer.</summary>
    public float ExtraScale
    {
        get => _extraScale;
        set
        {
            if (_extraScale == value) return;
            _extraScale = value;
            Invalidate();
        }
    }

    /// <summary>
    /// Difference between the element's size and the anchored area of the parent. It's the whole size if both anchors
    /// are the same point.
    /// </summary>
    public Vector2 SizeDelta
    {
        get => Size - ParentSize * Stretch;
        set => Resize(ref _sizeDelta, value);
    }

    /// <summary>Size of the element. Reading it updates the layout that it depends on.</summary>
    public Vector2 Size
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return CurrentSize;
        }
        set => SizeDelta = value - (Parent is UiTransform parent ? parent.Size : Vector2.Zero) * Stretch;
    }

    /// <summary>Area of the element in its own space, whose origin is the pivot.</summary>
    public Area Area
    {
        get
        {
            var size = Size;
            return new Area(-size * _pivot, size);
        }
    }

    /// <summary>Combined opacity of all groups that contain the element.</summary>
    public float Alpha => Scope.Alpha;

    public override Vector3 LocalPosition
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return new Vector3(AnchorPoint + _anchoredPosition + _extraOffset, base.LocalPosition.Z);
        }
        set
        {
            var change = value - LocalPosition;
            base.LocalPosition = new Vector3(0, 0, value.Z);
            AnchoredPosition = _anchoredPosition + change.AsVector2();
        }
    }

    private protected override Vector3 EffectiveScale => new(LocalScale.X * _extraScale, LocalScale.Y * _extraScale, LocalScale.Z);

    /// <summary>State of the layout for this element.</summary>
    internal LayoutState Layout;

    /// <summary>Component that draws the element's area and receives its touches.</summary>
    internal Graphic? Graphic;

    /// <summary>Canvas, groups and clipping areas that affect the element, including its own.</summary>
    internal UiScope Scope => _scope ??= UiScope.Of(this);

    /// <summary>Current size, without updating the layout.</summary>
    internal Vector2 CurrentSize
    {
        get
        {
            if (!_isSizeOutdated) return _size;
            var baseSize = ParentSize * Stretch + _sizeDelta;
            _size = new Vector2(float.IsNaN(_layoutSize.X) ? baseSize.X : _layoutSize.X, float.IsNaN(_layoutSize.Y) ? baseSize.Y : _layoutSize.Y);
            _isSizeOutdated = false;
            return _size;
        }
    }

    /// <summary>Size that was set, without the effect of layouts. Only meaningful without stretching anchors.</summary>
    internal Vector2 BaseSize => _sizeDelta;

    /// <summary>Fraction of the parent's size that is added to the element's size.</summary>
    internal Vector2 Stretch => _anchorMax - _anchorMin;

    private Vector2 ParentSize => Parent is UiTransform parent ? parent.CurrentSize : Vector2.Zero;

    /// <summary>Position of the anchor, relative to the parent's pivot.</summary>
    private Vector2 AnchorPoint => Parent is UiTransform parent
        ? parent.CurrentSize * (_anchorMin + Stretch * _pivot - parent._pivot)
        : Vector2.Zero;

    /// <summary>Stretches the element over the whole parent, with margins.</summary>
    public void FillParent(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-left - right, -bottom - top);
        AnchoredPosition = new Vector2(left, bottom) + _sizeDelta * _pivot;
    }

    /// <summary>Anchors a point of the element to the same point of the parent; 0 to 1 over both.</summary>
    public void AnchorTo(Vector2 corner, Vector2 position = default)
    {
        AnchorMin = AnchorMax = Pivot = corner;
        AnchoredPosition = position;
    }

    /// <summary>Converts a point to another element's space.</summary>
    public Vector2 ConvertTo(UiTransform other, Vector2 point) => other.InverseTransformPoint(TransformPoint(new Vector3(point, 0))).AsVector2();

    /// <summary>Whether a layout of the parent determines the element's position.</summary>
    internal bool IsLaidOut =>
        Parent is UiTransform { Layout.Group.Enabled: true } && Object.ActiveSelf && Layout.Item is not { Ignored: true };

    /// <summary>Sets the size determined by a layout. NaN keeps the width or height that was set otherwise.</summary>
    internal void SetByLayout(Vector2 size)
    {
        if (_layoutSize.Equals(size)) return;
        _layoutSize = size;
        InvalidateSize();
    }

    /// <summary>
    /// Sets the position and size determined by a layout. The corner is the upper left one, relative to that of the
    /// parent, y down.
    /// </summary>
    internal void SetByLayout(Vector2 corner, Vector2 size)
    {
        SetByLayout(size);
        var parentSize = ParentSize;
        var position = new Vector2(corner.X + size.X * _pivot.X, parentSize.Y - corner.Y - size.Y * (1 - _pivot.Y));
        Move(ref _anchoredPosition, position - parentSize * (_anchorMin + Stretch * _pivot));
    }

    /// <summary>Called when a canvas, group or clipping area was added or removed.</summary>
    internal void InvalidateScope()
    {
        if (_scope is null) return;
        _scope = null;
        for (var i = 0; i < ChildCount; i++)
            if (Child(i) is UiTransform child)
                child.InvalidateScope();
    }

    /// <summary>Called when the local position has changed, to update the children.</summary>
    internal void InvalidatePosition() => Invalidate();

    internal override void OnChildrenChanged()
    {
        base.OnChildrenChanged();
        if (Layout.Group is not null) World.Layout.Invalidate(this);
    }

    internal override void OnParentChanged()
    {
        _layoutSize = NoLayoutSize;
        InvalidateSize();
        InvalidateScope();
    }

    internal override void OnActiveSelfChanged() => World.Layout.Invalidate(this);

    private void Move(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Invalidate();
    }

    private void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        InvalidateSize();
        World.Layout.Invalidate(this);
    }

    private void InvalidateSize()
    {
        Invalidate();
        // If the size hasn't been read since the last change, no child depends on it yet.
        if (_isSizeOutdated) return;
        _isSizeOutdated = true;
        World.Layout.OnResized(this);
        for (var i = 0; i < ChildCount; i++)
            if (Child(i) is UiTransform child && child.Stretch != Vector2.Zero)
                child.InvalidateSize();
    }
}
