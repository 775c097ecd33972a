namespace Eightfold;

/// <summary>Some blows miss its bearer; skills find him.</summary>
public sealed class CharacterEffectDodge() : CharacterEffect(EffectId.Dodge)
{
    public override void ProcessDamageTake(FinalDamage damage)
    {
        if (damage.Attacker.DamageSourceType == DamageSource.Attack && RandNumber.Random01() < EffectData.ChanceActive) damage.Miss();
    }

    protected override void Apply(bool isFirst) { }

    protected override void UnApplyEffect() { }
}
