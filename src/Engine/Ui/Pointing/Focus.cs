using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The control that keys and gamepad work on. Directions lead to the nearest one that a pointer could press too, so
/// that nobody gets below a dialog. Each key has one answer: it is for the line that is being typed, or else, if it confirms,
/// for what the directions have chosen, or else for the largest control that has it and that a pointer could press.
/// </summary>
public sealed class Focus
{
    private const float RepeatDelay = 0.35f;
    private const float RepeatInterval = 0.1f;

    /// <summary>Further than anything in a list is what lies beside the list.</summary>
    private const float Outside = 100_000;

    /// <summary>So much further than what is in the same row seems what lies above or below it.</summary>
    private const float OutOfLine = 150;

    /// <summary>The same to the left and right, and for what stands in another row of the same list.</summary>
    private const float OutOfRow = 220, InOtherRow = 1000;

    private static readonly (string Action, Vector2 Step)[] Directions =
    [
        ("left", new Vector2(-1, 0)), ("right", new Vector2(1, 0)), ("up", new Vector2(0, 1)), ("down", new Vector2(0, -1)),
    ];

    private readonly List<Control> _all = [];
    private double _nextRepeat;

    /// <summary>By a key that confirms, until that is let go.</summary>
    private Control? _pressed;

    private Key _latestKey;
    private LatestPress _latest;
    private SceneObject? _newcomer;
    private double _seenAt;

    /// <summary>What is gone, switched off or covered keeps the focus until a direction has led on from its place.</summary>
    public Control? Control { get => field.OrNull(); private set; }

    /// <summary>Somebody points at it: keys begin there, and Enter presses it, whatever else is to be seen.</summary>
    public Control? Lead { get; set; }

    /// <summary>The player uses keys or a gamepad at the moment: what has the focus is shown.</summary>
    public bool IsShown { get => field && Control is { Reacts: true }; private set; }

    /// <summary>Gives the focus to a control, or to none.</summary>
    public void Set(Control? control)
    {
        var before = Control;
        Control = control;
        if (!ReferenceEquals(before, control)) before?.FocusChanged();
        Control?.FocusChanged();
    }

    /// <summary>The next direction shows this one. Until then Enter is for what it is for without directions.</summary>
    public void BeginAt(Control? control)
    {
        IsShown = false;
        Set(control);
    }

    /// <summary>
    /// Something comes in. Who presses a key before he can have seen it means what was there before: there it presses nothing, and a
    /// direction that is still held leads nowhere. So it is with the second half of a double click. Keys begin there anew.
    /// </summary>
    public void Introduce(SceneObject newcomer, double seconds)
    {
        (_newcomer, _seenAt, _nextRepeat) = (newcomer, World.Time.RealNow + seconds, double.PositiveInfinity);
        if (Control is { } control && control.Transform.IsIn(newcomer.Transform)) Set(null);
    }

    /// <summary>Whom a key is for while nothing is typed.</summary>
    [return: AliveOrNull]
    public Control? Find(Key key)
    {
        var isConfirming = key is Key.Enter or Key.PadSouth;
        if (isConfirming && IsShown && Control is { } chosen and not InputField && CanComeTo(chosen)) return chosen;
        if (isConfirming && Lead.OrNull() is { IsWithinReach: true } lead) return lead;
        _all.Clear();
        World.Scenes.FindAll(_all);
        // Signs ask this all the time: it allocates nothing.
        Control? largest = null;
        foreach (var control in _all)
            if (IsFor(key, control) && (largest is null || SizeOf(control) > SizeOf(largest)) && control.IsWithinReach)
                largest = control;
        return largest;

        static float SizeOf(Control control) => control.Rect.Size.X * control.Rect.Size.Y;
    }

    private static bool IsFor(Key key, Control control) => key switch
    {
        Key.Enter => control.IsFirst && control.Keys.Contains(key),
        // The gamepad's Enter. Where directions lead nowhere they walk, and it jumps.
        Key.PadSouth => IsFor(Key.Enter, control) && control.Rect.Scope.TakesFocus,
        _ => control.Keys.Contains(key),
    };

