namespace Eightfold;

/// <summary>
/// Plays a hero's animations according to the hero's state and forwards their events to the actions. Also plays the
/// sounds, dust, camera shakes and after-images that the events ask for.
/// </summary>
public class PlayerSpineController(PlayerController player) : SpineController(player)
{
    /// <summary>Sliding after a landing: velocity in the first fixed step, and seconds until it stops.</summary>
    private static readonly (float Velocity, float Seconds) KnockedSlide = (0.1f, 0.5f), FallSlide = (0.15f, 0.75f), DownSlide = (0.15f, 0.3f);

    /// <summary>Seconds of running after which stopping needs an animation of its own.</summary>
    private const float Momentum = 0.2f;

    /// <summary>Vertical velocity, in units per fixed step, below which the hero visibly falls.</summary>
    private const float Sinking = -0.04f;

    private readonly Limelight _limelight = player.Object.GetOrAdd<Limelight>();

    /// <summary>Whether the second idle animation is playing.</summary>
    private bool _isIdle2;
    private int _countIdle;
    private bool _runsLeft;

    public PlayerSpineView PlayerView => (PlayerSpineView)View;

    protected PlayerController Player => player;

    public override bool IsAnimIdle => GetCurrentAnimation(MainTrack) is var now
        && (now == View.IdleAnim || now == PlayerView.RunEndAnim || now == PlayerView.JumpEndAnim
            || now == PlayerView.JumpEndHardAnim || now == PlayerView.JumpStartAnim);

    public override bool IsAnimWalk => base.IsAnimWalk || CheckAnimation(PlayerView.JumpStartAnim, MainTrack);

    public override bool IsAnimRun => GetCurrentAnimation(MainTrack) is var now
        && (now == View.RunAnim || now == PlayerView.RunTurnAnim || now == PlayerView.JumpStartAnim);

    public bool IsAnimIdleAir => GetCurrentAnimation(MainTrack) is var now
        && (now == PlayerView.JumpLoopAnim || now == PlayerView.JumpFallAnim || now == View.AnimKnockUp || now == PlayerView.JumpEndAnim
            || now == PlayerView.JumpStartAnim || now == PlayerView.DoubleJumpStartAnim);

    private bool HasMomentum => SkeletonAnimation.Current(MainTrack) is { } now && now.Name == View.RunAnim && now.Time >= Momentum;

    public override void Idle()
    {
        if (!Player.State.IsGrounded) Fly();
        else if (Player.PlayerState.IsSit) Sit();
        else if (HasMomentum) Brake();
        else if (!_isIdle2) base.Idle();
    }

    public override void Run(float dir)
    {
        // Adapts the animation speed to the wind, which changes the running speed.
        if (SkeletonAnimation.Current(MainTrack) is { } now && now.Name == View.RunAnim) now.TimeScale = ManagerMapBase.Instance.GetRatioSpeed(dir);
        var turns = IsAnimRun && _runsLeft != Player.State.FlipChar;
        if (Player.PlayerState.Jumped || IsAnimRun && !turns || Player.Holds.Has(Hold.Rooted)) return;
        _runsLeft = Player.State.FlipChar;
        if (turns)
        {
            SetAnimation(MainTrack, PlayerView.RunTurnAnim);
            AddAnimation(MainTrack, View.RunAnim, loop: true);
        }
        // Some skills allow running at the same time. Their animation continues on its own track.
        else if (Player.State.IsSkill) SetAnimation(MainTrack, View.RunAnim, isLoop: true);
        else SetAnimRun();
        Raise("effects/common/dust_step");
    }

    public override void CallAnimAppear()
    {
        base.CallAnimAppear();
        // The new animation may have ended an earlier appearance animation, and that end resets this state.
        Player.PlayerState.IsShowPlayer = IsAnimAppear;
    }

