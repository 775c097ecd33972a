using System.Numerics;

namespace Eightfold;

/// <summary>
/// Unit in a battle: hero, enemy, boss or pet. Combines the unit's components, such as movement, stats and hit
/// reaction, and has the callbacks through which they report events. The battle updates it.
/// </summary>
public abstract partial class BaseCharacterController : SceneComponent
{
    private readonly Dictionary<VfxEffectDisplay, SceneObject> _statusEffectObjects = [];
    private UnitAnimator? _animator;
    private bool _isPaused;

    protected BaseCharacterController()
    {
        Movement = new UnitMovement(this);
        Tilt = new UnitTilt(this);
        HitReceiver = new HitReceiver(this);
        HealthAndEndurance = new HealthAndEndurance(this);
        HitReaction = new HitReaction(this);
        EffectManager = new CharacterEffectManager(this);
    }

    /// <summary>Id of the hero or of the enemy type.</summary>
    public int Id { get; set; }

    public UnitKind UnitKind { get; set; }

    /// <summary>Whether the unit flies. Gravity only affects it after a knockback.</summary>
    public bool IsFlyingCharacter { get; set; }

    public bool CanMoveThroughGround { get; set; }

    public bool IsBoss { get; set; }

    /// <summary>Whether the unit fights on the enemies' side.</summary>
    public bool IsEnemy { get; set; }

    public UnitLinks Links { get; private set; } = null!;

    /// <summary>Identifies the unit as the source of hits and status effects. Changes with each life.</summary>
    public Guid UnitGuid { get; private set; }

    public UnitState State { get; } = new();

    public UnitStatuses Statuses { get; } = new();

    public UnitMovement Movement { get; }

    public UnitTilt Tilt { get; }

    /// <summary>Set by the first call of <see cref="RecalculateStats"/>. A revived unit gets a new instance.</summary>
    public UnitStats Stats { get; protected set; } = null!;

    public ModifierRouter ModifierRouter { get; } = new();

    /// <summary>Receives the modifiers that affect the unit itself.</summary>
    public UnitModifierReceiver? ModifierReceiver { get; private set; }

    public CombatEvents CombatEvents { get; } = new();

    public HitReceiver HitReceiver { get; }

    public HealthAndEndurance HealthAndEndurance { get; }

    public HitReaction HitReaction { get; }

    public CharacterEffectManager EffectManager { get; }

    public UnitAnimator Animator => _animator ??= CreateAnimator();

    public Skeleton SkeletonAnimation { get; private set; } = null!;

    public SoundController? SoundController { get; private set; }

    /// <summary>Colour of the unit's effects.</summary>
    public virtual Color Color => SkeletonAnimation.EffectiveGlow;

    public MoveKind MoveKind { get; set; }

    /// <summary>Whether the unit is playing its spawn animation. Meanwhile it can't act or be hurt.</summary>
    public bool IsAppearing { get; private set; }

    /// <summary>Whether the unit can lose health.</summary>
    public virtual bool CanLoseHealth => !State.IsDead && !Statuses.Has(UnitStatus.Invulnerable);

    /// <summary>Whether others can choose the unit as their target.</summary>
    public virtual bool CanBeTargeted { get; set; } = true;

    /// <summary>
    /// Whether a dash is moving the unit. Also true after a jump out of the dash, which ends
    /// <see cref="PlayerState.IsDashing"/> but not the movement.
    /// </summary>
    public bool IsDashing { get; set; }

    /// <summary>Whether the edges of holes stop the unit like walls.</summary>
    public virtual bool AvoidsHoles => false;

    /// <summary>Whether the unit moves itself in each fixed step, as pets do. The battle moves all other units.</summary>
    public bool MovesItself { get; set; }

    /// <inheritdoc cref="UnitStatus.CCImmune"/>
    public virtual bool IsCCImmune => Statuses.Has(UnitStatus.CCImmune) || HealthAndEndurance.IsProtectedByEndurance;

    /// <inheritdoc cref="UnitStatus.HardCCImmune"/>
    public virtual bool IsHardCCImmune => Statuses.Has(UnitStatus.HardCCImmune);

    /// <summary>Whether the unit can't be seen. Everything that is attached to it has to be hidden, too.</summary>
    public bool IsInvisible => SkeletonAnimation.Alpha == 0 || Statuses.Has(UnitStatus.Invisible);

