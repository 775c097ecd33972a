using System.Numerics;

namespace Eightfold;

/// <summary>Where somebody keeps watch from the beginning, awake and whatever waves come. Turned round, he looks to the left.</summary>
public sealed class PreSpawnUnitHandler : SceneComponent
{
    public EnemyIdEnum EnemyID { get; set; }

    /// <summary>0 for that of everybody there.</summary>
    public int EnemyLevel { get; set; }

    /// <summary>An elite.</summary>
    public bool IsSpec { get; set; }

    /// <summary>He goes so far to either side.</summary>
    public float Round { get; set; } = 2;

    protected override void OnFirstFrame()
    {
        if (ManagerModeBase.Instance is not { } battle) return;
        var enemy = EnemyController.Spawn(EnemyID.Template(), Transform.Position + new Vector3(0, UnitMovement.Gap, 0), LevelIn(battle), IsSpec);
        enemy.Stand();
        enemy.UpdateGuardPosition(Transform.Position.X - Round, Transform.Position.X + Round);
        enemy.SetPlayerFlip(Transform.LocalScale.X < 0);
        BattleSignals.SpawnEnemy.Post(enemy);
    }

    private int LevelIn(ManagerModeBase battle) =>
        GameManager.Instance.IsTest && GameManager.Instance.EnemyTestLevel is > 0 and var tested ? tested : EnemyLevel > 0 ? EnemyLevel : battle.EnemyLevel;
}
