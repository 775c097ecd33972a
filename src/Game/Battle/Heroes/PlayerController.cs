using System.Numerics;

namespace Eightfold;

/// <summary>
/// A hero in battle. Each frame he does what his input says, the player's or an AI's; each fixed step he moves.
/// </summary>
public partial class PlayerController : BaseCharacterController
{
    /// <summary>Seconds in which he isn't thrown off his stride again, once he stands.</summary>
    private const double Steadfast = 0.9;

    /// <summary>Nobody looks further down for ground.</summary>
    private const float Deep = 100;

    private SceneObject? _costumeEffects;
    private float _lastAxisValue;
    private bool _hasLeft;

    public PlayerController()
    {
        InputHandler = new InputHandler(this);
        AutoController = new AutoPlayerController(this);
        SkillController = new SkillController(this);
    }

    /// <summary>His record of the account.</summary>
    public PlayerHero PlayerHero { get; private set; } = new();

    /// <summary>Who he is, in a sentence.</summary>
    public string Description => $"hero_description_{Id}".Localize();

    /// <summary>His costume's, or his own.</summary>
    public override Color Color => SkeletonAnimation.Glow ?? ColorMapAsset.Of(Id);

    public PlayerState PlayerState { get; } = new();

    public PlayerActionController PlayerActionController { get; private set; } = null!;

    public SkillController SkillController { get; }

    public InputHandler InputHandler { get; }

    public ComboSystemHandler ComboSystemHandler { get; private set; } = null!;

    /// <summary>Plays him in place of the player, or beside.</summary>
    public IPlayerAIController? PlayerAIController { get; set; }

    /// <summary>Fights by himself while his player wants that.</summary>
    public AutoPlayerController AutoController { get; }

    /// <summary>How he fights then, and how against another hero.</summary>
    public HeroMind? Mind { get; set; }

    /// <inheritdoc cref="Mind"/>
    public HeroMind? DuelMind { get; set; }

    /// <summary>How far his strikes reach: where he stops when he fights by himself.</summary>
    public float RangeAttack { get; set; } = 2.3f;

    /// <summary>So near he would strike past them.</summary>
    public float InnerRangeAttack { get; set; } = 0.55f;

    public new PlayerSpineController SpineController => (PlayerSpineController)base.SpineController;

    public ControllerLinksHelperPlayer LinksHelperPlayer => (ControllerLinksHelperPlayer)LinksHelper;

    /// <summary>Floats over the player's own hero where heroes fight heroes.</summary>
    public SceneObject? PlayerTag { get; set; }

    /// <summary>Goes with him since he was first shown.</summary>
    public PetController? PetController { get; private set; }

    /// <summary>A computer plays him, against the player's own.</summary>
    public bool IsHeroAI { get; set; }

    /// <summary>Seconds for which nothing hurts him after a revive.</summary>
    public float TimeImmortalRevive { get; set; } = 2;

    /// <summary>What hurts beside his blade when he is switched in.</summary>
    public List<DamageController> SwitchSkillDamages { get; } = [];

    /// <summary>The number of the button whose skill he uses; −1 for none.</summary>
    public int SkillIndexUsed { get; set; } = -1;

    /// <summary>Seen as he comes; a costume can have its own.</summary>
    public string AppearVfxName { get; set; } = "appear";

    /// <summary>Seconds after which standing about bores him.</summary>
    public float TimeIdle2 { get; set; } = 10;

    /// <summary>Rounds of standing after which he is bored instead; 0 goes by the time.</summary>
    public int CountMaxIdle { get; set; }

    /// <summary>False while a blow swings out that he needn't wait for.</summary>
    public bool IsCanChangeToIdle { get; set; } = true;

    /// <summary>He turns the way he goes.</summary>
    public bool CanFlip { get; set; } = true;

    /// <summary>Some have an air attack that ends all others until they land.</summary>
    public bool CanAirAtk { get; set; } = true;

    public override bool CanHurt => base.CanHurt && !PlayerState.IsDash && State is { IsSkill: false, IsControl: true };

    public override bool CanBeInSight => !PlayerState.IsDash && State is { IsDead: false, IsControl: true };

    /// <summary>Who dashes slips through; who flies, lies or gets up doesn't. A late flame takes no victory away.</summary>
    public override bool TakesHits => base.TakesHits && !State.IsDashAttack && !IsWon;

    private static bool IsWon => ManagerModeBase.Instance is { IsWinGame: true };

    private bool IsStriking => State.IsAttack || State.IsJumpAttack || State.IsDashAttack;

    private bool IsFree => !IsStriking && !State.IsSkill && !PlayerState.IsDash;

