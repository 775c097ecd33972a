using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Entrance and exit animation of a UI element: scales, slides and fades in, and out again.</summary>
public sealed class ShowHideAnimation : SceneComponent
{
    private static readonly TweenProperty<ShowHideAnimation> ProgressProperty =
        new(animation => new Vector4(animation._progress), (animation, progress) => animation.Apply(progress.X));

    private UiGroup _group = null!;
    private Tween? _tween;
    private float _progress;
    private float _fullAlpha = 1;
    private Action? _onHidden;

    /// <summary>
    /// Element that scales and slides while the whole object fades, for a window in front of a dimmed background. Null
    /// for the object itself.
    /// </summary>
    public UiTransform? Board { get; set; }

    /// <summary>Scale at the start of the entrance and at the end of the exit.</summary>
    public float StartScale { get; set; } = 0.94f;

    /// <summary>Offset from the final position at the start of the entrance.</summary>
    public Vector2 StartOffset { get; set; }

    public float Seconds { get; set; } = 0.22f;

    public float Delay { get; set; }

    public bool IsHiding { get; private set; }

    /// <summary>Activates the object with its entrance animation, even if it is just being hidden.</summary>
    public void Open()
    {
        Object.ActiveSelf = true;
        if (IsHiding) Show();
    }

    /// <summary>Deactivates an object; if it has an exit animation, only after that.</summary>
    public static void HideObject(SceneObject shownObject)
    {
        if (shownObject.Get<ShowHideAnimation>() is { } animation) animation.Hide();
        else shownObject.ActiveSelf = false;
    }

    /// <summary>Plays the exit animation, then deactivates the object and calls <paramref name="done"/>.</summary>
    public void Hide(Action? done = null)
    {
        if (!IsActive)
        {
            done?.Invoke();
            return;
        }
        _onHidden += done;
        if (IsHiding) return;
        IsHiding = true;
        _group.Interactable = false;
        AnimateTo(to: 0, Seconds * 0.7f, Ease.InCubic).OnComplete(() =>
        {
            var onHidden = _onHidden;
            _onHidden = null;
            Object.ActiveSelf = false;
            onHidden?.Invoke();
        });
    }

    /// <summary>
    /// Plays the entrance animation. If an exit animation is playing, that is cancelled and its callbacks aren't
    /// called. The object's activation calls this automatically.
    /// </summary>
    public void Show()
    {
        if (!IsHiding) Apply(0);
        IsHiding = false;
        _onHidden = null;
        _group.Interactable = true;
        AnimateTo(to: 1, Seconds, Ease.OutCubic).Delay(Delay);
    }

    protected internal override void OnCreated()
    {
        _group = Object.GetOrAdd<UiGroup>();
        _fullAlpha = _group.Alpha;
    }

    protected internal override void OnActivated()
    {
        IsHiding = false;
        Show();
    }

    private Tween AnimateTo(float to, float seconds, Ease ease)
    {
        _tween?.Kill();
        return _tween = Object.Animate(this, ProgressProperty, new Vector4(to), seconds).Ease(ease).InRealTime();
    }

    private void Apply(float progress)
    {
        _progress = progress;
        _group.Alpha = _fullAlpha * progress;
        var board = Board == null ? Rect : Board;
        board.ExtraOffset = StartOffset * (1 - progress);
        board.LocalScale = new Vector3(new Vector2(StartScale + (1 - StartScale) * progress), 1);
    }
}
