namespace Eightfold;

/// <summary>Heals a unit at regular intervals.</summary>
public sealed class CharacterEffectHealing() : CharacterEffectOverTime(EffectId.Healing)
{
    private StatCollection? _petStats;

    protected override void Tick() =>
        Unit.Stats.Heal(DamageFormula.GetHealing(EffectData.Damage, _petStats ?? Unit.Stats.StatCollection));

    protected override void ApplyChanges(bool isFirst)
    {
        base.ApplyChanges(isFirst);
        _petStats = null;
        if (!EffectData.ScalesWithPet || Unit.OrNull() is not PlayerController hero) return;
        // A pet can only heal its own hero. The amount depends on the pet's stats.
        if (hero.PetController.OrNull() is { } pet && Source == pet.Unit) _petStats = pet.Stats.StatCollection;
        else End();
    }
}
