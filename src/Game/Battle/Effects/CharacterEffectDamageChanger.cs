namespace Eightfold;

/// <summary>Adds a damage modifier to the attacks of a unit.</summary>
public sealed class CharacterEffectDamageChanger() : CharacterEffect(EffectId.DamageChanger)
{
    private ModifierDamage? _modifier;

    protected override void ApplyChanges(bool isFirst)
    {
        RevertChanges();
        // Always a new object. The same effect from another source has to count as well, but some receivers ignore an object that they already have.
        Unit.ModifierRouter.ApplyModifier(_modifier = new ModifierDamage(EffectData));
    }

    protected override void RevertChanges()
    {
        if (_modifier is { } modifier) Unit.ModifierRouter.RemoveModifier(modifier);
        _modifier = null;
    }
}
