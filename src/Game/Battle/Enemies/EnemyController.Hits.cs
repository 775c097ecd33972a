using System.Numerics;

namespace Eightfold;

/// <summary>What a hit means to an enemy, beside what it does to everybody.</summary>
public partial class EnemyController
{
    private int _countHurt;

    /// <summary>It counts what hits it: its mind changes how it fights by that.</summary>
    public bool ConToChangeMode2 { get; set; }

    public int CountHit { get; set; }

    /// <summary>What hits it hurts the enemy that it is a part of, as long as that lives.</summary>
    public bool IsChild { get; set; }

    /// <summary>It has a part with a life of its own, which feels what hits it.</summary>
    public bool IsParent { get; set; }

    /// <summary>The other one of the two: the part of a parent, the parent of a part.</summary>
    public EnemyController? ControllerParent { get; set; }

    /// <summary>It loses something of itself when it has been hurt often enough. Skills don't count.</summary>
    public bool UseChildSpawn { get; set; }

    public int MaxHurtToSpawn { get; set; } = 5;

    /// <summary>What it loses then; it may be nothing that is seen.</summary>
    public Template? DroppedItem { get; set; }

    public Action? OnGetHurt { get; set; }

    public WeakSpot? WeakSpot { get; set; }

    /// <summary>Nothing shakes a boss but what is his own weakness.</summary>
    public override bool IsCCImmune => IsBoss || base.IsCCImmune;

    /// <summary>Who is still to come out of the dead isn't.</summary>
    private bool IsSeenAsleep => this.IsAsleep() && SkeletonAnimation.Alpha > 0;

    [AliveOrNull]
    private EnemyController? Whole => IsChild && ControllerParent.OrNull() is { State.IsDead: false } parent ? parent : null;

    /// <summary>Who sleeps until his turn comes looks awake: that blades glance off him tells that he isn't to be fought yet.</summary>
    public override void TriggerBridge2DEnter(Collider other, Trigger2DBridge bridge)
    {
        if (IsSeenAsleep && other.Object.Get<DamageController>().OrNull() is { } blow && blow.CharacterController.OrNull() is PlayerController)
            BattleFx.Instance.Play("effects/enemy/parry", blow.MeetingPoint(this), State.FlipChar, Color);
        else base.TriggerBridge2DEnter(other, bridge);
    }

    public override bool Feels(DamageAttacker attacker)
    {
        if (!base.Feels(attacker) || Guard?.Stops(this, attacker) == true) return false;
        if (ConToChangeMode2) CountHit++;
        if (Whole is { } whole)
        {
            whole.TakeDamage.Execute(attacker);
            return false;
        }
        Evade();
        SetAnimatorGetHurt();
        WeakSpot?.Feel(this, attacker);
        return true;
    }

    public override void OnHit(FinalDamage damage, DamageController? source)
    {
        IsHurting = true;
        // A hit that does nothing shows just that.
        if (damage.Total <= 0) ShowHealth(Stat.Health.Percent, Stat.Health.Percent);
        if (damage.IsBlock && source.OrNull() is { } blunt) BattleFx.Instance.Play("effects/enemy/parry", blunt.MeetingPoint(this), State.FlipChar, Color);
        if (UseChildSpawn && !State.IsDead && damage.Attacker.DamageSourceType != DamageSource.Skill) DropItemBoss3();
        // Only a hero's plain blows are heard as they meet; a skill sounds by itself.
        if (source.OrNull() is not { DamageSource: DamageSource.Attack } blow || blow.CharacterController.OrNull() is not PlayerController hero) return;
        hero.SoundController.OrNull()?.Play(damage.IsCritical ? "hit_critical" : blow.Weight == HitWeight.Heavy ? "hit_heavy" : "hit");
    }

    public override void ShowHit(FinalDamage damage, DamageController source, Vector2 place, Vector3 direction)
    {
        base.ShowHit(damage, source, place, direction);
        if (IsCCImmune || !CanHurt) return;
        // That was the end of its entrance.
        if (IsShowTime) SpineController.ClearTrack(SpineController.AppearTrack);
        // Whoever is killed by a blow flies, however light it was.
        var isThrown = source.Weight == HitWeight.Heavy || Stat.Health.IsDeadly(damage.Total);
        // No light blow puts it off its own, and once that is on its way one has to go aside, or throw it.
        if (isThrown || Skill is null || source.Weight != HitWeight.Light && !Skill.IsCommitted) Stagger(source.Weight, isThrown, direction.X < 0);
    }

    /// <summary>Who reels from one blow can still get away from the next.</summary>
    private void Evade()
    {
        if (Skill is not null || IsShowTime || State.IsDead || HitReaction.IsDown || IsReceivedCC) return;
        foreach (var skill in _skills)
        {
            if (!skill.IsEvasion || !CanCastSkill(skill.Slot, EnemyAICondition.Type.Self)) continue;
            HitReaction.End();
            if (!IsStunned()) Cast(skill);
            return;
        }
    }

    private void ShowHealth(float percent, float percentBefore)
    {
        if (IsSpecial || IsBoss) BattleSignals.ShowHealthEnemy.Post(this);
        else HealthBar.OrNull()?.Show(percent, percentBefore);
    }

    private void SetAnimatorGetHurt()
    {
        if (IsParent && ControllerParent.OrNull() is { } part) part.OnTakeDamageChangeColor();
        OnGetHurt?.Invoke();
        // Who can't be shaken shows at least that he feels it.
        if (IsCCImmune && Skill is null && !IsShowTime && SpineController.GetCurrentAnimation(SpineController.AttackTrack) == "")
            SpineController.SetAnimation(SpineController.AttackTrack, SpineController.View.AnimOnHitArray[0]);
    }

    private void DropItemBoss3()
    {
        if (++_countHurt < MaxHurtToSpawn) return;
        _countHurt = 0;
        if (DroppedItem is { } item) SmartPool.Instance.Spawn(item, Transform.Position, Quaternion.Identity);
    }
}
