using System.Numerics;

namespace Eightfold;

/// <summary>Reactions of an enemy to hits.</summary>
public partial class EnemyController
{
    private int _hitsSinceDrop;

    /// <summary>Whether hits are counted. The count triggers the enemy's second mode.</summary>
    public bool CountsHits { get; set; }

    public int HitCount { get; set; }

    /// <summary>Whether this is a part of another enemy. Hits are passed on to that enemy while it lives.</summary>
    public bool IsPartOfEnemy { get; set; }

    /// <summary>Whether another enemy is a part of this one, and flashes together with it when it is hit.</summary>
    public bool HasPart { get; set; }

    /// <summary>For a part, the enemy to which it belongs. For an enemy that has a part, this part. Otherwise null.</summary>
    public EnemyController? LinkedEnemy { get; set; }

    /// <summary>Whether <see cref="DroppedItem"/> drops after every <see cref="HitsPerDrop"/> hits. Hits by skills don't count.</summary>
    public bool DropsItems { get; set; }

    public int HitsPerDrop { get; set; } = 5;

    /// <summary>Dropped object; null for none.</summary>
    public Template? DroppedItem { get; set; }

    /// <summary>Called when the enemy is hit.</summary>
    public Action? HurtCallback { get; set; }

    public WeakSpot? WeakSpot { get; set; }

    /// <summary>Bosses are always immune to crowd control.</summary>
    public override bool IsCCImmune => IsBoss || base.IsCCImmune;

    /// <summary>Whether the enemy is asleep and visible. An enemy that will emerge from a dead one is invisible until then.</summary>
    private bool IsVisiblyAsleep => this.IsAsleep() && SkeletonAnimation.Alpha > 0;

    [AliveOrNull]
    private EnemyController? LivingParent => IsPartOfEnemy && LinkedEnemy.OrNull() is { State.IsDead: false } parent ? parent : null;

    /// <summary>
    /// Shows sparks when a hero hits a sleeping enemy. They tell the player that this enemy can't be fought yet,
    /// although it may look awake.
    /// </summary>
    public override void OnTriggerContactBegin(Collider other, TriggerReporter reporter)
    {
        if (IsVisiblyAsleep && other.Object.Get<DamageController>().OrNull() is { } attack && attack.Owner.OrNull() is PlayerController)
            BattleFx.Instance.Play("effects/enemy/parry", attack.ContactPoint(this), State.IsFacingLeft, Color);
        else base.OnTriggerContactBegin(other, reporter);
    }

    public override bool AcceptsHit(AttackerDamage hit)
    {
        if (!base.AcceptsHit(hit) || Guard?.TryBlock(this, hit) == true) return false;
        if (CountsHits) HitCount++;
        if (LivingParent is { } parentEnemy)
        {
            parentEnemy.HitReceiver.Receive(hit);
            return false;
        }
        TryEvade();
        ShowHurt();
        WeakSpot?.BeforeHit(this, hit);
        return true;
    }

    public override void OnHit(FinalDamage damage, DamageController? source)
    {
        WasHit = true;
        // Hits without damage show the health bar, too.
        if (damage.Total <= 0) ShowHealth(Stats.Health.Fraction, Stats.Health.Fraction);
        if (damage.IsBlocked && source.OrNull() is { } hitbox)
            BattleFx.Instance.Play("effects/enemy/parry", hitbox.ContactPoint(this), State.IsFacingLeft, Color);
        if (DropsItems && !State.IsDead && damage.SourceHit.Source != DamageSource.Skill) CountHitForDrop();
        // Only a hero's basic attacks need a hit sound here. Skills have their own sounds.
        if (source.OrNull() is not { DamageSource: DamageSource.Attack } attack || attack.Owner.OrNull() is not PlayerController hero) return;
        hero.SoundController.OrNull()?.Play(damage.IsCritical ? "hit_critical" : attack.Weight == HitWeight.Heavy ? "hit_heavy" : "hit");
    }

    public override void ShowHit(FinalDamage damage, DamageController source, Vector2 position, Vector3 direction)
    {
        base.ShowHit(damage, source, position, direction);
        if (!CanLoseHealth) return;
        if (IsCCImmune)
        {
            // Enemies that can't be staggered play a short hit animation instead.
            if (CurrentSkill is null && !IsAppearing && Animator.GetCurrentAnimation(UnitAnimator.AttackTrack) == "")
                Animator.SetAnimation(UnitAnimator.AttackTrack, Animator.Names.AnimsLightHit[0]);
            return;
        }
        // The stagger replaces the entrance animation.
        if (IsAppearing) Animator.ClearTrack(UnitAnimator.AppearTrack);
        // A lethal hit always knocks the enemy back.
        var isThrown = source.Weight == HitWeight.Heavy || Stats.Health.IsDeadly(damage.Total);
        // A light hit doesn't interrupt an attack. A normal one does until the attack is committed; after that only a knockback does.
        if (isThrown || CurrentSkill is null || source.Weight != HitWeight.Light && !CurrentSkill.IsCommitted)
            ReactToHit(source.Weight, isThrown, direction.X < 0);
    }

    /// <summary>Casts an evasion skill if one is ready. This also ends the stagger of an earlier hit.</summary>
    private void TryEvade()
    {
        if (CurrentSkill is not null || IsAppearing || State.IsDead || HitReaction.IsKnockedOffFeet || IsStunnedOrGrabbed) return;
        foreach (var skill in _activeSkills)
        {
            if (!skill.IsEvasion || !CanCastSkill(skill.Slot, EnemyAICondition.ConditionSubject.Self)) continue;
            HitReaction.End();
            if (!IsStunned()) Cast(skill);
            return;
        }
    }

    private void ShowHealth(float fraction, float previousFraction)
    {
        if (IsElite || IsBoss) BattleSignals.EliteOrBossHit.Post(this);
        else HealthBar.OrNull()?.Show(fraction, previousFraction);
    }

    private void ShowHurt()
    {
        if (HasPart && LinkedEnemy.OrNull() is { } part) part.FlashAfterHit();
        HurtCallback?.Invoke();
    }

    private void CountHitForDrop()
    {
        if (++_hitsSinceDrop < HitsPerDrop) return;
        _hitsSinceDrop = 0;
        if (DroppedItem is { } item) SmartPool.Instance.Spawn(item, Transform.Position, Quaternion.Identity);
    }
}
