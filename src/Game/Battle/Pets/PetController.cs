using System.Numerics;

namespace Eightfold;

/// <summary>
/// A pet in battle. It keeps near its hero, and goes about its skill as soon as that is ready; the skill, a component
/// beside it, knows whom it is for.
/// </summary>
public sealed class PetController : SceneComponent, IDamage
{
    /// <summary>A hero who is no further away doesn't bother it; once under way, it comes closer.</summary>
    private const float MinDistance = 4.5f, Near = 2;

    /// <summary>Seconds after which it is fetched if it is still this far away.</summary>
    private const float TeleportTime = 5, NotTeleportDistance = 7;

    /// <summary>Left so far behind, it is fetched at once.</summary>
    private const float Lost = 30;

    /// <summary>Nobody appears inside of his hero.</summary>
    private const float Beside = 1.3f;

    private static readonly Hit[] Between = new Hit[8];

    private readonly Dictionary<int, InfoSkill> _infoSkills = [];
    private readonly DamageAttacker _package = new();
    private double _fetchedAt = double.PositiveInfinity;
    private Routine? _leaving;

    public PetState PetState { get; private set; }

    public PetActionState ActionState { get; private set; }

    /// <summary>How much of its speed it uses.</summary>
    public float FactorSpeed { get; set; } = 1;

    /// <summary>Of all that it leaves behind.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Where some battles show whose it is.</summary>
    public Transform? SelfSignal { get; set; }

    public Pet Pet { get; private set; } = null!;

    /// <summary>Whom it follows.</summary>
    public PlayerController Hero { get; private set; } = null!;

    public PetSkill Skill { get; private set; } = null!;

    /// <summary>Its hero has left the field; it ends what it does and follows.</summary>
    public bool IsLeaving => _leaving is { IsRunning: true };

    public PetStatController PetStatController { get; private set; } = null!;

    public PetBaseCharacterController PetBaseCharacterController { get; private set; } = null!;

    private Vector2 Place => PetBaseCharacterController.Position2D;

    /// <summary>Wings carry it to his shoulder.</summary>
    private Vector2 PlaceOfHero => PetBaseCharacterController.IsFlyingCharacter ? Hero.Middle : Hero.Position2D;

    private bool IsStand => MathF.Abs(Hero.Position2D.X - Place.X) < (PetState == PetState.Moving ? Near : MinDistance) && !IsHighAbove;

    /// <summary>Wings stay up there when he falls.</summary>
    private bool IsHighAbove => PetBaseCharacterController.IsFlyingCharacter && Place.Y - PlaceOfHero.Y > MinDistance;

    /// <summary>Some have a bottom: it would wait there until he goes on.</summary>
    private bool IsInHole => Place.Y < Holes.Bottom && Hero.Position2D.Y > Holes.Bottom;

    /// <summary>He stands so high above it that it can't leap up to him, however near he is.</summary>
    private bool IsInShaft => Hero.State.IsGrounded && Hero.Position2D.Y - Place.Y > MinDistance;

    /// <summary>It comes behind its hero, and the barrier of an arena has risen before it.</summary>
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

    /// <summary>What its hits bring, by the row of its skill. Valid until the next call.</summary>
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

    /// <summary>Its hero is back on the field, or appears anew.</summary>
    public void FollowPlayerActive()
    {
        _leaving?.Stop();
        Skill.ForceStopSkill();
        TeleportToPlayer();
        ChangeActionState(PetActionState.FollowPlayer);
    }

    /// <summary>Its hero leaves. What it has begun it ends, unless that lasts; what it has given him goes.</summary>
    public void DisablePet()
    {
        if (!Object.IsActive) return;
        Skill.ForceStopSkill();
        Hero.EffectManager.RemoveAllEffect(PetBaseCharacterController.UnitGuid);
        _leaving = Start(Leave());
    }

    /// <summary>It stands still for its skill.</summary>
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

    /// <summary>Goes where it can reach somebody, or back to its hero without anybody.</summary>
    /// <returns>Whether it can reach him from here.</returns>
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

    /// <summary>Comes as close to somebody as its skill wants it, or back to its hero without anybody.</summary>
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

    /// <summary>It appears behind its hero, and looks where he looks.</summary>
    private void TeleportToPlayer()
    {
        _fetchedAt = double.PositiveInfinity;
        var (behind, walks) = (new Vector2(-Hero.Movement.DirX, 0), !PetBaseCharacterController.CanMoveThroughGrounds);
        var place = PlaceOfHero + behind * Beside;
        var hasRoom = !World.Collisions.Raycast(Hero.Middle, behind, Beside + 0.5f, out _, GameManager.LayerGroundMask)
            && (!walks || Terrain.FindGround(place + Vector2.UnitY, out var ground) && ground.Point.Y > Math.Max(Holes.Bottom, place.Y - MinDistance));
        PetBaseCharacterController.Place(hasRoom ? place : PlaceOfHero);
        // A slope may begin there.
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
