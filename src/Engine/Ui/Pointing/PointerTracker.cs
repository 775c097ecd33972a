using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Tracks one pointer in the user interface: what it hovers, presses and drags.</summary>
internal sealed class PointerTracker(Pointer pointer)
{
    /// <summary>Drag threshold in canvas units. Smaller movements count as a trembling finger.</summary>
    private const float DragThreshold = 12;

    private enum PressEvent : byte { Enter, Leave, Press, Click, Cancel }

    private SceneObject? _hovered;
    private SceneObject? _pressTarget;

    /// <summary>Object that was under the pointer when it was pressed; null once a drag has begun or the press has ended.</summary>
    private SceneObject? _hitOnPress;

    private LatestPress _latestPress;
    private Graphic? _pressedGraphic;

    /// <summary>Transform from the canvas to the pressed graphic, as it was at the time of the press.</summary>
    private Matrix3x2 _toPressedGraphic;

    /// <summary>Position of the press target at the time of the press.</summary>
    private Vector3 _pressTargetPosition;

    private IDragTarget? _dragTarget;
    private Vector2 _dragStart;
    private Vector2 _lastPosition;

    public Pointer Pointer { get; } = pointer;

    /// <summary>Whether this is a lifted finger. A later touch may reuse its pointer.</summary>
    public bool IsFinished => Pointer is { Id: > 0, IsDown: false };

    public void Update()
    {
        var hit = FindHit();
        if (Pointer.WentDown) Press(hit);
        else if (_dragTarget is not null || _hitOnPress is not null) Drag();
        DropLostTargets();
        Hover(hit);
        if (Pointer.WentUp) HandleRelease();
        if (Pointer.Wheel != Vector2.Zero && hit is not null) HandleWheel(hit);
    }

    /// <summary>Ends the press or drag without a click, although the pointer may still be down.</summary>
    public void CancelPress()
    {
        EndDrag();
        Release(PressEvent.Cancel);
    }

    /// <summary>
    /// Returns the object under the pointer. A control that shrinks while it's pressed keeps its original area, so that
    /// a press at its edge stays a press on it, unless something in front covers it, or its list scrolls.
    /// </summary>
    private SceneObject? FindHit()
    {
        var hit = World.Pointers.GraphicAt(Pointer.Position);
        var drawn = World.Painter.DrawnRenderers;
        var hasShrunk = _pressTarget is { IsActive: true } && _pressedGraphic is { IsActive: true, Canvas: { } canvas }
            && drawn.IndexOf(hit) < drawn.IndexOf(_pressedGraphic)
            && Vector3.Distance(_pressTarget.Transform.Position, _pressTargetPosition) < DragThreshold
            && _pressedGraphic.Contains(Vector2.Transform(canvas.Camera.FromScreen(Pointer.Position), _toPressedGraphic));
        return (hasShrunk ? _pressedGraphic : hit)?.Object;
    }

    private void Press(SceneObject? hit)
    {
        if (!World.Pointers.CanPress(Pointer)) return;
        var (control, isNew) = (hit?.GetInParents<Control>(), World.Pointers.Focus.IsInNewWindow(hit));
        // The second press of a double click is meant for the control that was there at the first one. A press beside
        // a window that is appearing is meant for what the window has just covered.
        if (isNew && control is not { IsTopmost: true }
            || Vector2.Distance(CanvasPosition, _dragStart) < DragThreshold && (isNew || _latestPress.IsDoublePressOn(control)))
        {
            Pointer.IsHandled = true;
            return;
        }
        // Also recorded for presses beside the user interface, in case a window appears there.
        _dragStart = _lastPosition = CanvasPosition;
        _latestPress.Record(control);
        World.Pointers.Focus.OnPointerPressed(hit);
        if (hit is null) return;
        Pointer.IsHandled = true;
        _hitOnPress = hit;
        _pressTarget = Nearest<IPressTarget>(hit);
        _pressTargetPosition = _pressTarget?.Transform.Position ?? default;
        _pressedGraphic = World.Pointers.GraphicAt(Pointer.Position);
        if (_pressedGraphic is not null) Matrix3x2.Invert(_pressedGraphic.Rect.ToWorld2D, out _toPressedGraphic);
        Hover(hit);
        for (var node = Nearest<IDragTarget>(hit); node is not null; node = Nearest<IDragTarget>(node.Transform.Parent?.Object))
            node.Get<IDragTarget>()!.OnTouch(Pointer);
        Notify(_pressTarget, PressEvent.Press);
    }

