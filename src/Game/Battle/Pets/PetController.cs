using System.Numerics;

namespace Eightfold;

/// <summary>
/// A pet in battle. It stays near its hero and uses its skill as soon as that is ready. A <see cref="PetSkill"/> on the
/// same object chooses the target.
/// </summary>
public sealed class PetController : SceneComponent, IDamage
{
    /// <summary>Distance to the hero at which the pet starts following, and at which it stops again.</summary>
    private const float MinDistance = 4.5f, Near = 2;

    /// <summary>Seconds after which a pet that is still too far from its hero is teleported, and the distance that counts as too far.</summary>
    private const float TeleportTime = 5, NotTeleportDistance = 7;

    /// <summary>Distance behind the hero from which the pet is teleported at once.</summary>
    private const float Lost = 30;

    /// <summary>Distance from the hero at which the pet appears after a teleport.</summary>
    private const float Beside = 1.3f;

    private static readonly Hit[] Between = new Hit[8];

    private readonly Dictionary<int, InfoSkill> _infoSkills = [];
    private readonly DamageAttacker _package = new();
    private double _fetchedAt = double.PositiveInfinity;
    private Routine? _leaving;

    public PetState PetState { get; private set; }

    public PetActionState ActionState { get; private set; }

    /// <summary>Factor for the movement speed.</summary>
    public float FactorSpeed { get; set; } = 1;

    /// <summary>Colour of the pet's effects.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Parent for the marker that shows whose pet this is, in modes with two sides.</summary>
    public Transform? SelfSignal { get; set; }

    public Pet Pet { get; private set; } = null!;

    /// <summary>Hero that the pet follows.</summary>
    public PlayerController Hero { get; private set; } = null!;

    public PetSkill Skill { get; private set; } = null!;

    /// <summary>Whether the hero has left the field. The pet completes its current action and leaves, too.</summary>
    public bool IsLeaving => _leaving is { IsRunning: true };

    public PetStatController PetStatController { get; private set; } = null!;

    public PetBaseCharacterController PetBaseCharacterController { get; private set; } = null!;

    private Vector2 Place => PetBaseCharacterController.Position2D;

    /// <summary>Position that the pet follows. Flying pets stay at the height of the hero's body, others on the ground.</summary>
    private Vector2 PlaceOfHero => PetBaseCharacterController.IsFlyingCharacter ? Hero.Middle : Hero.Position2D;

    /// <summary>Whether the pet is close enough to its hero to stand still.</summary>
    private bool IsStand => MathF.Abs(Hero.Position2D.X - Place.X) < (PetState == PetState.Moving ? Near : MinDistance) && !IsHighAbove;

    /// <summary>Whether a flying pet is far above its hero, for example because the hero has fallen down.</summary>
    private bool IsHighAbove => PetBaseCharacterController.IsFlyingCharacter && Place.Y - PlaceOfHero.Y > MinDistance;

    /// <summary>Whether the pet has fallen into a hole but its hero hasn't. The pet can't get out by itself.</summary>
    private bool IsInHole => Place.Y < Holes.Bottom && Hero.Position2D.Y > Holes.Bottom;

    /// <summary>Whether the hero stands too high above the pet for it to jump there.</summary>
    private bool IsInShaft => Hero.State.IsGrounded && Hero.Position2D.Y - Place.Y > MinDistance;

    /// <summary>Whether an arena barrier has closed between the pet and its hero.</summary>
    private bool IsShutOut
    {
        get
        {
            if (PetBaseCharacterController.CanMoveThroughGrounds) return false;
            var way = PetBaseCharacterController.Middle - Hero.Middle;
            var count = World.Collisions.Raycast(Hero.Middle, way, way.Length(), Between, GameManager.LayerGroundMask, triggers: false);
            for (var i = 0; i < count; i++)
                if (Between[i].Collider.Object.Get<BlockageHandler>() != null)
                    return true;
            return false;
        }
    }

    public void InitData(Pet pet, PlayerController hero)
    {
        (Pet, Hero) = (pet, hero);
        PetStatController = new PetStatController(pet, hero.PlayerHero);
        if (pet.CanAwaken) PetBaseCharacterController.SkeletonAnimation.Wear("grown");
        Skill.Init(this);
        TeleportToPlayer();
    }

    /// <summary>Returns damage and effects for a row of the skill's sheet. The returned object is reused by the next call.</summary>
    public DamageAttacker GetDamage(int index)
    {
        var info = GetInfoSkill(index);
        (_package.Unit, _package.StatCollection) = (PetBaseCharacterController, PetStatController.StatCollection);
        (_package.ListModifierDamage, _package.ListEffect) = (info.Damages, info.Effects);
        return _package;
    }

    public InfoSkill GetInfoSkill(int index)
    {
        if (!_infoSkills.TryGetValue(index, out var info)) _infoSkills[index] = info = GameLoaders.PetActiveSkillData.Get(Pet.PetId, index)!.Skill;
        return info;
    }

    /// <summary>Lets the pet follow its hero again, who has returned to the field or appears again.</summary>
    public void FollowPlayerActive()
    {
        _leaving?.Stop();
        Skill.ForceStopSkill();
        TeleportToPlayer();
        ChangeActionState(PetActionState.FollowPlayer);
    }

