namespace Eightfold;

/// <summary>Changes one stat of its bearer, once for each stack.</summary>
public sealed class CharacterEffectStatChanger() : CharacterEffect(EffectId.StatChanger)
{
    private ModifierStat? _modifier;

    protected override void Apply(bool isFirst)
    {
        UnApplyEffect();
        _modifier = new ModifierStat(EffectData);
        _modifier.Value *= Stack;
        Bearer.ModifierBridge.ApplyModifier(_modifier);
    }

    protected override void UnApplyEffect()
    {
        if (_modifier is { } modifier) Bearer.ModifierBridge.RemoveModifier(modifier);
        _modifier = null;
    }
}
