namespace Eightfold;

/// <summary>Starts and ends status effects when combat events occur on their unit.</summary>
internal sealed class EffectTriggers
{
    private readonly BaseCharacterController _unit;
    private readonly CharacterEffectManager _manager;
    private readonly List<EffectData> _effectsToStart = [];

    public EffectTriggers(BaseCharacterController unit, CharacterEffectManager manager)
    {
        (_unit, _manager) = (unit, manager);
        unit.CombatEvents.SubscribeAll(OnCharacterEvent, isPermanent: true);
    }

    private void OnCharacterEvent(CharacterEventType type, BaseCharacterController? other, FinalDamage? damage)
    {
        _manager.ForEach((type, _unit), static (effect, trigger) =>
        {
            if (IsEndedBy(effect, trigger.type, trigger._unit)) effect.End();
        });
        if (_unit.ModifierReceiver is { ReceiverInfo.Effects.Count: > 0 } receiver) StartEffects(receiver, type, other, damage?.SourceHit);
    }

    /// <summary>
    /// Starts the effects that the event triggers, for this unit and for the other one. Starting an effect can raise
    /// further events, which call this method again. Nested calls use the end of the shared list, and clear it before
    /// they return.
    /// </summary>
    private void StartEffects(UnitModifierReceiver receiver, CharacterEventType type, BaseCharacterController? other, AttackerDamage? hit)
    {
        var startIndex = _effectsToStart.Count;
        receiver.CollectTriggeredEffects(type, _effectsToStart);
        var endIndex = _effectsToStart.Count;
        for (var i = startIndex; i < endIndex; i++) _manager.ApplyToAttacker(hit, _effectsToStart[i], Guid.Empty);
        for (var i = startIndex; i < endIndex; i++) other.OrNull()?.EffectManager.ApplyToTarget(hit, _effectsToStart[i], Guid.Empty);
        _effectsToStart.RemoveRange(startIndex, endIndex - startIndex);
    }

    /// <summary>Whether the event ends the effect. An event can only end effects that were also started by an event.</summary>
    private static bool IsEndedBy(CharacterEffect effect, CharacterEventType type, BaseCharacterController unit)
    {
        var data = effect.EffectData;
        if (data.EndEvent != type || effect.EffectType == EffectType.Physical || data.StartEvent == CharacterEventType.NotSet)
            return false;
        return type switch
        {
            CharacterEventType.OnHpBelow => unit.Stats.Health.Fraction < data.EndThreshold,
            CharacterEventType.OnHpHigher => unit.Stats.Health.Fraction >= data.EndThreshold,
            _ => data.EndThreshold <= ++effect.EndEventCount,
        };
    }
}
