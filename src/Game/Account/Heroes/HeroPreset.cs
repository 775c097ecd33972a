namespace Eightfold;

/// <summary>Preset hero from a table, for modes that aren't played with the player's own heroes.</summary>
public sealed class HeroPreset : SheetAsset<HeroPreset>
{
    private PlayerHero _preset = null!;

    /// <summary>Stage of the battle; 0 if the mode selects it.</summary>
    public int StageId { get; private set; }

    /// <summary>Bonuses in addition to the normal stats of the hero.</summary>
    public ModifierDefinition Bonuses { get; private set; } = null!;

    /// <summary>Creates the preset as any hero, in any costume.</summary>
    public PlayerHero CreateHero(int heroId, int costumeId) => new(heroId)
    {
        CostumeId = costumeId, Level = _preset.Level, Exp = _preset.Exp, LevelsBySkill = new(_preset.LevelsBySkill),
        StatUpgradeLevels = new(_preset.StatUpgradeLevels),
    };

    /// <summary>The first row has the level and XP. Each row can add a skill and a stat upgrade.</summary>
    protected override void LoadData(List<SheetRow> rows)
    {
        StageId = rows[0].Int("stage_id");
        _preset = new PlayerHero { Level = rows[0].Int("level"), Exp = rows[0].Long("exp") };
        foreach (var row in rows)
        {
            if (row.Int("skill_id", -1) is var skillId and >= 0) _preset.LevelsBySkill[skillId] = row.Int("skill_level");
            if (row.Enum("stat_id", (StatType)(-1)) is var stat and >= 0) _preset.StatUpgradeLevels[stat] = row.Int("stat_level");
        }
        Bonuses = new ModifierDefinition(rows);
    }
}
