namespace Eightfold;

/// <summary>
/// Blocks attacks from the front. The attacker's position decides, not the projectile's. Status effects such as poison
/// still take effect. The guard is up while a skill raises it (<see cref="RaiseGuard"/>). A guard that needs no skill
/// is also up while the enemy is idle.
/// </summary>
public sealed class Guard
{
    /// <summary>Seconds without a hit after which the guard has recovered.</summary>
    private const float RecoverySeconds = 2;

    /// <summary>Distance to the attacker beyond which a melee counterattack can miss, as it takes half a second.</summary>
    private const float MaxMeleeDistance = 4.5f;

    /// <summary>Stun of an enemy whose guard was broken.</summary>
    private static readonly EffectData Stun = new() { Values = { [ModifierParam.EffectType] = (int)EffectId.Stun, [ModifierParam.Duration] = 1.5f } };

    private int _blockedHits;
    private double _lastHitAt;

    /// <summary>Number of hits in a row that break the guard. The last one is still blocked. Hits by skills count twice.</summary>
    public int HitsToBreak { get; set; } = 5;

    /// <summary>Slot of the skill that raises the guard in response to a hit, if it is ready. Below 0 the guard needs no skill.</summary>
    public int SkillSlot { get; set; } = -1;

    /// <summary>Slot of the counterattack after a block; below 0 for none.</summary>
    public int CounterSlot { get; set; } = -1;

    /// <summary>Slot of the counterattack that an elite uses instead, if it is ready.</summary>
    public int EliteCounterSlot { get; set; } = -1;

    /// <summary>Slot of an elite's counterattack after it has blocked a projectile, or another attack from a distance.</summary>
    public int EliteProjectileCounterSlot { get; set; } = -1;

    internal bool IsRaised { get; set; }

    /// <summary>Resets the guard for a new spawn.</summary>
    internal void Reset() => _blockedHits = 0;

    /// <summary>Whether the skill in a slot belongs to the guard. The AI doesn't choose such skills.</summary>
    internal bool IsGuardSkill(int slot) =>
        slot >= 0 && (slot == SkillSlot || slot == CounterSlot || slot == EliteCounterSlot || slot == EliteProjectileCounterSlot);

    /// <summary>Blocks a hit if it comes from the front and the guard is up, or can be raised now. The enemy may then strike back.</summary>
    internal bool TryBlock(EnemyController enemy, AttackerDamage hit)
    {
        if (hit.SourceHitbox.OrNull() is not { } attack || hit.Attacker.OrNull() is not { } opponent) return false;
        if (enemy.IsStunned() || opponent.Position2D.X < enemy.Position2D.X != enemy.State.IsFacingLeft || !IsRaised && !TryRaise(enemy)) return false;
        BattleFx.Instance.Play("effects/enemy/parry", attack.ContactPoint(enemy), enemy.State.IsFacingLeft, enemy.Color);
        enemy.EffectManager.ApplyToTarget(hit, hit.Effects, hit.EffectSourceId);
        // A blocked projectile disappears; a melee attack continues.
        if (attack.IsBullet) attack.OnHitLanded(enemy);
        var isBroken = IsBrokenBy(attack);
        if (isBroken)
        {
            BattleFx.Instance.Play("effectgfx/guard_break", enemy.Middle);
            enemy.EffectManager.GetOrCreateEffect(EffectId.Stun, enemy.UnitGuid)!.ApplyEffect(enemy, Stun, hit);
        }
        // The attacker's charge ends here instead of passing the enemy.
        attack.Attack?.OnHitLanded(enemy);
        if (isBroken || enemy.IsStunned()) return true;
        var isRanged = attack.IsBullet || MathF.Abs(opponent.Position2D.X - enemy.Position2D.X) > MaxMeleeDistance;
        var eliteCounter = enemy.IsElite ? enemy.GetSkill(isRanged ? EliteProjectileCounterSlot : EliteCounterSlot) : null;
        if ((eliteCounter is { IsCooldownOver: true } ? eliteCounter : enemy.GetSkill(CounterSlot)) is { } counter) enemy.Cast(counter);
        return true;
    }

    private bool IsBrokenBy(DamageController attack)
    {
        if (World.Time.Now - _lastHitAt > RecoverySeconds) _blockedHits = 0;
        (_blockedHits, _lastHitAt) = (_blockedHits + (attack.DamageSource == DamageSource.Skill ? 2 : 1), World.Time.Now);
        if (_blockedHits < HitsToBreak) return false;
        _blockedHits = 0;
        return true;
    }

    private bool TryRaise(EnemyController enemy)
    {
        if (enemy.CurrentSkill is not null) return false;
        if (SkillSlot < 0) return true;
        if (enemy.GetSkill(SkillSlot) is not { } skill || !skill.CanCast()) return false;
        enemy.Cast(skill);
        return true;
    }
}

/// <summary>Raises the enemy's guard until the end of the attack step.</summary>
public sealed class RaiseGuard : AttackAction
{
    protected internal override void Execute(AttackRunner attack) => Raise(attack, true);

    protected internal override void End(AttackRunner attack) => Raise(attack, false);

    private static void Raise(AttackRunner attack, bool isRaised)
    {
        if (attack.Unit.OrNull() is EnemyController { Guard: { } guard }) guard.IsRaised = isRaised;
    }
}
