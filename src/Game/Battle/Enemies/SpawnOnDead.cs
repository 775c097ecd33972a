namespace Eightfold;

/// <summary>Another enemy comes out of the one that carries it when that dies. It counts in place of the dead.</summary>
public sealed class SpawnOnDead : SceneComponent
{
    public EnemyIdEnum TurnIntoId { get; set; }

    /// <summary>Below 0 it is that of the dead.</summary>
    public int Level { get; set; } = -1;

    /// <summary>Only elites have more in them.</summary>
    public bool IsElites { get; set; }

    /// <summary>So much health may be left when it is over already: a share for each difficulty. Without any it has to be killed.</summary>
    public List<float> At { get; } = [];

    /// <summary>Seconds until it comes.
    public float Delay { get; set; }

    public bool IsFor(EnemyController enemy) => !IsElites || enemy.IsSpecial;

    public bool IsDue(EnemyController enemy) =>
        At.Count > 0 && enemy.Stat.Health.Percent <= At[Math.Clamp(DataSceneManager.Instance.TypeLevelMap - DifficultLevel.Normal, 0, At.Count - 1)];

    /// <summary>
    /// It is there at once, or the battle would be won in between, but may be seen later. Whoever drives the battle hears of
    /// it by <see cref="BattleSignals.SpawnEnemy"/>.
    /// </summary>
    public void Spawn(EnemyController dead)
    {
        var next = dead.Bring(TurnIntoId, Level < 0 ? dead.Level : Level, dead.Position2D, counts: true);
        if (Delay <= 0) return;
        (next.SkeletonAnimation.TimeScale, next.SkeletonAnimation.Alpha) = (0, 0);
        next.StartDelayMethod(Delay, () => (next.SkeletonAnimation.TimeScale, next.SkeletonAnimation.Alpha) = (1, 1));
    }
}
