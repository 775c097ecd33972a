namespace Eightfold;

/// <summary>Adds a damage modifier to the attacks of a unit.</summary>
public sealed class CharacterEffectDamageChanger() : CharacterEffect(EffectId.DamageChanger)
{
    private ModifierDamage? _line;

    protected override void Apply(bool isFirst)
    {
        UnApplyEffect();
        // Always uses a new modifier, because receivers ignore one that they already have.
        Bearer.ModifierBridge.ApplyModifier(_line = new ModifierDamage(EffectData));
    }

    protected override void UnApplyEffect()
    {
        if (_line is { } line) Bearer.ModifierBridge.RemoveModifier(line);
        _line = null;
    }
}
