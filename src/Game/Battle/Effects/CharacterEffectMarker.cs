namespace Eightfold;

/// <summary>Effect without behaviour of its own. Other code checks whether the unit has it.</summary>
public sealed class CharacterEffectMarker(EffectId id) : CharacterEffect(id)
{
    protected override bool IsOpenEnded => EffectTypeId is EffectId.Block or EffectId.LifeSteal;
}
