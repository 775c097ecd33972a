using R3;

namespace Eightfold;

/// <summary>Raises the combat events of a unit: hits dealt and taken, healing, kills.</summary>
public sealed class CombatEvents
{
    private readonly List<Listener> _listeners = [];

    /// <summary>Nesting depth of the events being raised, because an event may cause another.</summary>
    private int _nestingDepth;

    /// <summary>Handler of an event. The other unit and the hit are null if the event has none.</summary>
    public delegate void Handler(BaseCharacterController? other, FinalDamage? damage);

    /// <summary>Subscribes to one type of event. Dispose the result to unsubscribe. Subscribing the same handler twice has no effect.</summary>
    public IDisposable Subscribe(CharacterEventType type, Handler handler) => Add(type, handler, (_, other, damage) => handler(other, damage));

    /// <summary>Subscribes to all events.</summary>
    /// <param name="isPermanent">Whether the subscription lasts when the unit is reused for another life.</param>
    public IDisposable SubscribeAll(Action<CharacterEventType, BaseCharacterController?, FinalDamage?> handler, bool isPermanent = false) =>
        Add(CharacterEventType.NotSet, handler, handler, isPermanent);

    /// <summary>Removes all subscriptions that aren't permanent.</summary>
    public void RemoveTemporaryListeners()
    {
        foreach (var listener in _listeners) listener.HasEnded |= !listener.IsPermanent;
        RemoveEndedListeners();
    }

    public void RaiseEvent(CharacterEventType type, BaseCharacterController? other = null, FinalDamage? damage = null)
    {
        _nestingDepth++;
        // Subscriptions to all events are stored under NotSet.
        Raise(CharacterEventType.NotSet);
        Raise(type);
        _nestingDepth--;
        RemoveEndedListeners();

        void Raise(CharacterEventType listenedType)
        {
            // Handlers added meanwhile are called too.
            for (var i = 0; i < _listeners.Count; i++)
                if (_listeners[i] is { HasEnded: false } listener && listener.Type == listenedType)
                    listener.Handler(type, other, damage);
        }
    }

    /// <summary>Raises the events for a hit that the unit has dealt, and applies life steal.</summary>
    public void RaiseHitDealt(BaseCharacterController unit, FinalDamage damage, BaseCharacterController target)
    {
        var (dealsDamage, source) = (damage.Total > 0, damage.SourceHit.Source);
        if (dealsDamage) RaiseEvent(CharacterEventType.OnDealDamageAll, target, damage);
        if (source == DamageSource.DashAttack) RaiseEvent(CharacterEventType.OnDealHitDashAttack, target, damage);
        if (source is DamageSource.Attack or DamageSource.DashAttack or DamageSource.Skill)
        {
            var isSkill = source == DamageSource.Skill;
            RaiseEvent(isSkill ? CharacterEventType.OnDealHitSkill : CharacterEventType.OnDealHitAttack, target, damage);
            RaiseEvent(CharacterEventType.OnDealHitAttackAndSkill, target, damage);
            if (dealsDamage)
            {
                RaiseEvent(isSkill ? CharacterEventType.OnDealDamageSkill : CharacterEventType.OnDealDamageAttack, target, damage);
                RaiseEvent(CharacterEventType.OnDealDamageAttackAndSkill, target, damage);
                if (!isSkill) ApplyLifeSteal(unit, damage);
            }
        }
        if (damage.IsCritical && dealsDamage) RaiseEvent(CharacterEventType.OnDealCritical, target, damage);
    }

    /// <summary>Raises the events for a hit that the unit has taken.</summary>
    public void RaiseHitTaken(FinalDamage damage)
    {
        var (dealsDamage, source, attacker) = (damage.Total > 0, damage.SourceHit.Source, damage.SourceHit.Attacker);
        if (dealsDamage) RaiseEvent(CharacterEventType.OnTakeDamageAll, attacker, damage);
        if (source is DamageSource.Attack or DamageSource.Skill)
        {
            var isSkill = source == DamageSource.Skill;
            if (!isSkill) RaiseEvent(CharacterEventType.OnTakeHitAttack, attacker, damage);
            RaiseEvent(CharacterEventType.OnTakeHitAttackAndSkill, attacker, damage);
            if (isSkill) RaiseEvent(CharacterEventType.OnTakeHitSkill, attacker, damage);
            if (dealsDamage)
            {
                RaiseEvent(isSkill ? CharacterEventType.OnTakeDamageSkill : CharacterEventType.OnTakeDamageAttack, attacker, damage);
                RaiseEvent(CharacterEventType.OnTakeDamageAttackAndSkill, attacker, damage);
            }
        }
        if (damage.IsCritical && dealsDamage) RaiseEvent(CharacterEventType.OnTakeCritical, attacker, damage);
    }

    /// <summary>Heals the attacker by a fraction of the physical and magical damage. Pure damage doesn't count.</summary>
    private static void ApplyLifeSteal(BaseCharacterController unit, FinalDamage damage)
    {
        var fraction = damage.SourceHit.GetStat(StatType.LifeSteal);
        if (fraction > 0) unit.Stats.Heal(fraction * (damage.PhysicalDamage + damage.MagicalDamage));
    }

    private IDisposable Add(
        CharacterEventType type, Delegate originalHandler, Action<CharacterEventType, BaseCharacterController?, FinalDamage?> handler, bool isPermanent = false)
    {
        var listener = _listeners.Find(existing => !existing.HasEnded && existing.Type == type && existing.OriginalHandler == originalHandler);
        if (listener is null) _listeners.Add(listener = new Listener(type, originalHandler, handler, isPermanent));
        return Disposable.Create(() =>
        {
            listener.HasEnded = true;
            RemoveEndedListeners();
        });
    }

    /// <summary>Removes ended subscriptions. Postponed while an event is raised, because the list is being iterated.</summary>
    private void RemoveEndedListeners()
    {
        if (_nestingDepth == 0) _listeners.RemoveAll(static listener => listener.HasEnded);
    }

    private sealed class Listener(
        CharacterEventType type, Delegate originalHandler, Action<CharacterEventType, BaseCharacterController?, FinalDamage?> handler, bool isPermanent)
    {
        public bool IsPermanent => isPermanent;

        public CharacterEventType Type => type;

        public Delegate OriginalHandler => originalHandler;

        public Action<CharacterEventType, BaseCharacterController?, FinalDamage?> Handler => handler;

        public bool HasEnded { get; set; }
    }
}
