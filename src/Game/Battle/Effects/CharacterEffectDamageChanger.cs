namespace Eightfold;

/// <summary>Adds lines of damage to what its bearer does.</summary>
public sealed class CharacterEffectDamageChanger() : CharacterEffect(EffectId.DamageChanger)
{
    private ModifierDamage? _line;

    protected override void Apply(bool isFirst)
    {
        UnApplyEffect();
        Bearer.ModifierBridge.ApplyModifier(_line = EffectData.Line);
    }

    protected override void UnApplyEffect()
    {
        if (_line is { } line) Bearer.ModifierBridge.RemoveModifier(line);
        _line = null;
    }
}
