using System.Numerics;

namespace Eightfold;

/// <summary>
/// A unit of a battle: hero, enemy or boss. It holds what makes one up, each in a class of its own, and the hooks by
/// which these tell it what happened. The battle drives it.
/// </summary>
public abstract partial class BaseCharacterController : SceneComponent
{
    private readonly Dictionary<VfxEffectDisplay, SceneObject> _effectObjects = [];
    private SpineController? _spineController;
    private bool _isFrozen;

    protected BaseCharacterController()
    {
        Movement = new UnitMovement(this);
        Tilt = new UnitTilt(this);
        TakeDamage = new TakeDamage(this);
        ProcessHealth = new ProcessHealth(this);
        HitReaction = new HitReaction(this);
        EffectManager = new CharacterEffectManager(this);
    }

    /// <summary>The id of the hero, or of the kind of enemy.</summary>
    public int Id { get; set; }

    public TypeCharacter TypePlayer { get; set; }

    /// <summary>It flies by itself: nothing pulls it down unless it is thrown.</summary>
    public bool IsFlyingCharacter { get; set; }

    public bool CanMoveThroughGrounds { get; set; }

    public bool IsBoss { get; set; }

    /// <summary>It fights on the enemies' side.</summary>
    public bool IsEnemy { get; set; }

    public ControllerLinksHelperBase LinksHelper { get; private set; } = null!;

    /// <summary>Known by it as the source of hits and effects; a new one for each life.</summary>
    public Guid UnitGuid { get; private set; }

    public BaseUnitState State { get; } = new();

    public UnitHolds Holds { get; } = new();

    public UnitMovement Movement { get; }

    public UnitTilt Tilt { get; }

    /// <summary>There from the first <see cref="UpdateInfo"/> on; a revived unit has a new one.</summary>
    public StatController Stat { get; protected set; } = null!;

    public ModifierBridge ModifierBridge { get; } = new();

    /// <summary>Takes what changes the unit itself.</summary>
    public CharacterModifierReceiver? ModifierReceiver { get; private set; }

    public CharacterTriggerEvent CharacterTriggerEvent { get; } = new();

    /// <summary>Every hit reaches it through this.</summary>
    public TakeDamage TakeDamage { get; }

    public ProcessHealth ProcessHealth { get; }

    public HitReaction HitReaction { get; }

    public CharacterEffectManager EffectManager { get; }

    /// <summary>Plays its animations.</summary>
    public SpineController SpineController => _spineController ??= CreateSpineController();

    public Skeleton SkeletonAnimation { get; private set; } = null!;

    public SoundController? SoundController { get; private set; }

    /// <summary>Of all that it leaves behind.</summary>
    public virtual Color Color => SkeletonAnimation.EffectiveGlow;

    public TypeMove TypeMoveChar { get; set; }

    /// <summary>It makes its entrance: it neither acts nor can be hurt.</summary>
    public bool IsShowTime { get; private set; }

    /// <summary>False while nothing can hurt it.</summary>
    public virtual bool CanHurt => !State.IsDead && !Holds.Has(Hold.Unhurtable);

    /// <summary>False while nobody sees it as a target.</summary>
    public virtual bool CanBeInSight { get; set; } = true;

    /// <summary>A dash is under way.</summary>
    public bool IsDashing { get; set; }

    /// <summary>It takes its own steps: a hero that dies is no longer driven by the battle.</summary>
    public bool SelfFixUpdate { get; set; }

    /// <inheritdoc cref="Hold.CCImmune"/>
    public virtual bool IsCCImmune => Holds.Has(Hold.CCImmune) || ProcessHealth.IsEndurance;

    /// <inheritdoc cref="Hold.HardCCImmune"/>
    public virtual bool IsHardCCImmune => Holds.Has(Hold.HardCCImmune);

    /// <summary>Stunned, or in somebody's grip.</summary>
    public bool IsReceivedCC => EffectManager.HaveEffect(EffectId.Stun) || EffectManager.HaveEffect(EffectId.Grabbed);

