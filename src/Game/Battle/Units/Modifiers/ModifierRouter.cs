/*
 * Spreads the stats, damages and effects of a modifier over the registered receivers, whose
 * ReceiverInfo decides by type and skill id what they get. Receivers must be registered first,
 * because nothing is stored here to pass on later. The list must not change while a modifier is
 * being passed on, or the enumeration throws.
 */
namespace Eightfold;

/// <summary>Passes each modifier to the matching receivers of a unit.</summary>
public sealed class ModifierRouter
{
    private readonly List<IModifierReceiver> _receivers = [];

    public void RegisterReceiver(IModifierReceiver receiver)
    {
        // A second entry would get each modifier twice.
        if (_receivers.Contains(receiver)) Log.Error("Duplicate Register");
        else _receivers.Add(receiver);
    }

    /// <summary>
    /// The receiver keeps what it already holds, but later removals no longer reach it.
    /// </summary>
    public void RemoveReceiver(IModifierReceiver receiver) => _receivers.Remove(receiver);

    /// <summary>Removes all damage modifiers and status effects from the receivers, before they are applied again.</summary>
    public void ClearReceivers()
    {
        // Stat modifiers survive this, so they have to be taken back through RemoveModifier.
        foreach (var receiver in _receivers) receiver.ReceiverInfo.Clear();
    }

    public void ApplyModifier(Modifier modifier)
    {
        foreach (var stat in modifier.Stats) ApplyModifier(stat);
        foreach (var damage in modifier.Damages) ApplyModifier(damage);
        foreach (var effect in modifier.Effects) ApplyModifier(effect);
    }

    public void ApplyModifier(ModifierStat modifier)
    {
        // With AllSkills as its id, a modifier reaches all receivers of its type; with another id,
        // just those created with that id.
        foreach (var receiver in _receivers)
            if (receiver.ReceiverInfo.Matches(modifier.AffectType, modifier.AffectedSkillId))
                receiver.AddModifier(modifier);
    }

    public void ApplyModifier(ModifierDamage modifier)
    {
        foreach (var receiver in _receivers)
            if (receiver.ReceiverInfo.Matches(modifier.AffectType, modifier.AffectedSkillId))
                receiver.AddModifier(modifier);
    }

    public void ApplyModifier(EffectData effect)
    {
        foreach (var receiver in _receivers)
            if (receiver.ReceiverInfo.Matches(effect.AffectType, effect.AffectedSkillId))
                receiver.AddModifier(effect);
    }

    public void RemoveModifier(Modifier modifier)
    {
        foreach (var stat in modifier.Stats) RemoveModifier(stat);
        foreach (var damage in modifier.Damages) RemoveModifier(damage);
        // Effects go to every receiver unmatched, even to those that never got them.
        foreach (var effect in modifier.Effects)
            foreach (var receiver in _receivers)
                receiver.RemoveModifier(effect);
    }

    public void RemoveModifier(ModifierStat modifier)
    {
        // Uses the same match as when applying, so type and id must not change in between.
        foreach (var receiver in _receivers)
            if (receiver.ReceiverInfo.Matches(modifier.AffectType, modifier.AffectedSkillId))
                receiver.RemoveModifier(modifier);
    }

    public void RemoveModifier(ModifierDamage modifier)
    {
        foreach (var receiver in _receivers) receiver.RemoveModifier(modifier);
    }
}
