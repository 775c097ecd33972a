namespace Eightfold;

/// <summary>Status effect without behaviour of its own. Other code checks whether a unit has it.</summary>
public sealed class CharacterEffectFlag(EffectId id) : CharacterEffect(id)
{
    protected override bool IsOpenEnded => Id is EffectId.Block or EffectId.LifeSteal;
}
