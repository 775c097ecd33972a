namespace Eightfold;

/// <summary>
/// Ruziro's first skill. With a learned passive, each use raises one of his stats for a while, in proportion to his
/// physical damage.
/// </summary>
public sealed class Char3_Skill1 : SequenceSkill
{
    private const int StrengthPassiveId = 2;

    private EffectData? _strengthEffect;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (GetLearnedPassive(StrengthPassiveId) is { } passive) _strengthEffect = new EffectData(passive.Effects[0]);
    }

    public override bool Execute()
    {
        base.Execute();
        if (_strengthEffect is not { } strengthEffect) return true;
        strengthEffect.ReplaceValue(ModifierParam.Value, strengthEffect.ScalingStatUnit * Hero.Stats.PhysicalDamage.Value);
        Hero.EffectManager.GetOrCreateEffect(EffectId.StatChanger, Hero.UnitGuid)!.ApplyEffect(Hero, strengthEffect);
        return true;
    }
}
