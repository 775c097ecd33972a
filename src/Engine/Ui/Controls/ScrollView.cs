using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Scrolls a larger content by drag, fling or mouse wheel, with elastic ends.</summary>
public sealed class ScrollView : SceneComponent, IDragTarget, IWheelTarget
{
    /// <summary>Time constant of the fling's deceleration: seconds after which two thirds of its speed are lost.</summary>
    private const float DecelerationSeconds = 0.4f;

    /// <summary>Rate of the spring that pulls the content back from beyond its ends, and to snap positions.</summary>
    private const float SpringRate = 12;

    /// <summary>
    /// Rate of the spring that pulls a focused control into view. While a direction key is held, a lower rate would leave
    /// the control out of view, and a higher one would scroll less evenly.
    /// </summary>
    private const float FocusSpringRate = 40;

    private const float WheelNotchDistance = 140;

    private static readonly TweenProperty<ScrollView> PositionProperty =
        new(view => new Vector4(view.Position, 0, 0), (view, position) => view.Position = new Vector2(position.X, position.Y));

    private Vector2 _position;
    private Vector2 _velocity;
    private Vector2 _previousPosition;

    /// <summary>Position to which the content was dragged, without the elastic resistance beyond its ends.</summary>
    private Vector2 _dragPosition;

    /// <summary>Position at which the scrolling comes to rest; null if a fling just slows down.</summary>
    private Vector2? _restPosition;

    private float _springRate = SpringRate;

    private bool _isDragged;

    /// <summary>Pointer that has stopped the content and may still begin a drag. Once it's released, the content snaps.</summary>
    private Pointer? _touch;

    private Tween? _tween;

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>Scrolled element. By default the child named "content".</summary>
    [FromTemplate] public UiTransform Content { get; set; } = null!;

