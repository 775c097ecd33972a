namespace Eightfold;

/// <summary>Another enemy comes out of the one that carries it when that dies. It counts in place of the dead.</summary>
public sealed class SpawnOnDead : SceneComponent
{
    public EnemyIdEnum TurnIntoId { get; set; }

    /// <summary>Below 0 it is that of the dead.</summary>
    public int Level { get; set; } = -1;

    /// <summary>Whoever drives the battle hears of it by <see cref="BattleSignals.SpawnEnemy"/>.</summary>
    public void Spawn(EnemyController dead) => dead.Bring(TurnIntoId, Level < 0 ? dead.Level : Level, dead.Position2D, counts: true);
}
