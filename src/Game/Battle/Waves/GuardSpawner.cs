using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawns a single enemy that guards a position from the start of the battle, independently of waves. If the object is
/// mirrored, the enemy faces left.
/// </summary>
public sealed class GuardSpawner : SceneComponent
{
    public EnemyIdEnum EnemyKind { get; set; }

    /// <summary>Level of the enemy; 0 for the level of the battle's other enemies.</summary>
    public int EnemyLevel { get; set; }

    /// <summary>Whether the enemy is an elite.</summary>
    public bool IsElite { get; set; }

    /// <summary>Maximum distance to either side while patrolling.</summary>
    public float PatrolRange { get; set; } = 2;

    protected override void OnFirstFrame()
    {
        if (ManagerModeBase.Instance is not { } battle) return;
        var enemy = EnemyController.Spawn(EnemyKind.Template(), Transform.Position + new Vector3(0, UnitMovement.SkinWidth, 0), GetEnemyLevel(battle), IsElite);
        enemy.SkipEntrance();
        enemy.SetPatrolArea(Transform.Position.X - PatrolRange, Transform.Position.X + PatrolRange);
        enemy.SetFacingLeft(Transform.LocalScale.X < 0);
        BattleSignals.EnemySpawned.Post(enemy);
    }

    private int GetEnemyLevel(ManagerModeBase battle) =>
        GameManager.Instance.IsTestModeOn && GameManager.Instance.EnemyTestLevel is > 0 and var testLevel ? testLevel : EnemyLevel > 0 ? EnemyLevel
            : battle.EnemyLevel;
}
