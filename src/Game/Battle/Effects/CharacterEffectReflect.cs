namespace Eightfold;

/// <summary>Reflects a fraction of the damage that the unit takes to the attacker.</summary>
public sealed class CharacterEffectReflect : CharacterEffect
{
    private readonly ModifierDamage _damageModifier = new() { CalculationType = CalculationType.Raw };
    private readonly AttackerDamage _reflectedHit = new() { Source = DamageSource.Effect };

    public CharacterEffectReflect() : base(EffectId.Reflect) => _reflectedHit.DamageModifiers.Add(_damageModifier);

    public override void OnTakeDamage(FinalDamage damage)
    {
        if (damage.Total <= 0 || damage.SourceHit.Attacker.OrNull() is not { CanLoseHealth: true } attacker) return;
        // The reflected hit has no attacker. Otherwise two units that reflect damage would cause an endless loop.
        _damageModifier.DamageType = (DamageType)EffectData.GetParamInt(ModifierParam.DamageType);
        _damageModifier.StatValue = damage.Total * EffectData.Value;
        _reflectedHit.StatCollection = SourceHit?.StatCollection;
        attacker.HitReceiver.Receive(_reflectedHit);
        BattleFx.Instance.Play("effectgfx/thorns", Unit.Middle);
    }
}
