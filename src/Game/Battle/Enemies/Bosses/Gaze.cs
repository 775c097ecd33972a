namespace Eightfold;

/// <summary>
/// Turns an enemy's face towards its target. The animation that does this runs from looking far left to looking far
/// right, and is set to the matching time.
/// </summary>
public sealed class Gaze : SceneComponent
{
    /// <summary>Highest of the animation tracks, so that it overrides the head's movement in all others.</summary>
    private const int Track = 9;

    /// <summary>Fraction of the remaining rotation applied per frame.</summary>
    private const float Haste = 0.12f;

    private EnemyController _enemy = null!;
    private float _side;

    public string Animation { get; set; } = "gaze";

    /// <summary>Horizontal distance of the target at which the face is fully turned.</summary>
    public float Reach { get; set; } = 6;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var figure = _enemy.SkeletonAnimation;
        var isAwake = !_enemy.IsShowTime && !_enemy.State.IsDead && _enemy.Skill is null && !_enemy.IsStunned();
        if (!isAwake)
        {
            if (figure.Current(Track) is not null) figure.Clear(Track);
            return;
        }
        var entry = figure.Current(Track) ?? figure.Set(Track, Animation);
        var goal = _enemy.Target.OrNull() is { State.IsDead: false } hero ? Math.Clamp((hero.Position2D.X - _enemy.Position2D.X) / Reach, -1, 1) : 0;
        _side += (goal - _side) * Haste;
        (entry.TimeScale, entry.Time) = (0, (1 + _side) / 2 * entry.Seconds);
    }
}
