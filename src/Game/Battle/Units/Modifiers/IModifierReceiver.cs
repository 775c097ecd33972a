namespace Eightfold;

/// <summary>Part of a unit that modifiers can affect: the unit itself, its attack, one of its skills.</summary>
public interface IModifierReceiver
{
    ModifierReceiverInfo ReceiverInfo { get; }

    void AddModifier(ModifierStat modifier) => ReceiverInfo.Add(modifier);

    void AddModifier(ModifierDamage modifier) => ReceiverInfo.Add(modifier);

    void AddModifier(EffectData effect) => ReceiverInfo.Add(effect);

    void RemoveModifier(ModifierStat modifier) => ReceiverInfo.Remove(modifier);

    void RemoveModifier(ModifierDamage modifier) => ReceiverInfo.Remove(modifier);

    void RemoveModifier(EffectData effect) => ReceiverInfo.Remove(effect);
}
