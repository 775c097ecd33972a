using System.Numerics;

namespace Eightfold;

/// <summary>
/// A pet in battle. It stays near its hero and uses its skill whenever the skill is ready and has a target. A
/// <see cref="PetSkill"/> on the same object defines the skill.
/// </summary>
public sealed class PetController : SceneComponent, IDamage
{
    /// <summary>Distance to the hero at which the pet starts following, and at which it stops again.</summary>
    private const float FollowDistance = 4.5f, StopDistance = 2;

    /// <summary>Interval in seconds at which the distance to the hero is checked, and distance above which the pet is teleported then.</summary>
    private const float TeleportTime = 5, NotTeleportDistance = 7;

    /// <summary>Horizontal distance to the left of the hero above which the pet is teleported at once.</summary>
    private const float MaxDistance = 30;

    /// <summary>Distance from the hero at which the pet appears after a teleport.</summary>
    private const float TeleportOffset = 1.3f;

    private static readonly Hit[] Obstacles = new Hit[8];

    private readonly Dictionary<int, InfoSkill> _infoSkills = [];
    private readonly DamageAttacker _damageData = new();
    private double _teleportCheckAt = double.PositiveInfinity;
    private Routine? _leaveRoutine;

    public PetState PetState { get; private set; }

    public PetActionState ActionState { get; private set; }

    public float FactorSpeed { get; set; } = 1;

    /// <summary>Colour of the pet's effects.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Parent for the marker that shows which side the pet belongs to, in battles between heroes.</summary>
    public Transform? SelfSignal { get; set; }

    public Pet Pet { get; private set; } = null!;

    /// <summary>Hero that the pet follows.</summary>
    public PlayerController Hero { get; private set; } = null!;

    public PetSkill Skill { get; private set; } = null!;

    /// <summary>Whether the pet is about to leave the field with its hero. It completes its current skill first.</summary>
    public bool IsLeaving => _leaveRoutine is { IsRunning: true };

    public PetStatController PetStatController { get; private set; } = null!;

    public PetBaseCharacterController PetBaseCharacterController { get; private set; } = null!;

    private Vector2 Position => PetBaseCharacterController.Position2D;

    /// <summary>Position that the pet follows. Flying pets stay at the height of the hero's body, others on the ground.</summary>
    private Vector2 FollowPosition => PetBaseCharacterController.IsFlyingCharacter ? Hero.Middle : Hero.Position2D;

    /// <summary>Whether the pet is close enough to its hero to stand still.</summary>
    private bool IsStand => MathF.Abs(Hero.Position2D.X - Position.X) < (PetState == PetState.Moving ? StopDistance : FollowDistance) && !IsFarAboveHero;

    /// <summary>Whether a flying pet is far above its hero, for example because the hero has fallen down.</summary>
    private bool IsFarAboveHero => PetBaseCharacterController.IsFlyingCharacter && Position.Y - FollowPosition.Y > FollowDistance;

    /// <summary>Whether the pet has fallen into a hole, but its hero hasn't. The pet can't get out by itself.</summary>
    private bool IsInHole => Position.Y < Holes.FallLimitY && Hero.Position2D.Y > Holes.FallLimitY;

    /// <summary>Whether the hero stands too high above the pet for it to jump there.</summary>
    private bool IsFarBelowHero => Hero.State.IsGrounded && Hero.Position2D.Y - Position.Y > FollowDistance;

    /// <summary>Whether an arena barrier has closed between the pet and its hero.</summary>
    private bool IsBehindBarrier
    {
        get
        {
            if (PetBaseCharacterController.CanMoveThroughGrounds) return false;
            var offset = PetBaseCharacterController.Middle - Hero.Middle;
            var count = World.Collisions.Raycast(Hero.Middle, offset, offset.Length(), Obstacles, GameManager.LayerGroundMask, triggers: false);
            for (var i = 0; i < count; i++)
                if (Obstacles[i].Collider.Object.Get<BlockageHandler>() != null)
                    return true;
            return false;
        }
    }

    public void InitData(Pet pet, PlayerController hero)
    {
        (Pet, Hero) = (pet, hero);
        PetStatController = new PetStatController(pet, hero.PlayerHero);
        if (pet.CanAwaken) PetBaseCharacterController.SkeletonAnimation.ApplySkins("grown");
        Skill.Init(this);
        TeleportToPlayer();
    }

    /// <summary>Returns damage and effects from a row of the skill's sheet. The next call reuses the returned object.</summary>
    public DamageAttacker GetDamage(int index)
    {
        var info = GetInfoSkill(index);
        (_damageData.Unit, _damageData.StatCollection) = (PetBaseCharacterController, PetStatController.StatCollection);
        (_damageData.ListModifierDamage, _damageData.ListEffect) = (info.Damages, info.Effects);
        return _damageData;
    }

    public InfoSkill GetInfoSkill(int index)
    {
        if (!_infoSkills.TryGetValue(index, out var info)) _infoSkills[index] = info = GameLoaders.PetActiveSkillData.Get(Pet.PetId, index)!.Skill;
        return info;
    }

    /// <summary>Lets the pet return to its hero, when the hero appears on the field again.</summary>
    public void FollowPlayerActive()
    {
        _leaveRoutine?.Stop();
        Skill.ForceStopSkill();
        TeleportToPlayer();
        ChangeActionState(PetActionState.FollowPlayer);
    }

    /// <summary>
    /// Lets the pet leave the field with its hero. It completes its current attack, but lasting skills and its buffs on
    /// the hero end at once.
    /// </summary>
    public void DisablePet()
    {
        if (!Object.IsActive) return;
        Skill.ForceStopSkill();
        Hero.EffectManager.RemoveAllEffect(PetBaseCharacterController.UnitGuid);
        _leaveRoutine = Start(Leave());
    }

