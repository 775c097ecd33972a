using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Keyboard and gamepad focus. Direction keys move it to the nearest control that a pointer could also press, so that
/// it never gets behind a dialog. Each key press has a single receiver: first the text field that is being edited,
/// then, for confirm keys, the control with the visible focus, then the largest pressable control with that shortcut.
/// </summary>
public sealed class Focus
{
    private const float RepeatDelay = 0.35f;
    private const float RepeatInterval = 0.1f;

    /// <summary>Distance penalty for controls outside of the current scroll view. Larger than any distance inside.</summary>
    private const float OutsideViewPenalty = 100_000;

    /// <summary>Distance penalty for moving up or down to a control that isn't aligned with the current one.</summary>
    private const float OffColumnPenalty = 150;

    /// <summary>
    /// Distance penalties for moving left or right to a control that isn't aligned. The second one applies to other
    /// rows of the same list, the first one to all other controls.
    /// </summary>
    private const float OffRowPenalty = 220, OtherListRowPenalty = 1000;

    private static readonly (string Action, Vector2 Step)[] Directions =
    [
        ("left", new Vector2(-1, 0)), ("right", new Vector2(1, 0)), ("up", new Vector2(0, 1)), ("down", new Vector2(0, -1)),
    ];

    private readonly List<Control> _controls = [];
    private double _nextRepeatTime;

    /// <summary>Control pressed by a confirm key, until that is released.</summary>
    private Control? _pressed;

    private Key _latestKey;
    private LatestPress _latestPress;
    private SceneObject? _newWindow;
    private double _newWindowUntil;

    /// <summary>
    /// The focused control. An inactive, disabled or covered control keeps the focus until a direction key moves it to
    /// another one.
    /// </summary>
    public Control? Control { get => field.OrNull(); private set; }

    /// <summary>Control that the tutorial points at. It gets the initial focus, and Enter presses it unless the player has moved the focus elsewhere.</summary>
    public Control? HighlightedControl { get; set; }

    /// <summary>Whether the focus is visible: only while the player uses keys or a gamepad.</summary>
    public bool IsVisible { get => field && Control is { IsUsable: true }; private set; }

    /// <summary>Moves the focus to a control; null removes it.</summary>
    public void Set(Control? control)
    {
        var previous = Control;
        Control = control;
        if (!ReferenceEquals(previous, control)) previous?.OnFocusChanged();
        Control?.OnFocusChanged();
    }

    /// <summary>Sets the focus without showing it. The next direction key shows it. Until then, Enter works as if there were no focus.</summary>
    public void SetInvisibly(Control? control)
    {
        IsVisible = false;
        Set(control);
    }

    /// <summary>
    /// Called when a window appears. For the given number of seconds, input is assumed to be meant for the controls
    /// that were there before: keys press nothing in the window, and the second press of a double click is ignored. A
    /// held direction key doesn't move the focus until it's pressed again. The focus inside the window is reset.
    /// </summary>
    public void OnWindowShown(SceneObject window, double seconds)
    {
        (_newWindow, _newWindowUntil, _nextRepeatTime) = (window, World.Time.UnscaledNow + seconds, double.PositiveInfinity);
        if (Control is { } control && control.Transform.IsWithin(window.Transform)) Set(null);
    }

    /// <summary>Returns the control that a key presses while no text is typed; null for none.</summary>
    [return: AliveOrNull]
    public Control? FindReceiver(Key key)
    {
        var isConfirming = key is Key.Enter or Key.PadSouth;
        if (isConfirming && IsVisible && Control is { } focused and not InputField && CanFocus(focused)) return focused;
        if (isConfirming && HighlightedControl.OrNull() is { IsPressable: true } highlighted) return highlighted;
        _controls.Clear();
        World.Scenes.FindAll(_controls);
        // Called in every frame by key hints, so it mustn't allocate.
        Control? largest = null;
        foreach (var control in _controls)
            if (IsShortcutFor(key, control) && (largest is null || SizeOf(control) > SizeOf(largest)) && control.IsPressable)
                largest = control;
        return largest;

        static float SizeOf(Control control) => control.Rect.Size.X * control.Rect.Size.Y;
    }

    private static bool IsShortcutFor(Key key, Control control) => key switch
    {
        Key.Enter => control.IsDefault && control.ShortcutKeys.Contains(key),
        // The gamepad's Enter. Where direction keys don't move the focus they move the hero, and this button jumps.
        Key.PadSouth => IsShortcutFor(Key.Enter, control) && control.Rect.Scope.TakesFocus,
        _ => control.ShortcutKeys.Contains(key),
    };

