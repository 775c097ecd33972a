using System.Numerics;

namespace Eightfold;

/// <summary>Another enemy comes out of the one that carries it when that dies. It counts in place of the dead.</summary>
public sealed class SpawnOnDead : SceneComponent
{
    public EnemyIdEnum TurnIntoId { get; set; }

    /// <summary>Below 0 it is that of the dead.</summary>
    public int Level { get; set; } = -1;

    /// <summary>Whoever drives the battle hears of it by <see cref="BattleSignals.SpawnEnemy"/>.</summary>
    public void Spawn(EnemyController dead)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(TurnIntoId.Template(), dead.Transform.Position, Quaternion.Identity);
        enemy.InitStatLevel(Level < 0 ? dead.Level : Level);
        (enemy.IsBoss, enemy.Target, enemy.SpawnID) = (false, dead.Target, dead.SpawnID);
        enemy.OnSpawn();
        enemy.SetPlayerFlip(dead.State.FlipChar);
        BattleSignals.SpawnEnemy.Post(enemy);
    }
}
