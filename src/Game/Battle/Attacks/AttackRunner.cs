using System.Numerics;

namespace Eightfold;

/// <summary>
/// Plays the attacks of a unit: a single step, or a sequence of steps. Animation events trigger the actions of each
/// step and the next step.
/// </summary>
/// <param name="damage">Provides the damage of the hits.</param>
public sealed class AttackRunner(BaseCharacterController unit, IDamageProvider damage)
{
    /// <summary>Distance ahead in which targets are looked for before a step moves the unit forward.</summary>
    private const float AdvanceSearchRange = 5;

    /// <summary>Maximum height difference between the unit and the end of a slope on which a lunge finds opponents.</summary>
    private const float MaxSlopeHeight = 2;

    /// <summary>Number of fixed steps by which a leap leads a running target.</summary>
    private const float LeapLeadSteps = 12;

    /// <summary>Event that is raised when the attack hits, in addition to the animation's events.</summary>
    public const string HitEvent = "hit";

    private static readonly List<DamageController> FoundControllers = [];
    private static readonly Hit[] RayHits = new Hit[8];

    /// <summary>Number of times that each event has occurred in this step.</summary>
    private readonly List<(string EventName, int Times)> _eventCounts = [];
    private readonly List<MeleeController> _hitboxes = [];
    private List<AttackStep>? _steps;
    private int _nextStepIndex;

    /// <summary>Number of times that the sequence has been repeated.</summary>
    private int _repeatCount;
    private int _activeHitboxCount;
    private float _skillSeconds;
    private double _stepEndTime;
    private bool _isActive;

    /// <summary>Whether a step of the sequence has been played.</summary>
    private bool _hasPlayedStep;

    public BaseCharacterController Unit => unit;

    public IDamageProvider Damage => damage;

    /// <summary>Melee hitbox of the unit, or null.</summary>
    public MeleeController? Hitbox
    {
        get => _hitboxes.Count == 0 ? null : _hitboxes[0];
        init
        {
            if (value.OrNull() is { } hitbox) _hitboxes.Add(hitbox);
        }
    }

    /// <summary>Animation track on which the attack's animations play.</summary>
    public int Track { get; init; } = UnitAnimator.AttackTrack;

    public DamageSource Source { get; init; } = DamageSource.Attack;

    /// <summary>Distance kept between the unit and the target that a step moves it to.</summary>
    public float TargetDistance { get; set; } = 1.2f;

    /// <summary>Distance up to which a step reaches a target by extending its forward movement.</summary>
    public float LungeRange { get; set; }

    /// <summary>Playback speed of the animations.</summary>
    public float AnimationSpeed { get; set; } = 1;

    /// <summary>Returns the muzzle position of each shot. If this or its result is null, the shot starts at its own skeleton part.</summary>
    public Func<Vector2?>? GetMuzzlePosition { get; set; }

    /// <summary>Target of the attack, or null.</summary>
    public BaseCharacterController? Target { get; set; }

    /// <summary>Position of the target when the step began. An <see cref="AimLine"/> moves it.</summary>
    public Vector2 TargetStartPosition { get; internal set; }

    /// <summary>The current or most recent step.</summary>
    public AttackStep Step { get; private set; } = null!;

    /// <summary>Animation of the current step.</summary>
    public TrackEntry? CurrentAnimation { get; private set; }

    /// <summary>Index of the hit in <see cref="Damage"/> that the step deals.</summary>
    public int DamageIndex { get; private set; }

    /// <summary>Opponent whom the last forward movement was meant to reach, or null.</summary>
    internal BaseCharacterController? OpponentAhead { get; private set; }

    /// <summary>The unit that was hit last.</summary>
    public BaseCharacterController? LastHitUnit { get; private set; }

    /// <summary>Whether the sequence of steps has hit. Only <see cref="Play"/> resets this, a single step doesn't.</summary>
    public bool HasHit { get; private set; }

