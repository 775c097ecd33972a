namespace Eightfold;

/// <summary>Gives a unit a chance to dodge attacks. Skills and dash attacks can't be dodged.</summary>
public sealed class CharacterEffectDodge() : CharacterEffect(EffectId.Dodge)
{
    public override void ModifyDamageTaken(FinalDamage damage)
    {
        if (damage.SourceHit.Source == DamageSource.Attack && RandNumber.Random01() < EffectData.ActivationChance) damage.Miss();
    }
}
