namespace Eightfold;

/// <summary>Ruziro's vow. With a learned passive, each use raises a stat for a while, in proportion to his physical damage.</summary>
public sealed class Char3_Skill1 : SkillStrikes
{
    private const int PassiveStrength = 2;

    private EffectData? _strength;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Learned(PassiveStrength) is { } passive) _strength = Brought(passive);
    }

    public override bool Execute()
    {
        base.Execute();
        if (_strength is not { } strength) return true;
        strength.ReplaceValue(OptParamType.Value, strength.OtherValue * Player.Stat.PhysicalDamage.Value);
        Player.EffectManager.GetOrCreateEffect(EffectId.StatChanger, Player.UnitGuid)!.ApplyEffect(Player, strength);
        return true;
    }
}
