using System.Numerics;

namespace Eightfold;

/// <summary>
/// Makes the collider of its object deal damage: a melee hitbox, a projectile, an explosion. Each new contact is one
/// hit. A collider that is disabled and enabled again can hit the same units again.
/// </summary>
public class DamageController : SceneComponent
{
    /// <summary>Distance from the neck to the middle of a head, in world units.</summary>
    private const float NeckToHeadCenter = 0.3f;

    /// <summary>Reused copy of the damage, for objects that keep the values with which they were fired.</summary>
    private DamageAttacker? _damageCopy;

    private Collider? _collider;
    private Vector2 _startPosition;
    private Vector2 _direction;
    private int _activeFrames;

    /// <summary>Identifies the status effects that this object applies.</summary>
    public Guid SourceDamageId { get; } = Guid.NewGuid();

    /// <summary>Unit that deals the damage. Null for traps.</summary>
    public BaseCharacterController? CharacterController { get; set; }

    /// <summary>Provides the damage of the hits.</summary>
    public IDamage? Damage { get; protected set; }

    /// <summary>Attack that this object belongs to, and that is notified of hits. Null for none.</summary>
    public AttackRunner? Attack { get; set; }

    /// <summary>Provides the owner when the object is initialized. Null if the owner is set directly.</summary>
    public SkillAnimController? SkillController { get; set; }

    /// <summary>Index of the hit in <see cref="Damage"/>.</summary>
    public int DamageIndex { get; set; }

    public DamageSource DamageSource { get; set; } = DamageSource.Attack;

    /// <summary>Whether hits apply status effects but no damage.</summary>
    public bool EffectOnly { get; set; }

    public bool IsBullet { get; set; }

    /// <summary>Whether the object is independent of its owner, like a projectile. Its damage is fixed when it is fired.</summary>
    public bool IsIndependent { get; set; }

    /// <summary>Whether the owner cancels the attack once a hero was killed by it.</summary>
    public bool StopsAfterHeroKill { get; set; }

    /// <summary>Whether this object detects contacts itself. Otherwise the units that it touches do.</summary>
    public virtual bool IsPersistentAoe => false;

    /// <summary>Status effects that the hits apply in addition to those of <see cref="Damage"/>.</summary>
    public ModifierDefinition? StaticEffectOpt
    {
        get;
        set => (field, Effects) = (value, value?.GetModifierEffects() ?? []);
    }

    internal List<EffectData> Effects { get; private set; } = [];

    public HitWeight Weight { get; set; } = HitWeight.Normal;

    public Color Color { get; set; } = Color.White;

    /// <summary>Sets the unit that deals the damage. Must be called each time the object is taken from its pool.</summary>
    /// <param name="reload">Whether the owner itself provides the damage, as enemies and pets can.</param>
    public virtual void SetController(BaseCharacterController owner, bool reload = false)
    {
        (CharacterController, Attack) = (owner, null);
        if (reload) FindDamage();
    }

    /// <summary>Sets the damage. An independent object gets a copy; others always use the current values.</summary>
    public void SetDamage(IDamage damage) => Damage = IsIndependent ? CopyDamage(damage) : damage;

    /// <summary>Returns the damage of the next hit. Null if no damage has been set: the object then can't hit.</summary>
    public DamageAttacker? GetDamage()
    {
        if (Damage is null) InitDamage();
        if (Damage?.GetDamage(DamageIndex) is not { } damage) return null;
        (damage.SourceDamageController, damage.SourceId, damage.DamageSourceType) = (this, SourceDamageId, DamageSource);
        return damage;
    }

    /// <summary>Returns the damage for an enemy. Some attacks deal more or less depending on its position.</summary>
    public virtual DamageAttacker? GetDamageCheckCollide(Vector2 receiver) => GetDamage();

    /// <summary>Whether walls between the owner and an enemy block the hit. Projectiles in flight ignore this.</summary>
    public bool IsBlockedByObstacles { get; set; } = true;

    /// <summary>Whether the object can hit a unit. Walls can protect enemies. A hero who is being held can only be hurt by the holder.</summary>
    public virtual bool CanHit(BaseCharacterController unit) => !IsFromDeadBoss && IsOpponent(unit) && (unit.IsEnemy
        ? !(IsStoppedByWalls && unit.IsBlockedByHardObject(CharacterController.OrNull()))
        : unit.Holder.OrNull() is not { } holder || holder == CharacterController);

