namespace Eightfold;

/// <summary>Analytics record of one hero's battle, used to balance the game.</summary>
public sealed class BattleEndTracking(long battleId, int stage, PlayerController hero)
{
    private readonly int _heroLevel = hero.PlayerHero.Level;
    private readonly int _hpStart = (int)hero.Stat.Health.Value;
    private readonly long _combatPower = (long)UnitStatsDisplay.GetCombatPower(hero.PlayerHero);
    private readonly int[] _values = new int[Enum.GetValues<BattleEndTrackingParam>().Length];
    private readonly int[] _skills = new int[4];

    /// <param name="value">
    /// For <see cref="BattleEndTrackingParam.SkillCount"/>, the skill's button, 1 to 4. Ignored for the other counts,
    /// which grow by one. For all other parameters, the value to record.
    /// </param>
    public void ParamUpdate(BattleEndTrackingParam param, int value = 0)
    {
        switch (param)
        {
            case BattleEndTrackingParam.AttackCount or BattleEndTrackingParam.JumpCount or BattleEndTrackingParam.DashCount:
                _values[(int)param]++;
                break;
            case BattleEndTrackingParam.SkillCount:
                if (value >= 1 && value <= _skills.Length) _skills[value - 1]++;
                break;
            default:
                _values[(int)param] = value;
                break;
        }
    }

    /// <summary>Logs the analytics event of a finished battle.</summary>
    public void Send(string battleType, bool isWin, int revives)
    {
        ParamUpdate(BattleEndTrackingParam.HpEnd, (int)hero.Stat.Health.Value);
        ParamUpdate(BattleEndTrackingParam.ReviveTime, revives);
        ParamUpdate(BattleEndTrackingParam.Win, isWin ? 1 : 0);
        AnalyticsEvents.BattleEnd.LogEvent([battleType, .. EventValues]);
    }

    private object[] EventValues =>
    [
        battleId, stage, Get(BattleEndTrackingParam.Win), hero.Id, _heroLevel,
        Get(BattleEndTrackingParam.AttackCount), Get(BattleEndTrackingParam.JumpCount), Get(BattleEndTrackingParam.DashCount),
        .. _skills, _hpStart, Get(BattleEndTrackingParam.HpEnd), Get(BattleEndTrackingParam.ReviveTime), _combatPower,
    ];

    public int Get(BattleEndTrackingParam param) => _values[(int)param];
}

public enum BattleEndTrackingParam { Win, AttackCount, JumpCount, DashCount, SkillCount, HpEnd, ReviveTime }
