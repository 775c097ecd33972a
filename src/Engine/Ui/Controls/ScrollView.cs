using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Shows part of a larger content, which is dragged, wheeled or thrown through it, and gives way softly at its ends.
/// </summary>
public sealed class ScrollView : SceneComponent, IDragTarget, IWheelTarget
{
    /// <summary>Seconds after which a thrown content has lost two thirds of its speed.</summary>
    private const float Glide = 0.4f;

    /// <summary>How hard the ends and snapping pull.</summary>
    private const float Pull = 12;

    private const float Notch = 140;

    private static readonly TweenProperty<ScrollView> PositionProperty =
        new(view => new Vector4(view.Position, 0, 0), (view, position) => view.Position = new Vector2(position.X, position.Y));

    private Vector2 _position;
    private Vector2 _velocity;
    private Vector2 _before;
    private Vector2 _dragged;
    private Vector2? _restAt;
    private bool _isDragged;
    private Tween? _tween;

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>What is scrolled: the child of that name unless set.</summary>
    [FromTemplate] public UiTransform Content { get; set; } = null!;

    /// <summary>How far it is scrolled from the upper left corner: x to the right, y down.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            if (_position == value) return;
            _position = value;
            Place();
            Scrolled.Tell(value);
        }
    }

    /// <summary>The position at the far end; 0 along an axis on which everything can be seen.</summary>
    public Vector2 MostPosition => Vector2.Max(Vector2.Zero, Content.Size - Rect.Size) * Axes;

    public Listeners<Vector2> Scrolled { get; } = new();

    /// <summary>Chooses where a thrown content comes to rest; asked with the place that it would reach by itself.</summary>
    internal Func<Vector2, Vector2>? ChooseRest { get; set; }

    private Vector2 Axes => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    /// <summary>Brings a child of the content into view, if it isn't.</summary>
    public void ScrollTo(UiTransform child, float seconds = 0)
    {
        var area = child.Area.Under(child.ToPlane * Inverse(Content.ToPlane));
        var corner = new Vector2(Content.Area.Min.X, Content.Area.Max.Y);
        var first = new Vector2(area.Min.X - corner.X, corner.Y - area.Max.Y);
        var target = Vector2.Min(Vector2.Max(Position, first + area.Size - Rect.Size), first);
        ScrollTo(target, seconds);
    }

    /// <summary>Scrolls to a position, no further than the ends.</summary>
    public Tween? ScrollTo(Vector2 position, float seconds = 0)
    {
        position = Within(position);
        Stop();
        if (seconds > 0 && position != Position)
            return _tween = Object.Animate(this, PositionProperty, new Vector4(position, 0, 0), seconds).Ease(Ease.OutCubic).InRealTime();
        Position = position;
        return null;
    }

    /// <summary>Ends all movement.</summary>
    public void Stop()
    {
        _tween?.Kill();
        _tween = null;
        _velocity = Vector2.Zero;
        _restAt = null;
    }

    public void OnTouch(Pointer pointer) => Stop();

    public bool OnDragBegin(Pointer pointer, Vector2 move)
    {
        var isAlong = MathF.Abs(move.X) > MathF.Abs(move.Y) ? Horizontal : Vertical;
        _isDragged = isAlong && MostPosition != Vector2.Zero;
        _dragged = Position;
        return _isDragged;
    }

    public void OnDrag(Pointer pointer, Vector2 move)
    {
        _dragged += new Vector2(-move.X, move.Y) * Axes;
        var inside = Within(_dragged);
        // The further it is pulled over the end, the less it follows.
        Position = inside + Soft(_dragged - inside, Rect.Size);
    }

    public void OnDragEnd(Pointer pointer)
    {
        _isDragged = false;
        _restAt = ChooseRest?.Invoke(Within(Position + _velocity * Glide));
    }

    public bool OnWheel(Vector2 notches)
    {
        if (MostPosition == Vector2.Zero) return false;
        var step = new Vector2(Vertical ? notches.X : notches.X - notches.Y, -notches.Y) * Axes * Notch;
        var from = _restAt ?? Position;
        _restAt = ChooseRest?.Invoke(Within(from + step)) ?? Within(from + step);
        return true;
    }

    protected internal override void OnCreated()
    {
        // The axis that is scrolled counts from the upper left corner, the other stays as it was written.
        var corner = new Vector2(0, 1);
        Content.AnchorMin = Vector2.Lerp(Content.AnchorMin, corner, Axes);
        Content.AnchorMax = Vector2.Lerp(Content.AnchorMax, corner, Axes);
        Content.Pivot = Vector2.Lerp(Content.Pivot, corner, Axes);
        Place();
    }

    protected internal override void OnLateFrame()
    {
        const float frame = (float)Clock.FrameLength;
        if (_isDragged) _velocity = Vector2.Lerp(_velocity, (Position - _before) / frame, 0.4f);
        else if (_tween is not { IsPlaying: true })
        {
            // The ends may have come nearer since it was wheeled.
            var target = Within(_restAt ?? Position);
            if (target != Position || _velocity != Vector2.Zero) Move(frame, target);
            else _restAt = null;
        }
        _before = Position;
    }

    private void Move(float seconds, Vector2 target)
    {
        var position = Position;
        for (var axis = 0; axis < 2; axis++)
            if (_restAt is null && target[axis] == position[axis])
            {
                position[axis] += _velocity[axis] * seconds;
                _velocity[axis] *= MathF.Exp(-seconds / Glide);
            }
            else
            {
                // A spring that doesn't swing.
                var away = position[axis] - target[axis];
                var push = (_velocity[axis] + Pull * away) * seconds;
                var fade = MathF.Exp(-Pull * seconds);
                position[axis] = target[axis] + (away + push) * fade;
                _velocity[axis] = (_velocity[axis] - Pull * push) * fade;
            }
        if (_velocity.Length() < 4 && Vector2.Distance(position, target) < 0.25f)
        {
            position = target;
            Stop();
        }
        Position = position;
    }

    private void Place()
    {
        var place = new Vector2(-Position.X, Position.Y);
        Content.AnchoredPosition = Vector2.Lerp(Content.AnchoredPosition, place, Axes);
    }

    private Vector2 Within(Vector2 position) => Vector2.Clamp(position, Vector2.Zero, MostPosition);

    private static Vector2 Soft(Vector2 over, Vector2 room) =>
        over * 0.5f / (Vector2.One + Vector2.Abs(over) / Vector2.Max(Vector2.One, room));

    private static Matrix3x2 Inverse(Matrix3x2 matrix) => Matrix3x2.Invert(matrix, out var inverse) ? inverse : Matrix3x2.Identity;
}
