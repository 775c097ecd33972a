using R3;

namespace Eightfold;

/// <summary>Raises the combat events of a unit: hits dealt and taken, healing, kills.</summary>
public sealed class CharacterTriggerEvent
{
    private readonly List<Listener> _listeners = [];

    /// <summary>Nesting depth of the events being raised, because an event may cause another.</summary>
    private int _telling;

    /// <summary>Handler of an event. The other unit and the hit are null if the event has none.</summary>
    public delegate void Heard(BaseCharacterController? other, FinalDamage? damage);

    /// <summary>Dispose the result to unsubscribe. Subscribing the same handler twice has no effect.</summary>
    public IDisposable RegisterTrigger(CharacterEventType type, Heard heard) => Add(type, heard, (_, other, damage) => heard(other, damage));

    /// <summary>Subscribes to all events.</summary>
    /// <param name="isOwn">Whether the subscription lasts when the unit is reused for another life.</param>
    public IDisposable RegisterAllTrigger(Action<CharacterEventType, BaseCharacterController?, FinalDamage?> heard, bool isOwn = false) =>
        Add(CharacterEventType.NotSet, heard, heard, isOwn);

    /// <summary>Removes the subscriptions that end with the unit's life.</summary>
    public void Clear()
    {
        foreach (var listener in _listeners) listener.IsGone |= !listener.IsOwn;
        Forget();
    }

    public void OnTrigger(CharacterEventType type, BaseCharacterController? other = null, FinalDamage? damage = null)
    {
        _telling++;
        Raise(CharacterEventType.NotSet);
        Raise(type);
        _telling--;
        Forget();

        void Raise(CharacterEventType wanted)
        {
            // Handlers added meanwhile are called too.
            for (var i = 0; i < _listeners.Count; i++)
                if (_listeners[i] is { IsGone: false } listener && listener.Type == wanted)
                    listener.Heard(type, other, damage);
        }
    }

    /// <summary>Raises the events for a hit that the unit has dealt, and applies life steal.</summary>
    public void OnTriggerDealDamage(BaseCharacterController unit, FinalDamage damage, BaseCharacterController target)
    {
        var (hurts, source) = (damage.Total > 0, damage.Attacker.DamageSourceType);
        if (hurts) OnTrigger(CharacterEventType.OnDealDamageAll, target, damage);
        if (source == DamageSource.DashAttack) OnTrigger(CharacterEventType.OnDealHitDashAttack, target, damage);
        if (source is DamageSource.Attack or DamageSource.DashAttack or DamageSource.Skill)
        {
            var isSkill = source == DamageSource.Skill;
            OnTrigger(isSkill ? CharacterEventType.OnDealHitSkill : CharacterEventType.OnDealHitAttack, target, damage);
            OnTrigger(CharacterEventType.OnDealHitAttackAndSkill, target, damage);
            if (hurts)
            {
                OnTrigger(isSkill ? CharacterEventType.OnDealDamageSkill : CharacterEventType.OnDealDamageAttack, target, damage);
                OnTrigger(CharacterEventType.OnDealDamageAttackAndSkill, target, damage);
                if (!isSkill) StealLife(unit, damage);
            }
        }
        if (damage.IsCritical && hurts) OnTrigger(CharacterEventType.OnDealCritical, target, damage);
    }

    /// <summary>Raises the events for a hit that the unit has taken.</summary>
    public void OnTriggerTakeDamage(FinalDamage damage)
    {
        var (hurts, source, attacker) = (damage.Total > 0, damage.Attacker.DamageSourceType, damage.Attacker.Unit);
        if (hurts) OnTrigger(CharacterEventType.OnTakeDamageAll, attacker, damage);
        if (source is DamageSource.Attack or DamageSource.Skill)
        {
            var isSkill = source == DamageSource.Skill;
            if (!isSkill) OnTrigger(CharacterEventType.OnTakeHitAttack, attacker, damage);
            OnTrigger(CharacterEventType.OnTakeHitAttackAndSkill, attacker, damage);
            if (isSkill) OnTrigger(CharacterEventType.OnTakeHitSkill, attacker, damage);
            if (hurts)
            {
                OnTrigger(isSkill ? CharacterEventType.OnTakeDamageSkill : CharacterEventType.OnTakeDamageAttack, attacker, damage);
                OnTrigger(CharacterEventType.OnTakeDamageAttackAndSkill, attacker, damage);
            }
        }
        if (damage.IsCritical && hurts) OnTrigger(CharacterEventType.OnTakeCritical, attacker, damage);
    }

    /// <summary>Pure damage doesn't count for life steal.</summary>
    private static void StealLife(BaseCharacterController unit, FinalDamage damage)
    {
        var share = damage.Attacker.GetStat(StatType.LifeSteal);
        if (share > 0) unit.Stat.AddHealth(share * (damage.PhysicalDamage + damage.MagicalDamage));
    }

    private IDisposable Add(
        CharacterEventType type, Delegate who, Action<CharacterEventType, BaseCharacterController?, FinalDamage?> heard, bool isOwn = false)
    {
        var listener = _listeners.Find(known => !known.IsGone && known.Type == type && known.Who == who);
        if (listener is null) _listeners.Add(listener = new Listener(type, who, heard, isOwn));
        return Disposable.Create(() =>
        {
            listener.IsGone = true;
            Forget();
        });
    }

    /// <summary>Removes ended subscriptions. Postponed while an event is raised, because the list is being iterated.</summary>
    private void Forget()
    {
        if (_telling == 0) _listeners.RemoveAll(static listener => listener.IsGone);
    }

    private sealed class Listener(
        CharacterEventType type, Delegate who, Action<CharacterEventType, BaseCharacterController?, FinalDamage?> heard, bool isOwn)
    {
        public bool IsOwn => isOwn;

        public CharacterEventType Type => type;

        public Delegate Who => who;

        public Action<CharacterEventType, BaseCharacterController?, FinalDamage?> Heard => heard;

        public bool IsGone { get; set; }
    }
}
