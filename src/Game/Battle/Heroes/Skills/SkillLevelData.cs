namespace Eightfold;

/// <summary>Stats, damage and effects of one skill level.</summary>
public sealed class SkillLevelData
{
    private static readonly (string Column, SkillStatType Stat)[] Columns =
    [
        ("cooldown", SkillStatType.Cooldown), ("duration", SkillStatType.Duration), ("count", SkillStatType.NumberAttack),
        ("chance", SkillStatType.Chance), ("final_value", SkillStatType.FinalValue),
    ];

    private readonly Dictionary<SkillStatType, float> _stats = [];

    /// <param name="rows">All rows of the skill.</param>
    public SkillLevelData(SheetRow levelRow, List<SheetRow> rows)
    {
        foreach (var (column, stat) in Columns)
            if (levelRow.String(column).Trim() != "")
                _stats[stat] = levelRow.Float(column);
        Modifiers = new ModifierDefinition(rows, levelRow.Int("level"));
        (Damages, Effects) = (Modifiers.GetModifierDamages(), Modifiers.GetModifierEffects());
    }

    public ModifierDefinition Modifiers { get; }

    /// <summary>Damage that each hit causes.</summary>
    public List<ModifierDamage> Damages { get; }

    /// <summary>Status effects that each hit applies.</summary>
    public List<EffectData> Effects { get; }

    /// <summary>Number of hits that share the damage; at least 1.</summary>
    public int HitCount => Math.Max(1, (int)GetStatValue(SkillStatType.NumberAttack));

    /// <summary>Returns the value of a stat, or 1 if the level doesn't define it.</summary>
    public float GetStatValue(SkillStatType stat) => _stats.GetValueOrDefault(stat, 1);
}
