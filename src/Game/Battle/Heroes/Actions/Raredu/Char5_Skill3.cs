namespace Eightfold;

/// <summary>Raredu's third skill: a series of lance thrusts. A learned passive lengthens the first status effect that the thrusts cause.</summary>
public sealed class Char5_Skill3 : SequenceSkill
{
    private const int DurationPassiveId = 8;

    private EffectData? _extendedEffect;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (GetLearnedPassive(DurationPassiveId) is not { } passive || LevelData.Effects is not [var firstEffect, ..]) return;
        _extendedEffect = new EffectData(firstEffect);
        _extendedEffect.ReplaceValue(ModifierParam.Duration, firstEffect.Duration + passive.GetStatValue(SkillStatType.Duration));
    }

    public override AttackerDamage GetDamage(int partId)
    {
        var damage = base.GetDamage(partId);
        if (_extendedEffect is not null && damage.Effects.IndexOf(LevelData.Effects[0]) is var effectIndex and >= 0)
            damage.Effects[effectIndex] = _extendedEffect;
        return damage;
    }
}
