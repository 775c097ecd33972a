namespace Eightfold;

/// <summary>Adds lines of damage to what its bearer does.</summary>
public sealed class CharacterEffectDamageChanger() : CharacterEffect(EffectId.DamageChanger)
{
    private ModifierDamage? _line;

    protected override void Apply(bool isFirst)
    {
        UnApplyEffect();
        // A line of its own: receivers keep the same one only once.
        Bearer.ModifierBridge.ApplyModifier(_line = new ModifierDamage(EffectData));
    }

    protected override void UnApplyEffect()
    {
        if (_line is { } line) Bearer.ModifierBridge.RemoveModifier(line);
        _line = null;
    }
}
