using System.Numerics;

namespace Eightfold;

/// <summary>Through it every hit reaches its unit.</summary>
public sealed class TakeDamage(BaseCharacterController unit)
{
    /// <summary>A hit may cause another before it is over; each has its own.</summary>
    private static readonly Stack<FinalDamage> Spare = new();

    public BaseCharacterController Unit => unit;

    /// <param name="source">What met the unit; an effect has nothing in the scene.</param>
    public void Execute(DamageAttacker? attacker, DamageController? source = null)
    {
        if (attacker is null || !unit.Feels(attacker)) return;
        var damage = Spare.TryPop(out var spare) ? spare : new FinalDamage();
        CalculationDamageHelper.Calculate(attacker, unit.Stat.StatCollection, damage);
        if (source != null) damage.ListEffect.AddRange(source.Effects);
        Take(damage, source);
        unit.OnHit(damage, source);
        Spare.Push(damage);
    }

    /// <summary>Where numbers and sparks are seen.</summary>
    private Vector2 DisplayPosition(DamageController? source) => source.OrNull()?.MeetingPoint(unit) ?? unit.Head;

    /// <summary>The order counts: who steals life has it before the other one loses any.</summary>
    private void Take(FinalDamage damage, DamageController? source)
    {
        var attacker = damage.Attacker.Unit;
        var others = attacker.OrNull()?.EffectManager;
        others?.ProcessDamageDeal(this, damage);
        unit.EffectManager.ProcessDamageTake(damage);
        others?.OnDealDamage(damage);
        unit.EffectManager.OnTakeDamage(damage);
        others?.TakeEffectBuff(damage.Attacker, damage.ListEffect, damage.Attacker.SourceId);
        unit.EffectManager.TakeEffectDeBuff(damage.Attacker, damage.ListEffect, damage.Attacker.SourceId);
        if (source != null)
        {
            source.OnAttackSucceed(unit);
            source.CharacterController.OrNull()?.OnAttackSucceed(source, unit);
            source.Strike?.Land(unit);
            if (source.EffectOnly) return;
        }
        if (attacker != null) attacker.CharacterTriggerEvent.OnTriggerDealDamage(attacker, damage, unit);
        unit.CharacterTriggerEvent.OnTriggerTakeDamage(damage);
        if (damage.Total > 0) Lose(damage, source);
        else if (damage.IsMiss) BattleFx.Instance.ShowDodge(DisplayPosition(source), Direction(damage, source).X <= 0);
    }

    private void Lose(FinalDamage damage, DamageController? source)
    {
        var (place, direction) = (DisplayPosition(source), Direction(damage, source));
        // A mark that the blow has burst was enough: that kill is counted.
        var isCounted = unit.State.IsDead;
        unit.ShowBlood(source, damage.IsCritical, place);
        if (source.OrNull() is { } blow) unit.ShowHit(damage, blow, place, direction);
        // Who doesn't want to see numbers sees them in the arena only.
        if (PlayerLocalData.Instance.IsTurnOnHPLost || ModeManager.Instance.CurrentModePlay == TypeMode.PVPMode)
        {
            ShowNumber(damage.PhysicalDamage, NumberKind.Physical);
            ShowNumber(damage.MagicalDamage, NumberKind.Magical);
            ShowNumber(damage.PureDamage, NumberKind.Pure);
        }
        unit.ProcessHealth.ReduceHealth(damage.PhysicalDamage, direction);
        unit.ProcessHealth.ReduceHealth(damage.MagicalDamage, direction);
        unit.ProcessHealth.ReduceHealth(damage.PureDamage, direction);
        unit.OnHpLost(damage.Total);
        unit.OnTakeDamageChangeColor();
        if (unit.OrNull() is PlayerController)
        {
            // A wound that goes on hurting was one hit.
            if (damage.Attacker.DamageSourceType != DamageSource.Effect) BattleSignals.PlayerTakeHit.Post(unit);
            if (unit.State.IsDead) source.OrNull()?.OnTargetDead();
        }
        else if (unit.State.IsDead)
        {
            if (!isCounted) BattleSignals.KillEnemyWithSource.Post(damage.Attacker.DamageSourceType);
            // Nobody has struck down who dies of a poison.
            if (source == null) return;
            source.CharacterController.OrNull()?.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnKillEnemy);
            BattleSignals.KillingEnemyBySelf.Post(source);
        }

        void ShowNumber(float amount, NumberKind kind)
        {
            if (amount <= 0) return;
            if (unit.OrNull() is PlayerController { IsHeroAI: false }) kind = NumberKind.Taken;
            else if (damage.Attacker.DamageSourceType == DamageSource.Effect) kind = NumberKind.Tick;
            else if (damage.IsCritical) kind = NumberKind.Critical;
            BattleFx.Instance.ShowNumber((int)MathF.Ceiling(amount), place, direction.X <= 0, kind);
        }
    }

    /// <summary>The way of the blow.</summary>
    private Vector3 Direction(FinalDamage damage, DamageController? source)
    {
        if (source.OrNull() is { } hit) return hit.GetMoveDirection();
        if (damage.Attacker.Unit.OrNull() is { } attacker) return unit.Transform.Position - attacker.Transform.Position;
        return new Vector3(-unit.Movement.MoveDir.X, 0, 0);
    }
}
