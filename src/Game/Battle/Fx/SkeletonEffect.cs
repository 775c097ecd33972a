namespace Eightfold;

/// <summary>
/// Effect with an animated skeleton, such as a spike that grows out of the ground. Animation events activate and
/// deactivate its hitbox.
/// </summary>
public sealed class SkeletonEffect : SceneComponent
{
    private Collider? _hitbox;
    private float _remainingDelay;

    public string Animation { get; set; } = "";

    /// <summary>Seconds until the skeleton appears. Before that, only the warning on the ground is visible.</summary>
    public float Delay { get; set; }

    /// <summary>Seconds from the skeleton's appearance to its end animation; 0 if the effect has a single animation that plays once.</summary>
    public float IdleSeconds { get; set; }

    [FromTemplate] private Skeleton Figure { get; set; } = null!;

    protected override void OnCreated()
    {
        _hitbox = Object.Get<Collider>();
        Figure.EventReached.Add(animationEvent =>
        {
            if (animationEvent.Name is "hit_on" or "hit_off") _hitbox.OrNull()?.Enabled = animationEvent.Name == "hit_on";
        });
    }

    protected override void OnActivated()
    {
        _remainingDelay = Delay;
        _hitbox.OrNull()?.Enabled = false;
        Figure.ClearAll();
        Figure.Object.ActiveSelf = false;
        if (Delay <= 0) Begin();
    }

    protected override void OnEveryFrame()
    {
        if (!Figure.Object.ActiveSelf && (_remainingDelay -= World.Time.Delta) <= 0) Begin();
    }

    private void Begin()
    {
        Figure.Object.ActiveSelf = true;
        Figure.ResetPose();
        Figure.Play(0, Animation);
        if (IdleSeconds == 0) return;
        Figure.Queue(0, "idle", loop: true);
        this.InvokeAfter(IdleSeconds, () => Figure.Play(0, "end"));
    }
}
