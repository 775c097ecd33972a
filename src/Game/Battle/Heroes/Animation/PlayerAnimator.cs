namespace Eightfold;

/// <summary>
/// Plays a hero's animations according to the hero's state, and forwards animation events to the actions. Some events
/// also trigger sounds, dust, camera shakes and after-images.
/// </summary>
public class PlayerAnimator(PlayerController hero) : UnitAnimator(hero)
{
    /// <summary>Sliding on the ground after a landing: velocity in the first fixed step, and seconds until the hero stops.</summary>
    private static readonly (float Velocity, float Seconds) DeathSlide = (0.1f, 0.5f), StandUpFromBackSlide = (0.15f, 0.75f),
        StandUpFromFrontSlide = (0.15f, 0.3f);

    /// <summary>Minimum seconds of running after which the hero stops with a braking animation.</summary>
    private const float MinRunSecondsToBrake = 0.2f;

    /// <summary>Vertical velocity below which the falling animation plays, in units per fixed step.</summary>
    private const float FallVelocityThreshold = -0.04f;

    private readonly UltimateCinematic _ultimateCinematic = hero.Object.GetOrAdd<UltimateCinematic>();

    /// <summary>Whether the second idle animation is playing.</summary>
    private bool _isPlayingSecondIdle;
    private int _idleCycles;
    private bool _isRunningLeft;

    public PlayerAnimationNames PlayerNames => (PlayerAnimationNames)Names;

    protected PlayerController Hero => hero;

    /// <summary>Also true for the short animations between standing and moving: braking, landing, and the start of a jump.</summary>
    public override bool IsIdlePlaying => GetCurrentAnimation(MainTrack) is var current
        && (current == Names.IdleAnim || current == PlayerNames.BrakeAnim || current == PlayerNames.JumpEndAnim
            || current == PlayerNames.JumpEndHardAnim || current == PlayerNames.JumpStartAnim);

    public override bool IsWalkPlaying => base.IsWalkPlaying || IsPlaying(PlayerNames.JumpStartAnim, MainTrack);

    public override bool IsRunPlaying => GetCurrentAnimation(MainTrack) is var current
        && (current == Names.RunAnim || current == PlayerNames.RunTurnAnim || current == PlayerNames.JumpStartAnim);

    public bool IsPlayingAirAnimation => GetCurrentAnimation(MainTrack) is var current
        && (current == PlayerNames.JumpLoopAnim || current == PlayerNames.JumpFallAnim || current == Names.AnimKnockUp || current == PlayerNames.JumpEndAnim
            || current == PlayerNames.JumpStartAnim || current == PlayerNames.DoubleJumpStartAnim);

    public override void EnsureIdlePlaying()
    {
        if (!Hero.State.IsGrounded) PlayFlight();
        else if (Hero.PlayerState.IsCrouching) PlayCrouch();
        else if (HasRunFor(MinRunSecondsToBrake)) PlayBrake();
        else if (!_isPlayingSecondIdle) base.EnsureIdlePlaying();
    }

    public override void EnsureRunPlaying(float direction)
    {
        // Wind changes the running speed, so the animation speed has to follow.
        if (SkeletonAnimation.CurrentEntry(MainTrack) is { } current && current.Name == Names.RunAnim)
            current.TimeScale = BattleMapBase.Instance.GetWindFactor(direction);
        var isTurning = IsRunPlaying && _isRunningLeft != Hero.State.IsFacingLeft;
        if (Hero.PlayerState.HasJumped || IsRunPlaying && !isTurning || Hero.Statuses.Has(UnitStatus.Rooted)) return;
        _isRunningLeft = Hero.State.IsFacingLeft;
        if (isTurning)
        {
            SetAnimation(MainTrack, PlayerNames.RunTurnAnim);
            QueueAnimation(MainTrack, Names.RunAnim, loop: true);
        }
        // The hero can run during some skills. The skill's animation continues on its own track.
        else if (Hero.State.IsUsingSkill) SetAnimation(MainTrack, Names.RunAnim, isLoop: true);
        else PlayRun();
        PlayGroundEffect("effects/common/dust_step");
    }