    /// <summary>Whether only a knockback can still interrupt the attack.</summary>
    public bool IsCommitted { get; internal set; }

    /// <summary>Called when a hit lands, even after the attack has ended.</summary>
    public Action<BaseCharacterController>? HitLanded { get; set; }

    /// <summary>Called when a sequence of steps has ended, or when any attack was interrupted.</summary>
    public Action? Ended { get; set; }

    /// <summary>Horizontal distance that a leap has to cover, with a lead on a running target. Null without a target.</summary>
    internal float? LeapDistance =>
        Target.OrNull() is { } target ? MathF.Abs(target.Position2D.X - unit.Position2D.X) + LeapLeadSteps * MathF.Abs(target.Movement.WalkVelocity.X) : null;

    /// <summary>Total distance of a movement curve.</summary>
    public static float TotalDistance(Curve curve)
    {
        var distance = 0f;
        for (var time = 0f; time < curve.Length; time += (float)Clock.StepLength) distance += curve.At(time);
        return distance;
    }

    /// <summary>Plays a sequence of steps.</summary>
    /// <param name="skillSeconds">Duration from the skill's table row, for steps with a negative <see cref="AttackStep.LoopSeconds"/>.</param>
    public void Play(List<AttackStep> steps, int damageIndex, float skillSeconds = 0)
    {
        (_steps, _skillSeconds, DamageIndex) = (steps, skillSeconds, damageIndex);
        (_nextStepIndex, _repeatCount, HasHit, _hasPlayedStep) = (0, 0, false, false);
        PlayNextStep();
    }

    /// <summary>Plays one step. Cancels the unit's current animations, which doesn't count as the end of the attack.</summary>
    public void PlayStep(AttackStep step, int damageIndex, bool isLoop = false)
    {
        CurrentAnimation = null;
        EndActions();
        unit.Animator.ClearTracks();
        if (step.TurnsRound) unit.TurnRound();
        (Step, DamageIndex, _isActive, IsCommitted) = (step, damageIndex, true, false);
        _eventCounts.Clear();
        if (step.TargetArea != Vector2.Zero) Target = TargetFinder.FindNearest(unit, step.TargetArea);
        if (Target.OrNull() is { } target) TargetStartPosition = target.Position2D;
        CurrentAnimation = unit.Animator.SetAnimation(Track, unit.State.IsFacingLeft && step.LeftAnimation != "" ? step.LeftAnimation : step.Animation,
            isLoop);
        CurrentAnimation.TimeScale = AnimationSpeed;
        unit.SetAfterImages(step.HasAfterImages);
        foreach (var hitbox in _hitboxes) hitbox.Object.ActiveSelf = true;
        RaiseEvent("");
        // The actions above may have turned the unit.
        if (step.Advance is { } advance) unit.Movement.AddForceOverTime(advance, ForceAxis.X, unit.State.IsFacingLeft, amplifier: AdvanceFactor(advance));
    }

    /// <summary>Turns the unit round during a step. The rest of the forward movement then goes to the nearest opponent on that side.</summary>
    public void TurnRound()
    {
        unit.TurnRound();
        if (Step.Advance is not { } advance) return;
        unit.Movement.ReverseForces();
        unit.Movement.RemoveForces(ForceAxis.X, amplifier: AdvanceFactor(advance));
    }

    /// <summary>Deactivates the hitboxes and ends the actions of the current step. The rest of the attack is unaffected.</summary>
    public void EndStep()
    {
        _isActive = false;
        EndActions();
        foreach (var hitbox in _hitboxes) hitbox.Object.ActiveSelf = false;
        unit.SetAfterImages(false);
    }

    /// <summary>Interrupts the attack and removes its slash effects.</summary>
    public void Interrupt()
    {
        HideSlashEffects();
        if (_isActive) EndAttack();
    }