    /// <summary>
    /// Lets the pet leave the field with its hero. It completes its current action, but ends lasting skills and the
    /// buffs on the hero.
    /// </summary>
    public void DisablePet()
    {
        if (!Object.IsActive) return;
        Skill.ForceStopSkill();
        Hero.EffectManager.RemoveAllEffect(PetBaseCharacterController.UnitGuid);
        _leaving = Start(Leave());
    }

    /// <summary>Stops the pet while it uses its skill.</summary>
    public void ExecuteCastSkill()
    {
        _fetchedAt = double.PositiveInfinity;
        Stop();
        (PetState, ActionState) = (PetState.CastSkill, PetActionState.CastSkill);
    }

    public void OnCastSkillFinish()
    {
        if (ActionState == PetActionState.Idle) return;
        FactorSpeed = 1;
        ChangeActionState(PetActionState.FollowPlayer);
    }

    /// <summary>Moves the pet into range of a target, or back to its hero if there is none.</summary>
    /// <returns>Whether the target is in range.</returns>
    public bool GetDistanceToUseSkill(BaseCharacterController? target, InfoSkill info)
    {
        if (target.OrNull() is not { } aim) FollowPlayer();
        else if (!IsInRange(aim.Position2D, info)) MoveToCastSkill(aim.Position2D, info.MinDistance);
        else
        {
            FaceTarget(aim.Position2D);
            return true;
        }
        return false;
    }

    /// <summary>Follows a target up to the skill's minimum distance, or the hero if there is no target.</summary>
    public void MoveFollowEnemy(BaseCharacterController? target, InfoSkill info)
    {
        if (target.OrNull() is { } aim) MoveToCastSkill(aim.Position2D, info.MinDistance);
        else FollowPlayer();
    }

    public void MoveToTarget(Vector2 place)
    {
        if (PetState != PetState.Moving) _fetchedAt = World.Time.Now + TeleportTime;
        FaceTarget(place);
        PetState = PetState.Moving;
        PetBaseCharacterController.SpineController.Run(1);
        var way = place - Place;
        if (!PetBaseCharacterController.IsFlyingCharacter) way.Y = 0;
        if (way != Vector2.Zero) PetBaseCharacterController.Go(Vector2.Normalize(way) * PetStatController.MoveSpeed * FactorSpeed);
    }

    public void FaceTarget(Vector2 place) => PetBaseCharacterController.SetPlayerFlip(place.X < Place.X);

    protected override void OnCreated()
    {
        PetBaseCharacterController = Object.Get<PetBaseCharacterController>()!;
        Skill = Object.Get<PetSkill>()!;
    }

    protected override void OnEveryFrame()
    {
        if (ActionState is PetActionState.FollowPlayer or PetActionState.GetDistanceToUseSkill)
            ChangeActionState(Skill.CanCastSkill() ? PetActionState.GetDistanceToUseSkill : PetActionState.FollowPlayer);
        var way = Hero.Position2D - Place;
        if (way.X > Lost || IsInHole || IsShutOut) TeleportToPlayer();
        else if (IsInShaft && double.IsPositiveInfinity(_fetchedAt)) _fetchedAt = World.Time.Now + TeleportTime;
        else if (World.Time.Now >= _fetchedAt)
        {
            _fetchedAt = World.Time.Now + TeleportTime;
            if (way.Length() > NotTeleportDistance || IsInShaft) TeleportToPlayer();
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
        if (!IsStand) MoveToTarget(PlaceOfHero);
        else
        {
            PetState = PetState.Idle;
            Stand();
        }
    }

    private void MoveToCastSkill(Vector2 place, float distance)
    {
        if ((place - Place).Length() > distance) MoveToTarget(place);
        else Stand();
    }

    private void Stand()
    {
        Stop();
        PetBaseCharacterController.SpineController.Idle();
    }

    private void Stop() => PetBaseCharacterController.Go(Vector2.Zero);

    private bool IsInRange(Vector2 place, InfoSkill info)
    {
        var distance = (place - Place).LengthSquared();
        return distance >= info.MinRange * info.MinRange && distance <= info.MaxRange * info.MaxRange;
    }

    /// <summary>Teleports the pet to a position behind its hero, facing the same way.</summary>
    private void TeleportToPlayer()
    {
        _fetchedAt = double.PositiveInfinity;
        var (behind, walks) = (new Vector2(-Hero.Movement.DirX, 0), !PetBaseCharacterController.CanMoveThroughGrounds);
        var place = PlaceOfHero + behind * Beside;
        var hasRoom = !World.Collisions.Raycast(Hero.Middle, behind, Beside + 0.5f, out _, GameManager.LayerGroundMask)
            && (!walks || Terrain.FindGround(place + Vector2.UnitY, out var ground) && ground.Point.Y > Math.Max(Holes.Bottom, place.Y - MinDistance));
        PetBaseCharacterController.Place(hasRoom ? place : PlaceOfHero);
        // Corrects the height, because the ground may slope there.
        if (walks) PetBaseCharacterController.Movement.BackToGround();
        PetBaseCharacterController.SetPlayerFlip(Hero.State.FlipChar);
        BattleFx.Instance.Play("effects/pet/appear", PetBaseCharacterController.Middle, color: Color);
    }

    private IEnumerator<Wait> Leave()
    {
        while (ActionState == PetActionState.CastSkill) yield return Wait.NextFrame;
        ChangeActionState(PetActionState.Idle);
        Object.ActiveSelf = false;
    }
}
