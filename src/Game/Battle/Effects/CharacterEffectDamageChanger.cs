namespace Eightfold;

/// <summary>Adds a damage modifier to the attacks of a unit.</summary>
public sealed class CharacterEffectDamageChanger() : CharacterEffect(EffectId.DamageChanger)
{
    private ModifierDamage? _modifier;

    protected override void ApplyChanges(bool isFirst)
    {
        RevertChanges();
        // Always uses a new modifier object, because a receiver ignores an object that was already added.
        Unit.ModifierRouter.ApplyModifier(_modifier = new ModifierDamage(EffectData));
    }

    protected override void RevertChanges()
    {
        if (_modifier is { } modifier) Unit.ModifierRouter.RemoveModifier(modifier);
        _modifier = null;
    }
}
