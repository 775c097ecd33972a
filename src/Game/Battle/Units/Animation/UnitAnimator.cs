namespace Eightfold;

/// <summary>
/// Plays a unit's animations and handles their events. All units use the tracks for the same purposes. Higher tracks
/// override lower ones.
/// </summary>
public abstract class UnitAnimator
{
    /// <summary>Track for idling, running, jumping and being hit.</summary>
    public const int MainTrack = 0;
    public const int AttackTrack = 1;
    public const int SkillTrack = 2;
    public const int AppearTrack = 3;
    public const int DieTrack = 4;

    private readonly List<IDisposable> _subscriptions = [];
    private readonly Dictionary<string, string> _formAnimations = [];

    protected UnitAnimator(BaseCharacterController unit)
    {
        (Unit, Names) = (unit, unit.Links.AnimationContainer.Get<AnimationNames>()!);
        SubscribeToSkeleton();
    }

    public BaseCharacterController Unit { get; }

    public AnimationNames Names { get; private set; }

    public Skeleton SkeletonAnimation => Unit.SkeletonAnimation;

    /// <summary>Name suffix of the unit's transformed form, or empty. Animations with this suffix replace the normal ones.</summary>
    public string FormSuffix
    {
        get;
        set
        {
            field = value;
            _formAnimations.Clear();
        }
    } = "";

    public virtual bool IsIdlePlaying => IsPlaying(Names.IdleAnim, MainTrack);

    public virtual bool IsWalkPlaying => IsPlaying(Names.WalkAnim, MainTrack);

    public virtual bool IsRunPlaying => IsPlaying(Names.RunAnim, MainTrack) || IsPlaying(Names.RunAnim, AttackTrack);

    /// <summary>Whether the running animation has been playing for at least the given time in seconds.</summary>
    public bool HasRunFor(float seconds) => SkeletonAnimation.CurrentEntry(MainTrack) is { } entry && entry.Name == Names.RunAnim && entry.Time >= seconds;

    public bool IsJumpPlaying => Array.IndexOf(Names.JumpAnims, GetCurrentAnimation(MainTrack)) >= 0;

    public bool IsAppearPlaying => Names.AnimAppear != "" && IsPlaying(Names.AnimAppear, AppearTrack);

    /// <summary>Duration of the spawn animation in seconds.</summary>
    public float SpawnAnimationSeconds => GetAnimationDuration(Names.AnimAppear) + Names.AnimsAfterAppear.Sum(GetAnimationDuration);

    public bool IsKnockDownPlaying => IsPlaying(Names.AnimKnockDownStart, MainTrack);

    /// <summary>
    /// Subscribes to the skeleton's events. Must be called again after the skeleton's data was replaced, which removes
    /// all handlers.
    /// </summary>
    public void SubscribeToSkeleton()
    {
        foreach (var subscription in _subscriptions) subscription.Dispose();
        _subscriptions.Clear();
        _subscriptions.Add(SkeletonAnimation.Completed.Add(OnAnimationCompleted));
        _subscriptions.Add(SkeletonAnimation.EventReached.Add(animationEvent =>
        {
            if (animationEvent.Name == "freeze" && Unit.EffectManager.HasEffect(EffectId.Freeze)) SkeletonAnimation.TimeScale = 0;
            OnAnimationEvent(animationEvent.Entry, animationEvent.Name);
        }));
        _subscriptions.Add(SkeletonAnimation.Ended.Add(OnAnimationEnded));
        _subscriptions.Add(SkeletonAnimation.Started.Add(OnAnimationStarted));
    }

    public void SetNames(AnimationNames names) => Names = names;

    /// <summary>Name of the animation on a track. Empty if there is none.</summary>
    public string GetCurrentAnimation(int track) => SkeletonAnimation.CurrentAnimation(track);

    public bool IsPlaying(string name, int track) => GetCurrentAnimation(track) == GetFormAnimation(name);

    /// <summary>Duration in seconds. 0 for an animation that the unit doesn't have.</summary>
    public float GetAnimationDuration(string name) => SkeletonAnimation.GetLengthSeconds(name);

