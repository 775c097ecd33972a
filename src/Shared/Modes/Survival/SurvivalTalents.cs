namespace Eightfold;

/// <summary>The talents of survival: what is learned, what can be learned next, and what it does. Each level of survival is a point for them.</summary>
public static class SurvivalTalents
{
    /// <summary>All that were ever earned.</summary>
    public static int PointsOf(Buyer player) =>
        player.Rules.Get(Loaders.SurvivalLevel).CalculateCurrentLevelSurvival(player.Info.GetMoney(MoneyType.SurvivalExp));

    public static int PointsLeftOf(Buyer player) => PointsOf(player) - player.Account.Get<PlayerSurvival>().Talent.Values.Sum();

    /// <summary>One of those that it grows out of is learned; the first needs none.</summary>
    public static bool IsOpen(PlayerSurvival own, TalentConfigData talent) =>
        talent is { SkillRequire1: 0, SkillRequire2: 0 } || own.GetTalentLevel(talent.SkillRequire1) > 0 || own.GetTalentLevel(talent.SkillRequire2) > 0;

    /// <summary>Another one that is learned rules it out.</summary>
    public static bool IsRuledOut(PlayerSurvival own, TalentConfigData talent) => own.GetTalentLevel(talent.SkillIgnore) > 0;

    /// <param name="levels">At once.</param>
    public static Deal Learn(Buyer player, int talentId, int levels = 1)
    {
        var (own, tree) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(Loaders.SurvivalTalentConfig).TalentConfig);
        if (tree.ElementAtOrDefault(talentId - 1) is not { } talent || levels < 1) return LogicCode.INVALID_INPUT_DATA;
        if (!IsOpen(own, talent) || IsRuledOut(own, talent)) return LogicCode.HERO_SKILL_UNLOCK_REQUIRED;
        if (own.GetTalentLevel(talentId) + levels > talent.LevelMax) return LogicCode.HERO_SKILL_LEVEL_MAX_REACH;
        if (PointsLeftOf(player) < levels) return LogicCode.NOT_ENOUGH_RESOURCES;
        return new Deal([], () =>
        {
            for (var i = 0; i < levels; i++) own.UpgradeTalentSkill(talentId, talent.LevelMax);
        });
    }

    /// <summary>There is a point to spend, and something to spend it on.</summary>
    public static bool CanLearn(Buyer player) =>
        player.Rules.Get(Loaders.SurvivalTalentConfig).TalentConfig.Index().Any(talent => Learn(player, talent.Index + 1).IsPossible);

    /// <summary>All points come back.</summary>
    public static Deal Reset(Buyer player) => new([], player.Account.Get<PlayerSurvival>().Talent.Clear);
}
