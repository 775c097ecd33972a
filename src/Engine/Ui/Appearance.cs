using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Lets its object arrive and leave with a short motion: it grows, slides and fades in, and out again.</summary>
public sealed class Appearance : SceneComponent
{
    private static readonly TweenProperty<Appearance> Progress =
        new(appearance => new Vector4(appearance._share), (appearance, share) => appearance.Show(share.X));

    private Group _group = null!;
    private Tween? _tween;
    private float _share;
    private float _alpha = 1;
    private Action? _left;

    /// <summary>The part that grows and slides, while all of it fades: for a window in front of a shade.</summary>
    public UiTransform? Board { get; set; }

    /// <summary>Its size when it comes and when it has gone.</summary>
    public float Scale { get; set; } = 0.94f;

    /// <summary>From where it comes, beside its place.</summary>
    public Vector2 From { get; set; }

    public float Seconds { get; set; } = 0.22f;

    public float Delay { get; set; }

    public bool IsLeaving { get; private set; }

    /// <summary>Moves it out, then switches its object off and tells whoever asked for it.</summary>
    public void Leave(Action? done = null)
    {
        if (!IsActive)
        {
            done?.Invoke();
            return;
        }
        _left += done;
        if (IsLeaving) return;
        IsLeaving = true;
        _group.Interactable = false;
        Move(to: 0, Seconds * 0.7f, Ease.InCubic).OnComplete(() =>
        {
            var left = _left;
            _left = null;
            Object.ActiveSelf = false;
            left?.Invoke();
        });
    }

    /// <summary>Moves it in, also if it was about to leave; it does so by itself when its object is switched on.</summary>
    public void Arrive()
    {
        if (!IsLeaving) Show(0);
        IsLeaving = false;
        _left = null;
        _group.Interactable = true;
        Move(to: 1, Seconds, Ease.OutCubic).Delay(Delay);
    }

    protected internal override void OnCreated()
    {
        _group = Object.GetOrAdd<Group>();
        _alpha = _group.Alpha;
    }

    protected internal override void OnActivated()
    {
        IsLeaving = false;
        Arrive();
    }

    private Tween Move(float to, float seconds, Ease ease)
    {
        _tween?.Kill();
        return _tween = Object.Animate(this, Progress, new Vector4(to), seconds).Ease(ease).InRealTime();
    }

    private void Show(float share)
    {
        _share = share;
        _group.Alpha = _alpha * share;
        var moved = Board == null ? Rect : Board;
        moved.Offset = From * (1 - share);
        moved.LocalScale = new Vector3(new Vector2(Scale + (1 - Scale) * share), 1);
    }
}