    public TrackEntry SetAnimation(int track, string name, bool isLoop = false) => SkeletonAnimation.Play(track, GetFormAnimation(name), isLoop);

    public TrackEntry QueueAnimation(int track, string name, bool loop = false, float delay = 0) =>
        SkeletonAnimation.Queue(track, GetFormAnimation(name), loop, delay);

    /// <summary>Fades out the animation on a track.</summary>
    public void FadeOutTrack(int track, float fadeSeconds) => SkeletonAnimation.FadeOut(track, fadeSeconds);

    public void ClearTrack(int track) => SkeletonAnimation.Clear(track);

    public void ClearTracks() => SkeletonAnimation.ClearAll();

    /// <summary>Resets the skeleton to its setup pose without blending.</summary>
    public void ResetSkeleton() => SkeletonAnimation.ResetPose();

    /// <summary>Resets the visibility, colours and images of all parts. The pose isn't affected, because each animation sets it completely.</summary>
    public void ResetParts() => SkeletonAnimation.ResetPose(PoseReset.Parts | PoseReset.DrawOrder);

    /// <summary>Resets only the pose, without blending.</summary>
    public void ResetPose() => SkeletonAnimation.ResetPose(PoseReset.Pose);

    /// <summary>Plays the idle animation, unless it is already playing.</summary>
    public virtual void EnsureIdlePlaying()
    {
        if (!IsIdlePlaying) PlayIdle();
    }

    /// <summary>Plays the walking animation, unless it is already playing.</summary>
    public void EnsureWalkPlaying()
    {
        if (!IsWalkPlaying) PlayWalk();
    }

    /// <summary>Plays the running animation, unless it is already playing.</summary>
    /// <param name="direction">Running direction, from −1 to 1.</param>
    public virtual void EnsureRunPlaying(float direction)
    {
        if (!IsRunPlaying) PlayRun();
    }

    public void PlayIdle()
    {
        Unit.MoveKind = MoveKind.Idle;
        ClearTrack(AppearTrack);
        SetAnimation(MainTrack, Names.IdleAnim, isLoop: true);
    }

    public void QueueIdle()
    {
        if (IsIdlePlaying) return;
        Unit.MoveKind = MoveKind.Idle;
        QueueAnimation(MainTrack, Names.IdleAnim, loop: true);
    }

    public void PlayRun()
    {
        Unit.MoveKind = MoveKind.Run;
        ClearTracks();
        ResetParts();
        // Clearing the tracks interrupts an attack, and its callbacks may have started another animation.
        if (Unit.State is { IsAttacking: false, IsDashAttacking: false } && GetCurrentAnimation(AttackTrack) != "") SetAnimation(AttackTrack, Names.RunAnim);
        SetAnimation(MainTrack, Names.RunAnim, isLoop: true);
    }

    public void PlayWalk()
    {
        ResetParts();
        Unit.MoveKind = MoveKind.Walk;
        SetAnimation(MainTrack, Names.WalkAnim, isLoop: true);
    }

    public virtual void PlayDeath() => PlayExclusively(DieTrack, Names.AnimDie);

    /// <summary>Plays another animation in place of the usual death animation.</summary>
    public void PlayCustomDeath(string animation) => PlayExclusively(DieTrack, animation);

    public TrackEntry PlayRunningDeath() => PlayExclusively(DieTrack, Names.AnimRunningDeath);

    /// <summary>Plays the spawn animation. A unit without one can act at once.</summary>
    public virtual void PlayAppear()
    {
        ClearTracks();
        ResetSkeleton();
        SetAnimation(AppearTrack, Names.AnimAppear);
        foreach (var next in Names.AnimsAfterAppear) QueueAnimation(AppearTrack, next);
        SkeletonAnimation.UpdatePose();
    }

    /// <summary>Plays the spawn animation again on the main track, while the unit can act.</summary>
    public void ReplayAppear() => SetAnimation(MainTrack, Names.AnimAppear);