    private void Drag()
    {
        var position = CanvasPosition;
        if (_dragTarget is null)
        {
            var movement = position - _dragStart;
            // A list that scrolls along one axis also follows a drag that moves further along the other one.
            var minorMovement = MathF.Abs(movement.X) < MathF.Abs(movement.Y) ? movement with { Y = 0 } : movement with { X = 0 };
            if (!TryBeginDrag(movement) && !TryBeginDrag(minorMovement)) return;
        }
        if (position == _lastPosition || !EngineObject.IsAlive(_dragTarget)) return;
        var move = position - _lastPosition;
        _lastPosition = position;
        _dragTarget.OnDrag(Pointer, move);
    }

    /// <summary>Starts a drag of the nearest target that accepts it, and cancels any other press.</summary>
    private bool TryBeginDrag(Vector2 movement)
    {
        if (movement.Length() < DragThreshold) return false;
        for (var node = Nearest<IDragTarget>(_hitOnPress); node is not null; node = Nearest<IDragTarget>(node.Transform.Parent?.Object))
        {
            var target = node.Get<IDragTarget>()!;
            if (!target.OnDragBegin(Pointer, movement)) continue;
            (_dragTarget, _hitOnPress) = (target, null);
            // The movement up to the threshold isn't part of the drag.
            _lastPosition = _dragStart + Vector2.Normalize(movement) * DragThreshold;
            if (!ReferenceEquals(node, _pressTarget)) Release(PressEvent.Cancel);
            return true;
        }
        return false;
    }

    private void Hover(SceneObject? hit)
    {
        // A held pointer only hovers what it has pressed. A lifted finger, or a mouse that is idle or outside, hovers nothing.
        var hovered = IsFinished || Pointer.IsIdle || Pointer.IsOutside ? null : Nearest<IPressTarget>(hit);
        if (Pointer.IsDown && !ReferenceEquals(hovered, _pressTarget)) hovered = null;
        if (ReferenceEquals(hovered, _hovered)) return;
        Notify(_hovered, PressEvent.Leave);
        _hovered = hovered;
        Notify(_hovered, PressEvent.Enter);
    }

    private void HandleRelease()
    {
        EndDrag();
        Release(_pressTarget is not null && ReferenceEquals(_pressTarget, Nearest<IPressTarget>(FindHit()))
            ? PressEvent.Click
            : PressEvent.Cancel);
        if (IsFinished) Hover(null);
    }

    private void EndDrag()
    {
        if (EngineObject.IsAlive(_dragTarget)) _dragTarget.OnDragEnd(Pointer);
        _dragTarget = null;
        _hitOnPress = null;
    }

    private void Release(PressEvent pressEvent)
    {
        var pressed = _pressTarget;
        _pressTarget = null;
        Notify(pressed, pressEvent);
    }

    private void DropLostTargets()
    {
        if (_pressTarget is { IsActive: false }) Release(PressEvent.Cancel);
        if (_dragTarget is SceneComponent { IsActive: false }) EndDrag();
    }

    /// <summary>Passes the wheel to the nearest target that handles it. The game doesn't get it, even if none does.</summary>
    private void HandleWheel(SceneObject hit)
    {
        var notches = Pointer.Wheel;
        Pointer.Wheel = Vector2.Zero;
        for (var node = Nearest<IWheelTarget>(hit); node is not null; node = Nearest<IWheelTarget>(node.Transform.Parent?.Object))
            if (node.Get<IWheelTarget>()!.OnWheel(notches))
                return;
    }

    private Vector2 CanvasPosition => Canvas.FromScreen(Pointer.Position);

    private static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        for (var node = from; node is not null; node = node.Transform.Parent?.Object)
            if (node.Get<T>() is not null)
                return node;
        return null;
    }

    private void Notify(SceneObject? target, PressEvent pressEvent)
    {
        if (target == null) return;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IPressTarget listener) continue;
            switch (pressEvent)
            {
                case PressEvent.Enter: listener.OnPointerEnter(Pointer); break;
                case PressEvent.Leave: listener.OnPointerLeave(Pointer); break;
                case PressEvent.Press: listener.OnPress(Pointer); break;
                case PressEvent.Click: listener.OnRelease(Pointer, inside: true); break;
                case PressEvent.Cancel: listener.OnRelease(Pointer, inside: false); break;
            }
        }
    }
}