    /// <summary>Whether the unit is stunned or grabbed.</summary>
    public bool IsStunnedOrGrabbed => EffectManager.HasEffect(EffectId.Stun) || EffectManager.HasEffect(EffectId.Grabbed);

    /// <summary>Whether the unit can be stunned, grabbed or knocked back.</summary>
    public bool CanBeHeld => !IsCCImmune && !IsHardCCImmune;

    /// <summary>
    /// Unit that is holding this one, or null. A hero who is held can only be hit by the holder, or by a
    /// <see cref="DamageArea"/>.
    /// </summary>
    public BaseCharacterController? Holder
    {
        get
        {
            for (var i = EffectManager.Effects.Count - 1; i >= 0; i--)
                if (EffectManager.Effects[i] is CharacterEffectHold effect && effect.Holder.OrNull() is { } holder)
                    return holder;
            return null;
        }
    }

    /// <summary>Whether attacks that touch the unit count as hits.</summary>
    public virtual bool CanTakeHits => CanLoseHealth && !IgnoresHits && !State.IsDead;

    /// <summary>Whether hits have no effect at all, neither damage nor status effects.</summary>
    protected virtual bool IgnoresHits => Statuses.Has(UnitStatus.HitImmune) || EffectManager.HasEffect(EffectId.Immunity);

    /// <summary>Called when the unit dies. Cleared when it returns to the pool.</summary>
    public Action? Died { get; set; }

    public Vector2 Position2D => Transform.Position.AsVector2();

    /// <summary>Centre of the body, at which others aim.</summary>
    public Vector2 Middle => Links.CenterPoint.Position.AsVector2();

    /// <summary>Position of damage numbers and other texts about the unit.</summary>
    public Vector2 HeadPosition => (Links.DamageNumberPosition.OrNull() ?? Transform).Position.AsVector2();

    /// <summary>Returns the squared distance for an offset to another unit. Height only counts if this unit flies.</summary>
    public float GetSquaredDistance(Vector2 offset) => offset.X * offset.X + (IsFlyingCharacter ? offset.Y * offset.Y : 0);

    /// <summary>Recalculates the unit's stats and modifiers.</summary>
    public abstract void RecalculateStats();

    /// <summary>Updates the unit. Called once per frame.</summary>
    public abstract void UpdateCharacter();

    public void SetPosition(Vector3 position) => Transform.Teleport(position);

    /// <summary>Turns the unit's afterimages on or off.</summary>
    public void SetAfterImages(bool isActive)
    {
        if (SkeletonAnimation.Object.Get<AfterImages>() is { } images) images.IsEmitting = isActive;
    }

    /// <summary>Whether the unit turns to the attacker after a light hit.</summary>
    public virtual bool TurnsToAttacker => true;

    /// <summary>Turns the unit to the left or right.</summary>
    public virtual void SetFacingLeft(bool isLeft)
    {
        if (isLeft == State.IsFacingLeft) return;
        State.IsFacingLeft = isLeft;
        Transform.LocalRotation = isLeft ? UtilityGame.FacingLeftRotation : Quaternion.Identity;
        Tilt.OnTurned();
    }

    public void TurnRound() => SetFacingLeft(!State.IsFacingLeft);

    /// <inheritdoc cref="UnitStatus.Stunned"/>
    public bool IsStunned() => Statuses.Has(UnitStatus.Stunned);

    /// <summary>
    /// Plays the animation of the latest status effect that holds the unit, or else the idle animation. Does nothing
    /// while the unit is frozen or reacting to a hit.
    /// </summary>
    public void PlayStatusAnimation()
    {
        if (State.IsDead || !HitReaction.IsOver || EffectManager.HasEffect(EffectId.Freeze)) return;
        for (var i = EffectManager.Effects.Count - 1; i >= 0; i--)
            if (EffectManager.Effects[i] is CharacterEffectHold { IsRunning: true } hold)
            {
                hold.PlayAnimation();
                return;
            }
        PlayIdle();
    }

    /// <summary>Unit whose side this one fights on: for a pet its hero, otherwise the unit itself.</summary>
    public virtual BaseCharacterController Leader => this;

    /// <summary>Whether the units are opponents. In a duel, the AI controls one of the two heroes.</summary>
    public bool IsFoe(BaseCharacterController other)
    {
        return IsHeroAI(this) != IsHeroAI(other);

        static bool? IsHeroAI(BaseCharacterController unit) => unit.Leader.OrNull() is PlayerController hero ? hero.IsBot : null;
    }

