namespace Eightfold;

/// <summary>Receives the modifiers that affect the unit itself, and finds the status effects that a combat event triggers.</summary>
public sealed class UnitModifierReceiver(BaseCharacterController unit) : IModifierReceiver
{
    /// <summary>Number of trigger events since each effect was last started.</summary>
    private readonly Dictionary<EffectData, int> _triggerCounts = [];

    public ModifierReceiverInfo ReceiverInfo { get; } = new(AffectType.Player, stats: unit.Stats.StatCollection);

    /// <summary>
    /// Adds a status effect. It starts at once unless it needs a trigger event; <see cref="EffectId.IdleBonusDamage"/>
    /// always does. An exception is logged, so that the unit keeps its other effects.
    /// </summary>
    public void AddModifier(EffectData effect)
    {
        ReceiverInfo.Add(effect);
        if (effect.StartEvent != CharacterEventType.NotSet && effect.EffectId != EffectId.IdleBonusDamage) return;
        try
        {
            unit.EffectManager.AddEffect(effect, effect.Guid);
        }
        catch (Exception error)
        {
            Log.Error($"a status effect can't start: {error}");
        }
    }

    /// <summary>Adds the effects that this event triggers to the list. One-time effects are then removed from the receiver.</summary>
    public void CollectTriggeredEffects(CharacterEventType eventType, List<EffectData> triggered)
    {
        var effects = ReceiverInfo.Effects;
        for (var i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            if (effect.StartEvent != eventType || !IsTriggered(effect, eventType)) continue;
            triggered.Add(effect);
            if (effect.StackType is StackType.ONE_TIME or StackType.ONE_TIME_ACROSS_SOURCES) effects.RemoveAt(i--);
        }
    }

    private bool IsTriggered(EffectData effect, CharacterEventType eventType)
    {
        if (eventType == CharacterEventType.OnHpBelow) return unit.Stats.Health.Fraction < effect.StartThreshold;
        if (eventType == CharacterEventType.OnHpHigher) return unit.Stats.Health.Fraction >= effect.StartThreshold;
        var count = _triggerCounts.GetValueOrDefault(effect) + 1;
        var isTriggered = effect.StartThreshold <= count;
        _triggerCounts[effect] = isTriggered ? 0 : count;
        return isTriggered;
    }
}
