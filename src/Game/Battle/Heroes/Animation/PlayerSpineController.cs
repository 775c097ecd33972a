namespace Eightfold;

/// <summary>
/// Plays a hero's animations according to the hero's state, and forwards animation events to the actions. Some events
/// also trigger sounds, dust, camera shakes and after-images.
/// </summary>
public class PlayerSpineController(PlayerController player) : SpineController(player)
{
    /// <summary>Sliding on the ground after a landing: velocity in the first fixed step, and seconds until the hero stops.</summary>
    private static readonly (float Velocity, float Seconds) DeathSlide = (0.1f, 0.5f), StandUpFromBackSlide = (0.15f, 0.75f),
        StandUpFromFrontSlide = (0.15f, 0.3f);

    /// <summary>Minimum seconds of running after which the hero stops with a braking animation.</summary>
    private const float MinRunSecondsToBrake = 0.2f;

    /// <summary>Vertical velocity below which the falling animation plays, in units per fixed step.</summary>
    private const float FallVelocityThreshold = -0.04f;

    private readonly UltimateCinematic _ultimateCinematic = player.Object.GetOrAdd<UltimateCinematic>();

    /// <summary>Whether the second idle animation is playing.</summary>
    private bool _isIdle2;
    private int _idleCycles;
    private bool _isRunningLeft;

    public PlayerSpineView PlayerView => (PlayerSpineView)View;

    protected PlayerController Player => player;

    public override bool IsAnimIdle => GetCurrentAnimation(MainTrack) is var current
        && (current == View.IdleAnim || current == PlayerView.RunEndAnim || current == PlayerView.JumpEndAnim
            || current == PlayerView.JumpEndHardAnim || current == PlayerView.JumpStartAnim);

    public override bool IsAnimWalk => base.IsAnimWalk || CheckAnimation(PlayerView.JumpStartAnim, MainTrack);

    public override bool IsAnimRun => GetCurrentAnimation(MainTrack) is var current
        && (current == View.RunAnim || current == PlayerView.RunTurnAnim || current == PlayerView.JumpStartAnim);

    public bool IsAnimIdleAir => GetCurrentAnimation(MainTrack) is var current
        && (current == PlayerView.JumpLoopAnim || current == PlayerView.JumpFallAnim || current == View.AnimKnockUp || current == PlayerView.JumpEndAnim
            || current == PlayerView.JumpStartAnim || current == PlayerView.DoubleJumpStartAnim);

    private bool NeedsToBrake => SkeletonAnimation.Current(MainTrack) is { } current && current.Name == View.RunAnim && current.Time >= MinRunSecondsToBrake;

    public override void Idle()
    {
        if (!Player.State.IsGrounded) PlayFlight();
        else if (Player.PlayerState.IsSit) PlaySit();
        else if (NeedsToBrake) PlayBrake();
        else if (!_isIdle2) base.Idle();
    }

    public override void Run(float dir)
    {
        // Wind changes the running speed, so the animation speed has to follow.
        if (SkeletonAnimation.Current(MainTrack) is { } current && current.Name == View.RunAnim) current.TimeScale = ManagerMapBase.Instance.GetRatioSpeed(dir);
        var isTurning = IsAnimRun && _isRunningLeft != Player.State.IsFacingLeft;
        if (Player.PlayerState.Jumped || IsAnimRun && !isTurning || Player.Statuses.Has(UnitStatus.Rooted)) return;
        _isRunningLeft = Player.State.IsFacingLeft;
        if (isTurning)
        {
            SetAnimation(MainTrack, PlayerView.RunTurnAnim);
            AddAnimation(MainTrack, View.RunAnim, loop: true);
        }
        // The hero can run during some skills. The skill's animation continues on its own track.
        else if (Player.State.IsSkill) SetAnimation(MainTrack, View.RunAnim, isLoop: true);
        else SetAnimRun();
        PlayGroundEffect("effects/common/dust_step");
    }

    public override void CallAnimAppear()
    {
        base.CallAnimAppear();
        // Has to come last, because the call above may end an earlier appearance animation, and that resets this flag.
        Player.PlayerState.IsShowPlayer = IsAnimAppear;
    }