    public void SetAnimIdle2()
    {
        _isIdle2 = true;
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.Idle2Anim, isLoop: true);
    }

    private void Sit()
    {
        if (CheckAnimation(PlayerView.Sit, MainTrack)) return;
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.Sit, isLoop: true);
    }

    public void SetAnimJumpStart()
    {
        // Skips the crouch at the beginning of the animation, because the hero leaves the ground at once.
        SetOnly(MainTrack, PlayerView.JumpStartAnim).Time = 3 / 60f;
        SetAnimJumpMiddle();
    }

    public void SetAnimDoubleJumpStart()
    {
        SetOnly(MainTrack, PlayerView.DoubleJumpStartAnim);
        SetAnimJumpMiddle();
    }

    /// <summary>Queues the flight animation after the current one.</summary>
    public void SetAnimJumpMiddle()
    {
        AddAnimation(MainTrack, PlayerView.JumpLoopAnim, loop: true);
        ClearTrack(AttackTrack);
    }

    public virtual void EndAnimJump(bool isHardLanding)
    {
        if (GetCurrentAnimation(MainTrack) == "") return;
        // The events of the landing animation would come too late if the hero runs on at once.
        Raise(isHardLanding ? "effects/common/impact_ground" : "effects/common/dust_land");
        if (isHardLanding) BattleFx.Instance.Shake(ShakeStrength.Medium);
        SetOnly(MainTrack, isHardLanding ? PlayerView.JumpEndHardAnim : PlayerView.JumpEndAnim).Time = 3 / 60f;
    }

    public void SetAnimDash() => SetOnly(MainTrack, Player.State.IsGrounded || PlayerView.DashAirAnim == "" ? PlayerView.DashAnim : PlayerView.DashAirAnim);

    public void SetFallAnimation() => SetAnimation(MainTrack, PlayerView.FallingAnimationName);

    public void AddLieAnimation() => AddAnimation(MainTrack, PlayerView.LieAnimationName, loop: true);

    public void SetLieGetHurtAnimation() => SetAnimation(MainTrack, PlayerView.LieGetHurtAnimationName, isLoop: true);

    public void SetStandUpAnimation()
    {
        SetAnimation(MainTrack, PlayerView.StandUpAnimationName);
        SetSlotsToSetupPose();
    }

    public void CallAnimDieKnocked() => SetOnly(DieTrack, PlayerView.AnimDieKnocked);

    public void CallAnimDieLanding() => SetOnly(DieTrack, PlayerView.AnimDieKnockedLanding, resetPose: false);

    protected override void StartAnimation(TrackEntry entry)
    {
        Player.ActiveGhostAnimate(false);
        _limelight.End();
        Say(entry.Name);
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
            // A stunned hero processes no input, so nothing else would start the idle animation.
            if (entry.Track == AppearTrack) Idle();
        }
        if (entry.Track == MainTrack && entry.Name == View.IdleAnim && IsBored(entry)) SetAnimIdle2();
        else if (entry.Track == MainTrack && entry.Name == PlayerView.Idle2Anim && Player.CountMaxIdle > 0) SetAnimIdle();
    }

    protected override void HandleEvent(TrackEntry entry, string name)
    {
        // Darkens the background before the skill shows its effects.
        if (name == "black_out") _limelight.Begin(Player.PlayerActionController.GetSkill(SkillActiveSlot.Skill4)?.Skill.Name ?? "");
        Player.PlayerActionController.HandleEvent(entry, name);
        Say(name);
        EventSpineCharacterController.ShakeCamera(name);
        switch (name)
        {
            case "on_land":
                if (entry.Name == View.AnimAppear) Raise("effects/common/impact_ground");
                else if (Slide(entry.Name) is { Seconds: > 0 } slide) SlideOn(slide.Velocity, slide.Seconds);
                break;
            case "impact_hard":
                Raise("effects/common/impact_ground");
                break;
            case "impact_normal":
                Raise("effects/common/dust_land");
                break;
            case "foot_step":
                Raise("effects/common/dust_step");
                break;
            case "bound" when entry.Name == PlayerView.AnimDieKnockedLanding:
                SlideOn(0.5f, entry.Seconds / 1.5f);
                break;
            case var _ when name == Player.ESplitPart:
                // The lost part flies off if the hero died in the air. Otherwise it just drops.
                Player.OnSplitPart(usePredefinedForce: PlayerView.AnimDieKnocked == "" || entry.Name == PlayerView.AnimDieKnocked);
                break;
            case "back" when entry.Name == View.AnimDie:
                Player.OnSplitPart(usePredefinedForce: true);
                break;
            case "bright_out":
                _limelight.Burst();
                break;
            case "ghost_on" or "ghost_off":
                Player.ActiveGhostAnimate(name == "ghost_on");
                break;
        }
    }

    /// <summary>Whether it is time for the second idle animation.</summary>
    private bool IsBored(TrackEntry idle)
    {
        if (Player.CountMaxIdle == 0) return idle.Time >= Player.TimeIdle2;
        _countIdle = (_countIdle + 1) % Player.CountMaxIdle;
        return _countIdle == 0;
    }

    private void Brake()
    {
        Player.TypeMoveChar = TypeMove.Idle;
        SetAnimation(MainTrack, PlayerView.RunEndAnim);
        AddAnimation(MainTrack, View.IdleAnim, loop: true);
        // The dust flies in the direction of movement, so the effect is mirrored.
        BattleFx.Instance.Play("effects/common/dust_step", Player.Position2D, !Player.State.FlipChar);
    }

    /// <summary>Plays the animation for rising or falling.</summary>
    private void Fly()
    {
        var sinks = Player.Movement.MoveVelocity.Y < Sinking;
        if (Player.State.IsDashAttack || IsAnimIdleAir && !(sinks && CheckAnimation(PlayerView.JumpLoopAnim, MainTrack))) return;
        SetAnimation(MainTrack, sinks ? PlayerView.JumpFallAnim : PlayerView.JumpLoopAnim, isLoop: true);
    }

    /// <summary>Plays the sound that the hero's template assigns to an animation or an animation event.</summary>
    private void Say(string moment) => Player.SoundController.OrNull()?.Play(moment);

    private (float Velocity, float Seconds) Slide(string animation) =>
        animation == PlayerView.AnimDieKnockedLanding ? KnockedSlide
        : animation == View.AnimStandUp_Down ? FallSlide
        : animation == View.AnimStandUp_Up ? DownSlide
        : default;

    private void SlideOn(float way, float seconds) => Player.Movement.AddForceOverTime(
        new Curve(new Curve.Key(0, way), new Curve.Key(seconds, 0)), ForceType.X, isFlip: !Player.State.FlipChar);

    private void Raise(string effect) => BattleFx.Instance.Play(effect, Player.Position2D, Player.State.FlipChar);
}