    public void HideSlashEffects()
    {
        foreach (var hitbox in _hitboxes) hitbox.HideSlashEffect();
    }

    /// <summary>Must be called for each event of the unit's animations.</summary>
    /// <returns>Whether the event belongs to the animation of the step.</returns>
    public bool HandleEvent(TrackEntry entry, string name)
    {
        if (entry != CurrentAnimation) return false;
        if (!_isActive) return true;
        if (name is "hitstop" or "impact_attack_d")
            foreach (var hitbox in _hitboxes) hitbox.PauseIfHit();
        if (name == Step.NextStepEvent && HasHit) PlayNextStep();
        else RaiseEvent(name);
        return true;
    }

    /// <summary>Must be called when an animation of the unit has been played to its end.</summary>
    public void OnAnimationCompleted(TrackEntry entry)
    {
        if (entry == CurrentAnimation && !entry.Loops && _steps is not null) PlayNextStep();
    }

    /// <summary>Must be called when an animation has left its track.</summary>
    public void OnAnimationEnded(TrackEntry entry)
    {
        if (entry == CurrentAnimation && _steps is not null) EndAttack();
    }

    /// <summary>Must be called in each frame. Updates the actions, and ends a step whose time is up.</summary>
    public void OnEveryFrame()
    {
        if (!_isActive) return;
        foreach (var action in Step.Actions) action.OnEveryFrame(this);
        if (_steps is not null && World.Time.Now >= _stepEndTime) SkipToNextStep();
    }

    /// <summary>Ends the current step of a sequence early if the step lists this interrupt.</summary>
    public void HandleInterrupt(StepInterrupt interrupt)
    {
        if (_isActive && _steps is not null && (Step.Interrupts & interrupt) != 0) SkipToNextStep();
    }

    /// <summary>Ends and triggers the actions that are bound to an event.</summary>
    public void RaiseEvent(string eventName)
    {
        var (step, occurrence) = (Step, CountEvent(eventName));
        foreach (var action in step.Actions)
            if (action.EndEvent == eventName && eventName != "")
                action.End(this);
        for (var i = 0; i < step.Actions.Count && _isActive && Step == step; i++)
            if (step.Actions[i].StartEvent == eventName && IsConditionMet(step.Actions[i].HitCondition) && IsTriggeredBy(step.Actions, i, occurrence))
                step.Actions[i].Execute(this);
    }

    /// <summary>
    /// Makes the unit the attacker of all damage components in an object. If the object has a
    /// <see cref="SkillObject"/>, also raises its event.
    /// </summary>
    /// <param name="damageIndex">Index of the damage data. Below 0 for the data of the step.</param>
    public void SetDamageOwner(SceneObject root, int damageIndex = -1)
    {
        root.GetAllInChildren(FoundControllers, includeInactive: true);
        foreach (var damageController in FoundControllers) SetDamageOwner(damageController, damageIndex);
        FoundControllers.Clear();
        if (root.Get<SkillObject>().OrNull() is not { } skillObject) return;
        skillObject.Unit = unit;
        skillObject.RaiseSkillTriggered();
    }

    /// <summary>Plays an effect in the unit's scale and colour.</summary>
    internal SceneObject SpawnEffect(string effect, Vector2 position, bool isLeft)
    {
        var instance = BattleFx.Instance.Play(effect, position, isLeft, unit.Color);
        instance.Transform.LocalScale *= unit.Transform.LocalScale.X;
        return instance;
    }

    internal void SetDamageOwner(DamageController damageController, int damageIndex)
    {
        damageController.DamageIndex = damageIndex < 0 ? DamageIndex : damageIndex;
        damageController.DamageSource = Source;
        damageController.Color = unit.Color;
        damageController.SetOwner(unit);
        damageController.SetDamage(damage);
        damageController.Attack = this;
    }

