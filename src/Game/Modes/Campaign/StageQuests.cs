namespace Eightfold;

/// <summary>What a stage gives its stars for, and how far the battle has come with each.</summary>
public sealed class StageQuests
{
    /// <summary>Seconds of game time in which the next enemy has to fall.</summary>
    private const float StreakSeconds = 1;

    private static readonly Dictionary<StageQuestType, Func<StageQuests, int, bool>> Conditions = new()
    {
        [StageQuestType.WinStage] = (quests, _) => quests._battle.IsWinGame,
        [StageQuestType.WinLimitedTime] = (quests, seconds) => quests._battle.IsWinGame && quests._battle.TotalTimePlay <= seconds,
        [StageQuestType.DestroyHiddenBox] = (quests, _) => quests._isBoxDestroyed,
        [StageQuestType.KillEnemyBySkill] = (quests, kills) => quests.KillsBy(DamageSource.Skill) >= kills,
        [StageQuestType.KillEnemyByDashAttack] = (quests, kills) => quests.KillsBy(DamageSource.DashAttack) >= kills,
        [StageQuestType.UseDoubleJump] = (quests, jumps) => quests._doubleJumps >= jumps,
        [StageQuestType.CompleteGreaterHealth] = (quests, percent) => quests._battle.IsWinGame && quests.Health >= percent,
        [StageQuestType.HealthNeverBelow] = (quests, percent) => quests._leastHealth >= percent,
        [StageQuestType.KillEnemyConsecutive] = (quests, kills) => quests._longestStreak >= kills,
        [StageQuestType.GainComboHit] = (quests, hits) => quests._battle.MaxCombo >= hits,
        [StageQuestType.TakeHitNotExceed] = (quests, hits) => quests._hitsTaken < hits,
        [StageQuestType.UseSkill] = (quests, skills) => quests._skills >= skills,
        [StageQuestType.UseHero] = (quests, hero) => quests._battle.UserInGame.DataPlay.ListPlayerHero.Exists(own => own.HeroId == hero),
    };

    private readonly ManagerModeBase _battle;
    private readonly Dictionary<DamageSource, int> _kills = [];
    private double _lastKill = double.MinValue;
    private float _leastHealth = 100;
    private int _streak;
    private int _longestStreak;
    private int _doubleJumps;
    private int _skills;
    private int _hitsTaken;
    private bool _isBoxDestroyed;

    /// <param name="battle">It is watched as long as it lives.</param>
    /// <param name="quests">In the order of the stars.</param>
    /// <param name="isBoxFound">What the stage hides was found before.</param>
    public StageQuests(ManagerModeBase battle, IReadOnlyList<StageQuestData> quests, bool isBoxFound)
    {
        (_battle, Quests, _isBoxDestroyed) = (battle, quests, isBoxFound);
        BattleSignals.KillEnemyWithSource.Listen(battle, CountKill);
        BattleSignals.DoubleJump.Listen(battle, () => _doubleJumps++);
        BattleSignals.UseSkill.Listen(battle, () => _skills++);
        BattleSignals.PlayerTakeHit.Listen(battle, () => _hitsTaken++);
        BattleSignals.ChangeHP.Listen(battle, () => _leastHealth = Math.Min(_leastHealth, Health));
        BattleSignals.DestroyHiddenBox.Listen(battle, () => _isBoxDestroyed = true);
    }

    public IReadOnlyList<StageQuestData> Quests { get; }

    /// <summary>A bit for each quest that is met.</summary>
    public int StarBitMask => Quests.Select((_, index) => IsComplete(index) ? 1 << index : 0).Sum();

    /// <summary>In percent, of the hero who has the least.</summary>
    private float Health => _battle.UserInGame.Controllers.Min(hero => hero.Stat.Health.Percent) * 100;

    public bool IsComplete(int index) => Conditions[Quests[index].StageQuestType](this, Quests[index].QuestValue);

    public int KillsBy(DamageSource source) => _kills.GetValueOrDefault(source);

    private void CountKill(DamageSource source)
    {
        _kills[source] = KillsBy(source) + 1;
        _streak = World.Time.Now - _lastKill > StreakSeconds ? 1 : _streak + 1;
        _longestStreak = Math.Max(_longestStreak, _streak);
        _lastKill = World.Time.Now;
    }
}
