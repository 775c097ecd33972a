using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The place of an element of the user interface: anchored to its parent's rectangle, in units of the
/// 1920×1080 design, y up.
/// </summary>
public sealed class UiTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _offset;
    private float _swelling = 1;
    private Vector2 _sizeDelta;
    private Vector2 _given = NotGiven;
    private Vector2 _size;
    private bool _sizeIsStale = true;
    private UiScope? _scope;

    /// <summary>A length that no layout decides.</summary>
    private static readonly Vector2 NotGiven = new(float.NaN);

    /// <summary>The corners of the part of the parent that it is tied to, 0 to 1.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Resize(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Resize(ref _anchorMax, value); }

    /// <summary>The point of itself that is placed, and about which it turns and grows; 0 to 1.</summary>
    public Vector2 Pivot { get => _pivot; set => Resize(ref _pivot, value); }

    /// <summary>From the anchor to the pivot. A layout above it writes it anew when something changes there.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return _anchoredPosition;
        }
        set => Move(ref _anchoredPosition, value);
    }

    /// <summary>Moves it away from its place, which no layout notices: for what slides in, trembles or gives way.</summary>
    public Vector2 Offset { get => _offset; set => Move(ref _offset, value); }

    /// <summary>Enlarges it beside its scale, as <see cref="Offset"/> moves it: for what swells under the pointer.</summary>
    public float Swelling
    {
        get => _swelling;
        set
        {
            if (_swelling == value) return;
            _swelling = value;
            Changed();
        }
    }

    /// <summary>What it is larger than the anchored part of the parent; its size where the anchors meet in a point.</summary>
    public Vector2 SizeDelta
    {
        get => Size - ParentSize * Stretch;
        set => Resize(ref _sizeDelta, value);
    }

    /// <summary>Its width and height. Reading it brings the layout that it depends on up to date.</summary>
    public Vector2 Size
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return CurrentSize;
        }
        set => SizeDelta = value - (Parent is UiTransform parent ? parent.Size : Vector2.Zero) * Stretch;
    }

    /// <summary>In its own space, around the pivot.</summary>
    public Area Area
    {
        get
        {
            var size = Size;
            return new Area(-size * _pivot, size);
        }
    }

    /// <summary>How much all groups around it let be seen of it.</summary>
    public float Alpha => Scope.Alpha;

    public override Vector3 LocalPosition
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return new Vector3(Reference + _anchoredPosition + _offset, base.LocalPosition.Z);
        }
        set
        {
            var move = value - LocalPosition;
            base.LocalPosition = new Vector3(0, 0, value.Z);
            AnchoredPosition = _anchoredPosition + move.AsVector2();
        }
    }

    private protected override Vector3 Grown => new(LocalScale.X * _swelling, LocalScale.Y * _swelling, LocalScale.Z);

    /// <summary>What the layout knows of it.</summary>
    internal LayoutState Layout;

    /// <summary>What is drawn over its area, and can be hit there.</summary>
    internal Graphic? Graphic;

    /// <summary>The canvas, groups and clips that it lies in, its own included.</summary>
    internal UiScope Scope => _scope ??= UiScope.Of(this);

    /// <summary>The size as far as it is settled.</summary>
    internal Vector2 CurrentSize
    {
        get
        {
            if (!_sizeIsStale) return _size;
            var own = ParentSize * Stretch + _sizeDelta;
            _size = new Vector2(float.IsNaN(_given.X) ? own.X : _given.X, float.IsNaN(_given.Y) ? own.Y : _given.Y);
            _sizeIsStale = false;
            return _size;
        }
    }

    /// <summary>The size that it was written with, whatever a layout made of it; it counts where nothing is stretched.</summary>
    internal Vector2 OwnSize => _sizeDelta;

    /// <summary>The share of its parent that it grows with.</summary>
    internal Vector2 Stretch => _anchorMax - _anchorMin;

    private Vector2 ParentSize => Parent is UiTransform parent ? parent.CurrentSize : Vector2.Zero;

    /// <summary>The point of the parent that its pivot is placed by.</summary>
    private Vector2 Reference => Parent is UiTransform parent
        ? parent.CurrentSize * (_anchorMin + Stretch * _pivot - parent._pivot)
        : Vector2.Zero;

    /// <summary>Ties it to the whole parent, with these distances to its edges.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-left - right, -bottom - top);
        AnchoredPosition = new Vector2(left, bottom) + _sizeDelta * _pivot;
    }

    /// <summary>Ties it to one point of the parent, 0 to 1, by the same point of itself.</summary>
    public void Pin(Vector2 corner, Vector2 position = default)
    {
        AnchorMin = AnchorMax = Pivot = corner;
        AnchoredPosition = position;
    }

    /// <summary>Where a point of this element lies in another's space.</summary>
    public Vector2 To(UiTransform other, Vector2 point) => other.InverseTransformPoint(TransformPoint(new Vector3(point, 0))).AsVector2();

    /// <summary>A layout of its parent places it.</summary>
    internal bool IsLaidOut =>
        Parent is UiTransform { Layout.Group.Enabled: true } && Object.ActiveSelf && Layout.Item is not { Ignored: true };

    /// <summary>The layout's word on its size; NaN leaves a length as it was written.</summary>
    internal void Give(Vector2 size)
    {
        if (_given.Equals(size)) return;
        _given = size;
        SizeChanged();
    }

    /// <summary>Places it by its upper left corner, from that of its parent, y down.</summary>
    internal void Give(Vector2 corner, Vector2 size)
    {
        Give(size);
        var room = ParentSize;
        var place = new Vector2(corner.X + size.X * _pivot.X, room.Y - corner.Y - size.Y * (1 - _pivot.Y));
        Move(ref _anchoredPosition, place - room * (_anchorMin + Stretch * _pivot));
    }

    /// <summary>A canvas, group or clip came or went.</summary>
    internal void ForgetScope()
    {
        if (_scope is null) return;
        _scope = null;
        for (var i = 0; i < ChildCount; i++)
            if (Child(i) is UiTransform child)
                child.ForgetScope();
    }

    /// <summary>Its place in its space changed: what lies below it follows.</summary>
    internal void PlaceChanged() => Changed();

    internal override void ChildrenChanged()
    {
        base.ChildrenChanged();
        if (Layout.Group is not null) World.Layout.Invalidate(this);
    }

    internal override void ParentChanged()
    {
        _given = NotGiven;
        SizeChanged();
        ForgetScope();
    }

    internal override void SwitchChanged() => World.Layout.Invalidate(this);

    private void Move(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Changed();
    }

    private void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        SizeChanged();
        World.Layout.Invalidate(this);
    }

    private void SizeChanged()
    {
        Changed();
        // As long as nobody asked for the size, nobody below knows one that came from it.
        if (_sizeIsStale) return;
        _sizeIsStale = true;
        World.Layout.Resized(this);
        for (var i = 0; i < ChildCount; i++)
            if (Child(i) is UiTransform child && child.Stretch != Vector2.Zero)
                child.SizeChanged();
    }
}