    /// <summary>Presses what the key is for.</summary>
    internal void Press(Key key)
    {
        if (Find(key) is not { } control || !IsMeant(key, control)) return;
        World.Input.Forget();
        control.Press();
        control.Release(click: true);
    }

    /// <summary>The key wasn't pressed for what was there before, unless a direction has led on since.</summary>
    private bool IsMeant(Key key, Control control)
    {
        if (key == _latestKey && _latest.IsRepeatedOn(control) || IsNew(control.Object)) return false;
        _latestKey = key;
        _latest.Note(control);
        return true;
    }

    /// <summary>It came in a moment ago, or belongs to what did.</summary>
    internal bool IsNew(SceneObject? at) => World.Time.RealNow < _seenAt && at?.Transform.IsIn(_newcomer!.Transform) == true;

    internal void PressedOn(SceneObject? hit)
    {
        // Whoever presses there has seen it.
        if (IsNew(hit)) _seenAt = 0;
        BeginAt(hit?.GetInParents<Control>());
    }

    /// <summary>Does what the keys of this frame ask for.</summary>
    internal void FollowKeys()
    {
        // Who types when a dialog comes up answers that.
        if (World.Input.IsTyping && World.Input.WentDown(Key.Enter) && Control is { } line && !CanComeTo(line) && Find(Key.Enter) is { } answer
            && !IsNew(answer.Object)) Set(null);
        foreach (var (action, step) in Directions)
            if (Speaks(World.Input[action]))
                Move(step);
        FollowPresses(World.Input["confirm"]);
    }

    private void FollowPresses(InputAction confirm)
    {
        if (confirm.WentUp)
        {
            // Meanwhile a direction may have led on, or it can't be pressed any more: it is let go all the same.
            _pressed.OrNull()?.Release(click: true);
            _pressed = null;
        }
        // Alt with Enter, or with Space, is meant for the window, as in other programs.
        if (World.Input.IsHeld(Key.Alt)) return;
        if (IsShown && confirm.WentDown && CanComeTo(Control!) && IsMeant(World.Input.Pressed, Control!))
        {
            _pressed = Control;
            Control!.Press();
        }
        else if (World.Input is { IsTyping: false, Pressed: not Key.None and var key }) Press(key);
    }

    private bool Speaks(InputAction direction)
    {
        if (!direction.IsHeld) return false;
        var now = World.Time.RealNow;
        if (direction.WentDown)
        {
            _nextRepeat = now + RepeatDelay;
            // The key that led out of a line is still down.
            return World.Input.Pressed != Key.None;
        }
        if (now < _nextRepeat) return false;
        _nextRepeat = now + RepeatInterval;
        return true;
    }

    /// <summary>Goes on in a direction, or lets the control use it.</summary>
    internal void Move(Vector2 step)
    {
        _latest = default;
        var next = Control is not { } here ? First(step)
            : !CanComeTo(here) ? Nearest(here, step) ?? First(step)
            : here.Step(step) || !IsShown ? here
            : Nearest(here, step);
        if (next is null) return;
        IsShown = true;
        Set(next);
        next.Object.GetInParents<ScrollView>()?.ScrollTo(next.Rect, 0.15f);
    }

    /// <summary>Enter is for the golden one already: whoever turns to what stands beside it means that.</summary>
    private Control? First(Vector2 step)
    {
        var first = Nearest(null, step);
        return first is { IsFirst: true } && step.X != 0 && Nearest(first, step) is { } beside && Distance(first, beside, step) < OutOfLine ? beside : first;
    }