    /// <summary>Freezes the unit without a visible effect, or unfreezes it.</summary>
    public void SetPaused(bool value)
    {
        if (value == _isPaused) return;
        _isPaused = value;
        if (value) Statuses.Request(nameof(SetPaused), UnitStatus.Immovable);
        else Statuses.Release(nameof(SetPaused));
        SkeletonAnimation.Enabled = !value;
        Movement.Stop();
    }

    /// <summary>Revives the unit with full health.</summary>
    public void ReviveWithFullHealth()
    {
        SetDead(false);
        Stats.RefillHealth();
    }

    /// <summary>Ends all effects and animations before the unit is reused.</summary>
    public virtual void Reset()
    {
        EffectManager.ClearAll();
        HitReaction.End();
        ResetColors();
        ReattachPart();
        StopRoutines();
        Animator.ResetSkeleton();
    }

    /// <summary>Prepares the unit for another life after it was taken from the pool.</summary>
    public virtual void OnSpawn()
    {
        UnitGuid = Guid.NewGuid();
        _fadeRoutine?.Stop();
        SetPaused(false);
        Statuses.Clear();
        ReattachPart();
        (SkeletonAnimation.TimeScale, SkeletonAnimation.Alpha) = (1, 1);
        // Clears the pose of the previous death. A flying unit has died on the ground.
        (State.IsGrounded, State.IsFacingLeft, Transform.LocalRotation) = (false, false, Quaternion.Identity);
        Animator.ResetSkeleton();
        Tilt.Reset();
        Movement.SetFalling(false);
        Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
    }

    public virtual void SetDead(bool value) => State.IsDead = value;

    /// <summary>Runs an action after a delay, unless the unit has died by then.</summary>
    public void RunIfAliveAfter(float seconds, Action action) => this.InvokeAfter(seconds, () =>
    {
        if (!State.IsDead) action();
    });

    /// <summary>Called before a hit is processed.</summary>
    /// <returns>Whether the hit has any effect. Status effects also apply to a unit that can't lose health.</returns>
    public virtual bool AcceptsHit(AttackerDamage hit) => !State.IsDead && !IgnoresHits;

    /// <summary>Knocks the unit back, unless it is immune.</summary>
    public virtual void KnockBack(HitWeight weight, bool pushesLeft) => HitReaction.KnockBack(weight, pushesLeft);

    /// <summary>Called when a hit of this unit has landed.</summary>
    public virtual void OnHitLanded(DamageController damageController, BaseCharacterController target) { }

    /// <summary>Called when an animation has spawned an effect.</summary>
    public virtual void OnFrameEffectSpawned(FrameEffect frameEffect, SceneObject fx) { }

    /// <summary>Called when the unit has lost health by a hit.</summary>
    public virtual void OnHpLost(float amount) { }

    /// <summary>Attaches the visual effect of a status effect. If one is attached already, it is kept.</summary>
    /// <param name="visual">Object with the visual effect. Ignored if one is already attached.</param>
    public void AttachStatusEffectVisual(VfxEffectDisplay key, SceneObject visual)
    {
        if (!_statusEffectObjects.TryAdd(key, visual)) visual = _statusEffectObjects[key];
        visual.Transform.SetParent(Links.GetStatusEffectAnchor(key.EffectId), keepWorldPose: false);
        visual.Transform.LocalPosition = GetStatusEffectOffset(key);
    }

    public SceneObject? GetStatusEffectVisual(VfxEffectDisplay key) => _statusEffectObjects.GetValueOrDefault(key);

    /// <summary>Called when the unit's health has changed. Both values are fractions.</summary>
    public virtual void OnHealthChanged(float fraction, float previousFraction)
    {
        if (fraction < previousFraction) CombatEvents.RaiseEvent(CharacterEventType.OnHpBelow);
        else if (fraction > previousFraction) CombatEvents.RaiseEvent(CharacterEventType.OnHpHigher);
    }

    /// <summary>Called when the unit has landed, or has hit a wall after a knockback.</summary>
    /// <param name="isWall">Whether it was a wall.</param>
    public virtual void OnImpact(bool isWall, Vector2 hitPosition)
    {
        if (isWall)
        {
            if (Movement.IsFalling) BattleFx.Instance.Play("effects/common/impact_wall", hitPosition, isLeft: hitPosition.X < Position2D.X);
            else if (!State.IsDead) HitReaction.LieDown(pushesLeft: !State.IsFacingLeft, liesOnFace: false);
            return;
        }
        if (!Movement.KeepsForcesOnLanding) Movement.RemoveForces(ForceAxis.X);
        if (State.IsDead) PlayDeathLanding();
        else if (Movement.IsFalling) HitReaction.OnLanded();
    }

