namespace Eightfold;

/// <summary>A hero as a table describes him, for battles in which nobody plays his own.</summary>
public sealed class SerializePlayerHero
{
    private readonly PlayerHero _hero;

    /// <param name="rows">The first says who he is; each may add a skill and an upgraded stat.</param>
    public SerializePlayerHero(List<SheetRow> rows)
    {
        _hero = new PlayerHero(rows[0].Int("id")) { Skin = rows[0].Int("skin"), Level = rows[0].Int("level"), Exp = rows[0].Long("exp") };
        foreach (var row in rows)
        {
            if (row.Int("skill_id", -1) is var skill and >= 0) _hero.Skills[skill] = row.Int("skill_level");
            if (row.Int("stat_id", -1) is var stat and >= 0) _hero.StatsUpgrade[(StatType)stat] = row.Int("stat_level");
        }
        BuffOpt = new StaticOpt(rows);
    }

    public int HeroId => _hero.HeroId;

    /// <summary>What he has beside his own.</summary>
    public StaticOpt BuffOpt { get; }

    /// <summary>His experience, on another hero or in another costume.</summary>
    public PlayerHero GetPlayerHero(int heroId, int skinId) => new(heroId)
    {
        Skin = skinId, Level = _hero.Level, Exp = _hero.Exp, Skills = new(_hero.Skills), StatsUpgrade = new(_hero.StatsUpgrade),
    };
}
