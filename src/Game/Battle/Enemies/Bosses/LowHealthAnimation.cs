namespace Eightfold;

/// <summary>Plays a looping animation on top of all others while an enemy's health is at or below a threshold.</summary>
public sealed class LowHealthAnimation : SceneComponent
{
    private const int AnimationTrack = 8;

    private EnemyController _enemy = null!;

    public string Animation { get; set; } = "";

    /// <summary>Health at or below which the animation plays, as a fraction of the maximum.</summary>
    public float HealthThreshold { get; set; } = 0.5f;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var skeleton = _enemy.SkeletonAnimation;
        var shouldPlay = !_enemy.State.IsDead && !_enemy.IsAppearing && _enemy.Stats.Health.Fraction <= HealthThreshold;
        if (shouldPlay && skeleton.CurrentEntry(AnimationTrack) is null) skeleton.Play(AnimationTrack, Animation, loop: true);
        else if (!shouldPlay && skeleton.CurrentEntry(AnimationTrack) is not null) skeleton.Clear(AnimationTrack);
    }
}
