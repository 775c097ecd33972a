namespace Eightfold;

/// <summary>
/// Plays a unit's animations and handles their events. All units use the tracks for the same purposes. Higher tracks
/// override lower ones.
/// </summary>
public abstract class SpineController
{
    /// <summary>Track for idling, running, jumping and being hit.</summary>
    public const int MainTrack = 0;
    public const int AttackTrack = 1;
    public const int SkillTrack = 2;
    public const int AppearTrack = 3;
    public const int DieTrack = 4;

    private readonly List<IDisposable> _subscriptions = [];
    private readonly Dictionary<string, string> _formAnimations = [];

    protected SpineController(BaseCharacterController control)
    {
        (Control, View) = (control, control.LinksHelper.AnimationContainer.Get<SpineView>()!);
        InitEvents();
    }

    public BaseCharacterController Control { get; }

    public SpineView View { get; private set; }

    public Skeleton SkeletonAnimation => Control.SkeletonAnimation;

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

    public virtual bool IsAnimIdle => CheckAnimation(View.IdleAnim, MainTrack);

    public virtual bool IsAnimWalk => CheckAnimation(View.WalkAnim, MainTrack);

    public virtual bool IsAnimRun => CheckAnimation(View.RunAnim, MainTrack) || CheckAnimation(View.RunAnim, AttackTrack);

    /// <summary>Whether the running animation has been playing for at least the given time in seconds.</summary>
    public bool IsAnimRunning(float timeRun) => SkeletonAnimation.Current(MainTrack) is { } entry && entry.Name == View.RunAnim && entry.Time >= timeRun;

    public bool IsAnimJump => Array.IndexOf(View.Jump, GetCurrentAnimation(MainTrack)) >= 0;

    public bool IsAnimAppear => View.AnimAppear != "" && CheckAnimation(View.AnimAppear, AppearTrack);

    /// <summary>Duration of the spawn animation in seconds.</summary>
    public float AppearDuration => GetAnimationDuration(View.AnimAppear) + View.AnimsAfterAppear.Sum(GetAnimationDuration);

    public bool IsKnockDown => CheckAnimation(View.AnimKnockDownStart, MainTrack);

    /// <summary>
    /// Subscribes to the skeleton's events. Must be called again after the skeleton's data was replaced, which removes
    /// all handlers.
    /// </summary>
    public void InitEvents()
    {
        foreach (var subscription in _subscriptions) subscription.Dispose();
        _subscriptions.Clear();
        _subscriptions.Add(SkeletonAnimation.Completed.Add(CompleteAnimation));
        _subscriptions.Add(SkeletonAnimation.EventReached.Add(animationEvent =>
        {
            if (animationEvent.Name == "freeze" && Control.EffectManager.HasEffect(EffectId.Freeze)) SkeletonAnimation.TimeScale = 0;
            HandleEvent(animationEvent.Entry, animationEvent.Name);
        }));
        _subscriptions.Add(SkeletonAnimation.Ended.Add(EndAnimation));
        _subscriptions.Add(SkeletonAnimation.Started.Add(StartAnimation));
    }

    public void ChangeSpineView(SpineView view) => View = view;

    /// <summary>Name of the animation on a track. Empty if there is none.</summary>
    public string GetCurrentAnimation(int track) => SkeletonAnimation.CurrentAnimation(track);

    public bool CheckAnimation(string name, int track) => GetCurrentAnimation(track) == AnimationInForm(name);

    /// <summary>Duration in seconds. 0 for an animation that the unit doesn't have.</summary>
    public float GetAnimationDuration(string name) => SkeletonAnimation.Length(name);

    public TrackEntry SetAnimation(int track, string name, bool isLoop = false) => SkeletonAnimation.Play(track, AnimationInForm(name), isLoop);

    public TrackEntry AddAnimation(int track, string name, bool loop = false, float delay = 0) =>
        SkeletonAnimation.Queue(track, AnimationInForm(name), loop, delay);

    /// <summary>Fades out the animation on a track.</summary>
    public void SetEmptyAnimation(int track, float mixAnimation) => SkeletonAnimation.FadeOut(track, mixAnimation);

    public void ClearTrack(int track) => SkeletonAnimation.Clear(track);

    public void ClearTracks() => SkeletonAnimation.ClearAll();

    /// <summary>Resets the skeleton to its setup pose without blending.</summary>
    public void SetToSetupPose() => SkeletonAnimation.ResetPose();

    /// <summary>Resets the visibility, colours and images of all parts. The pose isn't affected, because each animation sets it completely.</summary>
    public void SetSlotsToSetupPose() => SkeletonAnimation.ResetPose(PoseReset.Parts | PoseReset.DrawOrder);

    /// <summary>Resets only the pose, without blending.</summary>
    public void SetBonesToSetupPose() => SkeletonAnimation.ResetPose(PoseReset.Pose);

    public virtual void Idle()
    {
        if (!IsAnimIdle) SetAnimIdle();
    }

    public void Walk()
    {
        if (!IsAnimWalk) SetAnimWalk();
    }

    /// <param name="dir">Running direction, from −1 to 1.</param>
    public virtual void Run(float dir)
    {
        if (!IsAnimRun) SetAnimRun();
    }

    public void SetAnimIdle()
    {
        Control.TypeMoveChar = TypeMove.Idle;
        ClearTrack(AppearTrack);
        SetAnimation(MainTrack, View.IdleAnim, isLoop: true);
    }

    public void AddAnimIdle()
    {
        if (IsAnimIdle) return;
        Control.TypeMoveChar = TypeMove.Idle;
        AddAnimation(MainTrack, View.IdleAnim, loop: true);
    }

