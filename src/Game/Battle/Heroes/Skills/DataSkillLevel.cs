namespace Eightfold;

/// <summary>What one level of a skill does.</summary>
public sealed class DataSkillLevel
{
    private static readonly (string Column, SkillStatType Stat)[] Columns =
    [
        ("cooldown", SkillStatType.Cooldown), ("duration", SkillStatType.Duration), ("count", SkillStatType.NumberAttack),
        ("chance", SkillStatType.Chance), ("final_value", SkillStatType.FinalValue),
    ];

    private readonly Dictionary<SkillStatType, float> _stats = [];

    /// <param name="rows">Of the whole skill.</param>
    public DataSkillLevel(SheetRow own, List<SheetRow> rows)
    {
        foreach (var (column, stat) in Columns)
            if (own.String(column).Trim() != "")
                _stats[stat] = own.Float(column);
        StaticOpt = new StaticOpt(rows, own.Int("level"));
        (Damages, Effects) = (StaticOpt.GetModifierDamages(), StaticOpt.GetModifierEffects());
    }

    public StaticOpt StaticOpt { get; }

    /// <summary>Ready for each hit.</summary>
    public List<ModifierDamage> Damages { get; }

    /// <inheritdoc cref="Damages"/>
    public List<EffectData> Effects { get; }

    /// <summary>Among how many hits the damage is shared out; at least one.</summary>
    public int CountAttack => Math.Max(1, (int)GetStatValue(SkillStatType.NumberAttack));

    /// <summary>1 for what the level doesn't say.</summary>
    public float GetStatValue(SkillStatType stat) => _stats.GetValueOrDefault(stat, 1);
}