    /// <summary>Something can hold it or throw it now.</summary>
    public bool CanBeHeld => !IsCCImmune && !IsHardCCImmune;

    /// <summary>Who has it in his grip: nobody else can hurt it.</summary>
    public BaseCharacterController? SourceMakeDamageWhenIsCC
    {
        get
        {
            for (var i = EffectManager.Effects.Count - 1; i >= 0; i--)
                if (EffectManager.Effects[i] is CharacterEffectHold grip && grip.Holder.OrNull() is { } holder)
                    return holder;
            return null;
        }
    }

    /// <summary>What touches it is a hit. To the dead that means nothing.</summary>
    public virtual bool TakesHits => CanHurt && !IsSpared && !State.IsDead;

    /// <summary>Nothing does anything to it, whether it could be hurt or not.</summary>
    protected virtual bool IsSpared => Holds.Has(Hold.Immortal) || EffectManager.HaveEffect(EffectId.Immunity);

    /// <summary>Tells whoever waits for the end of this very unit.</summary>
    public Action? OnDeadEvent { get; set; }

    public Vector2 Position2D => Transform.Position.AsVector2();

    /// <summary>What others aim at.</summary>
    public Vector2 Middle => LinksHelper.TransformPosAnim.Position.AsVector2();

    /// <summary>Where numbers and words about it are seen.</summary>
    public Vector2 Head => (LinksHelper.PosShowLostHp.OrNull() ?? Transform).Position.AsVector2();

    /// <summary>How far a way is for it, squared. Height only counts for those who fly.</summary>
    public float GetSqrDistance(Vector2 way) => way.X * way.X + (IsFlyingCharacter ? way.Y * way.Y : 0);

    /// <summary>Gives it new stats, with all that changes them.</summary>
    public abstract void UpdateInfo();

    /// <summary>What it does in a frame.</summary>
    public abstract void UpdateCharacter();

    public void SetPosition(Vector3 position) => Transform.Place(position);

    /// <summary>Leaves shapes of it behind.</summary>
    public void ActiveGhostAnimate(bool isActive)
    {
        if (SkeletonAnimation.Object.Get<AfterImages>() is { } images) images.IsEmitting = isActive;
    }

    /// <summary>A light blow makes it look at who has struck it.</summary>
    public virtual bool TurnsToBlows => true;

    /// <summary>Turns it to the left, or to the right.</summary>
    public virtual void SetPlayerFlip(bool isFlip)
    {
        if (isFlip == State.FlipChar) return;
        State.FlipChar = isFlip;
        Transform.LocalRotation = isFlip ? UtilityGame.FlipCharacter : Quaternion.Identity;
    }

    public void ReversePlayerFlip() => SetPlayerFlip(!State.FlipChar);

    public bool IsStunned() => Holds.Has(Hold.Stunned);

    /// <summary>
    /// Something has begun or ended to hold it: it shows the last thing that still does, or is at ease. Ice lets no pose
    /// change, and who reels or lies does so to the end.
    /// </summary>
    public void ShowWhatHoldsIt()
    {
        if (State.IsDead || !HitReaction.IsOver || EffectManager.HaveEffect(EffectId.Freeze)) return;
        for (var i = EffectManager.Effects.Count - 1; i >= 0; i--)
            if (EffectManager.Effects[i] is CharacterEffectHold { IsRunning: true } hold)
            {
                hold.Pose();
                return;
            }
        SetAnimIdle();
    }

    /// <summary>Whose side it fights on: a pet is its hero's.</summary>
    public virtual BaseCharacterController Leader => this;

    /// <summary>Whether the two hurt each other. Of two heroes a computer plays one.</summary>
    public bool IsFoe(BaseCharacterController other)
    {
        return IsHeroAI(this) != IsHeroAI(other);

        static bool? IsHeroAI(BaseCharacterController unit) => unit.Leader.OrNull() is PlayerController hero ? hero.IsHeroAI : null;
    }

