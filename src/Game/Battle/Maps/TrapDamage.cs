namespace Eightfold;

/// <summary>
/// Says what the traps on its object and below it do: a row of <c>conf/campaign/common/traps</c>, by the strength that a
/// Walker of the stage would have.
/// </summary>
public sealed class TrapDamage : SceneComponent
{
    public string Row { get; set; } = "";

    /// <summary>What hurts by itself, as strong as the enemies around it.</summary>
    public static DamageAttacker Of(StaticOpt opt) =>
        new() { StatCollection = Strength(), ListModifierDamage = opt.GetModifierDamages(), ListEffect = opt.GetModifierEffects() };

    protected override void OnCreated()
    {
        var damage = Of(Loaders.Traps.Get()!.Of(Row));
        var traps = new List<DamageController>();
        Object.GetAllInChildren(traps, includeInactive: true);
        foreach (var trap in traps) trap.SetDamage(damage);
    }

    private static StatCollection Strength()
    {
        var (stats, walker) = (new StatCollection(), Loaders.StatEnemyConfig.Get((int)EnemyIdEnum.Walker)!.GetStatEnemyConfig(isSpecial: false));
        foreach (var (stat, value) in walker.GetListStat(ManagerModeBase.Instance.OrNull()?.EnemyLevel ?? 1, 0, 1)) stats.InitStat(stat, value);
        return stats;
    }
}

/// <summary>What each kind of trap does to a hero.</summary>
public sealed class TrapTable : SheetAsset<TrapTable>
{
    private readonly Dictionary<string, StaticOpt> _traps = [];

    public StaticOpt Of(string name) => _traps[name];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var trap in Sheet.Group(rows, "id")) _traps[trap[0].String("id")] = new StaticOpt(trap);
    }
}
