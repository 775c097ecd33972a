namespace Eightfold;

/// <summary>Rules for learning talents of survival. Each survival level grants a talent point.</summary>
public static class SurvivalTalents
{
    /// <summary>Returns all talent points earned so far, spent or not.</summary>
    public static int TotalPointsOf(PlayerContext player) =>
        player.Rules.Get(AssetPaths.SurvivalLevel).GetLevel(player.Info.GetMoney(MoneyType.SurvivalExp));

    public static int RemainingPointsOf(PlayerContext player) => TotalPointsOf(player) - player.Account.Get<PlayerSurvival>().TalentLevels.Values.Sum();

    /// <summary>Whether one of the required talents is learned. The first talent has no requirement.</summary>
    public static bool IsOpen(PlayerSurvival record, SurvivalTalent talent) =>
        talent is { RequiredTalentId: 0, AlternativeRequiredTalentId: 0 } || record.GetTalentLevel(talent.RequiredTalentId) > 0
            || record.GetTalentLevel(talent.AlternativeRequiredTalentId) > 0;

    /// <summary>Whether a learned talent excludes this one.</summary>
    public static bool IsExcluded(PlayerSurvival record, SurvivalTalent talent) => record.GetTalentLevel(talent.ExcludingTalentId) > 0;

    /// <param name="levels">Number of levels to learn at once.</param>
    public static AccountChange Learn(PlayerContext player, int talentId, int levels = 1)
    {
        var (record, tree) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(AssetPaths.SurvivalTalentTree).Talents);
        if (tree.ElementAtOrDefault(talentId - 1) is not { } talent || levels < 1) return LogicCode.INVALID_INPUT_DATA;
        if (!IsOpen(record, talent) || IsExcluded(record, talent)) return LogicCode.HERO_SKILL_UNLOCK_REQUIRED;
        if (record.GetTalentLevel(talentId) + levels > talent.MaxLevel) return LogicCode.HERO_SKILL_LEVEL_MAX_REACH;
        if (RemainingPointsOf(player) < levels) return LogicCode.NOT_ENOUGH_RESOURCES;
        return new AccountChange([], () =>
        {
            for (var i = 0; i < levels; i++) record.UpgradeTalent(talentId, talent.MaxLevel);
        });
    }

    /// <summary>Whether the player can learn any talent now.</summary>
    public static bool CanLearn(PlayerContext player) =>
        player.Rules.Get(AssetPaths.SurvivalTalentTree).Talents.Index().Any(talent => Learn(player, talent.Index + 1).IsPossible);

    /// <summary>Resets all talents and returns their points.</summary>
    public static AccountChange Reset(PlayerContext player) => new([], player.Account.Get<PlayerSurvival>().TalentLevels.Clear);
}