    /// <summary>Returns the current target. If the step has a target area, a target that is dead or has left the battle is replaced.</summary>
    [return: AliveOrNull]
    internal BaseCharacterController? UpdateTarget()
    {
        if (Step.TargetArea != Vector2.Zero && Target.OrNull() is not { State.IsDead: false, IsActive: true })
            Target = TargetFinder.FindNearest(unit, Step.TargetArea);
        return Target.OrNull();
    }

    internal void PlaySound() => unit.SoundController.OrNull()?.Play(Step.Sound);

    /// <summary>Returns a hitbox for the next swing; null if the unit has none. Plays the attack's sound, except for simultaneous swings.</summary>
    /// <param name="isSimultaneous">Whether to add a hitbox to the active ones instead of replacing them.</param>
    internal MeleeController? TakeHitbox(bool isSimultaneous)
    {
        if (_hitboxes.Count == 0) return null;
        if (!isSimultaneous)
        {
            PlaySound();
            for (; _activeHitboxCount > 0; _activeHitboxCount--) _hitboxes[_activeHitboxCount - 1].End();
        }
        if (_activeHitboxCount == _hitboxes.Count) _hitboxes.Add(_hitboxes[0].CreateSecondHitbox());
        return _hitboxes[_activeHitboxCount++];
    }

    /// <summary>Deactivates the hitboxes once a target is grabbed. Otherwise they would hit it again on its way into the hand.</summary>
    internal void DisableHitboxes()
    {
        foreach (var hitbox in _hitboxes) hitbox.End();
    }

    internal void OnHitLanded(BaseCharacterController target)
    {
        (LastHitUnit, HasHit) = (target, true);
        HitLanded?.Invoke(target);
        if (_isActive) RaiseEvent(HitEvent);
        HandleInterrupt(StepInterrupt.Hit);
    }

    /// <summary>Whether this occurrence of an event triggers the action at an index. The rule is explained at <see cref="AttackAction"/>.</summary>
    private static bool IsTriggeredBy(List<AttackAction> actions, int actionIndex, int occurrence)
    {
        var (position, count) = (-1, 0);
        for (var i = 0; i < actions.Count; i++)
        {
            if (actions[i].IsSimultaneous || actions[i].StartEvent != actions[actionIndex].StartEvent || actions[i].GetType() != actions[actionIndex].GetType())
                continue;
            if (i <= actionIndex) position++;
            count++;
        }
        return position == Math.Min(occurrence, count - 1);
    }

    private bool IsConditionMet(HitCondition condition) => condition == HitCondition.None || condition == HitCondition.Hit == HasHit;

    /// <returns>Number of previous occurrences in this step.</returns>
    private int CountEvent(string eventName)
    {
        for (var i = 0; i < _eventCounts.Count; i++)
        {
            if (_eventCounts[i].EventName != eventName) continue;
            _eventCounts[i] = (eventName, _eventCounts[i].Times + 1);
            return _eventCounts[i].Times - 1;
        }
        _eventCounts.Add((eventName, 1));
        return 0;
    }

    /// <summary>Stops the unit's forward movement and continues with the next step.</summary>
    private void SkipToNextStep()
    {
        unit.Movement.StopX();
        unit.Movement.RemoveForces(ForceAxis.X);
        PlayNextStep();
    }

    /// <summary>Starts the next step whose conditions are met, or ends the attack.</summary>
    private void PlayNextStep()
    {
        if (_nextStepIndex > 0 && _steps![_nextStepIndex - 1].SequenceRepetitions > _repeatCount + 1) (_nextStepIndex, _repeatCount) = (0, _repeatCount + 1);
        while (_nextStepIndex < _steps!.Count)
        {
            var step = _steps[_nextStepIndex++];
            if (!IsConditionMet(step.HitCondition)) continue;
            if (step.GroundCondition != GroundCondition.Any && step.GroundCondition == GroundCondition.Ground != unit.State.IsGrounded) continue;
            if (step.IsFallback && _hasPlayedStep) continue;
            if (step.RequiresChangedForm && unit.Animator.FormSuffix == "") continue;
            if (step.Chance < 1 && RandNumber.Random01() >= step.Chance) continue;
            _stepEndTime = step.LoopSeconds == 0 ? double.PositiveInfinity : World.Time.Now + (step.LoopSeconds > 0 ? step.LoopSeconds : _skillSeconds);
            _hasPlayedStep = true;
            PlayStep(step, DamageIndex, isLoop: step.LoopSeconds != 0);
            return;
        }
        EndAttack();
    }

