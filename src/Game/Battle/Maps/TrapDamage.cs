namespace Eightfold;

/// <summary>
/// Sets the damage of all traps on its object and its children, from a row of <c>conf/campaign/common/traps</c>. Traps
/// are as strong as an enemy of type Walker at the stage's level.
/// </summary>
public sealed class TrapDamage : SceneComponent
{
    public string TrapId { get; set; } = "";

    /// <summary>
    /// Returns the damage of a hazard that has no attacker. Its attack stats are those of an enemy of type Walker at
    /// the stage's level.
    /// </summary>
    public static AttackerDamage CreateDamage(ModifierDefinition modifiers) =>
        new() { StatCollection = StageStats(), DamageModifiers = modifiers.GetModifierDamages(), Effects = modifiers.GetModifierEffects() };

    protected override void OnCreated()
    {
        var damage = CreateDamage(GameAssetPaths.Traps.Get()!.Get(TrapId));
        var traps = new List<DamageController>();
        Object.GetAllInChildren(traps, includeInactive: true);
        foreach (var trap in traps) trap.SetDamage(damage);
    }

    private static StatCollection StageStats()
    {
        var (stats, walker) = (new StatCollection(), GameAssetPaths.EnemyStats.Get((int)EnemyIdEnum.Walker)!.GetConfig(isElite: false));
        foreach (var (stat, value) in walker.GetStats(ManagerModeBase.Instance.OrNull()?.EnemyLevel ?? 1, 0, 1)) stats.InitStat(stat, value);
        return stats;
    }
}