    /// <summary>Scroll offset from the upper left corner: x to the right, y down.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            if (_position == value) return;
            _position = value;
            ApplyPosition();
            Scrolled.Notify(value);
        }
    }

    /// <summary>Maximum scroll offset; 0 along an axis on which everything is visible.</summary>
    public Vector2 MaxPosition => Vector2.Max(Vector2.Zero, Content.Size - Rect.Size) * AxisMask;

    public Listeners<Vector2> Scrolled { get; } = new();

    /// <summary>Maps the position at which scrolling would stop to the position at which it should stop; null if it doesn't snap.</summary>
    internal Func<Vector2, Vector2?>? SnapPosition { get; set; }

    private Vector2 AxisMask => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    /// <summary>Scrolls just far enough to make a child of the content visible.</summary>
    public void ScrollTo(UiTransform child) => ScrollTo(FindPositionOf(child));

    /// <summary>Like <see cref="ScrollTo(UiTransform)"/>, but smoothly, also from one child to the next.</summary>
    internal void ScrollToFocused(UiTransform child)
    {
        _tween?.Kill();
        (_restPosition, _springRate) = (ClampPosition(FindPositionOf(child)), FocusSpringRate);
    }

    private Vector2 FindPositionOf(UiTransform child)
    {
        var area = child.Area.Transformed(child.ToWorld2D * Inverse(Content.ToWorld2D));
        var corner = new Vector2(Content.Area.Min.X, Content.Area.Max.Y);
        var topLeft = new Vector2(area.Min.X - corner.X, corner.Y - area.Max.Y);
        return Vector2.Min(Vector2.Max(Position, topLeft + area.Size - Rect.Size), topLeft);
    }

    /// <summary>Scrolls to a position, clamped to the content's ends.</summary>
    public Tween? ScrollTo(Vector2 position, float seconds = 0)
    {
        position = ClampPosition(position);
        Stop();
        if (seconds > 0 && position != Position)
            return _tween = Object.Animate(this, PositionProperty, new Vector4(position, 0, 0), seconds).Ease(Ease.OutCubic).InRealTime();
        Position = position;
        return null;
    }

    /// <summary>Stops any fling or scroll animation.</summary>
    public void Stop()
    {
        _tween?.Kill();
        _tween = null;
        _velocity = Vector2.Zero;
        _restPosition = null;
        _springRate = SpringRate;
        _touch = null;
    }

    public void OnTouch(Pointer pointer)
    {
        Stop();
        _touch = pointer;
    }

    public bool OnDragBegin(Pointer pointer, Vector2 move)
    {
        var canScroll = MathF.Abs(move.X) > MathF.Abs(move.Y) ? Horizontal : Vertical;
        _isDragged = canScroll && MaxPosition != Vector2.Zero;
        if (_isDragged) _touch = null;
        // The content may still be returning from beyond its end.
        var clamped = ClampPosition(Position);
        _dragPosition = clamped + UndampOverscroll(Position - clamped, Rect.Size);
        return _isDragged;
    }

    public void OnDrag(Pointer pointer, Vector2 move)
    {
        _dragPosition += new Vector2(-move.X, move.Y) * AxisMask;
        var clamped = ClampPosition(_dragPosition);
        // Elastic overscroll: the further the content is dragged beyond its end, the less it follows.
        Position = clamped + DampOverscroll(_dragPosition - clamped, Rect.Size);
    }

    public void OnDragEnd(Pointer pointer)
    {
        _isDragged = false;
        _restPosition = SnapPosition?.Invoke(ClampPosition(Position + _velocity * DecelerationSeconds));
    }

    public bool OnWheel(Vector2 notches)
    {
        if (MaxPosition == Vector2.Zero) return false;
        var step = new Vector2(Vertical ? notches.X : notches.X - notches.Y, -notches.Y) * AxisMask * WheelNotchDistance;
        var from = _restPosition ?? Position;
        _restPosition = SnapPosition?.Invoke(ClampPosition(from + step)) ?? ClampPosition(from + step);
        _springRate = SpringRate;
        return true;
    }

    protected internal override void OnCreated()
    {
        // Scrolled axes are anchored to the upper left corner. The other one keeps its anchors.
        var corner = new Vector2(0, 1);
        Content.AnchorMin = Vector2.Lerp(Content.AnchorMin, corner, AxisMask);
        Content.AnchorMax = Vector2.Lerp(Content.AnchorMax, corner, AxisMask);
        Content.Pivot = Vector2.Lerp(Content.Pivot, corner, AxisMask);
        ApplyPosition();
    }

    protected internal override void OnLateFrame()
    {
        const float frameSeconds = (float)Clock.FrameLength;
        if (_isDragged)
        {
            if (World.InputFrames is > 0 and var frames)
                _velocity = Vector2.Lerp(_velocity, (Position - _previousPosition) / (frames * frameSeconds), 1 - MathF.Pow(0.6f, frames));
        }
        else if (_tween is not { IsPlaying: true })
        {
            if (_touch is { IsDown: false })
            {
                _touch = null;
                // The wheel may have been turned before the release.
                _restPosition ??= SnapPosition?.Invoke(ClampPosition(Position));
            }
            // The content may have shrunk since the wheel was turned.
            var target = ClampPosition(_restPosition ?? Position);
            if (target != Position || _velocity != Vector2.Zero) Advance(frameSeconds, target);
            else _restPosition = null;
        }
        _previousPosition = Position;
    }

    private void Advance(float seconds, Vector2 target)
    {
        var position = Position;
        for (var axis = 0; axis < 2; axis++)
            if (_restPosition is null && target[axis] == position[axis])
            {
                position[axis] += _velocity[axis] * seconds;
                _velocity[axis] *= MathF.Exp(-seconds / DecelerationSeconds);
            }
            else
            {
                // Critically damped spring.
                var displacement = position[axis] - target[axis];
                var change = (_velocity[axis] + _springRate * displacement) * seconds;
                var decay = MathF.Exp(-_springRate * seconds);
                position[axis] = target[axis] + (displacement + change) * decay;
                _velocity[axis] = (_velocity[axis] - _springRate * change) * decay;
            }
        if (_velocity.Length() < 4 && Vector2.Distance(position, target) < 0.25f)
        {
            position = target;
            Stop();
        }
        Position = position;
    }

    /// <summary>Moves the content by whole pixels. Texts at rest are aligned to pixels, and would shift between images that aren't.</summary>
    private void ApplyPosition()
    {
        var pixelSize = World.Painter.UiCamera.Size / World.Painter.RenderSize;
        var contentPosition = Vector2.Round(new Vector2(-Position.X, Position.Y) / pixelSize) * pixelSize;
        Content.AnchoredPosition = Vector2.Lerp(Content.AnchoredPosition, contentPosition, AxisMask);
    }

    private Vector2 ClampPosition(Vector2 position) => Vector2.Clamp(position, Vector2.Zero, MaxPosition);

    private static Vector2 DampOverscroll(Vector2 overscroll, Vector2 viewSize) =>
        overscroll * 0.5f / (Vector2.One + Vector2.Abs(overscroll) / Vector2.Max(Vector2.One, viewSize));

    /// <summary>Inverse of <see cref="DampOverscroll"/>. Limited, as a fling can go further beyond the end than a drag.</summary>
    private static Vector2 UndampOverscroll(Vector2 damped, Vector2 viewSize) =>
        damped / Vector2.Max(new Vector2(0.1f), new Vector2(0.5f) - Vector2.Abs(damped) / Vector2.Max(Vector2.One, viewSize));

    private static Matrix3x2 Inverse(Matrix3x2 matrix) => Matrix3x2.Invert(matrix, out var inverse) ? inverse : Matrix3x2.Identity;
}
