namespace Eightfold;

/// <summary>
/// What a hero's stats come to outside of battle, and how strong that makes him. He enters a battle with these, and
/// there shares count before what is added; here they count after.
/// </summary>
public static class UnitStatsDisplay
{
    /// <summary>Every stat, also those he has nothing of.</summary>
    public static Dictionary<StatType, float> GetHeroStat(PlayerHero hero)
    {
        var stats = new Dictionary<StatType, float>();
        DefaultStat.Instance.AddDefaultIfNotExist(stats);
        foreach (var stat in Enum.GetValues<StatType>()) stats.TryAdd(stat, 0);
        return AddBonuses(stats, hero, GetListBonusStatFromAllSource(hero));
    }

    /// <summary>Nothing for a hero whom the player doesn't have.</summary>
    public static Dictionary<StatType, float> GetHeroStat(int heroId) =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) is { } hero ? GetHeroStat(hero) : [];

    /// <summary>The same with one more bonus, to show what it would bring.</summary>
    public static Dictionary<StatType, float> GetStatAfterAdd(PlayerHero hero, ModifierStat bonus)
    {
        var stats = new Dictionary<StatType, float>();
        DefaultStat.Instance.AddDefaultIfNotExist(stats);
        return AddBonuses(stats, hero, [.. GetListBonusStatFromAllSource(hero), bonus]);
    }

    /// <summary>A number of a skill as this hero has it.</summary>
    public static float GetValueStatSkill(PlayerHero hero, SkillStatType stat, float baseStat, int skillId)
    {
        var bonuses = GetListBonusStatFromAllSource(hero);
        var (raw, percent) = GetChangeStat((int)stat, AffectType.Skill, skillId, bonuses);
        if (stat == SkillStatType.Cooldown) percent -= AddBonuses(0, StatType.CoolDown, hero, bonuses);
        return (raw + baseStat) * percent;
    }

    /// <summary>The same for a hero whom the player has.</summary>
    public static float GetValueStatSkill(int heroId, SkillStatType stat, float baseStat, int skillId) =>
        GetValueStatSkill(DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, stat, baseStat, skillId);

    /// <summary>All that changes his stats.</summary>
    public static List<ModifierStat> GetListBonusStatFromAllSource(PlayerHero hero) =>
        [.. HeroBonuses.Of(hero).SelectMany(bonus => bonus.Modifier.ListStat)];

    /// <summary>What bonuses come to for one stat: what is added, then what it is multiplied by.</summary>
    public static (float Raw, float Percent) GetChangeStat(int statId, AffectType affectType, int affectId, List<ModifierStat> bonuses)
    {
        var (raw, product, share) = (0f, 1f, 1f);
        foreach (var bonus in bonuses)
        {
            if (bonus.StatId != statId || bonus.AffectType != affectType) continue;
            if (bonus.AffectId != ModifierStat.AllReceivers && bonus.AffectId != affectId) continue;
            switch (bonus.CalculationType)
            {
                case CalculationType.Raw: raw += bonus.Value; break;
                case CalculationType.PercentAdd: share += bonus.Value; break;
                case CalculationType.PercentMultiplier: product *= 1 + bonus.Value; break;
            }
        }
        return (raw, product * share);
    }

    public static double GetCombatPower(PlayerHero hero) => ComputeCombatPower(GetHeroStat(hero));

    public static double GetCombatPower(int heroId) => ComputeCombatPower(GetHeroStat(heroId));

    public static double ComputeCombatPower(IReadOnlyDictionary<StatType, float> stats)
    {
        // What critical hits make of the average one.
        var critical = Of(StatType.CriticalRate) * (Of(StatType.CriticalDamage) - 1) + 1;
        var physical = 8 * Of(StatType.PhysicalDefense) + Of(StatType.AttackSpeed) * (3 * Of(StatType.PhysicalDamage) * critical);
        var magical = critical * (3 * Of(StatType.MagicalDamage)) * (Of(StatType.CoolDown) + 1);
        return 0.5 * Of(StatType.Health) + physical + magical + 8 * Of(StatType.MagicResistance) + 30 * Of(StatType.MoveSpeed);

        float Of(StatType stat) => stats.GetValueOrDefault(stat);
    }

    extension(CompactPlayerInfo player)
    {
        /// <summary>Of all heroes together; -1 when they didn't come with it.</summary>
        public double GetCombatPower() => player.Heroes?.Sum(GetCombatPower) ?? -1;
    }

    extension(HeroRankingRow row)
    {
        /// <summary>Of all heroes together; -1 without them.</summary>
        public double GetCombatPower() => row.HeroList?.Sum(GetCombatPower) ?? -1;
    }

    extension(GuildMember member)
    {
        /// <summary>Of all his heroes together.</summary>
        public double GetCombatPower() => member.CombatPower > 0 ? member.CombatPower : member.Heroes.Sum(GetCombatPower);
    }

    private static Dictionary<StatType, float> AddBonuses(Dictionary<StatType, float> stats, PlayerHero hero, List<ModifierStat> bonuses)
    {
        foreach (var (stat, value) in DataLevelConfig.Of(hero.HeroId).GetDataLevel(hero.Level).ListStat) stats[stat] = value;
        foreach (var (stat, own) in stats) stats[stat] = AddBonuses(own, stat, hero, bonuses);
        return stats;
    }

    private static float AddBonuses(float own, StatType stat, PlayerHero hero, List<ModifierStat> bonuses)
    {
        var (raw, percent) = GetChangeStat((int)stat, AffectType.Player, hero.HeroId, bonuses);
        return Math.Min(HeroConfig.Of(hero.HeroId).LimitOf(stat), (own + raw) * percent);
    }
}
