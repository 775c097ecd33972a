namespace Eightfold;

/// <summary>Its face follows whom it fights, by an animation that looks from the far left to the far right.</summary>
public sealed class Gaze : SceneComponent
{
    /// <summary>Above all that moves the rest of it.</summary>
    private const int Track = 9;

    /// <summary>Of what is missing, in a frame.</summary>
    private const float Haste = 0.12f;

    private EnemyController _enemy = null!;
    private float _side;

    public string Animation { get; set; } = "gaze";

    /// <summary>Who is so far aside is looked at as far as it can.</summary>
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
