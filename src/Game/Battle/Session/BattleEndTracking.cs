namespace Eightfold;

/// <summary>What one hero did in a battle, for those who balance the game.</summary>
public sealed class BattleEndTracking(long battleId, int stage, PlayerController hero)
{
    private readonly int _heroLevel = hero.PlayerHero.Level;
    private readonly int _hpStart = (int)hero.Stat.Health.Value;
    private readonly long _combatPower = (long)UnitStatsDisplay.GetCombatPower(hero.PlayerHero);
    private readonly int[] _values = new int[Enum.GetValues<BattleEndTrackingParam>().Length];
    private readonly int[] _skills = new int[4];

    /// <param name="value">For a skill the number of its button, 1 to 4; what is only counted needs none.</param>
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

    /// <summary>Tells it, with how the battle ended for him.</summary>
    public void Send(string battleType, bool isWin, int revives)
    {
        ParamUpdate(BattleEndTrackingParam.HpEnd, (int)hero.Stat.Health.Value);
        ParamUpdate(BattleEndTrackingParam.ReviveTime, revives);
        ParamUpdate(BattleEndTrackingParam.Win, isWin ? 1 : 0);
        World.Device.Services.Analytics.Note("battle_end", [("battle_type", battleType), .. GetTrackingParam()]);
    }

    public (string Name, object Value)[] GetTrackingParam() =>
    [
        ("battle_id", battleId), ("stage", stage), ("win", Get(BattleEndTrackingParam.Win)), ("hero_id", hero.Id), ("hero_level", _heroLevel),
        ("attack_count", Get(BattleEndTrackingParam.AttackCount)), ("jump_count", Get(BattleEndTrackingParam.JumpCount)),
        ("dash_count", Get(BattleEndTrackingParam.DashCount)),
        ("skill1_count", _skills[0]), ("skill2_count", _skills[1]), ("skill3_count", _skills[2]), ("skill4_count", _skills[3]),
        ("hp_start", _hpStart), ("hp_end", Get(BattleEndTrackingParam.HpEnd)), ("revive_time", Get(BattleEndTrackingParam.ReviveTime)), ("cp", _combatPower),
    ];

    private int Get(BattleEndTrackingParam param) => _values[(int)param];
}

public enum BattleEndTrackingParam { Win, AttackCount, JumpCount, DashCount, SkillCount, HpEnd, ReviveTime }
