using System.Numerics;

namespace Eightfold;

/// <summary>
/// A pet in battle. It stays near its hero and uses its skill whenever the skill is ready and has a target. A
/// <see cref="PetSkill"/> on the same object defines the skill.
/// </summary>
public sealed class PetController : SceneComponent, IDamageProvider
{
    /// <summary>Distance to the hero at which the pet starts following, and at which it stops again.</summary>
    private const float FollowDistance = 4.5f, StopDistance = 2;

    /// <summary>
    /// Seconds between two checks of the pet's distance to its hero. Beyond <see cref="MaxFollowDistance"/>, the pet is
    /// teleported.
    /// </summary>
    private const float TeleportCheckSeconds = 5, MaxFollowDistance = 7;

    /// <summary>A pet that is farther than this to the left of its hero is teleported at once, without waiting for the next check.</summary>
    private const float MaxDistanceLeftOfHero = 30;

    /// <summary>Distance from the hero at which the pet appears after a teleport.</summary>
    private const float TeleportOffset = 1.3f;

    private static readonly Hit[] RaycastHits = new Hit[8];

    private readonly Dictionary<int, NonHeroSkillData> _skillInfos = [];
    private readonly AttackerDamage _damageData = new();
    private double _teleportCheckTime = double.PositiveInfinity;
    private Routine? _leaveRoutine;

    public PetMovementState MovementState { get; private set; }

    public PetBehaviour Behaviour { get; private set; }

    public float SpeedFactor { get; set; } = 1;

    /// <summary>Colour of the pet's effects.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Parent for the marker that shows which side the pet belongs to, in battles between heroes.</summary>
    public Transform? SideMarkerParent { get; set; }

    public Pet Pet { get; private set; } = null!;

    /// <summary>Hero that the pet follows.</summary>
    public PlayerController Hero { get; private set; } = null!;

    public PetSkill Skill { get; private set; } = null!;

    /// <summary>Whether the pet is about to leave the field with its hero. It completes its current skill first.</summary>
    public bool IsLeaving => _leaveRoutine is { IsRunning: true };

    public PetBattleStats Stats { get; private set; } = null!;

    public PetUnit Unit { get; private set; } = null!;

    private Vector2 Position => Unit.Position2D;

    /// <summary>Position that the pet follows. Flying pets stay at the height of the hero's body, others on the ground.</summary>
    private Vector2 FollowPosition => Unit.IsFlyingCharacter ? Hero.Middle : Hero.Position2D;

    /// <summary>Whether the pet is close enough to its hero to stand still.</summary>
    private bool IsNearHero =>
        MathF.Abs(Hero.Position2D.X - Position.X) < (MovementState == PetMovementState.Moving ? StopDistance : FollowDistance) && !IsFarAboveHero;

    /// <summary>Whether a flying pet is far above its hero, for example because the hero has fallen down.</summary>
    private bool IsFarAboveHero => Unit.IsFlyingCharacter && Position.Y - FollowPosition.Y > FollowDistance;

    /// <summary>Whether the pet has fallen into a hole, but its hero hasn't. The pet can't get out by itself.</summary>
    private bool IsInHole => Position.Y < Holes.FallLimitY && Hero.Position2D.Y > Holes.FallLimitY;

    /// <summary>Whether the hero stands too high above the pet for it to jump there.</summary>
    private bool IsFarBelowHero => Hero.State.IsGrounded && Hero.Position2D.Y - Position.Y > FollowDistance;

    /// <summary>Whether an arena barrier has closed between the pet and its hero.</summary>
    private bool IsBehindBarrier
    {
        get
        {
            if (Unit.CanMoveThroughGround) return false;
            var offset = Unit.Middle - Hero.Middle;
            var count = World.Collisions.Raycast(Hero.Middle, offset, offset.Length(), RaycastHits, GameManager.LayerGroundMask, includeTriggers: false);
            for (var i = 0; i < count; i++)
                if (RaycastHits[i].Collider.Object.Get<ArenaBarrier>() != null)
                    return true;
            return false;
        }
    }

    public void Init(Pet pet, PlayerController hero)
    {
        (Pet, Hero) = (pet, hero);
        Stats = new PetBattleStats(pet, hero.PlayerHero);
        if (pet.IsAdult) Unit.SkeletonAnimation.ApplySkins("grown");
        Skill.Init(this);
        TeleportToHero();
        RunBehaviour(PetBehaviour.FollowHero);
    }

    /// <summary>Returns damage and effects from a row of the skill's sheet. The next call reuses the returned object.</summary>
    public AttackerDamage GetDamage(int row)
    {
        var info = GetSkillInfo(row);
        (_damageData.Attacker, _damageData.StatCollection) = (Unit, Stats.StatCollection);
        (_damageData.DamageModifiers, _damageData.Effects) = (info.Damages, info.Effects);
        return _damageData;
    }

    public NonHeroSkillData GetSkillInfo(int row)
    {
        if (!_skillInfos.TryGetValue(row, out var info)) _skillInfos[row] = info = GameAssetPaths.PetActiveSkillData.Get(Pet.PetId, row)!.Skill;
        return info;
    }

    /// <summary>Lets the pet return to its hero, when the hero appears on the field again. It completes its current attack.</summary>
    public void ReturnToHero()
    {
        _leaveRoutine?.Stop();
        Skill.EndLastingSkill();
        TeleportToHero();
        if (Behaviour != PetBehaviour.CastSkill) RunBehaviour(PetBehaviour.FollowHero);
    }

    /// <summary>
    /// Lets the pet leave the field with its hero. It completes its current attack, but lasting skills and its buffs on
    /// the hero end at once.
    /// </summary>
    public void LeaveField()
    {
        if (!Object.IsActive) return;
        Hero.EffectManager.ClearEffectsFrom(Unit.UnitGuid);
        Skill.EndLastingSkill();
        _leaveRoutine = Start(CompleteSkillAndLeave());
    }

