using System.Numerics;

namespace Eightfold;

/// <summary>A hero in battle. Processes the input of the player or of an AI in each frame, and moves in each fixed step.</summary>
public partial class PlayerController : BaseCharacterController
{
    /// <summary>Seconds after a stagger during which further hits don't stagger the hero.</summary>
    private const double StaggerCooldownSeconds = 0.9;

    /// <summary>Maximum distance of the search for ground below a position.</summary>
    private const float MaxGroundDistance = 100;

    private SceneObject? _costumeEffects;
    private float _lastMoveInput;
    private bool _hasLeftField;

    public PlayerController()
    {
        InputHandler = new InputHandler(this);
        AutoPlay = new AutoPlayerController(this);
        SkillController = new SkillController(this);
    }

    /// <summary>Account data of this hero.</summary>
    public PlayerHero PlayerHero { get; private set; } = new();

    /// <summary>One-sentence description of the hero, localized.</summary>
    public string Description => $"hero_description_{Id}".Localize();

    /// <summary>Colour of the costume, or else of the hero.</summary>
    public override Color Color => SkeletonAnimation.Glow ?? HeroColorTable.Of(Id);

    public PlayerState PlayerState { get; } = new();

    public PlayerActionController PlayerActionController { get; private set; } = null!;

    public SkillController SkillController { get; }

    public InputHandler InputHandler { get; }

    public ComboCounter ComboCounter { get; private set; } = null!;

    /// <summary>AI that replaces auto-play; null for none. On the player's own hero, it only acts while the player gives no input.</summary>
    public IHeroInputSource? CustomAI { get; set; }

    /// <summary>Auto-play, which does nothing unless the player has activated it.</summary>
    public AutoPlayerController AutoPlay { get; }

    /// <summary>AI table for auto-play against enemies.</summary>
    public HeroAI? AutoPlayAI { get; set; }

    /// <summary>AI table for auto-play against other heroes.</summary>
    public HeroAI? DuelAutoPlayAI { get; set; }

    /// <summary>Attack range. Auto-play approaches the target up to this distance.</summary>
    public float MaxAttackRange { get; set; } = 2.3f;

    /// <summary>Minimum distance at which attacks hit a target.</summary>
    public float MinAttackRange { get; set; } = 0.55f;

    public new PlayerAnimator Animator => (PlayerAnimator)base.Animator;

    /// <summary>References to the objects in the hero's template, such as the attack colliders.</summary>
    public HeroLinks LinksHelperPlayer => (HeroLinks)Links;

    /// <summary>Marker above the player's own hero, in battles between heroes.</summary>
    public SceneObject? PlayerTag { get; set; }

    /// <summary>Pet that follows the hero; null if there is none, or before the hero first appears.</summary>
    public PetController? PetController { get; private set; }

    /// <summary>Whether a bot controls the hero, who fights against the player.</summary>
    public bool IsBot { get; set; }

    /// <summary>Seconds of invulnerability after a revival.</summary>
    public float RevivalProtectionSeconds { get; set; } = 2;

    /// <summary>Additional hitboxes, besides the weapon's, for the skill that the hero uses when switched in.</summary>
    public List<DamageController> SwitchInSkillHitboxes { get; } = [];

    /// <summary>Button index of the skill in use, from 0; −1 for none.</summary>
    public int CurrentSkillIndex { get; set; } = -1;

    /// <summary>Name of the effect that plays when the hero appears. A costume can set another one.</summary>
    public string AppearanceEffect { get; set; } = "appear";

    /// <summary>Seconds of standing still after which the second idle animation plays.</summary>
    public float SecondIdleDelaySeconds { get; set; } = 10;

    /// <summary>
    /// Number of cycles of the idle animation after which the second one plays; 0 to use
    /// <see cref="SecondIdleDelaySeconds"/> instead.
    /// </summary>
    public int SecondIdleCycles { get; set; }

    /// <summary>
    /// Whether the idle animation may start. False while the end of an attack animation is still playing, although the
    /// hero can already act again.
    /// </summary>
    public bool CanPlayIdle { get; set; } = true;

    /// <summary>Whether the hero turns in the direction of movement.</summary>
    public bool CanTurn { get; set; } = true;