    /// <param name="from">
    /// Where one begins, without any. From what can't be pressed any more, as a gift that was taken, one goes on in its window: whoever
    /// answers a dialog doesn't mean what he came to before it opened.
    /// </param>
    private Control? Nearest(Control? from, Vector2 step)
    {
        _all.Clear();
        World.Scenes.FindAll(_all);
        var view = from?.Object.GetInParents<ScrollView>();
        var isGone = from is not null && !CanComeTo(from);
        Control? best = null;
        var least = float.PositiveInfinity;
        foreach (var candidate in _all)
        {
            if (ReferenceEquals(candidate, from)) continue;
            var distance = from is null ? FromStart(candidate) : Distance(from, candidate, step);
            // There is no frame to see where one is: what is near comes before what lies far away in that direction.
            if (isGone) distance = MathF.Min(distance, 2 * OutOfLine + Vector2.Distance(AreaOf(from!.Rect).Center, AreaOf(candidate.Rect).Center));
            if (view is not null && !ReferenceEquals(candidate.Object.GetInParents<ScrollView>(), view)) distance += Outside;
            if (distance >= least || !candidate.Rect.Scope.TakesFocus || !CanComeTo(candidate)) continue;
            if (isGone && !AreInOneWindow(from!, candidate)) continue;
            (best, least) = (candidate, distance);
        }
        return best;
    }

    /// <summary>The first one is that which says so, or else the uppermost, from the left.</summary>
    private float FromStart(Control control)
    {
        if (control.IsFirst || ReferenceEquals(control, Lead)) return float.MinValue;
        var center = AreaOf(control.Rect).Center;
        return center.X - center.Y * 4;
    }

    /// <summary>How far it is to go from one to the other in a direction: what lies aside counts more, and what lies only aside isn't there.</summary>
    private static float Distance(Control from, Control to, Vector2 step)
    {
        var (here, there) = (AreaOf(from.Rect), AreaOf(to.Rect));
        if (Vector2.Dot(there.Center - here.Center, step) <= 1 || step.Y > 0 && IsOnBoardBeside(from, to)) return float.PositiveInfinity;
        var gap = Vector2.Max(Vector2.Zero, Vector2.Max(there.Min - here.Max, here.Min - there.Max));
        var along = MathF.Abs(Vector2.Dot(gap, step));
        var aside = (gap - Vector2.Abs(step) * along).Length();
        return along == 0 && aside > 0
            ? float.PositiveInfinity
            : along + (aside > 0 ? Detour(from, to, step) : 0) + 3 * aside + 0.1f * Vector2.Distance(here.Center, there.Center);
    }

    private static float Detour(Control from, Control to, Vector2 step)
    {
        if (step.Y != 0) return OutOfLine;
        var common = from.Transform.Parent;
        while (common is not null && !to.Transform.IsIn(common)) common = common.Parent;
        return common?.Object.Get<ColumnLayout>() is null ? OutOfRow : InOtherRow;
    }

    /// <summary>
    /// A board on the same height isn't above, however far up it reaches: Left or Right leads there. Down does, too, for whoever begins at the top.
    /// </summary>
    private static bool IsOnBoardBeside(Control from, Control to)
    {
        var here = AreaOf(from.Rect);
        for (var at = to.Transform.Parent; at is UiTransform board && !from.Transform.IsIn(at); at = at.Parent)
            if (at.Object.Get<Graphic>() is { TakesPointer: true }
                && AreaOf(board) is var there
                && there.Min.Y < here.Center.Y
                && (there.Min.X > here.Max.X || there.Max.X < here.Min.X)) return true;
        return false;
    }

    /// <summary>A pointer could press it now. Whoever is in what scrolls comes to all that is in there.</summary>
    private bool CanComeTo(Control control)
    {
        if (control.IsWithinReach) return true;
        if (!control.Reacts
            || control.Object.GetInParents<ScrollView>() is not { } view
            || !ReferenceEquals(Control?.Object.GetInParents<ScrollView>(), view)) return false;
        var (camera, seen) = (control.Rect.Scope.Canvas!.Camera, AreaOf(view.Rect));
        return !seen.Contains(AreaOf(control.Rect).Center)
            && World.Pointers.At(camera.ToScreen(seen.Intersect(camera.View).Center))?.Transform.IsIn(view.Transform) == true;
    }

    /// <summary>They lie on the same picture.</summary>
    private static bool AreInOneWindow(Control one, Control other)
    {
        for (var at = one.Transform.Parent; at is not null; at = at.Parent)
            if (at.Object.Get<Graphic>() is { TakesPointer: true } && other.Transform.IsIn(at)) return true;
        return false;
    }

    private static Area AreaOf(UiTransform element) => element.Area.Under(element.ToPlane);
}
