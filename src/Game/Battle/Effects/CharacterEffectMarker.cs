namespace Eightfold;

/// <summary>Does nothing but be there: others look for it.</summary>
public sealed class CharacterEffectMarker(EffectId id) : CharacterEffect(id)
{
    protected override bool IsOpenEnded => EffectTypeId is EffectId.Block or EffectId.LifeSteal;
}
