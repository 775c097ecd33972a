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
    private Vector2 _sizeDelta;

    /// <summary>The corners of the part of the parent that it is tied to, 0 to 1.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of itself that is placed, and about which it turns and grows; 0 to 1.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>From the anchor to the pivot.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Set(ref _anchoredPosition, value); }

    /// <summary>What it is larger than the anchored part of the parent; its size where the anchors meet in a point.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }

    /// <summary>Its width and height. Reading it brings the layout that it depends on up to date.</summary>
    public Vector2 Size
    {
        get
        {
            World.Layout.BringUpToDate(this);
            return CurrentSize;
        }
        set => SizeDelta = value - ParentSize * (_anchorMax - _anchorMin);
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

    public override Vector3 LocalPosition
    {
        get
        {
            var place = ParentSize * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - ParentPivot) + _anchoredPosition;
            return new Vector3(place, base.LocalPosition.Z);
        }
        set
        {
            var move = value - LocalPosition;
            base.LocalPosition = new Vector3(0, 0, value.Z);
            AnchoredPosition += new Vector2(move.X, move.Y);
        }
    }

    internal Vector2 CurrentSize => ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;

    private Vector2 ParentSize => Parent is UiTransform parent ? parent.CurrentSize : Vector2.Zero;

    private Vector2 ParentPivot => Parent is UiTransform parent ? parent._pivot : Vector2.Zero;

    /// <summary>Ties it to the whole parent, with these distances to its edges.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-left - right, -bottom - top);
        AnchoredPosition = new Vector2(left, bottom) + SizeDelta * _pivot;
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        World.Layout.Invalidate(this);
        Changed();
    }
}