    /// <summary>Stops the pet's movement and marks its skill as in progress.</summary>
    public void BeginSkill()
    {
        _teleportCheckTime = double.PositiveInfinity;
        Stop();
        (MovementState, Behaviour) = (PetMovementState.CastSkill, PetBehaviour.CastSkill);
    }

    public void EndSkill()
    {
        if (Behaviour == PetBehaviour.Leaving) return;
        SpeedFactor = 1;
        RunBehaviour(PetBehaviour.FollowHero);
    }

    /// <summary>Moves the pet towards a target until the target is in range, or back to its hero if there is no target.</summary>
    /// <returns>Whether the target is in range.</returns>
    public bool MoveIntoRange(BaseCharacterController? target, NonHeroSkillData info)
    {
        if (target.OrNull() is not { } enemy) FollowHero();
        else if (!IsInRange(enemy.Position2D, info)) MoveNear(enemy.Position2D, info.KeptDistance);
        else
        {
            TurnTo(enemy.Position2D);
            return true;
        }
        return false;
    }

    /// <summary>Follows a target, keeping the skill's <see cref="NonHeroSkillData.KeptDistance"/>. Follows the hero if there is no target.</summary>
    public void FollowTarget(BaseCharacterController? target, NonHeroSkillData info)
    {
        if (target.OrNull() is { } enemy) MoveNear(enemy.Position2D, info.KeptDistance);
        else FollowHero();
    }

    public void MoveTo(Vector2 position)
    {
        if (MovementState != PetMovementState.Moving) _teleportCheckTime = World.Time.Now + TeleportCheckSeconds;
        TurnTo(position);
        MovementState = PetMovementState.Moving;
        Unit.Animator.EnsureRunPlaying(1);
        var offset = position - Position;
        if (!Unit.IsFlyingCharacter) offset.Y = 0;
        if (offset != Vector2.Zero) Unit.SetVelocity(Vector2.Normalize(offset) * Stats.MoveSpeed * SpeedFactor);
    }

    public void TurnTo(Vector2 position) => Unit.SetFacingLeft(position.X < Position.X);

    protected override void OnCreated()
    {
        Unit = Object.Get<PetUnit>()!;
        Skill = Object.Get<PetSkill>()!;
    }

    protected override void OnEveryFrame()
    {
        if (Behaviour is PetBehaviour.FollowHero or PetBehaviour.Approach)
            RunBehaviour(Skill.CanCastSkill() ? PetBehaviour.Approach : PetBehaviour.FollowHero);
        var offset = Hero.Position2D - Position;
        if (offset.X > MaxDistanceLeftOfHero || IsInHole || IsBehindBarrier) TeleportToHero();
        else if (IsFarBelowHero && double.IsPositiveInfinity(_teleportCheckTime)) _teleportCheckTime = World.Time.Now + TeleportCheckSeconds;
        else if (World.Time.Now >= _teleportCheckTime)
        {
            _teleportCheckTime = World.Time.Now + TeleportCheckSeconds;
            if (offset.Length() > MaxFollowDistance || IsFarBelowHero) TeleportToHero();
        }
    }

    private void RunBehaviour(PetBehaviour behaviour)
    {
        Behaviour = behaviour;
        if (behaviour == PetBehaviour.FollowHero) FollowHero();
        else if (behaviour == PetBehaviour.Approach && MoveIntoRange(Skill.Target, Skill.Info)) Skill.CastSkill();
    }

    private void FollowHero()
    {
        if (!IsNearHero) MoveTo(FollowPosition);
        else
        {
            MovementState = PetMovementState.Idle;
            Stand();
        }
    }

    private void MoveNear(Vector2 position, float distance)
    {
        if ((position - Position).Length() > distance) MoveTo(position);
        else Stand();
    }

    private void Stand()
    {
        Stop();
        Unit.Animator.EnsureIdlePlaying();
    }

    private void Stop() => Unit.SetVelocity(Vector2.Zero);

    private bool IsInRange(Vector2 position, NonHeroSkillData info)
    {
        var distance = (position - Position).LengthSquared();
        return distance >= info.MinRange * info.MinRange && distance <= info.MaxRange * info.MaxRange;
    }

    /// <summary>Teleports the pet to a position behind its hero, facing the same way.</summary>
    private void TeleportToHero()
    {
        _teleportCheckTime = double.PositiveInfinity;
        var (direction, isWalking) = (new Vector2(-Hero.Movement.FacingDirection, 0), !Unit.CanMoveThroughGround);
        var position = FollowPosition + direction * TeleportOffset;
        var hasSpace = !World.Collisions.Raycast(Hero.Middle, direction, TeleportOffset + 0.5f, out _, GameManager.LayerGroundMask)
            && (!isWalking || Terrain.FindGround(position + Vector2.UnitY, out var ground)
                && ground.Point.Y > Math.Max(Holes.FallLimitY, position.Y - FollowDistance));
        Unit.Teleport(hasSpace ? position : FollowPosition);
        // Corrects the height, because the ground may slope there.
        if (isWalking) Unit.Movement.LiftOutOfGround();
        Unit.SetFacingLeft(Hero.State.IsFacingLeft);
        BattleFx.Instance.Play("effects/pet/appear", Unit.Middle, color: Color);
    }

    private IEnumerator<Wait> CompleteSkillAndLeave()
    {
        while (Behaviour == PetBehaviour.CastSkill) yield return Wait.NextFrame;
        RunBehaviour(PetBehaviour.Leaving);
        Object.ActiveSelf = false;
    }
}
