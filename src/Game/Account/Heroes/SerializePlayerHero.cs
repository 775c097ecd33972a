namespace Eightfold;

/// <summary>A hero as a table describes him, for battles in which nobody plays his own.</summary>
public sealed class SerializePlayerHero : SheetAsset<SerializePlayerHero>
{
    private PlayerHero _hero = null!;

    /// <summary>Where he fights; 0 where the mode knows that.</summary>
    public int StageId { get; private set; }

    /// <summary>What he has beside his own.</summary>
    public StaticOpt BuffOpt { get; private set; } = null!;

    /// <summary>As he is described, as any hero and in any costume.</summary>
    public PlayerHero GetPlayerHero(int heroId, int skinId) => new(heroId)
    {
        Skin = skinId, Level = _hero.Level, Exp = _hero.Exp, Skills = new(_hero.Skills), StatsUpgrade = new(_hero.StatsUpgrade),
    };

    /// <summary>The first row says how far he is; each may add a skill and an upgraded stat.</summary>
    protected override void LoadData(List<SheetRow> rows)
    {
        StageId = rows[0].Int("stage_id");
        _hero = new PlayerHero { Level = rows[0].Int("level"), Exp = rows[0].Long("exp") };
        foreach (var row in rows)
        {
            if (row.Int("skill_id", -1) is var skill and >= 0) _hero.Skills[skill] = row.Int("skill_level");
            if (row.Enum("stat_id", (StatType)(-1)) is var stat and >= 0) _hero.StatsUpgrade[stat] = row.Int("stat_level");
        }
        BuffOpt = new StaticOpt(rows);
    }
}
