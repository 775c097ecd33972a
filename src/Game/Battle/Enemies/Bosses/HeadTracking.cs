namespace Eightfold;

/// <summary>
/// Turns an enemy's face towards its target. The animation that does this runs from looking far left to looking far
/// right, and is set to the matching time.
/// </summary>
public sealed class HeadTracking : SceneComponent
{
    /// <summary>Highest of the animation tracks, so that it overrides the head's movement in all others.</summary>
    private const int AnimationTrack = 9;

    /// <summary>Fraction of the remaining rotation applied per frame.</summary>
    private const float TurnRate = 0.12f;

    private EnemyController _enemy = null!;

    /// <summary>Current direction of the face, from -1 (far left) to 1 (far right).</summary>
    private float _direction;

    public string Animation { get; set; } = "gaze";

    /// <summary>Horizontal distance of the target at which the face is fully turned.</summary>
    public float FullTurnDistance { get; set; } = 6;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var skeleton = _enemy.SkeletonAnimation;
        var isAwake = !_enemy.IsAppearing && !_enemy.State.IsDead && _enemy.CurrentSkill is null && !_enemy.IsStunned();
        if (!isAwake)
        {
            if (skeleton.CurrentEntry(AnimationTrack) is not null) skeleton.Clear(AnimationTrack);
            return;
        }
        var entry = skeleton.CurrentEntry(AnimationTrack) ?? skeleton.Play(AnimationTrack, Animation);
        var targetDirection = _enemy.Target.OrNull() is { State.IsDead: false } hero
            ? Math.Clamp((hero.Position2D.X - _enemy.Position2D.X) / FullTurnDistance, -1, 1) : 0;
        _direction += (targetDirection - _direction) * TurnRate;
        (entry.TimeScale, entry.Time) = (0, (1 + _direction) / 2 * entry.LengthSeconds);
    }
}
