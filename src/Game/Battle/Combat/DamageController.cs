using System.Numerics;

namespace Eightfold;

/// <summary>
/// Makes the collider on its object hurt whom it meets: a blow, a shot, an explosion. Each contact that begins is one
/// hit; a collider that was off and is on again meets everybody anew.
/// </summary>
public class DamageController : SceneComponent
{
    /// <summary>World units from the neck to the middle of a head.</summary>
    private const float HalfHead = 0.3f;

    /// <summary>What it took along when it left its owner.</summary>
    private DamageAttacker? _settled;

    private Collider? _collider;
    private Vector2 _start;
    private Vector2 _way;
    private int _frames;

    /// <summary>The effects that it brings are known by it.</summary>
    public Guid SourceDamageId { get; } = Guid.NewGuid();

    /// <summary>Whose it is; a trap is nobody's.</summary>
    public BaseCharacterController? CharacterController { get; set; }

    /// <summary>Says what its hits bring.</summary>
    public IDamage? Damage { get; protected set; }

    /// <summary>What it is a part of: that hears of its hits.</summary>
    public StrikePlayer? Strike { get; set; }

    /// <summary>Knows whose it is, where nobody tells it.</summary>
    public SkillAnimController? SkillController { get; set; }

    /// <summary>Which of the hits of <see cref="Damage"/> it deals.</summary>
    public int IndexAttack { get; set; }

    public DamageSource DamageSource { get; set; } = DamageSource.Attack;

    /// <summary>It brings effects and takes no health.</summary>
    public bool EffectOnly { get; set; }

    public bool IsBullet { get; set; }

    /// <summary>It has left its owner: what it does was settled when it did.</summary>
    public bool IsCameOut { get; set; }

    /// <summary>Who has killed a hero with it has done enough, whatever was still to come.</summary>
    public bool IsChangeIdleWhenTargetDead { get; set; }

    /// <summary>It meets units by itself, not they it.</summary>
    public virtual bool IsPersistentAoe => false;

    /// <summary>Comes with its hits, beside what <see cref="Damage"/> says.</summary>
    public StaticOpt? StaticEffectOpt
    {
        get;
        set => (field, Effects) = (value, value?.GetModifierEffects() ?? []);
    }

    internal List<EffectData> Effects { get; private set; } = [];

    public HitWeight Weight { get; set; } = HitWeight.Normal;

    public Color Color { get; set; } = Color.White;

    /// <summary>To be called each time that it is taken from its pool.</summary>
    /// <param name="reload">The owner himself says what it does, as an enemy or a pet can.</param>
    public virtual void SetController(BaseCharacterController owner, bool reload = false)
    {
        (CharacterController, Strike) = (owner, null);
        if (reload) FindDamage();
    }

    /// <summary>What its hits bring: as it is at each hit, or as it is now if this leaves its owner.</summary>
    public void SetDamage(IDamage damage) => Damage = IsCameOut ? Settle(damage) : damage;

    /// <summary>Null when nobody can say what the hit brings: then there is none.</summary>
    public DamageAttacker? GetDamage()
    {
        if (Damage is null) Init();
        if (Damage?.GetDamage(IndexAttack) is not { } damage) return null;
        (damage.SourceDamageController, damage.SourceId, damage.DamageSourceType) = (this, SourceDamageId, DamageSource);
        return damage;
    }

    /// <summary>The same for an enemy: some things hurt him more or less by where he stands.</summary>
    public virtual DamageAttacker? GetDamageCheckCollide(Vector2 receiver) => GetDamage();

    /// <summary>Walls between its owner and an enemy keep it off, unless it has flown over them.</summary>
    public bool IsBlockByHardObject { get; set; } = true;

    /// <summary>Walls shield enemies, and nobody takes a hero away from who holds him.</summary>
    public virtual bool CanHit(BaseCharacterController unit) => !IsLeftBehind && IsAgainst(unit) && (unit.IsEnemy
        ? !(IsStoppedByWalls && unit.IsBlockedByHardObject(CharacterController.OrNull()))
        : unit.SourceMakeDamageWhenIsCC.OrNull() is not { } holder || holder == CharacterController);

