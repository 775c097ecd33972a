namespace Eightfold;

/// <summary>Upper limits of a hero's stats in battle, including all bonuses.</summary>
public sealed class HeroStatLimits : SheetAsset<HeroStatLimits>
{
    public float AttackSpeedLimit { get; private set; }

    public float CritChanceLimit { get; private set; }

    public float CritDamageLimit { get; private set; }

    public float LifeStealLimit { get; private set; }

    public float MoveSpeedLimit { get; private set; }

    public float CooldownReductionLimit { get; private set; }

    public static HeroStatLimits Of(int heroId) => GameAssetPaths.HeroStatLimits.Get(heroId)!;

    /// <summary>Returns the upper limit of a stat; infinity if it has none.</summary>
    public float GetLimit(StatType stat) => stat switch
    {
        StatType.AttackSpeed => AttackSpeedLimit,
        StatType.CriticalRate => CritChanceLimit,
        StatType.CriticalDamage => CritDamageLimit,
        StatType.LifeSteal => LifeStealLimit,
        StatType.MoveSpeed => MoveSpeedLimit,
        StatType.CoolDown => CooldownReductionLimit,
        // Penetration is a fraction of the armour.
        StatType.ArmorPenetration or StatType.MagicalPenetration => 1,
        _ => float.PositiveInfinity,
    };

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        AttackSpeedLimit = row.Float("attack_speed");
        CritChanceLimit = row.Float("crit_chance");
        CritDamageLimit = row.Float("crit_damage");
        LifeStealLimit = row.Float("life_steal");
        MoveSpeedLimit = row.Float("move_speed");
        CooldownReductionLimit = row.Float("cd_reduction");
    }
}