    /// <summary>Presses the control that the key is for.</summary>
    internal void Press(Key key)
    {
        if (FindReceiver(key) is not { } control || !IsIntended(key, control)) return;
        World.Input.ConsumePresses();
        control.Press();
        control.Release(click: true);
    }

    /// <summary>
    /// Whether the press was meant for this control, and not for another one that was there just before. A direction
    /// key resets the check for double presses.
    /// </summary>
    private bool IsIntended(Key key, Control control)
    {
        if (key == _latestKey && _latestPress.IsDoublePressOn(control) || IsInNewWindow(control.Object)) return false;
        _latestKey = key;
        _latestPress.Record(control);
        return true;
    }

    /// <summary>Whether the object is part of a window that has only just appeared.</summary>
    internal bool IsInNewWindow(SceneObject? node) => World.Time.UnscaledNow < _newWindowUntil && node?.Transform.IsWithin(_newWindow!.Transform) == true;

    internal void OnPointerPressed(SceneObject? hit)
    {
        // A player who presses inside the window has seen it.
        if (IsInNewWindow(hit)) _newWindowUntil = 0;
        SetInvisibly(hit?.GetInParents<Control>());
    }

    internal void CancelPress()
    {
        _pressed.OrNull()?.Release(click: false);
        _pressed = null;
    }

    /// <summary>Handles the keys of this frame.</summary>
    internal void HandleKeys()
    {
        // If a dialog appears while the player is typing, Enter answers the dialog.
        if (World.Input.IsTyping && World.Input.WentDown(Key.Enter) && Control is { } textField && !CanFocus(textField)
            && FindReceiver(Key.Enter) is { } dialogControl
            && !IsInNewWindow(dialogControl.Object))
            Set(null);
        foreach (var (action, direction) in Directions)
            if (IsTriggered(World.Input[action]))
                Move(direction);
        HandleConfirm(World.Input["confirm"]);
    }

    private void HandleConfirm(InputAction confirm)
    {
        if (confirm.WentUp)
        {
            // Also released if the focus has moved on, or if the control can't be pressed any more.
            _pressed.OrNull()?.Release(click: true);
            _pressed = null;
        }
        // Alt with Enter or Space is meant for the window, as in other programs.
        if (World.Input.IsHeld(Key.Alt)) return;
        if (IsVisible && confirm.WentDown && CanFocus(Control!) && IsIntended(World.Input.PressedKey, Control!))
        {
            _pressed = Control;
            Control!.Press();
        }
        else if (World.Input is { IsTyping: false, PressedKey: not Key.None and var key }) Press(key);
    }

    private bool IsTriggered(InputAction direction)
    {
        if (!direction.IsHeld) return false;
        var now = World.Time.UnscaledNow;
        if (direction.WentDown)
        {
            _nextRepeatTime = now + RepeatDelay;
            // Ignores a key that is still down after it has moved the focus out of a text field.
            return World.Input.PressedKey != Key.None;
        }
        if (now < _nextRepeatTime) return false;
        _nextRepeatTime = now + RepeatInterval;
        return true;
    }

    /// <summary>Moves the focus in a direction, unless the focused control handles the key itself.</summary>
    internal void Move(Vector2 direction)
    {
        _latestPress = default;
        var next = Control is not { } current ? FindInitial(direction)
            : !CanFocus(current) ? FindNearest(current, direction) ?? FindInitial(direction)
            : current.HandleDirection(direction) || !IsVisible ? current
            : FindNearest(current, direction);
        if (next is null) return;
        IsVisible = true;
        Set(next);
        next.Object.GetInParents<ScrollView>()?.ScrollToFocused(next.Rect);
    }

    /// <summary>
    /// Returns the control that gets the initial focus. Enter already presses the default control, so Left and Right
    /// start with the control beside it.
    /// </summary>
    private Control? FindInitial(Vector2 direction)
    {
        var first = FindNearest(null, direction);
        return first is { IsDefault: true } && direction.X != 0
            && FindNearest(first, direction) is { } neighbour && Distance(first, neighbour, direction) < OffColumnPenalty
            ? neighbour
            : first;
    }