    /// <summary>Whether the hero can attack in the air. Some air attacks prevent further ones until the hero lands.</summary>
    public bool CanAttackInAir { get; set; } = true;

    public override bool CanLoseHealth => base.CanLoseHealth && CanBeTargeted && !State.IsUsingSkill;

    /// <summary>Whether enemies see the hero. They don't during a dash, or while the hero appears and can't act yet.</summary>
    public override bool CanBeTargeted => PlayerState is { IsDashing: false, IsAppearing: false } && State is { IsDead: false, IsControlled: true };

    /// <summary>Whether attacks that touch the hero count as hits. They don't during a dash, a dash attack or a skill, and after a victory.</summary>
    public override bool CanTakeHits => base.CanTakeHits && !State.IsDashAttacking && !HasWon;

    /// <summary>
    /// Combo attacks stop at the edge of a hole, even if they lunge at an enemy beyond it. At a high attack speed, the lunge
    /// outlasts the attack, but not its animation. Players can use a skill to leap over a hole. The skills of auto-play end
    /// at its edge.
    /// </summary>
    public override bool AvoidsHoles => State.IsAttacking || !CanPlayIdle || (State.IsUsingSkill && AutoPlay.IsActionInProgress);

    private static bool HasWon => ManagerModeBase.Instance is { HasWon: true };

    /// <summary>Whether no attack, skill or dash is in progress.</summary>
    public bool CanStartAction => !IsAttacking && !State.IsUsingSkill && !PlayerState.IsDashing;

    private bool IsAttacking => State.IsAttacking || State.IsAirAttacking || State.IsDashAttacking;

    /// <summary>Loads the hero's costume, sounds, animations and actions. Call <see cref="RecalculateStats"/> afterwards.</summary>
    public virtual void LoadHero(PlayerHero playerHero)
    {
        PlayerHero = playerHero;
        Id = playerHero.HeroId;
        SkeletonAnimation.Object.Get<HeroSkin>()!.Apply(playerHero);
        SoundController.OrNull()?.UseCostumeSounds(playerHero.GetVisibleCostumeId(), Id);
        Animator.SubscribeToSkeleton();
        PlayerActionController.Load(this);
        LoadCostumeEffects();
    }

    public override void RecalculateStats()
    {
        var stats = new HeroBattleStats(this);
        Stats = stats;
        stats.InitStats(PlayerHero);
        RenewModifierReceiver();
        ModifierRouter.ApplyBonuses(PlayerHero);
    }

    /// <summary>
    /// Finds a position to stand on below a point: on ground, else on a platform. Returns the hero's own position if
    /// there is neither.
    /// </summary>
    public Vector2 FindStandingPosition(Vector2 position) =>
        World.Collisions.Raycast(position, -Vector2.UnitY, MaxGroundDistance, out var ground, GameManager.LayerGroundMask, includeTriggers: false)
        || World.Collisions.Raycast(position, -Vector2.UnitY, MaxGroundDistance, out ground, GameManager.LayerPlatformMask, includeTriggers: false)
            ? ground.Point + new Vector2(0, UnitMovement.SkinWidth)
            : Position2D;

    /// <summary>Whether there is ground within a distance in some direction.</summary>
    public bool IsGroundWithin(Vector2 direction, float length) =>
        World.Collisions.Raycast(Middle, direction, length, out _, GameManager.LayerGroundMask, includeTriggers: false);

    /// <summary>Sets the damage of the additional hitboxes for the skill that the hero uses when switched in.</summary>
    public void SetSwitchInSkillDamage(IDamageProvider damage)
    {
        foreach (var hitbox in SwitchInSkillHitboxes) hitbox.SetDamage(damage);
    }

    /// <summary>
    /// Drops the hero through a platform, unless an action is in progress. Returns false if the hero doesn't drop.
    /// </summary>
    public bool DropThroughPlatform() => CanStartAction && Movement.DropThroughPlatform();

    /// <summary>Turns the hero to a target, unless an action is in progress.</summary>
    public void LookAtTarget(BaseCharacterController target)
    {
        var direction = target.Position2D.X - Position2D.X;
        if (direction != 0 && CanTurn && CanStartAction) SetFacingLeft(direction < 0);
    }

