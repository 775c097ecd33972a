namespace Eightfold;

/// <summary>Star quests of a stage and their progress in the current battle.</summary>
/// <param name="isBoxFound">Whether the player has found the stage's hidden item in an earlier battle.</param>
public sealed class StageQuests(ManagerModeBase battle, IReadOnlyList<StageQuestData> quests, bool isBoxFound)
{
    /// <summary>Current value for each quest type with a numeric target.</summary>
    private static readonly Dictionary<StageQuestType, Func<ManagerModeBase, BattleStatistics, float>> Counts = new()
    {
        [StageQuestType.WinLimitedTime] = (battle, _) => battle.TotalTimePlay,
        [StageQuestType.KillEnemyBySkill] = (_, done) => done.KillsBy(DamageSource.Skill),
        [StageQuestType.KillEnemyByDashAttack] = (_, done) => done.KillsBy(DamageSource.DashAttack),
        [StageQuestType.UseDoubleJump] = (_, done) => done.DoubleJumps,
        [StageQuestType.CompleteGreaterHealth] = (_, done) => done.Health,
        [StageQuestType.HealthNeverBelow] = (_, done) => done.LeastHealth,
        [StageQuestType.KillEnemyConsecutive] = (_, done) => done.LongestStreak,
        [StageQuestType.GainComboHit] = (_, done) => done.MaxCombo,
        [StageQuestType.TakeHitNotExceed] = (_, done) => done.HitsTaken,
        [StageQuestType.UseSkill] = (_, done) => done.Skills,
    };

    /// <summary>Quests that are completed only if the battle is won.</summary>
    private static readonly StageQuestType[] WithVictory = [StageQuestType.WinLimitedTime, StageQuestType.CompleteGreaterHealth];

    /// <summary>Quests that can't be completed any more once their limit is exceeded.</summary>
    private static readonly StageQuestType[] Limits =
        [StageQuestType.WinLimitedTime, StageQuestType.TakeHitNotExceed, StageQuestType.HealthNeverBelow, StageQuestType.UseHero];

    public IReadOnlyList<StageQuestData> Quests => quests;

    /// <summary>Has a bit for each completed quest.</summary>
    public int StarBitMask => quests.Select((_, index) => IsComplete(index) ? 1 << index : 0).Sum();

    public bool IsComplete(int index) => IsMet(index) && (battle.IsWinGame || !WithVictory.Contains(quests[index].StageQuestType));

    /// <summary>Whether the quest would be completed if the battle were won now.</summary>
    public bool IsMet(int index)
    {
        var (type, value) = quests[index];
        return type switch
        {
            StageQuestType.WinStage => battle.IsWinGame,
            StageQuestType.UseHero => battle.UserInGame.DataPlay.ListPlayerHero.Exists(own => own.HeroId == value),
            StageQuestType.DestroyHiddenBox => isBoxFound || battle.Statistics.IsBoxDestroyed,
            StageQuestType.WinLimitedTime => Count(type) <= value,
            StageQuestType.TakeHitNotExceed => Count(type) < value,
            _ => Count(type) >= value,
        };
    }

    /// <summary>Whether the quest can't be completed in this battle any more.</summary>
    public bool IsLost(int index) => !IsMet(index) && Limits.Contains(quests[index].StageQuestType);

    /// <summary>Current and required value; empty for quests without a number.</summary>
    public string Progress(int index)
    {
        var (type, value) = quests[index];
        if (!Counts.ContainsKey(type)) return "";
        var count = (int)Count(type);
        return type switch
        {
            StageQuestType.WinLimitedTime => $"{count / 60}:{count % 60:00} / {value / 60}:{value % 60:00}",
            StageQuestType.CompleteGreaterHealth or StageQuestType.HealthNeverBelow => $"{count}% / {value}%",
            _ => $"{count} / {value}",
        };
    }

    /// <summary>Current and required value of a failed quest; empty for a completed one.</summary>
    public string Shortfall(int index) => IsComplete(index) ? "" : Progress(index);

    private float Count(StageQuestType type) => Counts[type](battle, battle.Statistics);
}
