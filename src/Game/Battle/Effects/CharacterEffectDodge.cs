namespace Eightfold;

/// <summary>Some blows miss its bearer; skills find him.</summary>
public sealed class CharacterEffectDodge() : CharacterEffect(EffectId.Dodge)
{
    public override void ProcessDamageTake(FinalDamage damage)
    {
        if (damage.Attacker.DamageSourceType == DamageSource.Attack && RandNumber.Random01() < EffectData.ChanceActive) damage.Miss();
    }
}
