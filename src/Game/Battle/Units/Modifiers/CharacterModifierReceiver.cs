namespace Eightfold;

/// <summary>Takes what changes the unit itself, and knows which of its effects an event starts.</summary>
public sealed class CharacterModifierReceiver(BaseCharacterController unit) : IModifierReceiver
{
    /// <summary>How many of its events an effect has seen since it last began.</summary>
    private readonly Dictionary<EffectData, int> _countTriggerStart = [];

    public ModifierReceiverInfo ReceiverInfo { get; } = new(AffectType.Player, stats: unit.Stat.StatCollection);

    /// <summary>What no event has to start is there at once. A broken one costs the unit nothing else that it has.</summary>
    public void AddModifier(EffectData effect)
    {
        ReceiverInfo.Add(effect);
        if (effect.CharacterEventTypeStart != CharacterEventType.NotSet && effect.EffectId != EffectId.IdleBonusDamage) return;
        try
        {
            unit.EffectManager.AddEffect(effect, effect.Guid);
        }
        catch (Exception error)
        {
            Log.Error($"An effect can't begin: {error}");
        }
    }

    /// <summary>Adds the effects that begin with this event of the unit. Some begin only once.</summary>
    public void GetEffectTriggerStart(CharacterEventType eventType, List<EffectData> started)
    {
        var effects = ReceiverInfo.ListEffect;
        for (var i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            if (effect.CharacterEventTypeStart != eventType || !Begins(effect, eventType)) continue;
            started.Add(effect);
            if (effect.StackType is StackType.ONE_TIME or StackType.ONLY_ONE_EFFECT_IN_SOURCE) effects.RemoveAt(i--);
        }
    }

    private bool Begins(EffectData effect, CharacterEventType eventType)
    {
        if (eventType == CharacterEventType.OnHpBelow) return unit.Stat.Health.Percent < effect.ValueTriggerStart;
        if (eventType == CharacterEventType.OnHpHigher) return unit.Stat.Health.Percent >= effect.ValueTriggerStart;
        var count = _countTriggerStart.GetValueOrDefault(effect) + 1;
        var begins = effect.ValueTriggerStart <= count;
        _countTriggerStart[effect] = begins ? 0 : count;
        return begins;
    }
}