    /// <summary>Attacks of a dead boss no longer deal damage.</summary>
    private bool IsFromDeadBoss => CharacterController.OrNull() is { IsBoss: true, State.IsDead: true };

    /// <summary>
    /// Whether a unit is an opponent. Damage without an owner hits heroes. Objects tagged as neutral hit all enemies
    /// except their owner.
    /// </summary>
    protected bool IsOpponent(BaseCharacterController unit)
    {
        var owner = CharacterController.OrNull();
        if (owner != null && owner.IsFoe(unit)) return true;
        return unit.IsEnemy ? Object.Tag == Tags.NeutralAttack.GetName() && owner != unit : owner == null;
    }

    /// <summary>Called before a hit if no damage has been set.</summary>
    protected virtual void InitDamage() { }

    /// <summary>Requests another hit on a unit that stays inside the collider.</summary>
    public virtual void TurnOnOverTimeCheck(BaseCharacterController unit) { }

    /// <summary>Initial movement direction. For an object that didn't move, the direction away from its owner.</summary>
    public virtual Vector3 GetMoveDirection()
    {
        if (_direction.LengthSquared() < 1e-10f && CharacterController.OrNull() is { } owner) _direction = Center - owner.Position2D;
        return new Vector3(_direction, 0);
    }

    /// <summary>Returns the point of contact. Limited to the height of the head, because the collider of a lying unit stays upright.</summary>
    public Vector2 ContactPoint(BaseCharacterController unit)
    {
        var position = Center;
        if (_collider != null && unit.LinksHelper.AnimationCollider.OrNull() is { } body)
            position = _collider.Bounds.Intersect(body.Bounds).Center - new Vector2(MathF.Sign(GetMoveDirection().X) * 0.2f, 0);
        return unit.SkeletonAnimation.OrNull()?.Part("head") is { } head ? position with { Y = MathF.Min(position.Y, head.Position.Y + NeckToHeadCenter) }
            : position;
    }

    public virtual void OnAttackSucceed(BaseCharacterController unit) { }

    /// <summary>Called when the hit unit has died.</summary>
    internal void OnTargetDead()
    {
        if (!StopsAfterHeroKill || CharacterController.OrNull() is not { } owner) return;
        owner.StopAllActions();
        owner.State.IsSkill = false;
        owner.SpineController.ClearTracks();
        owner.SetAnimIdle();
    }

    /// <summary>Passes owner and damage on to an object that this one spawns.</summary>
    protected void PassDamageTo(DamageController spawned)
    {
        (spawned.DamageIndex, spawned.DamageSource, spawned.Color) = (DamageIndex, DamageSource, Color);
        spawned.SetController(CharacterController!);
        spawned.SetDamage(Damage!);
        spawned.Attack = Attack;
    }

    /// <summary>Copies the damage of a hit as it is now.</summary>
    protected DamageAttacker CopyDamage(IDamage damage) => (_damageCopy ??= new DamageAttacker()).CopyFrom(damage.GetDamage(DamageIndex));

    private bool IsStoppedByWalls => IsBlockedByObstacles && !(IsBullet && IsIndependent);

    private Vector2 Center => _collider != null ? _collider.Bounds.Center : Transform.Position.AsVector2();

    protected override void OnCreated() => _collider = Object.Get<Collider>();

    protected override void OnFirstFrame() => FindDamage();

    protected override void OnActivated() => (_activeFrames, _direction) = (0, Vector2.Zero);

    protected override void OnEveryFrame()
    {
        // The direction is measured in the first frames, because the object may turn later.
        if (_activeFrames == 0) _startPosition = Center;
        else if (_activeFrames < 3) _direction = Center - _startPosition;
        _activeFrames++;
    }

    /// <summary>Finds the owner, and uses the owner's damage if it provides any.</summary>
    protected virtual void FindDamage()
    {
        if (SkillController.OrNull() is { } skill) CharacterController = skill.CharacterController;
        if (CharacterController.OrNull() is IDamage owner) SetDamage(owner);
    }
}