    /// <summary>Activates or deactivates the unit's attack colliders.</summary>
    public virtual void SetAttackColliders(AttackColliders type, bool isActive)
    {
        if (Links.AttackColliderRoot != null) Links.AttackColliderRoot.ActiveSelf = isActive;
    }

    public virtual void OnBlockedOnLeft() { }
    public virtual void OnBlockedOnRight() { }

    /// <summary>Called when the unit hits a wall while falling or after a knockback.</summary>
    public virtual void OnThrownAgainstWall() { }

    /// <summary>Starts or ends the state in which the unit plays its spawn animation.</summary>
    /// <param name="canLoseHealthAfterwards">Whether the unit can be hurt afterwards.</param>
    public void SetAppearing(bool value, bool canLoseHealthAfterwards = true)
    {
        var hasEnded = IsAppearing && !value;
        IsAppearing = value;
        if (!value && canLoseHealthAfterwards) Statuses.Release(nameof(IsAppearing));
        if (hasEnded) OnSpawnAnimationEnded();
    }

    /// <summary>Called when the spawn animation has ended.</summary>
    public virtual void OnSpawnAnimationEnded() { }

    public virtual void PlayIdle() { }
    public virtual void PlayDeathLanding() { }
    public virtual void PlayDeath(bool isRunning) { }
    public virtual void StopAllActions() { }

    /// <summary>Called when another collider has touched one of the unit's trigger colliders.</summary>
    public virtual void OnTriggerContactBegin(Collider other, TriggerReporter reporter)
    {
        if (!CanTakeHits || other.Object.Get<DamageController>() is not { DetectsContacts: false } hit || !hit.CanHit(this)) return;
        HitReceiver.Receive(IsEnemy ? hit.GetDamageFor(Position2D) : hit.GetDamage(), hit);
    }

    public virtual void OnTriggerContactEnd(Collider other, TriggerReporter reporter) { }
    public virtual void OnCollisionBegin(Hit hit) { }
    public virtual void OnCollisionEnd(Collider other) { }

    /// <summary>Offset of a status effect's visuals from their anchor.</summary>
    protected virtual Vector3 GetStatusEffectOffset(VfxEffectDisplay effect) => Vector3.Zero;

    /// <summary>Creates the animation controller for this kind of unit.</summary>
    protected abstract UnitAnimator CreateAnimator();

    protected override void OnCreated()
    {
        Links = Object.Get<UnitLinks>()!;
        SkeletonAnimation = Links.AnimationContainer.Get<Skeleton>()!;
        _hitFeedback = SkeletonAnimation.Object.Get<HitFeedback>();
        SoundController = Object.GetInChildren<SoundController>(includeInactive: true);
        UnitGuid = Guid.NewGuid();
        State.IsControlled = true;
    }

    protected override void OnEveryFrame()
    {
        EffectManager.OnEveryFrame(World.Time.Delta);
        HealthAndEndurance.RegenerateEndurance(World.Time.Delta);
        HitReaction.OnEveryFrame();
        // The feet adapt to the slope over a few frames. Lying units aren't affected.
        var slope = State.IsDead || HitReaction.IsLying ? 0 : Movement.Slope;
        SkeletonAnimation.Slope += (slope - SkeletonAnimation.Slope) * 0.3f;
        Tilt.Update();
    }

    /// <summary>Also destroys the severed part, which isn't a child of this object.</summary>
    protected override void OnTeardown()
    {
        SplitPart.OrNull()?.Object.Destroy();
    }

    protected override void OnFixedStep()
    {
        if (MovesItself) Movement.UpdateFixedStep();
    }

    /// <summary>Replaces the modifier receiver, so that modifiers which are applied again don't count twice.</summary>
    protected void RenewModifierReceiver()
    {
        if (ModifierReceiver is { } oldReceiver) ModifierRouter.RemoveReceiver(oldReceiver);
        ModifierRouter.ClearReceivers();
        ModifierReceiver = new UnitModifierReceiver(this);
        ModifierRouter.RegisterReceiver(ModifierReceiver);
        HealthAndEndurance.StartLife();
    }
}
