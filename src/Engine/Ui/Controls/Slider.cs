using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A value between two others, set by dragging, keys or code.</summary>
public sealed class Slider : Control, IDragTarget
{
    private const float StepShare = 0.05f;

    private readonly Changing<float> _value = new(0);

    public float Min { get; set => Set(ref field, value); }

    public float Max { get; set => Set(ref field, value); } = 1;

    public bool WholeNumbers { get; set; }

    /// <summary>From bottom to top instead of left to right.</summary>
    public bool Vertical { get; set; }

    /// <summary>Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public float Value
    {
        get => _value.Value;
        set
        {
            _value.Set(Allowed(value));
            ShowValue();
        }
    }

    public Listeners<float> Changed => _value.Changed;

    /// <summary>Grows with the value, in the room of its parent.</summary>
    [FromTemplate] private UiTransform? Fill { get; set; }

    /// <summary>Moves with the value, in the room of its parent.</summary>
    [FromTemplate] private UiTransform? Handle { get; set; }

    private float Share => Max > Min ? (Value - Min) / (Max - Min) : 0;

    private int Axis => Vertical ? 1 : 0;

    public void SetSilently(float value)
    {
        _value.SetSilently(Allowed(value));
        ShowValue();
    }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move)
    {
        if (Reacts) Follow(pointer);
        return Reacts;
    }

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => Follow(pointer);

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated() => ShowValue();

    protected override void OnPressed(Pointer? pointer)
    {
        if (pointer is not null) Follow(pointer);
    }

    internal override bool Step(Vector2 step)
    {
        if (step[Axis] == 0) return false;
        Value += step[Axis] * (WholeNumbers ? MathF.Max(1, MathF.Round((Max - Min) * StepShare)) : (Max - Min) * StepShare);
        return true;
    }

    private void Follow(Pointer pointer)
    {
        // The handle's room is shorter than the slider.
        var room = (Handle ?? Fill)?.Parent as UiTransform ?? Rect;
        var point = room.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        var area = room.Area;
        Value = Min + (Max - Min) * Math.Clamp((point[Axis] - area.Min[Axis]) / area.Size[Axis], 0, 1);
    }

    private float Allowed(float value)
    {
        if (WholeNumbers) value = MathF.Round(value);
        return Math.Clamp(value, Min, MathF.Max(Min, Max));
    }

    private void ShowValue()
    {
        if (Fill is { } fill) fill.AnchorMax = With(fill.AnchorMax, Share);
        if (Handle is not { } handle) return;
        handle.AnchorMin = With(handle.AnchorMin, Share);
        handle.AnchorMax = With(handle.AnchorMax, Share);
    }

    private Vector2 With(Vector2 anchor, float share)
    {
        anchor[Axis] = share;
        return anchor;
    }

    private void Set(ref float field, float value)
    {
        field = value;
        if (Stage >= ComponentStage.Created) Value = Value;
    }
}
