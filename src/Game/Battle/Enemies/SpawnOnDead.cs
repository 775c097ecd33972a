namespace Eightfold;

/// <summary>Another enemy comes out of the one that carries it when that dies. It counts in place of the dead.</summary>
public sealed class SpawnOnDead : SceneComponent
{
    /// <summary>Of the entrance of a boss: then he looks up, and his music begins.</summary>
    private const float RisesFor = 0.7f;

    public EnemyIdEnum TurnIntoId { get; set; }

    /// <summary>Below 0 it is that of the dead.</summary>
    public int Level { get; set; } = -1;

    /// <summary>Only elites have more in them.</summary>
    public bool IsElites { get; set; }

    /// <summary>So much health may be left when it is over already: a share for each difficulty. Without any it has to be killed.</summary>
    public List<float> At { get; } = [];

    /// <summary>Seconds until it comes.</summary>
    public float Delay { get; set; }

    /// <summary>The dead is gone in the moment in which it is seen.</summary>
    public bool TakesPlace { get; set; }

    /// <summary>So far ahead of the dead it comes to stand.</summary>
    public float Ahead { get; set; }

    /// <summary>What the dead looks like without who was on it.</summary>
    public string Skin { get; set; } = "";

    /// <summary>The row of the dead that makes the other one stronger; 0 for none.</summary>
    public int Boost { get; set; }

    public bool IsFor(EnemyController enemy) => !IsElites || enemy.IsSpecial;

    public bool IsDue(EnemyController enemy) =>
        At.Count > 0 && enemy.Stat.Health.Percent <= At.ForThisDifficulty();

    /// <summary>
    /// It is there at once, or the battle would be won in between, but may be seen later. Whoever drives the battle hears of
    /// it by <see cref="BattleSignals.SpawnEnemy"/>.
    /// </summary>
    public void Spawn(EnemyController dead)
    {
        if (Skin != "") dead.SkeletonAnimation.Wear(Skin);
        var next = dead.Bring(TurnIntoId, Level < 0 ? dead.Level : Level, Ahead == 0 ? dead.Position2D : Terrain.Ahead(dead, Ahead), counts: true);
        if (Boost > 0) next.EffectManager.TakeEffectBuff(null, dead.GetSkillInfo(Boost)!.Effects, next.UnitGuid);
        if (next.IsBoss)
            next.StartDelayMethod(Delay + RisesFor * next.SpineController.GetAnimationDuration(next.SpineController.View.AnimAppear),
                () => BattleSignals.BossRages.Post(next));
        if (Delay <= 0) return;
        (next.SkeletonAnimation.TimeScale, next.SkeletonAnimation.Alpha) = (0, 0);
        var life = dead.UnitGuid;
        next.StartDelayMethod(Delay, () =>
        {
            (next.SkeletonAnimation.TimeScale, next.SkeletonAnimation.Alpha) = (1, 1);
            if (TakesPlace && dead.UnitGuid == life && dead.Object.IsActive) dead.DeSpawnSceneObject();
        });
    }

    /// <summary>The fight doesn't stop while the next one is read and painted.</summary>
    protected override void OnCreated() => SmartPool.Instance.Preload(TurnIntoId.Template(), 1);
}
