namespace Eightfold;

/// <summary>Gives its bearer health again and again.</summary>
public sealed class CharacterEffectHealing() : CharacterEffect(EffectId.Healing)
{
    private StatCollection? _petStats;
    private float _sinceTick;

    protected override bool IsOpenEnded => false;

    public override void OnEveryFrame(float delta)
    {
        _sinceTick += delta;
        if (_sinceTick + Grain >= EffectData.TickTime)
        {
            _sinceTick -= EffectData.TickTime;
            Bearer.Stat.AddHealth(CalculationDamageHelper.GetFinalHealing(EffectData.Line, _petStats ?? Bearer.Stat.StatCollection));
        }
        if (IsRunning) base.OnEveryFrame(delta);
    }

    protected override void Apply(bool isFirst)
    {
        if (isFirst) _sinceTick = 0;
        _petStats = null;
        if (!EffectData.IsPet || Bearer.OrNull() is not PlayerController hero) return;
        // Only his own pet can heal a hero, and does it with its own strength.
        if (hero.PetController.OrNull() is { } pet && Source == pet.PetBaseCharacterController) _petStats = pet.PetStatController.StatCollection;
        else BaseHide();
    }
}