    public override void PlayAppear()
    {
        base.PlayAppear();
        // Has to come last, because the call above may end an earlier appearance animation, and that resets this flag.
        Hero.PlayerState.IsAppearing = IsAppearPlaying;
    }

    public void PlaySecondIdle()
    {
        _isPlayingSecondIdle = true;
        Hero.MoveKind = MoveKind.Idle;
        SetAnimation(MainTrack, PlayerNames.SecondIdleAnim, isLoop: true);
    }

    private void PlayCrouch()
    {
        if (IsPlaying(PlayerNames.CrouchAnim, MainTrack)) return;
        Hero.MoveKind = MoveKind.Idle;
        SetAnimation(MainTrack, PlayerNames.CrouchAnim, isLoop: true);
    }

    public void PlayJump()
    {
        // Skips the crouch at the beginning of the animation, because the hero leaves the ground at once.
        PlayExclusively(MainTrack, PlayerNames.JumpStartAnim).Time = 3 / 60f;
        QueueFlight();
    }

    public void PlayDoubleJump()
    {
        PlayExclusively(MainTrack, PlayerNames.DoubleJumpStartAnim);
        QueueFlight();
    }

    /// <summary>Queues the animation for being in the air after the current one, and stops any attack animation.</summary>
    public void QueueFlight()
    {
        QueueAnimation(MainTrack, PlayerNames.JumpLoopAnim, loop: true);
        ClearTrack(AttackTrack);
    }

    public virtual void PlayLanding(bool isHardLanding)
    {
        if (GetCurrentAnimation(MainTrack) == "") return;
        // Shows the dust here and not at an event of the landing animation, which would come too late if the hero runs on at once.
        PlayGroundEffect(isHardLanding ? "effects/common/impact_ground" : "effects/common/dust_land");
        if (isHardLanding) BattleFx.Instance.Shake(ShakeStrength.Strong);
        PlayExclusively(MainTrack, isHardLanding ? PlayerNames.JumpEndHardAnim : PlayerNames.JumpEndAnim).Time = 3 / 60f;
    }

    public void PlayDash() =>
        PlayExclusively(MainTrack, Hero.State.IsGrounded || PlayerNames.DashAirAnim == "" ? PlayerNames.DashAnim : PlayerNames.DashAirAnim);

    public void PlayThrownFall() => SetAnimation(MainTrack, PlayerNames.ThrownFallAnim);

    public void QueueLying() => QueueAnimation(MainTrack, PlayerNames.LyingAnim, loop: true);

    public void PlayHurtWhileLying() => SetAnimation(MainTrack, PlayerNames.LyingHurtAnim, isLoop: true);

    public void PlayStandUp()
    {
        SetAnimation(MainTrack, PlayerNames.StandUpAnim);
        ResetParts();
    }

    public void PlayAirDeath() => PlayExclusively(DieTrack, PlayerNames.AirDeathAnim);

    public void PlayAirDeathLanding() => PlayExclusively(DieTrack, PlayerNames.AirDeathLandingAnim, resetParts: false);

    protected override void OnAnimationStarted(TrackEntry entry)
    {
        Hero.SetAfterImages(false);
        _ultimateCinematic.End();
        PlaySound(entry.Name);
        Hero.PlayerActionController.OnAnimationStart(entry);
    }

    protected override void OnAnimationEnded(TrackEntry entry)
    {
        Hero.PlayerActionController.OnAnimationEnd(entry);
        if (entry.Name == PlayerNames.SecondIdleAnim) _isPlayingSecondIdle = false;
        else if (entry.Name == Names.AnimAppear) Hero.PlayerState.IsAppearing = false;
    }

    protected override void OnAnimationCompleted(TrackEntry entry)
    {
        Hero.PlayerActionController.OnAnimationComplete(entry);
        if (entry.TrackIndex == AppearTrack && entry.Name == Names.AnimAppear) Hero.OnAppeared();
        if (!entry.Loops && entry.Next is null)
        {
            SkeletonAnimation.Clear(entry);
            // Starts the idle animation here, because a stunned hero processes no input that would start it.
            if (entry.TrackIndex == AppearTrack) EnsureIdlePlaying();
        }
        if (entry.TrackIndex == MainTrack && entry.Name == Names.IdleAnim && ShouldPlaySecondIdle(entry)) PlaySecondIdle();
        else if (entry.TrackIndex == MainTrack && entry.Name == PlayerNames.SecondIdleAnim && Hero.SecondIdleCycles > 0) PlayIdle();
    }