    /// <summary>Makes him the hero of a record. <see cref="UpdateInfo"/> has to follow.</summary>
    public virtual void LoadDataHero(PlayerHero playerHero)
    {
        PlayerHero = playerHero;
        Id = playerHero.HeroId;
        SkeletonAnimation.Object.Get<NewSkinPlayer>()!.UpdateInfoSkin(playerHero);
        SoundController.OrNull()?.Dress(playerHero.GetCostume(), Id);
        SpineController.InitEvents();
        PlayerActionController.Load(this);
        LoadCostumeEffects();
    }

    public override void UpdateInfo()
    {
        var stat = new StatPlayerController(this);
        Stat = stat;
        stat.InitStats(PlayerHero);
        RenewModifierReceiver();
        ModifierBridge.ApplyBonuses(PlayerHero);
    }

    /// <summary>Where somebody can stand below a place: on ground, else on a platform, else where he stands himself.</summary>
    public Vector2 FindLandableSpawnPos(Vector2 place) =>
        World.Collisions.Raycast(place, -Vector2.UnitY, Deep, out var ground, GameManager.LayerGroundMask, triggers: false)
        || World.Collisions.Raycast(place, -Vector2.UnitY, Deep, out ground, GameManager.LayerPlatformMask, triggers: false)
            ? ground.Point + new Vector2(0, UnitMovement.Gap)
            : Position2D;

    /// <summary>Ground lies this near in some direction.</summary>
    public bool CheckNearGround(Vector2 direction, float length) => World.Collisions.Raycast(Middle, direction, length, out _, GameManager.LayerGroundMask);

    /// <summary>The skill with which he comes in says what all that belongs to it does.</summary>
    public void SetDamageSwitchSkill(IDamage damage)
    {
        foreach (var hit in SwitchSkillDamages) hit.SetDamage(damage);
    }

    /// <summary>Turns to somebody, unless he is in the middle of something.</summary>
    public void LookAtTarget(BaseCharacterController target)
    {
        var way = target.Position2D.X - Position2D.X;
        if (way != 0 && CanFlip && IsFree) SetPlayerFlip(way < 0);
    }

    /// <summary>What he does in a frame. Striking comes before jumping, and both are read before a dash or skill begins.</summary>
    public override void UpdateCharacter()
    {
        InputHandler.Read();
        if (!PlayerState.IsPlaying || PlayerState.IsShowPlayer || State.IsDead || IsStunned() || GameApp.IsGamePause) return;
        AutoController.Update();
        var (move, isAttack, isJump) = (InputHandler.MoveInput, InputHandler.IsAttack, InputHandler.IsJump);
        // Who turns and strikes at once strikes the way he turned.
        if (IsFree && State.IsControl && !Movement.IsFalling) UpdateFlip(move);
        InputHandler.UpdateUseSkill();
        if (State.IsSkill && PlayerState.IsSkillLoop) SkillController.UpdateSkill();

        if (!State.IsDead) Act(move, isAttack, isJump);
        if (!PlayerState.IsDash) Movement.Move();
        _lastAxisValue = move;
    }

    /// <summary>A fixed step.</summary>
    public void FixedUpdateCharacter()
    {
        if (!PlayerState.IsPlaying) return;
        Movement.BaseFixUpdate();
        AfterFixedUpdate();
    }

    public override void OnCollideWall() => PlayerState.IsDash = IsDashing = false;

    public override void OnMoveLeftCollideWall() => SlideDown();

    public override void OnMoveRightCollideWall() => SlideDown();

    public override void SetAnimIdle() => SpineController.Idle();

    public override void TurnOnCollider(ColliderType type, bool turnOn) => LinksHelperPlayer.TurnOnCollider(type, turnOn);

    public override void OnHeathChange(float percent, float percentBefore)
    {
        base.OnHeathChange(percent, percentBefore);
        (IsHeroAI ? BattleSignals.ChangeHPHeroAI : BattleSignals.ChangeHP).Post(this);
    }

    /// <summary>Blows miss who dashes, but not the fire that he dashes into: it costs him no health, and yet he burns.</summary>
    public override bool Feels(DamageAttacker attacker)
    {
        if (State.IsDead || IsWon) return false;
        if (!IsHeroAI && !PlayerState.IsEnemy) BattleFx.Instance.GetHurtPlayer();
        return !IsSpared;
    }

    public override void ShowHit(FinalDamage damage, DamageController source, Vector2 place, Vector3 direction)
    {
        base.ShowHit(damage, source, place, direction);
        if (!CanHurt) return;
        SoundController.OrNull()?.Play("hurt");
        // Light blows don't stop who strikes, and nobody is beaten without a chance to answer.
        var isShaken = source.Weight != HitWeight.Light || !IsStriking;
        if (!isShaken || IsCCImmune || !HitReaction.IsOver || World.Time.Now < HitReaction.OverSince + Steadfast) return;
        Stagger(source.Weight, isThrown: source.Weight == HitWeight.Heavy, direction.X < 0);
    }