    public void SetAnimIdle2()
    {
        _isIdle2 = true;
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.Idle2Anim, isLoop: true);
    }

    private void PlaySit()
    {
        if (CheckAnimation(PlayerView.SitAnim, MainTrack)) return;
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.SitAnim, isLoop: true);
    }

    public void SetAnimJumpStart()
    {
        // Skips the crouch at the beginning of the animation, because the hero leaves the ground at once.
        PlayExclusively(MainTrack, PlayerView.JumpStartAnim).Time = 3 / 60f;
        SetAnimJumpMiddle();
    }

    public void SetAnimDoubleJumpStart()
    {
        PlayExclusively(MainTrack, PlayerView.DoubleJumpStartAnim);
        SetAnimJumpMiddle();
    }

    /// <summary>Queues the animation for being in the air after the current one, and stops any attack animation.</summary>
    public void SetAnimJumpMiddle()
    {
        AddAnimation(MainTrack, PlayerView.JumpLoopAnim, loop: true);
        ClearTrack(AttackTrack);
    }

    public virtual void EndAnimJump(bool isHardLanding)
    {
        if (GetCurrentAnimation(MainTrack) == "") return;
        // Shows the dust here and not at an event of the landing animation, which would come too late if the hero runs on at once.
        PlayGroundEffect(isHardLanding ? "effects/common/impact_ground" : "effects/common/dust_land");
        if (isHardLanding) BattleFx.Instance.Shake(ShakeStrength.Medium);
        PlayExclusively(MainTrack, isHardLanding ? PlayerView.JumpEndHardAnim : PlayerView.JumpEndAnim).Time = 3 / 60f;
    }

    public void SetAnimDash() =>
        PlayExclusively(MainTrack, Player.State.IsGrounded || PlayerView.DashAirAnim == "" ? PlayerView.DashAnim : PlayerView.DashAirAnim);

    public void SetFallAnimation() => SetAnimation(MainTrack, PlayerView.FallingAnimationName);

    public void AddLieAnimation() => AddAnimation(MainTrack, PlayerView.LieAnimationName, loop: true);

    public void SetLieGetHurtAnimation() => SetAnimation(MainTrack, PlayerView.LieGetHurtAnimationName, isLoop: true);

    public void SetStandUpAnimation()
    {
        SetAnimation(MainTrack, PlayerView.StandUpAnimationName);
        SetSlotsToSetupPose();
    }

    public void CallAnimDieKnocked() => PlayExclusively(DieTrack, PlayerView.AnimDieKnocked);

    public void CallAnimDieLanding() => PlayExclusively(DieTrack, PlayerView.AnimDieKnockedLanding, resetPose: false);

    protected override void StartAnimation(TrackEntry entry)
    {
        Player.ActiveGhostAnimate(false);
        _ultimateCinematic.End();
        PlaySound(entry.Name);
        Player.PlayerActionController.StartAnimation(entry);
    }

    protected override void EndAnimation(TrackEntry entry)
    {
        Player.PlayerActionController.EndAnimation(entry);
        if (entry.Name == PlayerView.Idle2Anim) _isIdle2 = false;
        else if (entry.Name == View.AnimAppear) Player.PlayerState.IsShowPlayer = false;
    }

    protected override void CompleteAnimation(TrackEntry entry)
    {
        Player.PlayerActionController.CompleteAnimation(entry);
        if (entry.Track == AppearTrack && entry.Name == View.AnimAppear) Player.Appeared();
        if (!entry.Loop && entry.Next is null)
        {
            SkeletonAnimation.Clear(entry);
            // Starts the idle animation here, because a stunned hero processes no input that would start it.
            if (entry.Track == AppearTrack) Idle();
        }
        if (entry.Track == MainTrack && entry.Name == View.IdleAnim && ShouldPlayIdle2(entry)) SetAnimIdle2();
        else if (entry.Track == MainTrack && entry.Name == PlayerView.Idle2Anim && Player.CountMaxIdle > 0) SetAnimIdle();
    }

    protected override void HandleEvent(TrackEntry entry, string name)
    {
        // Darkens the background before the skill shows its effects.
        if (name == "black_out") _ultimateCinematic.Begin(Player.PlayerActionController.GetSkill(SkillActiveSlot.Skill4)?.Skill.Name ?? "");
        Player.PlayerActionController.HandleEvent(entry, name);
        PlaySound(name);
        EventSpineCharacterController.ShakeCamera(name);
        switch (name)
        {
            case "on_land":
                if (entry.Name == View.AnimAppear) PlayGroundEffect("effects/common/impact_ground");
                else if (GetSlide(entry.Name) is { Seconds: > 0 } slide) StartSliding(slide.Velocity, slide.Seconds);
                break;
            case "impact_hard":
                PlayGroundEffect("effects/common/impact_ground");
                break;
            case "impact_normal":
                PlayGroundEffect("effects/common/dust_land");
                break;
            case "foot_step":
                PlayGroundEffect("effects/common/dust_step");
                break;
            case "bound" when entry.Name == PlayerView.AnimDieKnockedLanding:
                StartSliding(0.5f, entry.LengthSeconds / 1.5f);
                break;
            case var _ when name == Player.ESplitPart:
                // The dead hero loses a body part here. It flies off if the hero died in the air, and drops otherwise.
                Player.OnSplitPart(usePredefinedForce: PlayerView.AnimDieKnocked == "" || entry.Name == PlayerView.AnimDieKnocked);
                break;
            case "back" when entry.Name == View.AnimDie:
                Player.OnSplitPart(usePredefinedForce: true);
                break;
            case "bright_out":
                _ultimateCinematic.ShowFinalHit();
                break;
            case "ghost_on" or "ghost_off":
                Player.ActiveGhostAnimate(name == "ghost_on");
                break;
        }
    }

    /// <summary>Whether the second idle animation should play now. Called after each cycle of the first one.</summary>
    private bool ShouldPlayIdle2(TrackEntry idle)
    {
        if (Player.CountMaxIdle == 0) return idle.Time >= Player.TimeIdle2;
        _idleCycles = (_idleCycles + 1) % Player.CountMaxIdle;
        return _idleCycles == 0;
    }

    private void PlayBrake()
    {
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.RunEndAnim);
        AddAnimation(MainTrack, View.IdleAnim, loop: true);
        // The dust flies in the direction of movement, so the effect is mirrored.
        BattleFx.Instance.Play("effects/common/dust_step", Player.Position2D, !Player.State.IsFacingLeft);
    }

    /// <summary>Plays the animation for rising or falling.</summary>
    private void PlayFlight()
    {
        var isFalling = Player.Movement.MoveVelocity.Y < FallVelocityThreshold;
        if (Player.State.IsDashAttack || IsAnimIdleAir && !(isFalling && CheckAnimation(PlayerView.JumpLoopAnim, MainTrack))) return;
        SetAnimation(MainTrack, isFalling ? PlayerView.JumpFallAnim : PlayerView.JumpLoopAnim, isLoop: true);
    }

    /// <summary>Plays the sound that the hero's template assigns to an animation or to an animation event, if any.</summary>
    private void PlaySound(string name) => Player.SoundController.OrNull()?.Play(name);

    private (float Velocity, float Seconds) GetSlide(string animation) =>
        animation == PlayerView.AnimDieKnockedLanding ? DeathSlide
        : animation == View.AnimStandUp_Down ? StandUpFromBackSlide
        : animation == View.AnimStandUp_Up ? StandUpFromFrontSlide
        : default;

    private void StartSliding(float velocity, float seconds) => Player.Movement.AddForceOverTime(
        new Curve(new Curve.Key(0, velocity), new Curve.Key(seconds, 0)), ForceType.X, isFlip: !Player.State.IsFacingLeft);

    private void PlayGroundEffect(string effect) => BattleFx.Instance.Play(effect, Player.Position2D, Player.State.IsFacingLeft);
}