    /// <summary>Ends the whole attack, with all its steps, and calls <see cref="Ended"/>.</summary>
    private void EndAttack()
    {
        var lastEntry = CurrentAnimation;
        (_steps, CurrentAnimation) = (null, null);
        // A looping animation would never end by itself.
        if (lastEntry is { Loops: true }) unit.SkeletonAnimation.Clear(lastEntry);
        EndStep();
        Ended?.Invoke();
    }

    private void EndActions()
    {
        if (Step is not { } step) return;
        foreach (var action in step.Actions) action.End(this);
    }

    /// <summary>
    /// Returns the factor for the step's forward movement, so that the unit stops before its target. Within lunge
    /// range, the movement is extended to reach the target.
    /// </summary>
    private float AdvanceFactor(Curve advance)
    {
        OpponentAhead = FindOpponentAhead();
        if (OpponentAhead.OrNull() is not { } opponent) return 1;
        var distance = MathF.Abs(opponent.Position2D.X - unit.Position2D.X);
        return Math.Clamp((distance - TargetDistance) / TotalDistance(advance), 0, distance <= LungeRange ? float.MaxValue : 1);
    }

    /// <summary>
    /// Returns the nearest opponent at the unit's height. Without one, a leap from a platform finds its target below, and a
    /// lunge finds opponents up or down a slope.
    /// </summary>
    [return: AliveOrNull]
    private BaseCharacterController? FindOpponentAhead()
    {
        var path = new Vector2(unit.Movement.FacingDirection * Math.Max(AdvanceSearchRange, LungeRange), 0);
        if (FindOpponentAlong(path).OrNull() is { } opponent) return opponent;
        if (CanComeDownOnTarget()) return Target;
        if (LungeRange == 0 || !unit.State.IsGrounded) return null;
        var isGroundFound = Terrain.FindGround(
            unit.Position2D + path + new Vector2(0, MaxSlopeHeight), out var ground, 2 * MaxSlopeHeight, includePlatforms: false);
        // Inside a wall, the distance is 0.
        return isGroundFound && ground.Distance > 0 ? FindOpponentAlong(path with { Y = ground.Point.Y - unit.Position2D.Y }) : null;
    }

    /// <summary>
    /// Whether the step's target is below the platform on which the unit stands, and can be reached through it. Over a pit,
    /// units can't fall through platforms.
    /// </summary>
    private bool CanComeDownOnTarget()
    {
        if (Step.TargetArea == Vector2.Zero || !unit.Movement.IsOnPlatform || Target.OrNull() is not { } target) return false;
        var distance = Math.Max(0, MathF.Abs(target.Position2D.X - unit.Position2D.X) - TargetDistance);
        var landing = unit.Position2D + new Vector2(unit.Movement.FacingDirection * distance, 0);
        return target.Position2D.Y < unit.Position2D.Y - UnitMovement.SkinWidth && !Holes.IsBelow(landing, includePlatforms: false);
    }

    [return: AliveOrNull]
    private BaseCharacterController? FindOpponentAlong(Vector2 path)
    {
        var count = World.Collisions.Raycast(
            unit.Position2D + Vector2.UnitY, path, path.Length(), RayHits, GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
            if (RayHits[i].Collider.Unit() is { State.IsDead: false } opponent && unit.IsFoe(opponent)) return opponent;
        return null;
    }
}