    /// <summary>Processes one frame. Attacks have priority over jumps. The input for both is read before a dash or skill can start.</summary>
    public override void UpdateCharacter()
    {
        InputHandler.ReadInput();
        if (!PlayerState.IsInBattle || PlayerState.IsAppearing || State.IsDead || IsStunned() || GameApp.IsPaused) return;
        AutoPlay.Update();
        var (move, isAttack, isJump) = (InputHandler.MoveInput, InputHandler.IsAttackRequested, InputHandler.IsJumpRequested);
        // Turns first, so that an attack in the same frame goes in the new direction.
        if (CanStartAction && State.IsControlled && !Movement.IsFalling) TurnTo(move);
        InputHandler.ExecuteSkillInput();
        if (State.IsUsingSkill && PlayerState.IsLoopingSkill) SkillController.UpdateLoopingSkill();

        if (!State.IsDead) ExecuteInput(move, isAttack, isJump);
        if (!PlayerState.IsDashing) Movement.UpdateWalkVelocity();
        _lastMoveInput = move;
    }

    /// <summary>Moves the hero. Called once per fixed step.</summary>
    public void FixedUpdateCharacter()
    {
        if (!PlayerState.IsInBattle) return;
        Movement.UpdateFixedStep();
        UpdateGroundState();
    }

    public override void OnThrownAgainstWall() => PlayerState.IsDashing = IsDashing = false;

    public override void OnBlockedOnLeft() => RestoreGravity();

    public override void OnBlockedOnRight() => RestoreGravity();

    public override void PlayIdle() => Animator.EnsureIdlePlaying();

    public override void SetAttackColliders(AttackColliders type, bool isActive) => LinksHelperPlayer.SetAttackColliders(type, isActive);

    public override void OnHealthChanged(float fraction, float previousFraction)
    {
        base.OnHealthChanged(fraction, previousFraction);
        (IsBot ? BattleSignals.OpponentHealthChanged : BattleSignals.HeroHealthChanged).Post(this);
    }

    /// <summary>
    /// Whether the hit has any effect. A dash protects from damage, but not from status effects: a hero who dashes into
    /// fire burns.
    /// </summary>
    public override bool AcceptsHit(AttackerDamage hit)
    {
        if (State.IsDead || HasWon) return false;
        if (!IsBot && !PlayerState.IsOpponent) BattleFx.Instance.ShowHurtFlash();
        return !IgnoresHits;
    }

    public override void ShowHit(FinalDamage damage, DamageController source, Vector2 position, Vector3 direction)
    {
        base.ShowHit(damage, source, position, direction);
        if (!CanLoseHealth) return;
        SoundController.OrNull()?.Play("hurt");
        // Light hits don't interrupt an attack. The cooldown between two staggers gives the hero a chance to fight back.
        // An enemy that holds the hero throws them itself, at the end of its grab.
        var canStagger = source.Weight != HitWeight.Light || !IsAttacking;
        if (!canStagger || IsCCImmune || Holder != null || !HitReaction.IsOver || World.Time.Now < HitReaction.LastEndTime + StaggerCooldownSeconds) return;
        ReactToHit(source.Weight, isThrown: source.Weight == HitWeight.Heavy, direction.X < 0);
    }

    protected override UnitAnimator CreateAnimator() => new PlayerAnimator(this);

    /// <summary>Ends the weightlessness of a dash at a wall, so that the hero doesn't stick to it.</summary>
    private void RestoreGravity()
    {
        Statuses.Release(PlayerActionController.Dash);
        Statuses.Release(PlayerActionController.DashAttack);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Movement.IsInfluencedByEnvironment = true;
        PlayerActionController = Object.Get<PlayerActionController>()!;
        ComboCounter = Object.GetOrAdd<ComboCounter>();
        CombatEvents.Subscribe(CharacterEventType.OnDealHitAttackAndSkill, (_, _) =>
        {
            AutoPlay.RestartHitTimeout();
            if (!IsBot) ComboCounter.AddHit();
        });
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        PetController.OrNull()?.Object.Destroy();
    }

