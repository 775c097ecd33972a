namespace Eightfold;

/// <summary>
/// Calculates a hero's stats outside of battle, and the combat power. The hero starts a battle with these stats.
/// Percentages also apply to raw bonuses here. For modifiers that are added during a battle, they only apply to the
/// base value.
/// </summary>
public static class HeroStatCalculator
{
    /// <summary>Returns all stats of a hero, including those that are 0.</summary>
    public static Dictionary<StatType, float> GetStats(PlayerHero hero)
    {
        var stats = new Dictionary<StatType, float>();
        DefaultStats.Instance.AddMissing(stats);
        foreach (var stat in Enum.GetValues<StatType>()) stats.TryAdd(stat, 0);
        return AddBonuses(stats, hero, GetStatBonuses(hero));
    }

    /// <summary>Returns an empty dictionary for a hero that the player doesn't own.</summary>
    public static Dictionary<StatType, float> GetStats(int heroId) =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) is { } hero ? GetStats(hero) : [];

    /// <summary>Returns the stats with an additional bonus, for previews.</summary>
    public static Dictionary<StatType, float> GetStatsWithBonus(PlayerHero hero, ModifierStat bonus)
    {
        var stats = new Dictionary<StatType, float>();
        DefaultStats.Instance.AddMissing(stats);
        return AddBonuses(stats, hero, [.. GetStatBonuses(hero), bonus]);
    }

    /// <summary>Returns a value of a skill, such as its cooldown, with the hero's bonuses.</summary>
    public static float GetSkillValue(PlayerHero hero, SkillStatType stat, float baseValue, int skillId)
    {
        var bonuses = GetStatBonuses(hero);
        var (raw, factor) = CombineBonuses((int)stat, AffectType.Skill, skillId, bonuses);
        if (stat == SkillStatType.Cooldown) factor -= AddBonuses(0, StatType.CoolDown, hero, bonuses);
        return (raw + baseValue) * factor;
    }

    /// <summary>Returns a value of a skill for one of the player's heroes.</summary>
    public static float GetSkillValue(int heroId, SkillStatType stat, float baseValue, int skillId) =>
        GetSkillValue(DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, stat, baseValue, skillId);

    /// <summary>Returns the stat bonuses of a hero from all sources.</summary>
    public static List<ModifierStat> GetStatBonuses(PlayerHero hero) =>
        [.. HeroBonuses.Of(hero).SelectMany(bonus => bonus.Modifier.Stats)];

    /// <summary>Combines the bonuses for a stat into the amount to add first and the factor to apply then.</summary>
    public static (float Raw, float Factor) CombineBonuses(int statId, AffectType affectType, int affectId, List<ModifierStat> bonuses)
    {
        var (raw, product, additive) = (0f, 1f, 1f);
        foreach (var bonus in bonuses)
        {
            if (bonus.StatId != statId || bonus.AffectType != affectType) continue;
            if (bonus.AffectedSkillId != ModifierStat.AllSkills && bonus.AffectedSkillId != affectId) continue;
            switch (bonus.CalculationType)
            {
                case CalculationType.Raw: raw += bonus.Value; break;
                case CalculationType.PercentAdd: additive += bonus.Value; break;
                case CalculationType.PercentMultiplier: product *= 1 + bonus.Value; break;
            }
        }
        return (raw, product * additive);
    }

    public static double GetCombatPower(PlayerHero hero) => ComputeCombatPower(GetStats(hero));

    public static double GetCombatPower(int heroId) => ComputeCombatPower(GetStats(heroId));

    public static double ComputeCombatPower(IReadOnlyDictionary<StatType, float> stats)
    {
        // Average damage factor of critical hits.
        var critical = Of(StatType.CriticalRate) * (Of(StatType.CriticalDamage) - 1) + 1;
        var physical = 8 * Of(StatType.PhysicalDefense) + Of(StatType.AttackSpeed) * (3 * Of(StatType.PhysicalDamage) * critical);
        var magical = critical * (3 * Of(StatType.MagicalDamage)) * (Of(StatType.CoolDown) + 1);
        return 0.5 * Of(StatType.Health) + physical + magical + 8 * Of(StatType.MagicResistance) + 30 * Of(StatType.MoveSpeed);

        float Of(StatType stat) => stats.GetValueOrDefault(stat);
    }

    extension(CompactPlayerInfo player)
    {
        /// <summary>Total combat power of all heroes. −1 if the server didn't send them.</summary>
        public double GetCombatPower() => player.Heroes?.Sum(GetCombatPower) ?? -1;
    }

    extension(HeroRankingRow row)
    {
        /// <summary>Total combat power of all heroes. −1 if the server didn't send them.</summary>
        public double GetCombatPower() => row.HeroList?.Sum(GetCombatPower) ?? -1;
    }

    extension(GuildMember member)
    {
        /// <summary>Total combat power of the member's heroes.</summary>
        public double GetCombatPower() => member.CombatPower > 0 ? member.CombatPower : member.Heroes.Sum(GetCombatPower);
    }

    private static Dictionary<StatType, float> AddBonuses(Dictionary<StatType, float> stats, PlayerHero hero, List<ModifierStat> bonuses)
    {
        foreach (var (stat, value) in HeroLevelConfig.Of(hero.HeroId).GetLevelStats(hero.Level).Stats) stats[stat] = value;
        foreach (var (stat, baseValue) in stats) stats[stat] = AddBonuses(baseValue, stat, hero, bonuses);
        return stats;
    }

    private static float AddBonuses(float baseValue, StatType stat, PlayerHero hero, List<ModifierStat> bonuses)
    {
        var (raw, factor) = CombineBonuses((int)stat, AffectType.Player, hero.HeroId, bonuses);
        return Math.Min(HeroStatLimits.Of(hero.HeroId).GetLimit(stat), (baseValue + raw) * factor);
    }
}