    /// <summary>Queues the idle animation after the spawn animation.</summary>
    public void QueueIdleAfterAppear()
    {
        ClearTrack(MainTrack);
        QueueAnimation(AppearTrack, Names.IdleAnim);
    }

    public void PlayRevival() => PlayExclusively(AppearTrack, Names.AnimReborn);

    /// <param name="index">Index of the hit animation. Below 0 for a random one.</param>
    public void PlayLightHit(int index = -1) =>
        SetAnimation(MainTrack, Names.AnimsLightHit[index < 0 ? RandNumber.Random(0, Names.AnimsLightHit.Length) : index]);

    public virtual TrackEntry PlayHardHit() => SetAnimation(MainTrack, Names.AnimOnHardHit);

    public void PlayKnockBack() => SetAnimation(MainTrack, Names.AnimSoftKnockBack);

    /// <summary>Plays the knockback animation, and makes the unit bounce off walls.</summary>
    public void StartKnockBack()
    {
        PlayKnockBack();
        Unit.Movement.IsKnockedBack = true;
    }

    /// <summary>Makes a unit that is being knocked back fall. It gets up a second after the fall.</summary>
    public void FallAfterKnockBack()
    {
        if (!Unit.Movement.IsKnockedBack) return;
        Unit.Movement.IsKnockedBack = false;
        SetAnimation(MainTrack, Names.AnimHardKnockBack);
        ResetParts();
        Unit.PlayStandUp(isQueued: true, 1, Names.AnimStandUpFromFace);
    }

    /// <summary>Throws the unit up a little. It then falls flat on the ground.</summary>
    public void KnockDown()
    {
        var force = Unit.Links.KnockDownLift;
        Unit.Movement.AddForceOverTime(new Curve(new Curve.Key(0, force), new Curve.Key(0.2f, force)), ForceAxis.Y, onEnded: () =>
        {
            SetAnimation(MainTrack, Names.AnimKnockDownStart);
            Unit.State.IsKnockedDown = true;
            ResetParts();
        });
    }

    /// <summary>Throws the unit up along the curves of its template.</summary>
    /// <param name="isThrownBack">Whether the unit is also thrown backwards.</param>
    public void KnockUp(bool isThrownBack)
    {
        SetAnimation(MainTrack, Names.AnimKnockUp);
        if (isThrownBack) Unit.Movement.AddForceOverTime(Unit.Links.KnockUpForceX, ForceAxis.X, isReversed: !Unit.State.IsFacingLeft);
        Unit.Movement.AddForceOverTime(Unit.Links.KnockUpForceY, ForceAxis.Y);
    }

    /// <param name="resetParts">Whether to reset visibility, colours and images of the skeleton's parts first.</param>
    public TrackEntry PlaySkill(string name, int track = SkillTrack, bool resetParts = false)
    {
        if (Unit.Links.AttackColliderRoot != null) Unit.Links.AttackColliderRoot.ActiveSelf = true;
        return PlayExclusively(track, name, resetParts);
    }

    /// <summary>Returns the name of an animation in the unit's current form; see <see cref="FormSuffix"/>.</summary>
    public string GetFormAnimation(string name)
    {
        if (FormSuffix == "") return name;
        if (!_formAnimations.TryGetValue(name, out var formAnimation))
            _formAnimations[name] = formAnimation = SkeletonAnimation.GetLengthSeconds(name + FormSuffix) > 0 ? name + FormSuffix : name;
        return formAnimation;
    }

    protected TrackEntry PlayExclusively(int track, string name, bool resetParts = true)
    {
        ClearTracks();
        if (resetParts) ResetParts();
        return SetAnimation(track, name);
    }

    protected virtual void OnAnimationStarted(TrackEntry entry) { }

    /// <summary>Called when an animation has left its track, finished or not.</summary>
    protected virtual void OnAnimationEnded(TrackEntry entry) { }

    protected virtual void OnAnimationCompleted(TrackEntry entry) { }

    protected virtual void OnAnimationEvent(TrackEntry entry, string name) { }
}
