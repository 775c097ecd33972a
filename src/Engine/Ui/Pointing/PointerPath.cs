using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Leads one pointer through the user interface: what it is over, what it pressed, what it drags.</summary>
internal sealed class PointerPath(Pointer pointer)
{
    /// <summary>Less is a trembling finger, in units of the canvas.</summary>
    private const float LeastDrag = 12;

    private enum Notice : byte { Enter, Leave, Press, Click, Cancel }

    private SceneObject? _over;
    private SceneObject? _pressed;
    private SceneObject? _pressedOn;
    private LatestPress _latest;
    private Graphic? _touched;
    private Matrix3x2 _toTouched;
    private IDragTarget? _dragged;
    private Vector2 _start;
    private Vector2 _last;

    public Pointer Pointer { get; } = pointer;

    /// <summary>A finger that was lifted: it won't come back.</summary>
    public bool IsOver => Pointer is { Id: > 0, IsDown: false };

    public void Follow()
    {
        var hit = Hit();
        if (Pointer.WentDown) Press(hit);
        else if (_dragged is not null || _pressedOn is not null) Drag();
        DropLostTargets();
        Enter(hit);
        if (Pointer.WentUp) Lift();
        if (Pointer.Wheel != Vector2.Zero && hit is not null) Turn(hit);
    }

    /// <summary>
    /// What lies under the pointer. A control that becomes smaller while it is pressed keeps the place that it had: a
    /// press at its edge stays a press on it.
    /// </summary>
    private SceneObject? Hit()
    {
        var hit = World.Pointers.At(Pointer.Position)?.Object;
        var gaveWay = _pressed is { IsActive: true } && _touched is { IsActive: true, Canvas: { } canvas }
            && (hit is null || _pressed.Transform.IsIn(hit.Transform))
            && _touched.Rect.Area.Contains(Vector2.Transform(canvas.Camera.FromScreen(Pointer.Position), _toTouched));
        return gaveWay ? _touched!.Object : hit;
    }

    private void Press(SceneObject? hit)
    {
        if (!World.Pointers.MayPress(Pointer)) return;
        var (control, isNew) = (hit?.GetInParents<Control>(), World.Pointers.Focus.IsNew(hit));
        // Who presses twice in one place means what was there the first time; who presses beside a window that comes in, what it has just covered.
        if (isNew && control is not { IsUppermost: true } || Vector2.Distance(Place, _start) < LeastDrag && (isNew || _latest.IsRepeatedOn(control)))
        {
            Pointer.IsTaken = true;
            return;
        }
        // So does who strikes by pressing into the fight, when a window comes in there.
        _start = _last = Place;
        _latest.Note(control);
        World.Pointers.Focus.PressedOn(hit);
        if (hit is null) return;
        Pointer.IsTaken = true;
        _pressedOn = hit;
        _pressed = Nearest<IPressTarget>(hit);
        _touched = World.Pointers.At(Pointer.Position);
        if (_touched is not null) Matrix3x2.Invert(_touched.Rect.ToPlane, out _toTouched);
        Enter(hit);
        for (var at = Nearest<IDragTarget>(hit); at is not null; at = Nearest<IDragTarget>(at.Transform.Parent?.Object))
            at.Get<IDragTarget>()!.OnTouch(Pointer);
        Tell(_pressed, Notice.Press);
    }

    private void Drag()
    {
        var place = Place;
        if (_dragged is null)
        {
            var way = place - _start;
            if (way.Length() < LeastDrag) return;
            BeginDrag(way);
            // What it takes to be a drag is no part of it.
            _last = _start + Vector2.Normalize(way) * LeastDrag;
        }
        if (place == _last || !EngineObject.Alive(_dragged)) return;
        var move = place - _last;
        _last = place;
        _dragged.OnDrag(Pointer, move);
    }

    /// <summary>The nearest one that wants the drag gets it; whatever else was pressed isn't any more.</summary>
    private void BeginDrag(Vector2 move)
    {
        var at = Nearest<IDragTarget>(_pressedOn);
        _pressedOn = null;
        for (; at is not null; at = Nearest<IDragTarget>(at.Transform.Parent?.Object))
        {
            var target = at.Get<IDragTarget>()!;
            if (!target.OnDragBegin(Pointer, move)) continue;
            _dragged = target;
            if (!ReferenceEquals(at, _pressed)) Release(Notice.Cancel);
            return;
        }
    }

    private void Enter(SceneObject? hit)
    {
        // A held pointer lights up nothing but what it holds, a lifted finger or a mouse at rest nothing.
        var over = IsOver || Pointer.IsResting ? null : Nearest<IPressTarget>(hit);
        if (Pointer.IsDown && !ReferenceEquals(over, _pressed)) over = null;
        if (ReferenceEquals(over, _over)) return;
        Tell(_over, Notice.Leave);
        _over = over;
        Tell(_over, Notice.Enter);
    }

    private void Lift()
    {
        if (EngineObject.Alive(_dragged)) _dragged.OnDragEnd(Pointer);
        _dragged = null;
        _pressedOn = null;
        Release(_pressed is not null && ReferenceEquals(_pressed, Nearest<IPressTarget>(Hit()))
            ? Notice.Click
            : Notice.Cancel);
        if (IsOver) Enter(null);
    }

    private void Release(Notice how)
    {
        var pressed = _pressed;
        _pressed = null;
        Tell(pressed, how);
    }

    private void DropLostTargets()
    {
        if (_pressed is { IsActive: false }) Release(Notice.Cancel);
        if (_dragged is SceneComponent { IsActive: false })
        {
            if (EngineObject.Alive(_dragged)) _dragged.OnDragEnd(Pointer);
            _dragged = null;
        }
    }

    /// <summary>What lies under the wheel has it, turned by it or not.</summary>
    private void Turn(SceneObject hit)
    {
        var notches = Pointer.Wheel;
        Pointer.Wheel = Vector2.Zero;
        for (var at = Nearest<IWheelTarget>(hit); at is not null; at = Nearest<IWheelTarget>(at.Transform.Parent?.Object))
            if (at.Get<IWheelTarget>()!.OnWheel(notches))
                return;
    }

    private Vector2 Place => Canvas.FromScreen(Pointer.Position);

    private static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Transform.Parent?.Object)
            if (at.Get<T>() is not null)
                return at;
        return null;
    }

    private void Tell(SceneObject? target, Notice notice)
    {
        if (target == null) return;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IPressTarget listener) continue;
            switch (notice)
            {
                case Notice.Enter: listener.OnPointerEnter(Pointer); break;
                case Notice.Leave: listener.OnPointerLeave(Pointer); break;
                case Notice.Press: listener.OnPress(Pointer); break;
                case Notice.Click: listener.OnRelease(Pointer, inside: true); break;
                case Notice.Cancel: listener.OnRelease(Pointer, inside: false); break;
            }
        }
    }
}
