namespace Eightfold;

/// <summary>Makes another enemy emerge when its owner dies. The new enemy counts for victory in place of the dead one.</summary>
public sealed class SpawnOnDeath : SceneComponent
{
    /// <summary>Fraction of a boss's entrance animation after which the music of the enraged boss starts.</summary>
    private const float BossMusicStart = 0.7f;

    public EnemyIdEnum Successor { get; set; }

    /// <summary>Level of the new enemy; below 0 for the same level.</summary>
    public int Level { get; set; } = -1;

    /// <summary>Whether this only applies to elites.</summary>
    public bool IsEliteOnly { get; set; }

    /// <summary>
    /// Health fraction at which the owner dies early: one value, or one for each difficulty. If empty, its health has
    /// to drop to 0.
    /// </summary>
    public List<float> HealthThresholds { get; } = [];

    /// <summary>Seconds until the new enemy becomes visible.</summary>
    public float Delay { get; set; }

    /// <summary>Whether the dead enemy disappears when the new one becomes visible.</summary>
    public bool ReplacesDead { get; set; }

    /// <summary>Distance in front of the dead enemy at which the new one appears.</summary>
    public float SpawnDistance { get; set; }

    /// <summary>Skin of the dead enemy after the other one has emerged. Used for a mount without its rider, for example.</summary>
    public string DeadSkin { get; set; } = "";

    /// <summary>Skill slot of the dead enemy whose status effects strengthen the new one; 0 for none.</summary>
    public int BoostSkillSlot { get; set; }

    public bool AppliesTo(EnemyController enemy) => !IsEliteOnly || enemy.IsElite;

    public bool IsThresholdReached(EnemyController enemy) =>
        HealthThresholds.Count > 0 && enemy.Stats.Health.Fraction <= HealthThresholds.ForCurrentDifficulty();

    /// <summary>
    /// Spawns the new enemy immediately, so that the battle isn't won in between. It may become visible later. Listeners
    /// are notified by <see cref="BattleSignals.EnemySpawned"/>.
    /// </summary>
    public void Spawn(EnemyController dead)
    {
        if (DeadSkin != "") dead.SkeletonAnimation.ApplySkins(DeadSkin);
        var successor = dead.SpawnAlly(Successor, Level < 0 ? dead.Level : Level,
            SpawnDistance == 0 ? dead.Position2D : Terrain.PositionAhead(dead, SpawnDistance), countsForVictory: true);
        if (BoostSkillSlot > 0) successor.EffectManager.ApplyToAttacker(null, dead.GetSkillInfo(BoostSkillSlot)!.Effects, successor.UnitGuid);
        if (successor.IsBoss)
            successor.InvokeAfter(Delay + BossMusicStart * successor.Animator.GetAnimationDuration(successor.Animator.Names.AnimAppear),
                () => BattleSignals.BossEnraged.Post(successor));
        if (Delay <= 0) return;
        (successor.SkeletonAnimation.TimeScale, successor.SkeletonAnimation.Alpha) = (0, 0);
        var guid = dead.UnitGuid;
        successor.InvokeAfter(Delay, () =>
        {
            (successor.SkeletonAnimation.TimeScale, successor.SkeletonAnimation.Alpha) = (1, 1);
            if (ReplacesDead && dead.UnitGuid == guid && dead.Object.IsActive) dead.ReturnToPool();
        });
    }

    /// <summary>Preloads the new enemy, so that its appearance doesn't cause a stutter.</summary>
    protected override void OnCreated() => SmartPool.Instance.Preload(Successor.Template(), 1);
}
