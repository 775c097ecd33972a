using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Slider for a value in a range, set by dragging, keys or code.</summary>
public sealed class Slider : Control, IDragTarget
{
    private const float KeyStepFraction = 0.05f;

    private readonly ObservableValue<float> _value = new(0);

    public float Min { get; set => SetLimit(ref field, value); }

    public float Max { get; set => SetLimit(ref field, value); } = 1;

    public bool WholeNumbers { get; set; }

    /// <summary>Whether the slider runs from bottom to top instead of left to right.</summary>
    public bool Vertical { get; set; }

    /// <summary>Current value. <see cref="Changed"/> is raised whenever it changes, also by code.</summary>
    public float Value
    {
        get => _value.Value;
        set
        {
            _value.Set(ClampValue(value));
            ShowValue();
        }
    }

    public Listeners<float> Changed => _value.Changed;

    /// <summary>Bar that grows with the value, relative to its parent.</summary>
    [FromTemplate] private UiTransform? Fill { get; set; }

    /// <summary>Handle that moves with the value, relative to its parent.</summary>
    [FromTemplate] private UiTransform? Handle { get; set; }

    private float Fraction => Max > Min ? (Value - Min) / (Max - Min) : 0;

    private int Axis => Vertical ? 1 : 0;

    public void SetSilently(float value)
    {
        _value.SetSilently(ClampValue(value));
        ShowValue();
    }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move)
    {
        if (IsUsable) SetFromPointer(pointer);
        return IsUsable;
    }

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => SetFromPointer(pointer);

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated() => ShowValue();

    protected override void OnPressed(Pointer? pointer)
    {
        if (pointer is not null) SetFromPointer(pointer);
    }

    internal override bool HandleDirection(Vector2 direction)
    {
        if (direction[Axis] == 0) return false;
        Value += direction[Axis] * (WholeNumbers ? MathF.Max(1, MathF.Round((Max - Min) * KeyStepFraction)) : (Max - Min) * KeyStepFraction);
        return true;
    }

    private void SetFromPointer(Pointer pointer)
    {
        // The handle's track is shorter than the slider.
        var track = (Handle ?? Fill)?.Parent as UiTransform ?? Rect;
        var point = track.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        var area = track.Area;
        Value = Min + (Max - Min) * Math.Clamp((point[Axis] - area.Min[Axis]) / area.Size[Axis], 0, 1);
    }

    private float ClampValue(float value)
    {
        if (WholeNumbers) value = MathF.Round(value);
        return Math.Clamp(value, Min, MathF.Max(Min, Max));
    }

    private void ShowValue()
    {
        if (Fill is { } fill) fill.AnchorMax = WithAnchor(fill.AnchorMax, Fraction);
        if (Handle is not { } handle) return;
        handle.AnchorMin = WithAnchor(handle.AnchorMin, Fraction);
        handle.AnchorMax = WithAnchor(handle.AnchorMax, Fraction);
    }

    private Vector2 WithAnchor(Vector2 anchor, float fraction)
    {
        anchor[Axis] = fraction;
        return anchor;
    }

    private void SetLimit(ref float field, float value)
    {
        field = value;
        if (Stage >= ComponentStage.Created) Value = Value;
    }
}