    /// <summary>What a boss leaves behind when he dies hurts nobody any more.</summary>
    private bool IsLeftBehind => CharacterController.OrNull() is { IsBoss: true, State.IsDead: true };

    /// <summary>It hurts the other side. What is nobody's hurts heroes; what is marked as neutral, all enemies but its owner.</summary>
    protected bool IsAgainst(BaseCharacterController unit)
    {
        var owner = CharacterController.OrNull();
        if (owner != null && owner.IsFoe(unit)) return true;
        return unit.IsEnemy ? Object.Tag == Tags.NeutralAttack.FastToString() && owner != unit : owner == null;
    }

    /// <summary>It is asked for a hit and nobody has said what that brings.</summary>
    protected virtual void Init() { }

    /// <summary>It shall hurt a unit again that stays in it.</summary>
    public virtual void TurnOnOverTimeCheck(BaseCharacterController unit) { }

    /// <summary>The way it went at first; what stood still turns away from where its owner was.</summary>
    public virtual Vector3 GetMoveDirection()
    {
        if (_way.LengthSquared() < 1e-10f && CharacterController.OrNull() is { } owner) _way = Place - owner.Position2D;
        return new Vector3(_way, 0);
    }

    /// <summary>Where it touches a unit. Its collider stands upright also while it lies: nothing bleeds above its head.</summary>
    public Vector2 MeetingPoint(BaseCharacterController unit)
    {
        var place = Place;
        if (_collider != null && unit.LinksHelper.AnimationCollider.OrNull() is { } body)
            place = _collider.Bounds.Intersect(body.Bounds).Center - new Vector2(MathF.Sign(GetMoveDirection().X) * 0.2f, 0);
        return unit.SkeletonAnimation.OrNull()?.Part("head") is { } head ? place with { Y = MathF.Min(place.Y, head.Position.Y + HalfHead) } : place;
    }

    public virtual void OnAttackSucceed(BaseCharacterController unit) { }

    /// <summary>The one whom it met is dead.</summary>
    internal void OnTargetDead()
    {
        if (!IsChangeIdleWhenTargetDead || CharacterController.OrNull() is not { } owner) return;
        owner.StopAllActions();
        owner.State.IsSkill = false;
        owner.SpineController.ClearTracks();
        owner.SetAnimIdle();
    }

    /// <summary>What comes out of it is its owner's too, and does what it does.</summary>
    protected void PassTo(DamageController next)
    {
        (next.IndexAttack, next.DamageSource, next.Color) = (IndexAttack, DamageSource, Color);
        next.SetController(CharacterController!);
        next.SetDamage(Damage!);
        next.Strike = Strike;
    }

    /// <summary>What somebody's hit is worth now, to be kept.</summary>
    protected DamageAttacker Settle(IDamage damage) => (_settled ??= new DamageAttacker()).CopyFrom(damage.GetDamage(IndexAttack));

    private bool IsStoppedByWalls => IsBlockByHardObject && !(IsBullet && IsCameOut);

    private Vector2 Place => _collider != null ? _collider.Bounds.Center : Transform.Position.AsVector2();

    protected override void OnCreated() => _collider = Object.Get<Collider>();

    protected override void OnFirstFrame() => FindDamage();

    protected override void OnActivated() => (_frames, _way) = (0, Vector2.Zero);

    protected override void OnEveryFrame()
    {
        // Its first frames tell where it flies; later it may turn.
        if (_frames == 0) _start = Place;
        else if (_frames < 3) _way = Place - _start;
        _frames++;
    }

    /// <summary>Asks whose it is, and him what it does, if he can say.</summary>
    protected virtual void FindDamage()
    {
        if (SkillController.OrNull() is { } skill) CharacterController = skill.CharacterController;
        if (CharacterController.OrNull() is IDamage owner) SetDamage(owner);
    }
}
