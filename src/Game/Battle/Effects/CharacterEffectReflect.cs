namespace Eightfold;

/// <summary>Reflects a fraction of the damage to the attacker.</summary>
public sealed class CharacterEffectReflect : CharacterEffect
{
    private readonly ModifierDamage _line = new() { CalculationType = CalculationType.Raw };
    private readonly DamageAttacker _back = new() { DamageSourceType = DamageSource.Effect };

    public CharacterEffectReflect() : base(EffectId.Reflect) => _back.ListModifierDamage.Add(_line);

    public override void OnTakeDamage(FinalDamage damage)
    {
        if (damage.Total <= 0 || damage.Attacker.Unit.OrNull() is not { CanHurt: true } attacker) return;
        // The reflected hit has no attacker. Otherwise two units that reflect damage would cause an endless loop.
        (_line.DamageType, _line.StatValue) = ((DamageType)EffectData.GetParamInt(OptParamType.DamageType), damage.Total * EffectData.Value);
        _back.StatCollection = DamageAttacker?.StatCollection;
        attacker.TakeDamage.Execute(_back);
        BattleFx.Instance.Play("effectgfx/thorns", Bearer.Middle);
    }
}
