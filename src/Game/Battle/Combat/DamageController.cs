using System.Numerics;

namespace Eightfold;

/// <summary>
/// Makes the collider of its object deal damage: a melee hitbox, a projectile, an explosion. Each new contact is one
/// hit. A collider that is disabled and enabled again can hit the same units again.
/// </summary>
public class DamageController : SceneComponent
{
    /// <summary>Distance from the neck to the middle of a head, in world units.</summary>
    private const float NeckToHeadCenterDistance = 0.3f;

    /// <summary>Minimum horizontal movement or offset that gives a hit a direction, in world units.</summary>
    private const float MinPushDirection = 0.01f;

    /// <summary>Reused copy of the damage, for objects that keep the values with which they were fired.</summary>
    private AttackerDamage? _damageCopy;

    private Collider? _collider;
    private Vector2 _startPosition;
    private Vector2 _direction;
    private int _activeFrames;

    /// <summary>Identifies this object as the source of the status effects that it applies.</summary>
    public Guid EffectSourceId { get; } = Guid.NewGuid();

    /// <summary>Unit that deals the damage. Null for traps.</summary>
    public BaseCharacterController? Owner { get; set; }

    /// <summary>Provides the damage of the hits.</summary>
    public IDamageProvider? Damage { get; protected set; }

    /// <summary>Attack that this object belongs to, and that is notified of hits. Null for none.</summary>
    public AttackRunner? Attack { get; set; }

    /// <summary>Provides the owner when the object is initialized. Null if the owner is set directly.</summary>
    public SkillEffectOwner? EffectOwner { get; set; }

    /// <summary>Index of the hit in <see cref="Damage"/>.</summary>
    public int DamageIndex { get; set; }

    public DamageSource DamageSource { get; set; } = DamageSource.Attack;

    /// <summary>Whether hits apply status effects but no damage.</summary>
    public bool DealsNoDamage { get; set; }

    public bool IsBullet { get; set; }

    /// <summary>Whether the object is independent of its owner, like a projectile. Its damage is fixed when it is fired.</summary>
    public bool IsIndependent { get; set; }

    /// <summary>Whether the owner cancels its attack once the attack has killed a hero.</summary>
    public bool StopsAfterHeroKill { get; set; }

    /// <summary>Whether this object detects contacts itself. Otherwise the units that it touches do.</summary>
    public virtual bool DetectsContacts => false;

    /// <summary>Status effects that the hits apply in addition to those of <see cref="Damage"/>.</summary>
    public ModifierDefinition? AdditionalEffects
    {
        get;
        set => (field, ParsedEffects) = (value, value?.GetModifierEffects() ?? []);
    }

    internal List<EffectData> ParsedEffects { get; private set; } = [];

    public HitWeight Weight { get; set; } = HitWeight.Normal;

    public Color Color { get; set; } = Color.White;

    /// <summary>Sets the unit that deals the damage. Must be called each time the object is taken from its pool.</summary>
    /// <param name="usesOwnerDamage">Whether the owner itself provides the damage, as enemies and pets can.</param>
    public virtual void SetOwner(BaseCharacterController owner, bool usesOwnerDamage = false)
    {
        (Owner, Attack) = (owner, null);
        if (usesOwnerDamage) UseOwnerDamage();
    }

    /// <summary>Sets the damage. An independent object gets a copy; others always use the current values.</summary>
    public void SetDamage(IDamageProvider damage) => Damage = IsIndependent ? CopyDamage(damage) : damage;

    /// <summary>Returns the damage of the next hit. Null if no damage has been set: the object then can't hit.</summary>
    public AttackerDamage? GetDamage()
    {
        if (Damage is null) UseFallbackDamage();
        if (Damage?.GetDamage(DamageIndex) is not { } damage) return null;
        (damage.SourceHitbox, damage.EffectSourceId, damage.Source) = (this, EffectSourceId, DamageSource);
        return damage;
    }

    /// <summary>Returns the damage for an enemy. Some attacks deal more or less depending on its position.</summary>
    public virtual AttackerDamage? GetDamageFor(Vector2 targetPosition) => GetDamage();

    /// <summary>Whether walls between the owner and an enemy block the hit. Projectiles in flight ignore this.</summary>
    public bool IsBlockedByObstacles { get; set; } = true;

    /// <summary>Whether the object can hit a unit. Walls can protect enemies. A hero who is being held can only be hurt by the holder.</summary>
    public virtual bool CanHit(BaseCharacterController unit) => !IsFromDeadBoss && IsOpponent(unit) && (unit.IsEnemy
        ? !(IsStoppedByWalls && unit.IsShieldedFrom(Owner.OrNull()))
        : unit.Holder.OrNull() is not { } holder || holder == Owner);

