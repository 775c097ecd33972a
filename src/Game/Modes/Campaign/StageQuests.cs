namespace Eightfold;

/// <summary>What a stage gives its stars for, and how far the battle has come with each.</summary>
/// <param name="quests">In the order of the stars.</param>
/// <param name="isBoxFound">What the stage hides was found before.</param>
public sealed class StageQuests(ManagerModeBase battle, IReadOnlyList<StageQuestData> quests, bool isBoxFound)
{
    private static readonly Dictionary<StageQuestType, Func<ManagerModeBase, BattleStatistics, int, bool>> Conditions = new()
    {
        [StageQuestType.WinStage] = (battle, _, _) => battle.IsWinGame,
        [StageQuestType.WinLimitedTime] = (battle, _, seconds) => battle.IsWinGame && battle.TotalTimePlay <= seconds,
        [StageQuestType.DestroyHiddenBox] = (_, done, _) => done.IsBoxDestroyed,
        [StageQuestType.KillEnemyBySkill] = (_, done, kills) => done.KillsBy(DamageSource.Skill) >= kills,
        [StageQuestType.KillEnemyByDashAttack] = (_, done, kills) => done.KillsBy(DamageSource.DashAttack) >= kills,
        [StageQuestType.UseDoubleJump] = (_, done, jumps) => done.DoubleJumps >= jumps,
        [StageQuestType.CompleteGreaterHealth] = (battle, done, percent) => battle.IsWinGame && done.Health >= percent,
        [StageQuestType.HealthNeverBelow] = (_, done, percent) => done.LeastHealth >= percent,
        [StageQuestType.KillEnemyConsecutive] = (_, done, kills) => done.LongestStreak >= kills,
        [StageQuestType.GainComboHit] = (_, done, hits) => done.MaxCombo >= hits,
        [StageQuestType.TakeHitNotExceed] = (_, done, hits) => done.HitsTaken < hits,
        [StageQuestType.UseSkill] = (_, done, skills) => done.Skills >= skills,
        [StageQuestType.UseHero] = (battle, _, hero) => battle.UserInGame.DataPlay.ListPlayerHero.Exists(own => own.HeroId == hero),
    };

    public IReadOnlyList<StageQuestData> Quests => quests;

    /// <summary>A bit for each quest that is met.</summary>
    public int StarBitMask => quests.Select((_, index) => IsComplete(index) ? 1 << index : 0).Sum();

    public bool IsComplete(int index) => quests[index] is var (type, value)
        && (Conditions[type](battle, battle.Statistics, value) || isBoxFound && type == StageQuestType.DestroyHiddenBox);
}
