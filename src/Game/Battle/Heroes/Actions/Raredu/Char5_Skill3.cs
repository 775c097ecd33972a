namespace Eightfold;

/// <summary>Raredu's dance of lance thrusts. A learned passive lengthens its first status effect.</summary>
public sealed class Char5_Skill3 : SkillStrikes
{
    private const int PassiveLonger = 8;

    private EffectData? _longer;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Learned(PassiveLonger) is not { } passive || DataLevel.Effects is not [var first, ..]) return;
        _longer = new EffectData(first);
        _longer.ReplaceValue(OptParamType.Duration, first.Duration + passive.GetStatValue(SkillStatType.Duration));
    }

    public override DamageAttacker GetDamage(int index)
    {
        var damage = base.GetDamage(index);
        if (_longer is not null && damage.ListEffect.IndexOf(DataLevel.Effects[0]) is var place and >= 0) damage.ListEffect[place] = _longer;
        return damage;
    }
}