    /// <summary>Attacks of a dead boss no longer deal damage.</summary>
    private bool IsFromDeadBoss => Owner.OrNull() is { IsBoss: true, State.IsDead: true };

    /// <summary>
    /// Whether a unit is an opponent. Damage without an owner hits heroes. Objects tagged as neutral hit all enemies
    /// except their owner.
    /// </summary>
    protected bool IsOpponent(BaseCharacterController unit)
    {
        var owner = Owner.OrNull();
        if (owner != null && owner.IsFoe(unit)) return true;
        return unit.IsEnemy ? Object.Tag == Tags.NeutralAttack.GetName() && owner != unit : owner == null;
    }

    /// <summary>Called before a hit if no damage has been set. Can set a default.</summary>
    protected virtual void UseFallbackDamage() { }

    /// <summary>Requests another hit on a unit that stays inside the collider.</summary>
    public virtual void RequestAnotherHit(BaseCharacterController unit) { }

    /// <summary>Initial movement direction. For an object that didn't move, the direction away from its owner.</summary>
    public virtual Vector3 GetMoveDirection()
    {
        if (_direction.LengthSquared() < 1e-10f && Owner.OrNull() is { } owner) _direction = Center - owner.Position2D;
        return new Vector3(_direction, 0);
    }

    /// <summary>
    /// Direction in which a hit pushes a unit: that of the movement. Traps push the unit away from themselves, and so do
    /// explosions around the attacker and objects that fall straight down.
    /// </summary>
    public Vector3 GetPushDirection(BaseCharacterController unit)
    {
        var direction = Owner == null ? Vector3.Zero : GetMoveDirection();
        return MathF.Abs(direction.X) < MinPushDirection ? unit.Transform.Position - Transform.Position : direction;
    }

    /// <summary>Returns the point of contact. Limited to the height of the head, because the collider of a lying unit stays upright.</summary>
    public Vector2 ContactPoint(BaseCharacterController unit)
    {
        var position = Center;
        if (_collider != null && unit.Links.HitCollider.OrNull() is { } body)
            position = _collider.Bounds.Intersect(body.Bounds).Center - new Vector2(MathF.Sign(GetMoveDirection().X) * 0.2f, 0);
        return unit.SkeletonAnimation.OrNull()?.Part("head") is { } head
            ? position with { Y = MathF.Min(position.Y, head.Position.Y + NeckToHeadCenterDistance) }
            : position;
    }

    public virtual void OnHitLanded(BaseCharacterController unit) { }

    /// <summary>Called when a hit of this object has killed a hero.</summary>
    internal void OnHeroKilled()
    {
        if (!StopsAfterHeroKill || Owner.OrNull() is not { } owner) return;
        owner.StopAllActions();
        owner.State.IsUsingSkill = false;
        owner.Animator.ClearTracks();
        owner.PlayIdle();
    }

    /// <summary>Passes owner and damage on to an object that this one spawns.</summary>
    protected void PassDamageTo(DamageController spawned)
    {
        (spawned.DamageIndex, spawned.DamageSource, spawned.Color) = (DamageIndex, DamageSource, Color);
        spawned.SetOwner(Owner!);
        spawned.SetDamage(Damage!);
        spawned.Attack = Attack;
    }

    /// <summary>Copies the damage of a hit as it is now.</summary>
    protected AttackerDamage CopyDamage(IDamageProvider damage) => (_damageCopy ??= new AttackerDamage()).CopyFrom(damage.GetDamage(DamageIndex));

    private bool IsStoppedByWalls => IsBlockedByObstacles && !(IsBullet && IsIndependent);

    protected Area Bounds => _collider != null ? _collider.Bounds : new Area(Transform.Position.AsVector2(), Vector2.Zero);

    private Vector2 Center => Bounds.Center;

    protected override void OnCreated() => _collider = Object.Get<Collider>();

    protected override void OnFirstFrame() => UseOwnerDamage();

    protected override void OnActivated() => (_activeFrames, _direction) = (0, Vector2.Zero);

    protected override void OnEveryFrame()
    {
        // The direction is measured in the first frames, because the object may turn later.
        if (_activeFrames == 0) _startPosition = Center;
        else if (_activeFrames < 3) _direction = Center - _startPosition;
        _activeFrames++;
    }

    /// <summary>Takes the owner from <see cref="EffectOwner"/> if that is set. Uses the owner's damage if the owner provides any.</summary>
    protected virtual void UseOwnerDamage()
    {
        if (EffectOwner.OrNull() is { } skill) Owner = skill.Unit;
        if (Owner.OrNull() is IDamageProvider owner) SetDamage(owner);
    }
}
