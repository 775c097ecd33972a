namespace Eightfold;

/// <summary>Begins and ends effects with what happens to their unit.</summary>
internal sealed class TriggerEffect
{
    private readonly BaseCharacterController _unit;
    private readonly CharacterEffectManager _manager;

    /// <summary>Those that wait for an event to end them, and how many of these have passed.</summary>
    private readonly Dictionary<CharacterEffect, int> _waiting = [];

    private readonly List<EffectData> _started = [];

    public TriggerEffect(BaseCharacterController unit, CharacterEffectManager manager)
    {
        (_unit, _manager) = (unit, manager);
        unit.CharacterTriggerEvent.RegisterAllTrigger(OnCharacterEvent);
    }

    /// <summary>What no event began ends by its own time, whatever else is said.</summary>
    public void OnAddEffect(CharacterEffect effect)
    {
        var data = effect.EffectData;
        if (effect.EffectType != EffectType.Physical && data.CharacterEventTypeStart != CharacterEventType.NotSet && data.CharacterEventTypeEnd != CharacterEventType.NotSet)
            _waiting[effect] = 0;
    }

    public void Forget(CharacterEffect effect) => _waiting.Remove(effect);

    private void OnCharacterEvent(CharacterEventType type, BaseCharacterController? other, FinalDamage? damage)
    {
        if (_waiting.Count > 0)
            foreach (var effect in _waiting.Keys.ToArray())
                if (effect.EffectData.CharacterEventTypeEnd == type && Ends(effect, type))
                    effect.BaseHide();
        if (_unit.ModifierReceiver is not { ReceiverInfo.ListEffect.Count: > 0 } receiver) return;
        var first = _started.Count;
        receiver.GetEffectTriggerStart(type, _started);
        if (_started.Count == first) return;
        // What begins now may set off further events.
        var started = _started.GetRange(first, _started.Count - first);
        _started.RemoveRange(first, started.Count);
        _manager.TakeEffectBuff(damage?.Attacker, started, Guid.Empty);
        other.OrNull()?.EffectManager.TakeEffectDeBuff(damage?.Attacker, started, Guid.Empty);
    }

    private bool Ends(CharacterEffect effect, CharacterEventType type)
    {
        var limit = effect.EffectData.ValueTriggerEnd;
        return type switch
        {
            CharacterEventType.OnHpBelow => _unit.Stat.Health.Percent < limit,
            CharacterEventType.OnHpHigher => _unit.Stat.Health.Percent >= limit,
            _ => limit <= ++_waiting[effect],
        };
    }
}
