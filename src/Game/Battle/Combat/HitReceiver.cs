using System.Numerics;

namespace Eightfold;

/// <summary>Applies hits to a unit.</summary>
public sealed class HitReceiver(BaseCharacterController unit)
{
    /// <summary>Pooled results. A hit can trigger another one before it has been processed, so one instance isn't enough.</summary>
    private static readonly Stack<FinalDamage> Pool = new();

    public BaseCharacterController Unit => unit;

    /// <param name="source">Object that hit the unit. Null for damage by status effects.</param>
    public void Receive(AttackerDamage? hit, DamageController? source = null)
    {
        if (hit is null || !unit.AcceptsHit(hit)) return;
        var damage = Pool.TryPop(out var pooled) ? pooled : new FinalDamage();
        DamageFormula.Calculate(hit, unit.Stats.StatCollection, damage);
        if (source != null) damage.Effects.AddRange(source.ParsedEffects);
        ProcessHit(damage, source);
        unit.OnHit(damage, source);
        Pool.Push(damage);
    }

    /// <summary>Position of damage numbers and hit effects.</summary>
    private Vector2 DisplayPosition(DamageController? source) => source.OrNull()?.ContactPoint(unit) ?? unit.HeadPosition;

    /// <summary>Processes the hit. The order matters: life steal heals the attacker before the target loses health.</summary>
    private void ProcessHit(FinalDamage damage, DamageController? source)
    {
        var attacker = damage.SourceHit.Attacker;
        var attackerEffects = attacker.OrNull()?.EffectManager;
        attackerEffects?.ModifyDamageDealt(this, damage);
        unit.EffectManager.ModifyDamageTaken(damage);
        attackerEffects?.OnDealDamage(damage);
        unit.EffectManager.OnTakeDamage(damage);
        attackerEffects?.ApplyToAttacker(damage.SourceHit, damage.Effects, damage.SourceHit.EffectSourceId);
        unit.EffectManager.ApplyToTarget(damage.SourceHit, damage.Effects, damage.SourceHit.EffectSourceId);
        if (source != null)
        {
            source.OnHitLanded(unit);
            source.Owner.OrNull()?.OnHitLanded(source, unit);
            source.Attack?.OnHitLanded(unit);
            if (source.DealsNoDamage) return;
        }
        if (attacker != null) attacker.CombatEvents.RaiseHitDealt(attacker, damage, unit);
        unit.CombatEvents.RaiseHitTaken(damage);
        if (damage.Total > 0) ApplyDamage(damage, source);
        else if (damage.HasMissed) BattleFx.Instance.ShowDodge(DisplayPosition(source), Direction(damage, source).X <= 0);
    }

    private void ApplyDamage(FinalDamage damage, DamageController? source)
    {
        var (position, direction) = (DisplayPosition(source), Direction(damage, source));
        // The unit may have been killed already by a status effect that the hit triggered. That kill has been counted.
        var wasDead = unit.State.IsDead;
        unit.ShowBlood(source, damage.IsCritical, position);
        if (source.OrNull() is { } hitSource) unit.ShowHit(damage, hitSource, position, direction);
        // The arena ignores this setting. The quality settings can hide the numbers everywhere.
        if (PlayerLocalData.Instance.ShowsDamageNumbers || ModeManager.Instance.CurrentMode == TypeMode.PVPMode)
        {
            ShowNumber(damage.PhysicalDamage, DamageNumberKind.Physical);
            ShowNumber(damage.MagicalDamage, DamageNumberKind.Magical);
            ShowNumber(damage.PureDamage, DamageNumberKind.Pure);
        }
        unit.HealthAndEndurance.ReduceHealth(damage.PhysicalDamage, direction);
        unit.HealthAndEndurance.ReduceHealth(damage.MagicalDamage, direction);
        unit.HealthAndEndurance.ReduceHealth(damage.PureDamage, direction);
        unit.OnHpLost(damage.Total);
        unit.FlashAfterHit();
        if (unit.OrNull() is PlayerController)
        {
            // Damage over time doesn't count as further hits.
            if (damage.SourceHit.Source != DamageSource.Effect) BattleSignals.HeroHit.Post(unit);
            if (unit.State.IsDead) source.OrNull()?.OnHeroKilled();
        }
        else if (unit.State.IsDead)
        {
            if (!wasDead) BattleSignals.EnemyKilledBySource.Post(damage.SourceHit.Source);
            // Death by a status effect isn't credited to an attacker.
            if (source == null) return;
            source.Owner.OrNull()?.CombatEvents.RaiseEvent(CharacterEventType.OnKillEnemy);
            BattleSignals.EnemyKilledByHit.Post(source);
        }

        void ShowNumber(float amount, DamageNumberKind kind)
        {
            if (amount <= 0) return;
            if (unit.OrNull() is PlayerController { IsBot: false }) kind = DamageNumberKind.Taken;
            else if (damage.SourceHit.Source == DamageSource.Effect) kind = DamageNumberKind.Tick;
            else if (damage.IsCritical) kind = DamageNumberKind.Critical;
            BattleFx.Instance.ShowNumber((int)MathF.Ceiling(amount), position, direction.X <= 0, kind);
        }
    }

    /// <summary>Returns the direction of the hit.</summary>
    private Vector3 Direction(FinalDamage damage, DamageController? source)
    {
        if (source.OrNull() is { } hit) return hit.GetPushDirection(unit);
        if (damage.SourceHit.Attacker.OrNull() is { } attacker) return unit.Transform.Position - attacker.Transform.Position;
        return new Vector3(-unit.Movement.InputDirection.X, 0, 0);
    }
}