    public void SetAnimRun()
    {
        Control.TypeMoveChar = TypeMove.Run;
        ClearTracks();
        SetSlotsToSetupPose();
        // Clearing the tracks interrupts an attack, and its callbacks may have started another animation.
        if (Control.State is { IsAttack: false, IsDashAttack: false } && GetCurrentAnimation(AttackTrack) != "") SetAnimation(AttackTrack, View.RunAnim);
        SetAnimation(MainTrack, View.RunAnim, isLoop: true);
    }

    public void SetAnimWalk()
    {
        SetSlotsToSetupPose();
        Control.TypeMoveChar = TypeMove.Walk;
        SetAnimation(MainTrack, View.WalkAnim, isLoop: true);
    }

    public virtual void CallAnimDie() => PlayExclusively(DieTrack, View.AnimDie);

    /// <summary>Plays another animation in place of the usual death animation.</summary>
    public void CallCustomDeathAnim(string animation) => PlayExclusively(DieTrack, animation);

    public TrackEntry CallAnimDie2() => PlayExclusively(DieTrack, View.AnimDie2);

    /// <summary>Plays the spawn animation. A unit without one can act at once.</summary>
    public virtual void CallAnimAppear()
    {
        ClearTracks();
        SetToSetupPose();
        SetAnimation(AppearTrack, View.AnimAppear);
        foreach (var next in View.AnimsAfterAppear) AddAnimation(AppearTrack, next);
        SkeletonAnimation.UpdatePose();
    }

    /// <summary>Plays the spawn animation again on the main track, while the unit can act.</summary>
    public void ExecuteAnotherAppearAnimation() => SetAnimation(MainTrack, View.AnimAppear);

    /// <summary>Queues the idle animation after the spawn animation.</summary>
    public void CallIdleAfterAppear()
    {
        ClearTrack(MainTrack);
        AddAnimation(AppearTrack, View.IdleAnim);
    }

    public void CallAnimReborn() => PlayExclusively(AppearTrack, View.AnimReborn);

    /// <param name="idx">Index of the hit animation. Below 0 for a random one.</param>
    public void CallAnimOnHit(int idx = -1) =>
        SetAnimation(MainTrack, View.AnimOnHitArray[idx < 0 ? RandNumber.Random(0, View.AnimOnHitArray.Length) : idx]);

    public virtual TrackEntry CallAnimOnHardHit() => SetAnimation(MainTrack, View.AnimOnHardHit);

    public void CallAnimSoftKnockBack() => SetAnimation(MainTrack, View.AnimSoftKnockBack);

    public void CallAnimKnockedAway()
    {
        CallAnimSoftKnockBack();
        Control.Movement.IsKnockedBack = true;
    }

    /// <summary>Makes a unit that is being knocked back fall, and get up after a second.</summary>
    public void CallAnimKnockedAway_OverForce()
    {
        if (!Control.Movement.IsKnockedBack) return;
        Control.Movement.IsKnockedBack = false;
        SetAnimation(MainTrack, View.AnimHardKnockBack);
        SetSlotsToSetupPose();
        Control.CallAnimStandUp(addAnim: true, 1, View.AnimStandUp_Up);
    }

    /// <summary>Throws the unit up a little. It then falls flat on the ground.</summary>
    public void CallAnimKnockedDown()
    {
        var force = Control.LinksHelper.JumpForce;
        Control.Movement.AddForceOverTime(new Curve(new Curve.Key(0, force), new Curve.Key(0.2f, force)), ForceType.Y, onEndForce: () =>
        {
            SetAnimation(MainTrack, View.AnimKnockDownStart);
            Control.State.IsOnHardHit = true;
            SetSlotsToSetupPose();
        });
    }

    /// <summary>Throws the unit up along the curves of its template.</summary>
    /// <param name="isCurve">Whether the unit is also thrown backwards.</param>
    public void CallKnockedUpCondition(bool isCurve)
    {
        SetAnimation(MainTrack, View.AnimKnockUp);
        if (isCurve) Control.Movement.AddForceOverTime(Control.LinksHelper.FlyForceX, ForceType.X, isFlip: !Control.State.IsFacingLeft);
        Control.Movement.AddForceOverTime(Control.LinksHelper.FlyForceY, ForceType.Y);
    }

    /// <param name="resetPose">Whether to reset visibility, colours and images of the skeleton's parts first.</param>
    public TrackEntry CallAnimSkill(string name, int track = SkillTrack, bool resetPose = false)
    {
        if (Control.LinksHelper.RootCollider != null) Control.LinksHelper.RootCollider.ActiveSelf = true;
        return PlayExclusively(track, name, resetPose);
    }

    /// <summary>Returns the name of an animation in the unit's current form; see <see cref="FormSuffix"/>.</summary>
    public string AnimationInForm(string name)
    {
        if (FormSuffix == "") return name;
        if (!_formAnimations.TryGetValue(name, out var formAnimation)) _formAnimations[name] = formAnimation = SkeletonAnimation.Length(name + FormSuffix) > 0
            ? name + FormSuffix : name;
        return formAnimation;
    }

    protected TrackEntry PlayExclusively(int track, string name, bool resetPose = true)
    {
        ClearTracks();
        if (resetPose) SetSlotsToSetupPose();
        return SetAnimation(track, name);
    }

    protected virtual void StartAnimation(TrackEntry entry) { }

    /// <summary>Called when an animation has left its track, finished or not.</summary>
    protected virtual void EndAnimation(TrackEntry entry) { }

    protected virtual void CompleteAnimation(TrackEntry entry) { }

    protected virtual void HandleEvent(TrackEntry entry, string name) { }
}