    /// <summary>Updates the state when the hero leaves the ground or lands.</summary>
    protected virtual void UpdateGroundState()
    {
        if (!State.IsControlled) return;
        if (!State.IsGrounded)
        {
            State.IsInAir = State.IsOffGround = true;
            return;
        }
        PlayerState.HasLanded = true;
        if (!State.IsInAir) return;
        State.IsInAir = false;
        if (!State.IsUsingSkill && !Movement.IsFalling) PlayLandingAnimation();
        EndJump();
    }

    /// <summary>Executes the input. A hero who is thrown through the air can't act.</summary>
    private void ExecuteInput(float move, bool isAttack, bool isJump)
    {
        if (State.IsGrounded) ExecuteInputOnGround(move, isAttack, isJump);
        else if (!Movement.IsFalling) ExecuteInputInAir(move, isAttack, isJump);
        if (!Movement.IsFalling) TurnTo(Movement.InputDirection.X);
    }

    private void TurnTo(float direction)
    {
        if (direction != 0 && CanTurn) SetFacingLeft(direction < 0);
    }

    private void ExecuteInputOnGround(float move, bool isAttack, bool isJump)
    {
        var actions = PlayerActionController;
        if (isAttack && State is { IsAttacking: false, IsDashAttacking: false }) StartAttack();
        else if (isJump) StartJump();
        else if (InputHandler.IsDropRequested) DropThroughPlatform();

        // The hero can run during some skills.
        if (move != 0 && !IsAttacking && !PlayerState.IsDashing && State.IsControlled)
        {
            PlayerState.IsCrouching = false;
            actions.Move.Execute(MathF.Sign(move));
            Animator.EnsureRunPlaying(move);
        }
        else if (!Movement.IsFalling)
        {
            if (_lastMoveInput == 0 && CanStartAction && !isAttack && CanPlayIdle) Animator.EnsureIdlePlaying();
            actions.Move.Execute(0);
        }
    }

    private void ExecuteInputInAir(float move, bool isAttack, bool isJump)
    {
        var actions = PlayerActionController;
        if (isAttack && !State.IsUsingSkill) StartAttack();
        else if (isJump) StartJump();
        else if (InputHandler.IsJumpReleased) actions.Jump.Shorten();

        if (CanStartAction && !(isAttack && CanAttackInAir) && CanPlayIdle) Animator.EnsureIdlePlaying();
        actions.Move.Execute(PlayerState.IsDashing
            || State.IsAttacking ? 0 : MathF.Sign(move) * (State.IsAirAttacking ? actions.AirAttack.MoveSpeedFactor : 1));
    }

    /// <summary>Spawns the additional animation effects of the costume, if it has any.</summary>
    private void LoadCostumeEffects()
    {
        _costumeEffects.OrNull()?.Destroy();
        var costume = PlayerHero.HasDefaultCostume() ? null : GameAssetPaths.CostumeAppearance.Get<CostumeAppearance>(PlayerHero.CostumeId);
        _costumeEffects = costume is { HasOwnEffects: true } ? GameAssetPaths.CostumeAnimationEffects.Get<Template>(PlayerHero.CostumeId)?.Create(Transform)
            : null;
    }

    private void StartAttack()
    {
        if (PlayerActionController.StartAttack()) InputHandler.ConsumeAttack();
    }

    private void StartJump()
    {
        if (PlayerActionController.Jump.Execute()) InputHandler.ConsumeJump();
    }

    private void PlayLandingAnimation()
    {
        if (IsStunned() || State.IsAirAttacking) return;
        Animator.PlayLanding(Movement.IsHardLanding);
    }

    private void EndJump()
    {
        PlayerActionController.Jump.HasLandedAfterJump |= PlayerState.HasJumped;
        PlayerActionController.Jump.HasLandedAfterDoubleJump |= PlayerState.HasDoubleJumped;
        PlayerState.HasJumped = PlayerState.HasDoubleJumped = State.IsOffGround = false;
        CanAttackInAir = true;
        // Keeps the velocity during a skill, because the skill controls the movement.
        if (State.IsUsingSkill) return;
        Movement.Velocity = Movement.InputDirection = Vector2.Zero;
    }
}