    /// <param name="from">
    /// Current control; null for the initial focus. If it can't be pressed any more, such as the button of a claimed
    /// reward, the focus stays in its window.
    /// </param>
    private Control? FindNearest(Control? from, Vector2 direction)
    {
        _controls.Clear();
        World.Scenes.FindAll(_controls);
        var view = from?.Object.GetInParents<ScrollView>();
        var isUnavailable = from is not null && !CanFocus(from);
        Control? best = null;
        var minDistance = float.PositiveInfinity;
        foreach (var candidate in _controls)
        {
            if (ReferenceEquals(candidate, from)) continue;
            var distance = from is null ? InitialOrder(candidate) : Distance(from, candidate, direction);
            // The player no longer sees a focused control. So near controls in any direction come before distant ones in this direction.
            if (isUnavailable)
                distance = MathF.Min(distance, 2 * OffColumnPenalty + Vector2.Distance(AreaOf(from!.Rect).Center, AreaOf(candidate.Rect).Center));
            if (view is not null && !ReferenceEquals(candidate.Object.GetInParents<ScrollView>(), view)) distance += OutsideViewPenalty;
            if (distance >= minDistance || !candidate.Rect.Scope.TakesFocus || !CanFocus(candidate)) continue;
            if (isUnavailable && !AreInSameWindow(from!, candidate)) continue;
            (best, minDistance) = (candidate, distance);
        }
        return best;
    }

    /// <summary>Sort key for the initial focus, lowest first: the default control, or else the topmost one, from the left.</summary>
    private float InitialOrder(Control control)
    {
        if (control.IsDefault || ReferenceEquals(control, HighlightedControl)) return float.MinValue;
        var center = AreaOf(control.Rect).Center;
        return center.X - center.Y * 4;
    }

    /// <summary>
    /// Weighted distance between two controls in a direction. A sideways offset counts more. Infinite if the target
    /// isn't in that direction.
    /// </summary>
    private static float Distance(Control from, Control to, Vector2 direction)
    {
        var (current, target) = (AreaOf(from.Rect), AreaOf(to.Rect));
        if (Vector2.Dot(target.Center - current.Center, direction) <= 1 || direction.Y > 0 && IsOnPanelBeside(from, to)) return float.PositiveInfinity;
        var gap = Vector2.Max(Vector2.Zero, Vector2.Max(target.Min - current.Max, current.Min - target.Max));
        var along = MathF.Abs(Vector2.Dot(gap, direction));
        var sideways = (gap - Vector2.Abs(direction) * along).Length();
        return along == 0 && sideways > 0
            ? float.PositiveInfinity
            : along + (sideways > 0 ? AlignmentPenalty(from, to, direction) : 0) + 3 * sideways + 0.1f * Vector2.Distance(current.Center, target.Center);
    }

    private static float AlignmentPenalty(Control from, Control to, Vector2 direction)
    {
        if (direction.Y != 0) return OffColumnPenalty;
        var commonAncestor = from.Transform.Parent;
        while (commonAncestor is not null && !to.Transform.IsWithin(commonAncestor)) commonAncestor = commonAncestor.Parent;
        return commonAncestor?.Object.Get<ColumnLayout>() is null ? OffRowPenalty : OtherListRowPenalty;
    }

    /// <summary>
    /// Whether a control is on a panel beside the current control. The Up key doesn't move the focus to such a panel,
    /// even if the panel extends further up; Left and Right do.
    /// </summary>
    private static bool IsOnPanelBeside(Control from, Control to)
    {
        var current = AreaOf(from.Rect);
        for (var node = to.Transform.Parent; node is UiTransform panel && !from.Transform.IsWithin(node); node = node.Parent)
            if (node.Object.Get<Graphic>() is { TakesPointer: true }
                && AreaOf(panel) is var target
                && target.Min.Y < current.Center.Y
                && (target.Min.X > current.Max.X || target.Max.X < current.Min.X))
                return true;
        return false;
    }

    /// <summary>Whether the control can get the focus: a pointer could press it, or it's in the same scroll view as the focused control.</summary>
    private bool CanFocus(Control control)
    {
        if (control.IsPressable) return true;
        if (!control.IsUsable
            || control.Object.GetInParents<ScrollView>() is not { } view
            || !ReferenceEquals(Control?.Object.GetInParents<ScrollView>(), view))
            return false;
        var (camera, viewArea) = (control.Rect.Scope.Canvas!.Camera, AreaOf(view.Rect));
        return !viewArea.Contains(AreaOf(control.Rect).Center)
            && World.Pointers.GraphicAt(camera.ToScreen(viewArea.Intersect(camera.View).Center))?.Transform.IsWithin(view.Transform) == true;
    }

    /// <summary>Whether both controls are in front of the same background that takes presses, such as that of a window.</summary>
    private static bool AreInSameWindow(Control first, Control second)
    {
        for (var node = first.Transform.Parent; node is not null; node = node.Parent)
            if (node.Object.Get<Graphic>() is { TakesPointer: true } && second.Transform.IsWithin(node)) return true;
        return false;
    }

    private static Area AreaOf(UiTransform element) => element.Area.Transformed(element.ToWorld2D);
}
