/*
 * Prepares one stun effect on creation and applies it when contact begins with a foe that can take
 * hits.
 */
namespace Eightfold;

/// <summary>Area that stuns opponents who enter it.</summary>
public sealed class StunAura : SkillAura
{
    private EffectData _stun = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        // The duration is read once here, so a later change of EffectSeconds doesn't reach this
        // effect.
        _stun = new EffectData { Values = { [ModifierParam.EffectType] = (int)EffectId.Stun, [ModifierParam.Duration] = EffectSeconds } };
    }

    protected override void OnContactBegin(Collider other)
    {
        // Without an owner nobody is stunned, since the owner decides who is a foe and its GUID
        // identifies the effect's source.
        if (Owner.OrNull() is { } owner && other.Unit() is { CanTakeHits: true } unit && owner.IsFoe(unit))
            unit.EffectManager.GetOrCreateEffect(EffectId.Stun, owner.UnitGuid)!.ApplyEffect(unit, _stun);
    }
}
