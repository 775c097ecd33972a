namespace Eightfold;

/// <summary>Gives its bearer health again and again.</summary>
public sealed class CharacterEffectHealing() : CharacterEffectOverTime(EffectId.Healing)
{
    private StatCollection? _petStats;

    protected override void Tick() =>
        Bearer.Stat.AddHealth(CalculationDamageHelper.GetFinalHealing(EffectData.Damage, _petStats ?? Bearer.Stat.StatCollection));

    protected override void Apply(bool isFirst)
    {
        base.Apply(isFirst);
        _petStats = null;
        if (!EffectData.IsPet || Bearer.OrNull() is not PlayerController hero) return;
        // Only his own pet can heal a hero, and does it with its own strength.
        if (hero.PetController.OrNull() is { } pet && Source == pet.PetBaseCharacterController) _petStats = pet.PetStatController.StatCollection;
        else BaseHide();
    }
}
