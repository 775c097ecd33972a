using System.Numerics;

namespace Eightfold;

/// <summary>
/// Vuru's third skill: he spins until the duration is over, or until the player presses jump, dash or switch. A final
/// slash follows.
/// </summary>
public sealed class Char0_Skill3 : ActiveSkill
{
    /// <summary>Id of the passive that allows Vuru to move while spinning.</summary>
    private const int MovePassiveId = 8;

    /// <summary>Id of the passive that lengthens the spin. The skill then starts with an additional sound.</summary>
    private const int DurationPassiveId = 9;

    /// <summary>Maximum tilt of the hero to either side during the spin, in degrees.</summary>
    private const float MaxTiltDegrees = 5;
    private const float TiltDegreesPerSecond = 10;

    private bool _canMove;
    private bool _isLengthened;
    private float _remainingSeconds;
    private SceneObject? _spinEffect;

    /// <summary>Name of the effect around the hero during the spin.</summary>
    public string SpinEffect { get; set; } = "";

    private Transform FigureTransform => Hero.Links.AnimationContainer.Transform;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        SpinEffect = GetPreloadedEffectPath(SpinEffect);
        _canMove = hero.PlayerHero.GetSkillLevel(MovePassiveId) > 0;
        _isLengthened = hero.PlayerHero.GetSkillLevel(DurationPassiveId) > 0;
    }

    protected override void Play()
    {
        _remainingSeconds = 0;
        if (_isLengthened) Hero.SoundController.OrNull()?.Play("long_night");
        PlayStep(Steps[0]);
    }

    protected internal override void OnAnimationComplete(TrackEntry entry)
    {
        if (entry != CurrentAnimation) return;
        if (entry.Name == Steps[0].Animation) StartSpin();
        else if (entry.Name == Steps[2].Animation) FinishSkill();
    }

    protected override void OnEveryFrame()
    {
        if (_remainingSeconds <= 0) return;
        _remainingSeconds -= World.Time.Delta;
        if (_canMove) Walk(Hero.InputHandler.MoveInput);
        // Tilts from side to side, as a triangle wave.
        var tiltPhase = (Duration - _remainingSeconds) * TiltDegreesPerSecond % (4 * MaxTiltDegrees);
        FigureTransform.LocalEuler = new Vector3(0, 0, MathF.Abs(MathF.Abs(tiltPhase - MaxTiltDegrees) - 2 * MaxTiltDegrees) - MaxTiltDegrees);
        if (_remainingSeconds > 0 && State.IsUsingSkill && !Hero.InputHandler.IsInterruptRequested) return;
        EndSpin();
        Hero.InputHandler.KeepsBufferedInput = true;
        PlayStep(Steps[2]);
    }

    protected override void FinishSkill()
    {
        EndSpin();
        Hero.InputHandler.KeepsBufferedInput = false;
        base.FinishSkill();
    }

    private void StartSpin()
    {
        _remainingSeconds = Duration;
        PlayStep(Steps[1], isLoop: true);
        _spinEffect = ShowEffect(SpinEffect);
        _spinEffect.Transform.SetParent(Hero.Transform);
    }

    private void Walk(float moveInput)
    {
        Movement.SetInputDirection(MathF.Sign(moveInput));
        if (moveInput != 0) Hero.SetFacingLeft(moveInput < 0);
    }

    private void EndSpin()
    {
        _remainingSeconds = 0;
        FigureTransform.LocalEuler = Vector3.Zero;
        Movement.SetInputDirection(0);
        SmartPool.Instance.Despawn(_spinEffect);
        _spinEffect = null;
    }
}