    /// <summary>Stops the pet's movement and marks its skill as in progress.</summary>
    public void ExecuteCastSkill()
    {
        _teleportCheckAt = double.PositiveInfinity;
        Stop();
        (PetState, ActionState) = (PetState.CastSkill, PetActionState.CastSkill);
    }

    public void OnCastSkillFinish()
    {
        if (ActionState == PetActionState.Idle) return;
        FactorSpeed = 1;
        ChangeActionState(PetActionState.FollowPlayer);
    }

    /// <summary>Moves the pet towards a target until the target is in range, or back to its hero if there is no target.</summary>
    /// <returns>Whether the target is in range.</returns>
    public bool GetDistanceToUseSkill(BaseCharacterController? target, InfoSkill info)
    {
        if (target.OrNull() is not { } enemy) FollowPlayer();
        else if (!IsInRange(enemy.Position2D, info)) MoveToCastSkill(enemy.Position2D, info.MinDistance);
        else
        {
            FaceTarget(enemy.Position2D);
            return true;
        }
        return false;
    }

    /// <summary>Follows a target up to the skill's minimum distance, or follows the hero if there is no target.</summary>
    public void MoveFollowEnemy(BaseCharacterController? target, InfoSkill info)
    {
        if (target.OrNull() is { } enemy) MoveToCastSkill(enemy.Position2D, info.MinDistance);
        else FollowPlayer();
    }

    public void MoveToTarget(Vector2 position)
    {
        if (PetState != PetState.Moving) _teleportCheckAt = World.Time.Now + TeleportTime;
        FaceTarget(position);
        PetState = PetState.Moving;
        PetBaseCharacterController.SpineController.Run(1);
        var offset = position - Position;
        if (!PetBaseCharacterController.IsFlyingCharacter) offset.Y = 0;
        if (offset != Vector2.Zero) PetBaseCharacterController.SetVelocity(Vector2.Normalize(offset) * PetStatController.MoveSpeed * FactorSpeed);
    }

    public void FaceTarget(Vector2 position) => PetBaseCharacterController.SetPlayerFlip(position.X < Position.X);

    protected override void OnCreated()
    {
        PetBaseCharacterController = Object.Get<PetBaseCharacterController>()!;
        Skill = Object.Get<PetSkill>()!;
    }

    protected override void OnEveryFrame()
    {
        if (ActionState is PetActionState.FollowPlayer or PetActionState.GetDistanceToUseSkill)
            ChangeActionState(Skill.CanCastSkill() ? PetActionState.GetDistanceToUseSkill : PetActionState.FollowPlayer);
        var offset = Hero.Position2D - Position;
        if (offset.X > MaxDistance || IsInHole || IsBehindBarrier) TeleportToPlayer();
        else if (IsFarBelowHero && double.IsPositiveInfinity(_teleportCheckAt)) _teleportCheckAt = World.Time.Now + TeleportTime;
        else if (World.Time.Now >= _teleportCheckAt)
        {
            _teleportCheckAt = World.Time.Now + TeleportTime;
            if (offset.Length() > NotTeleportDistance || IsFarBelowHero) TeleportToPlayer();
        }
    }

    private void ChangeActionState(PetActionState state)
    {
        ActionState = state;
        if (state == PetActionState.FollowPlayer) FollowPlayer();
        else if (state == PetActionState.GetDistanceToUseSkill && GetDistanceToUseSkill(Skill.Target, Skill.InfoSkill)) Skill.CastSkill();
    }

    private void FollowPlayer()
    {
        if (!IsStand) MoveToTarget(FollowPosition);
        else
        {
            PetState = PetState.Idle;
            Stand();
        }
    }

    private void MoveToCastSkill(Vector2 position, float distance)
    {
        if ((position - Position).Length() > distance) MoveToTarget(position);
        else Stand();
    }

    private void Stand()
    {
        Stop();
        PetBaseCharacterController.SpineController.Idle();
    }

    private void Stop() => PetBaseCharacterController.SetVelocity(Vector2.Zero);

    private bool IsInRange(Vector2 position, InfoSkill info)
    {
        var distance = (position - Position).LengthSquared();
        return distance >= info.MinRange * info.MinRange && distance <= info.MaxRange * info.MaxRange;
    }

    /// <summary>Teleports the pet to a position behind its hero, facing the same way.</summary>
    private void TeleportToPlayer()
    {
        _teleportCheckAt = double.PositiveInfinity;
        var (direction, isWalking) = (new Vector2(-Hero.Movement.DirX, 0), !PetBaseCharacterController.CanMoveThroughGrounds);
        var position = FollowPosition + direction * TeleportOffset;
        var hasRoom = !World.Collisions.Raycast(Hero.Middle, direction, TeleportOffset + 0.5f, out _, GameManager.LayerGroundMask)
            && (!isWalking || Terrain.FindGround(position + Vector2.UnitY, out var ground)
                && ground.Point.Y > Math.Max(Holes.FallLimitY, position.Y - FollowDistance));
        PetBaseCharacterController.Teleport(hasRoom ? position : FollowPosition);
        // Corrects the height, because the ground may slope there.
        if (isWalking) PetBaseCharacterController.Movement.LiftOutOfGround();
        PetBaseCharacterController.SetPlayerFlip(Hero.State.IsFacingLeft);
        BattleFx.Instance.Play("effects/pet/appear", PetBaseCharacterController.Middle, color: Color);
    }

    private IEnumerator<Wait> Leave()
    {
        while (ActionState == PetActionState.CastSkill) yield return Wait.NextFrame;
        ChangeActionState(PetActionState.Idle);
        Object.ActiveSelf = false;
    }
}
