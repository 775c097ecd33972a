namespace Eightfold;

/// <summary>Analytics record of one hero's battle, used to balance the game.</summary>
public sealed class BattleAnalytics(long battleId, int stageId, PlayerController hero)
{
    private readonly int _heroLevel = hero.PlayerHero.Level;
    private readonly int _initialHealth = (int)hero.Stats.Health.Value;
    private readonly long _combatPower = (long)HeroStatCalculator.GetCombatPower(hero.PlayerHero);
    private readonly int[] _values = new int[Enum.GetValues<BattleMetric>().Length];
    private readonly int[] _skillUseCounts = new int[4];

    /// <param name="value">
    /// For <see cref="BattleMetric.SkillCount"/>, the number of the skill's button, from 1 to 4. Ignored for the other
    /// actions, whose count grows by one. For all other metrics, the value to record.
    /// </param>
    public void Record(BattleMetric metric, int value = 0)
    {
        switch (metric)
        {
            case BattleMetric.AttackCount or BattleMetric.JumpCount or BattleMetric.DashCount:
                _values[(int)metric]++;
                break;
            case BattleMetric.SkillCount:
                if (value >= 1 && value <= _skillUseCounts.Length) _skillUseCounts[value - 1]++;
                break;
            default:
                _values[(int)metric] = value;
                break;
        }
    }

    /// <summary>Logs the analytics event of a finished battle.</summary>
    public void Send(string battleType, bool isWin, int reviveCount)
    {
        Record(BattleMetric.FinalHealth, (int)hero.Stats.Health.Value);
        Record(BattleMetric.ReviveCount, reviveCount);
        Record(BattleMetric.Win, isWin ? 1 : 0);
        AnalyticsEvents.BattleEnd.LogEvent([battleType, .. EventValues]);
    }

    private object[] EventValues =>
    [
        battleId, stageId, GetValue(BattleMetric.Win), hero.Id, _heroLevel,
        GetValue(BattleMetric.AttackCount), GetValue(BattleMetric.JumpCount), GetValue(BattleMetric.DashCount),
        .. _skillUseCounts, _initialHealth, GetValue(BattleMetric.FinalHealth), GetValue(BattleMetric.ReviveCount), _combatPower,
    ];

    public int GetValue(BattleMetric metric) => _values[(int)metric];
}

public enum BattleMetric { Win, AttackCount, JumpCount, DashCount, SkillCount, FinalHealth, ReviveCount }