    /// <summary>Stops it where it is, unseen, and lets it go on.</summary>
    public void TurnOffAllUpdate(bool value)
    {
        if (value == _isFrozen) return;
        _isFrozen = value;
        if (value) Holds.Request(nameof(TurnOffAllUpdate), Hold.Still);
        else Holds.Release(nameof(TurnOffAllUpdate));
        SkeletonAnimation.Enabled = !value;
        Movement.Stop();
    }

    /// <summary>Alive, and as healthy as it can be.</summary>
    public void RecoveryFullHP()
    {
        SetDead(false);
        Stat.SetFullHp();
    }

    /// <summary>Ends what it still does, before it is used again.</summary>
    public virtual void Reset()
    {
        EffectManager.ClearAll();
        HitReaction.End();
        ClearColorObject();
        ResetSplitPart();
        StopRoutines();
        SpineController.SetToSetupPose();
    }

    /// <summary>Taken from the pool for another life.</summary>
    public virtual void OnSpawn()
    {
        UnitGuid = Guid.NewGuid();
        _deSpawning?.Stop();
        TurnOffAllUpdate(false);
        Holds.Clear();
        ResetSplitPart();
        // However it fell.
        (State.FlipChar, Transform.LocalRotation) = (false, Quaternion.Identity);
        SpineController.SetToSetupPose();
        Tilt.ClearRotate();
        Movement.SetFall(false);
        Movement.StopWithForces(ForceType.X, ForceType.Y);
    }

    public virtual void SetDead(bool value) => State.IsDead = value;

    /// <summary>What it still does so many seconds from now, unless it has died by then.</summary>
    public void IfAliveAfter(float seconds, Action deed) => this.StartDelayMethod(seconds, () =>
    {
        if (!State.IsDead) deed();
    });

    /// <summary>A hit has come as far as this unit.</summary>
    /// <returns>Whether it does anything to it. Who can't be hurt loses no health by it, but may still burn.</returns>
    public virtual bool Feels(DamageAttacker attacker) => !State.IsDead && !IsSpared;

    /// <summary>Throws it, if it isn't held upright.</summary>
    public virtual void KnockAway(HitWeight weight, bool isLeft) => HitReaction.Fly(weight, isLeft);

    /// <summary>One of its hits has landed.</summary>
    public virtual void OnAttackSucceed(DamageController damageController, BaseCharacterController target) { }

    /// <summary>An animation brought an effect along.</summary>
    public virtual void OnPlayEffectByFrameSpawn(FrameEffect queueItem, SceneObject fx) { }

    /// <summary>A hit took so much of its health.</summary>
    public virtual void OnHpLost(float amount) { }

    /// <summary>Shows something at the unit as long as an effect lasts; the first thing shown for an effect stays.</summary>
    public void AddEffectSceneObject(VfxEffectDisplay key, SceneObject target)
    {
        if (!_effectObjects.TryAdd(key, target)) target = _effectObjects[key];
        target.Transform.SetParent(LinksHelper.GetVfxEffectPosition(key.EffectId), keepWorldPose: false);
        target.Transform.LocalPosition = GetEffectPosition(key);
    }

    public SceneObject? GetEffectObject(VfxEffectDisplay key) => _effectObjects.GetValueOrDefault(key);

    /// <summary>Its share of health changed.</summary>
    public virtual void OnHeathChange(float percent, float percentBefore)
    {
        if (percent < percentBefore) CharacterTriggerEvent.OnTrigger(CharacterEventType.OnHpBelow);
        else if (percent > percentBefore) CharacterTriggerEvent.OnTrigger(CharacterEventType.OnHpHigher);
    }

    /// <summary>It came down to the ground, or was thrown against a wall.</summary>
    /// <param name="isX">It was a wall.</param>
    public virtual void OnTouchGround(bool isX, Vector2 hitPosition)
    {
        if (isX)
        {
            if (Movement.IsFalling) BattleFx.Instance.Play("effects/common/impact_wall", hitPosition, isLeft: hitPosition.X < Position2D.X);
            else if (!State.IsDead) HitReaction.LieDown(isLeft: !State.FlipChar, isSlammed: false);
            return;
        }
        if (!Movement.DisableClearXOnTouchGround) Movement.ClearListForceOnCollide(ForceType.X);
        if (State.IsDead) SetAnimDieLanding();
        else if (Movement.IsFalling) HitReaction.Land();
    }