    protected override void OnAnimationEvent(TrackEntry entry, string name)
    {
        // Darkens the background before the skill shows its effects.
        if (name == "black_out") _ultimateCinematic.Begin(Hero.PlayerActionController.GetSkill(SkillSlot.Skill4)?.Skill.Name ?? "");
        Hero.PlayerActionController.OnAnimationEvent(entry, name);
        PlaySound(name);
        AnimationCameraShake.ShakeCamera(name);
        switch (name)
        {
            case "on_land":
                if (entry.Name == Names.AnimAppear) PlayGroundEffect("effects/common/impact_ground");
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
            case "bound" when entry.Name == PlayerNames.AirDeathLandingAnim:
                StartSliding(0.5f, entry.LengthSeconds / 1.5f);
                break;
            case var _ when name == Hero.SeverEvent:
                // The dead hero loses a body part here. It flies off if the hero died in the air, and drops otherwise.
                Hero.SeverPart(fliesOff: PlayerNames.AirDeathAnim == "" || entry.Name == PlayerNames.AirDeathAnim);
                break;
            case "back" when entry.Name == Names.AnimDie:
                Hero.SeverPart(fliesOff: true);
                break;
            case "bright_out":
                _ultimateCinematic.ShowFinalHit();
                break;
            case "ghost_on" or "ghost_off":
                Hero.SetAfterImages(name == "ghost_on");
                break;
        }
    }

    /// <summary>Whether the second idle animation should play now. Called after each cycle of the first one.</summary>
    private bool ShouldPlaySecondIdle(TrackEntry idle)
    {
        if (Hero.SecondIdleCycles == 0) return idle.Time >= Hero.SecondIdleDelaySeconds;
        _idleCycles = (_idleCycles + 1) % Hero.SecondIdleCycles;
        return _idleCycles == 0;
    }

    private void PlayBrake()
    {
        Hero.MoveKind = MoveKind.Idle;
        SetAnimation(MainTrack, PlayerNames.BrakeAnim);
        QueueAnimation(MainTrack, Names.IdleAnim, loop: true);
        // The dust flies in the direction of movement, so the effect is mirrored.
        BattleFx.Instance.Play("effects/common/dust_step", Hero.Position2D, !Hero.State.IsFacingLeft);
    }

    /// <summary>Plays the animation for rising or falling.</summary>
    private void PlayFlight()
    {
        var isFalling = Hero.Movement.Velocity.Y < FallVelocityThreshold;
        if (Hero.State.IsDashAttacking || IsPlayingAirAnimation && !(isFalling && IsPlaying(PlayerNames.JumpLoopAnim, MainTrack))) return;
        SetAnimation(MainTrack, isFalling ? PlayerNames.JumpFallAnim : PlayerNames.JumpLoopAnim, isLoop: true);
    }

    /// <summary>Plays the sound that the hero's template assigns to an animation or to an animation event, if any.</summary>
    private void PlaySound(string name) => Hero.SoundController.OrNull()?.Play(name);

    private (float Velocity, float Seconds) GetSlide(string animation) =>
        animation == PlayerNames.AirDeathLandingAnim ? DeathSlide
        : animation == Names.AnimStandUpFromBack ? StandUpFromBackSlide
        : animation == Names.AnimStandUpFromFace ? StandUpFromFrontSlide
        : default;

    private void StartSliding(float velocity, float seconds) => Hero.Movement.AddForceOverTime(
        new Curve(new Curve.Key(0, velocity), new Curve.Key(seconds, 0)), ForceAxis.X, isReversed: !Hero.State.IsFacingLeft);

    private void PlayGroundEffect(string effect) => BattleFx.Instance.Play(effect, Hero.Position2D, Hero.State.IsFacingLeft);
}
