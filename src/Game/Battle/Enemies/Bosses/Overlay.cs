namespace Eightfold;

/// <summary>Plays a looping animation on top of all others while an enemy's health is at or below a threshold.</summary>
public sealed class Overlay : SceneComponent
{
    private const int Track = 8;

    private EnemyController _enemy = null!;

    public string Animation { get; set; } = "";

    /// <summary>As a fraction of the maximum health.</summary>
    public float From { get; set; } = 0.5f;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var figure = _enemy.SkeletonAnimation;
        var isOn = !_enemy.State.IsDead && !_enemy.IsShowTime && _enemy.Stat.Health.Percent <= From;
        if (isOn && figure.Current(Track) is null) figure.Set(Track, Animation, loop: true);
        else if (!isOn && figure.Current(Track) is not null) figure.Clear(Track);
    }
}