    /// <summary>Switches the colliders with which it hits others.</summary>
    public virtual void TurnOnCollider(ColliderType type, bool turnOn)
    {
        if (LinksHelper.RootCollider != null) LinksHelper.RootCollider.ActiveSelf = turnOn;
    }

    public virtual void OnMoveLeftCollideWall() { }
    public virtual void OnMoveRightCollideWall() { }

    /// <summary>It bumped into a wall while it was falling or thrown.</summary>
    public virtual void OnCollideWall() { }

    /// <summary>Begins or ends its entrance.</summary>
    /// <param name="setCanHurt">Once it has made it, it can be hurt.</param>
    public void SetShowTime(bool value, bool setCanHurt = true)
    {
        var hasEnded = IsShowTime && !value;
        IsShowTime = value;
        if (!value && setCanHurt) Holds.Release(nameof(IsShowTime));
        if (hasEnded) OnEndShowTime();
    }

    /// <summary>It has made its entrance.</summary>
    public virtual void OnEndShowTime() { }

    public virtual void SetAnimIdle() { }
    public virtual void SetAnimDieLanding() { }
    public virtual void PlayDead(bool isRunning) { }
    public virtual void StopAllActions() { }

    /// <summary>One of its colliders feels another.</summary>
    public virtual void TriggerBridge2DEnter(Collider other, Trigger2DBridge bridge)
    {
        if (!TakesHits || other.Object.Get<DamageController>() is not { IsPersistentAoe: false } hit || !hit.CanHit(this)) return;
        TakeDamage.Execute(IsEnemy ? hit.GetDamageCheckCollide(Position2D) : hit.GetDamage(), hit);
    }

    public virtual void TriggerBridge2DExit(Collider other, Trigger2DBridge bridge) { }
    public virtual void CollisionBridge2DEnter(Hit hit) { }
    public virtual void CollisionBridge2DExit(Collider other) { }

    /// <summary>How far from its anchor an effect is seen.</summary>
    protected virtual Vector3 GetEffectPosition(VfxEffectDisplay effect) => Vector3.Zero;

    /// <summary>What plays the animations of this kind of unit.</summary>
    protected abstract SpineController CreateSpineController();

    protected override void OnCreated()
    {
        LinksHelper = Object.Get<ControllerLinksHelperBase>()!;
        SkeletonAnimation = LinksHelper.AnimationContainer.Get<Skeleton>()!;
        _shock = SkeletonAnimation.Object.Get<HitShock>();
        SoundController = Object.GetInChildren<SoundController>(includeInactive: true);
        UnitGuid = Guid.NewGuid();
        State.IsControl = true;
    }

    protected override void OnEveryFrame()
    {
        EffectManager.OnEveryFrame(World.Time.Delta);
        ProcessHealth.RegenEndurance(World.Time.Delta);
        HitReaction.OnEveryFrame();
        // Feet find the slope over a few frames; who lies has none on it.
        var slope = State.IsDead || HitReaction.Lies ? 0 : Movement.Slope;
        SkeletonAnimation.Slope += (slope - SkeletonAnimation.Slope) * 0.3f;
        Tilt.Advance();
    }

    /// <summary>What it lost lies somewhere else.</summary>
    protected override void OnTeardown()
    {
        SplitPart.OrNull()?.Object.Destroy();
    }

    protected override void OnFixedStep()
    {
        if (SelfFixUpdate) Movement.BaseFixUpdate();
    }

    /// <summary>In place of what took its modifiers before, which would count them twice.</summary>
    protected void RenewModifierReceiver()
    {
        if (ModifierReceiver is { } old) ModifierBridge.RemoveReceiver(old);
        ModifierBridge.ClearReceivers();
        ModifierReceiver = new CharacterModifierReceiver(this);
        ModifierBridge.RegisterReceiver(ModifierReceiver);
        ProcessHealth.Begin();
    }
}