    protected override SpineController CreateSpineController() => new PlayerSpineController(this);

    /// <summary>A dash that ends at a wall doesn't stick to it.</summary>
    private void SlideDown()
    {
        Holds.Release(PlayerActionController.Dash);
        Holds.Release(PlayerActionController.DashAttack);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Movement.IsInfluencedByEnvironment = true;
        PlayerActionController = Object.Get<PlayerActionController>()!;
        ComboSystemHandler = Object.GetOrAdd<ComboSystemHandler>();
        CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealHitAttackAndSkill, (_, _) =>
        {
            AutoController.NoticeHit();
            if (!IsHeroAI) ComboSystemHandler.AddCombo();
        });
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        PetController.OrNull()?.Object.Destroy();
    }

    /// <summary>Notices that he has left the ground, or is back on it.</summary>
    protected virtual void AfterFixedUpdate()
    {
        if (!State.IsControl) return;
        if (!State.IsGrounded)
        {
            State.IsInAir = State.IsFly = true;
            return;
        }
        PlayerState.IsJumpLanded = true;
        if (!State.IsInAir) return;
        State.IsInAir = false;
        if (!State.IsSkill && !Movement.IsFalling) PlayAnimEndJumpLand();
        EndJumpLand();
    }

    /// <summary>Who is thrown through the air can't do anything about it.</summary>
    private void Act(float move, bool isAttack, bool isJump)
    {
        if (State.IsGrounded) ActOnGround(move, isAttack, isJump);
        else if (!Movement.IsFalling) ActInAir(move, isAttack, isJump);
        if (!Movement.IsFalling) UpdateFlip(Movement.MoveDir.X);
    }

    private void UpdateFlip(float way)
    {
        if (way != 0 && CanFlip) SetPlayerFlip(way < 0);
    }

    private void ActOnGround(float move, bool isAttack, bool isJump)
    {
        var actions = PlayerActionController;
        if (isAttack && State is { IsAttack: false, IsDashAttack: false }) Strike();
        else if (isJump) Jump();
        else if (IsFree && InputHandler.IsDrop) Movement.Drop();

        // Some skills leave him his legs.
        if (move != 0 && !IsStriking && !PlayerState.IsDash && State.IsControl)
        {
            PlayerState.IsSit = false;
            actions.Move.Execute(MathF.Sign(move));
            SpineController.Run(move);
        }
        else if (!Movement.IsFalling)
        {
            if (_lastAxisValue == 0 && IsFree && !isAttack && IsCanChangeToIdle) SpineController.Idle();
            actions.Move.Execute(0);
        }
    }

    private void ActInAir(float move, bool isAttack, bool isJump)
    {
        var actions = PlayerActionController;
        if (isAttack && !State.IsSkill) Strike();
        else if (isJump) Jump();
        else if (InputHandler.IsJumpCut) actions.Jump.Cut();

        if (IsFree && !isAttack && IsCanChangeToIdle) SpineController.Idle();
        actions.Move.Execute(PlayerState.IsDash || State.IsAttack ? 0 : MathF.Sign(move) * (State.IsJumpAttack ? actions.AirAttack.Steering : 1));
    }

    /// <summary>The effects of its own that his costume shows with his animations.</summary>
    private void LoadCostumeEffects()
    {
        _costumeEffects.OrNull()?.Destroy();
        var costume = PlayerHero.IsCostumeDefault() ? null : GameLoaders.HeroCostumeElementData.Get<HeroCostumeElementData>(PlayerHero.Skin);
        _costumeEffects = costume is { IsNewVfx: true } ? GameLoaders.NewVfxHeroAnimation.Get<Template>(PlayerHero.Skin)?.Create(Transform) : null;
    }

    private void Strike()
    {
        if (PlayerActionController.Strike()) InputHandler.TakeAttack();
    }

    private void Jump()
    {
        if (PlayerActionController.Jump.Execute()) InputHandler.TakeJump();
    }

    private void PlayAnimEndJumpLand()
    {
        if (IsStunned() || State.IsJumpAttack) return;
        SpineController.EndAnimJump(Movement.HardLanding);
    }

    private void EndJumpLand()
    {
        PlayerActionController.Jump.IsEndJump |= PlayerState.Jumped;
        PlayerActionController.Jump.IsEndDoubleJump |= PlayerState.DoubleJumped;
        PlayerState.Jumped = PlayerState.DoubleJumped = State.IsFly = false;
        CanAirAtk = true;
        // A skill goes its own way.
        if (State.IsSkill) return;
        Movement.MoveVelocity = Movement.MoveDir = Vector2.Zero;
    }
}
