namespace Eightfold;

/// <summary>Star quests of a stage and their progress in the current battle.</summary>
/// <param name="isHiddenRewardFound">Whether the player has found the stage's hidden item in an earlier battle.</param>
public sealed class StageQuests(ManagerModeBase battle, IReadOnlyList<StageQuestData> quests, bool isHiddenRewardFound)
{
    /// <summary>Current value for each quest type with a numeric target.</summary>
    private static readonly Dictionary<StageQuestType, Func<ManagerModeBase, BattleStatistics, float>> CurrentValues = new()
    {
        [StageQuestType.WinLimitedTime] = (battle, _) => battle.FightSeconds,
        [StageQuestType.KillEnemyBySkill] = (_, statistics) => statistics.KillsBy(DamageSource.Skill),
        [StageQuestType.KillEnemyByDashAttack] = (_, statistics) => statistics.KillsBy(DamageSource.DashAttack),
        [StageQuestType.UseDoubleJump] = (_, statistics) => statistics.DoubleJumps,
        [StageQuestType.CompleteGreaterHealth] = (_, statistics) => statistics.WeakestHeroHealthPercent,
        [StageQuestType.HealthNeverBelow] = (_, statistics) => statistics.MinHealthPercent,
        [StageQuestType.KillEnemyConsecutive] = (_, statistics) => statistics.LongestStreak,
        [StageQuestType.GainComboHit] = (_, statistics) => statistics.MaxCombo,
        [StageQuestType.TakeHitNotExceed] = (_, statistics) => statistics.HitsTaken,
        [StageQuestType.UseSkill] = (_, statistics) => statistics.SkillUses,
    };

    /// <summary>Quests that count only if the battle is won, even if their target is reached earlier.</summary>
    private static readonly StageQuestType[] VictoryQuests = [StageQuestType.WinLimitedTime, StageQuestType.CompleteGreaterHealth];

    /// <summary>Quests that can't be completed any more once their limit is exceeded.</summary>
    private static readonly StageQuestType[] LimitQuests =
        [StageQuestType.WinLimitedTime, StageQuestType.TakeHitNotExceed, StageQuestType.HealthNeverBelow, StageQuestType.UseHero];

    public IReadOnlyList<StageQuestData> Quests => quests;

    /// <summary>Bit mask of the completed quests, with the first quest in the lowest bit.</summary>
    public int StarBitMask => quests.Select((_, index) => IsComplete(index) ? 1 << index : 0).Sum();

    /// <summary>Whether the quest earns its star: the target is reached, and the battle is won if the quest requires it.</summary>
    public bool IsComplete(int index) => IsMet(index) && (battle.HasWon || !VictoryQuests.Contains(quests[index].StageQuestType));

    /// <summary>Whether the quest's target is currently reached.</summary>
    public bool IsMet(int index)
    {
        var (type, value) = quests[index];
        return type switch
        {
            StageQuestType.WinStage => battle.HasWon,
            StageQuestType.UseHero => battle.PlayerTeam.Data.Heroes.Exists(own => own.HeroId == value),
            StageQuestType.DestroyHiddenBox => isHiddenRewardFound || battle.Statistics.IsHiddenBoxDestroyed,
            StageQuestType.WinLimitedTime => ValueOf(type) <= value,
            StageQuestType.TakeHitNotExceed => ValueOf(type) < value,
            _ => ValueOf(type) >= value,
        };
    }

    /// <summary>Whether the quest can't be completed in this battle any more.</summary>
    public bool IsFailed(int index) => !IsMet(index) && LimitQuests.Contains(quests[index].StageQuestType);

    /// <summary>Current and required value; empty for quests without a number.</summary>
    public string DescribeProgress(int index)
    {
        var (type, value) = quests[index];
        if (!CurrentValues.ContainsKey(type)) return "";
        var current = (int)ValueOf(type);
        return type switch
        {
            StageQuestType.WinLimitedTime => $"{current / 60}:{current % 60:00} / {value / 60}:{value % 60:00}",
            StageQuestType.CompleteGreaterHealth or StageQuestType.HealthNeverBelow => $"{current}% / {value}%",
            _ => $"{current} / {value}",
        };
    }

    /// <summary>Current and required value of a quest whose target wasn't reached; empty for others, even if the battle is lost.</summary>
    public string DescribeShortfall(int index) => IsMet(index) ? "" : DescribeProgress(index);

    private float ValueOf(StageQuestType type) => CurrentValues[type](battle, battle.Statistics);
}
