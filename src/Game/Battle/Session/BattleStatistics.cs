namespace Eightfold;

/// <summary>Statistics of the running battle, for its stars, the server and the player's records.</summary>
public sealed class BattleStatistics
{
    /// <summary>Maximum seconds of game time between two kills of a streak.</summary>
    private const float MaxKillIntervalSeconds = 1;

    private readonly ManagerModeBase _battle;
    private readonly Dictionary<DamageSource, int> _killsBySource = [];
    private double _lastKillTime = double.MinValue;
    private int _currentStreak;

    /// <param name="battle">The battle to observe, until it is destroyed.</param>
    public BattleStatistics(ManagerModeBase battle)
    {
        _battle = battle;
        BattleSignals.EnemyKilled.Listen(battle, enemy =>
        {
            // Each boss counts once: clones don't count, and of a boss with several forms only the last one does.
            if (!enemy.IsClone && !(enemy.IsBoss && enemy.HasSuccessor)) KillsByEnemyId[enemy.Id] = KillsByEnemyId.GetValueOrDefault(enemy.Id) + 1;
        });
        BattleSignals.EnemyKilledBySource.Listen(battle, CountKill);
        BattleSignals.ComboChanged.Listen(battle, combo => MaxCombo = Math.Max(MaxCombo, combo.HitCount));
        BattleSignals.HeroDoubleJumped.Listen(battle, hero => DoubleJumps += CountIfPlayer(hero));
        BattleSignals.HeroUsedSkill.Listen(battle, hero => SkillUses += CountIfPlayer(hero));
        BattleSignals.HeroHit.Listen(battle, hero => HitsTaken += CountIfPlayer(hero));
        BattleSignals.HeroHealthChanged.Listen(battle, () => MinHealthPercent = Math.Min(MinHealthPercent, WeakestHeroHealthPercent));
        BattleSignals.HiddenBoxDestroyed.Listen(battle, () => IsHiddenBoxDestroyed = true);
    }

    /// <summary>Number of kills by enemy id.</summary>
    public Dictionary<int, int> KillsByEnemyId { get; } = [];

    public int MaxCombo { get; private set; }

    /// <summary>The player's best combo of all battles, including this one.</summary>
    public int AllTimeHighestCombo => Math.Max(MaxCombo, DataAccountPlayer.PlayerStatistics?.HighestCombo ?? 0);

    /// <summary>Maximum number of kills in a row with at most a second between two of them.</summary>
    public int LongestStreak { get; private set; }

    public int DoubleJumps { get; private set; }

    public int SkillUses { get; private set; }

    public int HitsTaken { get; private set; }

    public bool IsHiddenBoxDestroyed { get; private set; }

    /// <summary>Current health of the player's weakest hero, in percent.</summary>
    public float WeakestHeroHealthPercent => _battle.PlayerTeam.Heroes.Min(hero => hero.Stats.Health.Fraction) * 100;

    /// <summary>Lowest health that any of the player's heroes has had in this battle, in percent.</summary>
    public float MinHealthPercent { get; private set; } = 100;

    /// <summary>The boss in its current form. Null before a boss has spawned.</summary>
    [AliveOrNull]
    public EnemyController? Boss => _battle.Enemies.LastOrDefault(enemy => enemy.IsBoss && !enemy.IsClone).OrNull();

    public int KillsBy(DamageSource source) => _killsBySource.GetValueOrDefault(source);

    /// <summary>Creates the report for the server.</summary>
    public InGameStatisticsMessage CreateReport() => new()
    {
        HeroStatistics = _battle.PlayerTeam.Heroes.ConvertAll(hero => new InGameHeroStatistic
        {
            HeroId = hero.Id, HealthPercent = (int)(hero.Stats.Health.Fraction * 100),
            SkillCount = hero.PlayerActionController.SkillUseCount, DashAttackCount = hero.PlayerActionController.DashAttackUseCount,
        }),
        DashAttackKills = KillsBy(DamageSource.DashAttack),
        SkillKills = KillsBy(DamageSource.Skill),
        DurationSeconds = _battle.FightSeconds,
        HeroSwitchCount = _battle.HeroSwitch.SwitchCount,
        BossHealthPercent = Boss is { } boss ? (int)MathF.Ceiling(boss.Stats.Health.Fraction * 100) : 0,
    };

    /// <summary>Returns 0 for an opposing hero, whose actions don't affect the player's stars, and 1 for all others.</summary>
    private static int CountIfPlayer(BaseCharacterController hero) => hero.OrNull() is PlayerController { IsBot: true } ? 0 : 1;

    private void CountKill(DamageSource source)
    {
        _killsBySource[source] = KillsBy(source) + 1;
        _currentStreak = World.Time.Now - _lastKillTime > MaxKillIntervalSeconds ? 1 : _currentStreak + 1;
        LongestStreak = Math.Max(LongestStreak, _currentStreak);
        _lastKillTime = World.Time.Now;
    }
}
