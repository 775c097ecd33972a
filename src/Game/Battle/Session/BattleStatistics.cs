namespace Eightfold;

/// <summary>How a battle has gone so far, in numbers: its stars, the server and the player's records go by them.</summary>
public sealed class BattleStatistics
{
    /// <summary>Seconds of game time in which the next enemy has to fall, to count as one row.</summary>
    private const float StreakSeconds = 1;

    private readonly ManagerModeBase _battle;
    private readonly Dictionary<DamageSource, int> _kills = [];
    private double _lastKill = double.MinValue;
    private int _streak;

    /// <param name="battle">It is watched as long as it lives.</param>
    public BattleStatistics(ManagerModeBase battle)
    {
        _battle = battle;
        BattleSignals.KillEnemy.Listen(battle, enemy =>
        {
            // A boss is dead once: neither his likeness counts nor he who becomes another one.
            if (!enemy.IsDouble && !(enemy.IsBoss && enemy.HasMoreToCome)) EnemyKilled[enemy.Id] = EnemyKilled.GetValueOrDefault(enemy.Id) + 1;
        });
        BattleSignals.KillEnemyWithSource.Listen(battle, CountKill);
        BattleSignals.ComboHit.Listen(battle, combo => MaxCombo = Math.Max(MaxCombo, combo.Total));
        BattleSignals.DoubleJump.Listen(battle, hero => DoubleJumps += CountFor(hero));
        BattleSignals.UseSkill.Listen(battle, hero => Skills += CountFor(hero));
        BattleSignals.PlayerTakeHit.Listen(battle, hero => HitsTaken += CountFor(hero));
        BattleSignals.ChangeHP.Listen(battle, () => LeastHealth = Math.Min(LeastHealth, Health));
        BattleSignals.DestroyHiddenBox.Listen(battle, () => IsBoxDestroyed = true);
    }

    /// <summary>By kind.</summary>
    public Dictionary<int, int> EnemyKilled { get; } = [];

    public int MaxCombo { get; private set; }

    /// <summary>The player's best of all battles, this one included.</summary>
    public int HighestCombo => Math.Max(MaxCombo, DataAccountPlayer.PlayerStatistics?.HighestCombo ?? 0);

    /// <summary>Enemies that fell shortly one after the other.</summary>
    public int LongestStreak { get; private set; }

    public int DoubleJumps { get; private set; }

    public int Skills { get; private set; }

    public int HitsTaken { get; private set; }

    public bool IsBoxDestroyed { get; private set; }

    /// <summary>In percent, of the hero who has the least.</summary>
    public float Health => _battle.UserInGame.Controllers.Min(hero => hero.Stat.Health.Percent) * 100;

    /// <summary>The least that it has been.</summary>
    public float LeastHealth { get; private set; } = 100;

    /// <summary>As he is now: some become another one. Null as long as none has come.</summary>
    [AliveOrNull]
    public EnemyController? Boss => _battle.Enemies.LastOrDefault(enemy => enemy.IsBoss && !enemy.IsDouble).OrNull();

    public int KillsBy(DamageSource source) => _kills.GetValueOrDefault(source);

    /// <summary>As the server wants to know it.</summary>
    public InGameStatisticsMessage Report() => new()
    {
        HeroStatistics = _battle.UserInGame.Controllers.ConvertAll(hero => new InGameHeroStatistic
        {
            HeroID = hero.Id, HealthPercent = (int)(hero.Stat.Health.Percent * 100),
            SkillCount = hero.PlayerActionController.SkillCount, DashAttackCount = hero.PlayerActionController.DashAttackCount,
        }),
        EnemyKillByDashAttack = KillsBy(DamageSource.DashAttack),
        EnemyKillBySkill = KillsBy(DamageSource.Skill),
        MatchDuration = _battle.TotalTimePlay,
        NumberSwitchHero = _battle.SwitchPlayer.NumberSwitchHero,
        BossHealthPercent = Boss is { } boss ? (int)MathF.Ceiling(boss.Stat.Health.Percent * 100) : 0,
    };

    /// <summary>What the hero of the other side does and takes is nothing to the player's stars.</summary>
    private static int CountFor(BaseCharacterController hero) => hero.OrNull() is PlayerController { IsHeroAI: true } ? 0 : 1;

    private void CountKill(DamageSource source)
    {
        _kills[source] = KillsBy(source) + 1;
        _streak = World.Time.Now - _lastKill > StreakSeconds ? 1 : _streak + 1;
        LongestStreak = Math.Max(LongestStreak, _streak);
        _lastKill = World.Time.Now;
    }
}
