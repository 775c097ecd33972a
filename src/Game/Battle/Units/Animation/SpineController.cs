namespace Eightfold;

/// <summary>
/// Plays the animations of one unit and turns what they tell into changes of it. The tracks mean the same for every
/// unit; what plays on a higher one covers what is below.
/// </summary>
public abstract class SpineController
{
    /// <summary>Standing, running, jumping, being hit.</summary>
    public const int MainTrack = 0;
    public const int AttackTrack = 1;
    public const int SkillTrack = 2;
    public const int AppearTrack = 3;
    public const int DieTrack = 4;

    private readonly List<IDisposable> _hooks = [];
    private readonly Dictionary<string, string> _ofForm = [];

    protected SpineController(BaseCharacterController control)
    {
        (Control, View) = (control, control.LinksHelper.AnimationContainer.Get<SpineView>()!);
        InitEvents();
    }

    public BaseCharacterController Control { get; }

    public SpineView View { get; private set; }

    public Skeleton SkeletonAnimation => Control.SkeletonAnimation;

    /// <summary>Animations whose names end like this take the place of the plain ones: the unit has changed.</summary>
    public string Form
    {
        get;
        set
        {
            field = value;
            _ofForm.Clear();
        }
    } = "";

    public virtual bool IsAnimIdle => CheckAnimation(View.IdleAnim, MainTrack);

    public virtual bool IsAnimWalk => CheckAnimation(View.WalkAnim, MainTrack);

    public virtual bool IsAnimRun => CheckAnimation(View.RunAnim, MainTrack) || CheckAnimation(View.RunAnim, AttackTrack);

    /// <summary>For so many seconds at least.</summary>
    public bool IsAnimRunning(float timeRun) => SkeletonAnimation.Current(MainTrack) is { } now && now.Name == View.RunAnim && now.Time >= timeRun;

    public bool IsAnimJump => Array.IndexOf(View.Jump, GetCurrentAnimation(MainTrack)) >= 0;

    public bool IsAnimAppear => View.AnimAppear != "" && CheckAnimation(View.AnimAppear, AppearTrack);

    /// <summary>Seconds that its entrance takes.</summary>
    public float AppearDuration => GetAnimationDuration(View.AnimAppear) + View.AnimsAppearFurther.Sum(GetAnimationDuration);

    public bool IsKnockDown => CheckAnimation(View.AnimKnockDownStart, MainTrack);

    /// <summary>Listens to the skeleton. To be called again when that got other data: it has forgotten its listeners.</summary>
    public void InitEvents()
    {
        foreach (var hook in _hooks) hook.Dispose();
        _hooks.Clear();
        _hooks.Add(SkeletonAnimation.Completed.Add(CompleteAnimation));
        _hooks.Add(SkeletonAnimation.EventReached.Add(happened =>
        {
            if (happened.Name == "freeze" && Control.EffectManager.HaveEffect(EffectId.Freeze)) SkeletonAnimation.TimeScale = 0;
            HandleEvent(happened.Entry, happened.Name);
        }));
        _hooks.Add(SkeletonAnimation.Ended.Add(EndAnimation));
        _hooks.Add(SkeletonAnimation.Started.Add(StartAnimation));
    }

    public void ChangeSpineView(SpineView view) => View = view;

    /// <summary>Empty for a track that is.</summary>
    public string GetCurrentAnimation(int track) => SkeletonAnimation.Playing(track);

    public bool CheckAnimation(string name, int track) => GetCurrentAnimation(track) == InForm(name);

    /// <summary>Seconds; 0 for what the unit lacks.</summary>
    public float GetAnimationDuration(string name) => SkeletonAnimation.Length(name);

    public TrackEntry SetAnimation(int track, string name, bool isLoop = false) => SkeletonAnimation.Set(track, InForm(name), isLoop);

    public TrackEntry AddAnimation(int track, string name, bool loop = false, float delay = 0) => SkeletonAnimation.Queue(track, InForm(name), loop, delay);

    /// <summary>Clears a track and lets what it played go over into the rest in so many seconds.</summary>
    public void SetEmptyAnimation(int track, float mixAnimation) => SkeletonAnimation.FadeOut(track, mixAnimation);

    public void ClearTrack(int track) => SkeletonAnimation.Clear(track);

    public void ClearTracks() => SkeletonAnimation.ClearAll();

    /// <summary>At rest at once, without a blend: for a unit that appears.</summary>
    public void SetToSetupPose() => SkeletonAnimation.SetupPose();

    /// <summary>
    /// Its parts as they are drawn, whatever was hidden, tinted or exchanged. The pose flows on, for every animation says
    /// it whole.
    /// </summary>
    public void SetSlotsToSetupPose() => SkeletonAnimation.SetupPose(SetupPose.Parts | SetupPose.DrawOrder);

    /// <summary>The pose alone, without a blend.</summary>
    public void SetBonesToSetupPose() => SkeletonAnimation.SetupPose(SetupPose.Pose);

    public virtual void Idle()
    {
        if (!IsAnimIdle) SetAnimIdle();
    }

    public void Walk()
    {
        if (!IsAnimWalk) SetAnimWalk();
    }

    /// <param name="dir">The way it runs, −1 to 1.</param>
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
        // Who heard that his blow was cut short may have begun something else.
        if (Control.State is { IsAttack: false, IsDashAttack: false } && GetCurrentAnimation(AttackTrack) != "") SetAnimation(AttackTrack, View.RunAnim);
        SetAnimation(MainTrack, View.RunAnim, isLoop: true);
    }

    public void SetAnimWalk()
    {
        SetSlotsToSetupPose();
        Control.TypeMoveChar = TypeMove.Walk;
        SetAnimation(MainTrack, View.WalkAnim, isLoop: true);
    }

    public virtual void CallAnimDie() => SetOnly(DieTrack, View.AnimDie);

    /// <summary>It goes in another way than its kind dies.</summary>
    public void CallAnimLeave(string animation) => SetOnly(DieTrack, animation);

    public TrackEntry CallAnimDie2() => SetOnly(DieTrack, View.AnimDie2);

    /// <summary>What the unit does until it can be played or attacked; a unit without it is ready at once.</summary>
    public virtual void CallAnimAppear()
    {
        ClearTracks();
        SetToSetupPose();
        SetAnimation(AppearTrack, View.AnimAppear);
        foreach (var next in View.AnimsAppearFurther) AddAnimation(AppearTrack, next);
        SkeletonAnimation.ApplyNow();
    }

    /// <summary>The same once more, while it is its own master.</summary>
    public void ExecuteAnotherAppearAnimation() => SetAnimation(MainTrack, View.AnimAppear);

    /// <summary>Behind the appearance: whoever is held by then stands at ease.</summary>
    public void CallIdleAfterAppear()
    {
        ClearTrack(MainTrack);
        AddAnimation(AppearTrack, View.IdleAnim);
    }

    public void CallAnimReborn() => SetOnly(AppearTrack, View.AnimReborn);

    /// <param name="idx">Which of the hits; below 0 one is drawn.</param>
    public void CallAnimOnHit(int idx = -1) =>
        SetAnimation(MainTrack, View.AnimOnHitArray[idx < 0 ? RandNumber.Random(0, View.AnimOnHitArray.Length) : idx]);

    public virtual TrackEntry CallAnimOnHardHit() => SetAnimation(MainTrack, View.AnimOnHardHit);

    public void CallAnimSoftKnockBack() => SetAnimation(MainTrack, View.AnimSoftKnockBack);

    public void CallAnimKnockedAway()
    {
        CallAnimSoftKnockBack();
        Control.Movement.IsKnockBack = true;
    }

    /// <summary>What knocked it away was stronger than it: it falls, and gets up after a while.</summary>
    public void CallAnimKnockedAway_OverForce()
    {
        if (!Control.Movement.IsKnockBack) return;
        Control.Movement.IsKnockBack = false;
        SetAnimation(MainTrack, View.AnimHardKnockBack);
        SetSlotsToSetupPose();
        Control.CallAnimStandUp(addAnim: true, 1, View.AnimStandUp_Up);
    }

    /// <summary>Thrown up a little, to come down flat.</summary>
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

    /// <summary>Thrown up along the curves of the unit's template.</summary>
    /// <param name="isCurve">Also backwards.</param>
    public void CallKnockedUpCondition(bool isCurve)
    {
        SetAnimation(MainTrack, View.AnimKnockUp);
        if (isCurve) Control.Movement.AddForceOverTime(Control.LinksHelper.FlyForceX, ForceType.X, isFlip: !Control.State.FlipChar);
        Control.Movement.AddForceOverTime(Control.LinksHelper.FlyForceY, ForceType.Y);
    }

    /// <param name="resetPose">Its parts are as they are drawn; otherwise as the last animation left them.</param>
    public TrackEntry CallAnimSkill(string name, int track = SkillTrack, bool resetPose = false)
    {
        if (Control.LinksHelper.RootCollider != null) Control.LinksHelper.RootCollider.ActiveSelf = true;
        return SetOnly(track, name, resetPose);
    }

    /// <summary>What an animation is called now; see <see cref="Form"/>.</summary>
    public string InForm(string name)
    {
        if (Form == "") return name;
        if (!_ofForm.TryGetValue(name, out var own)) _ofForm[name] = own = SkeletonAnimation.Length(name + Form) > 0 ? name + Form : name;
        return own;
    }

    protected TrackEntry SetOnly(int track, string name, bool resetPose = true)
    {
        ClearTracks();
        if (resetPose) SetSlotsToSetupPose();
        return SetAnimation(track, name);
    }

    protected virtual void StartAnimation(TrackEntry entry) { }

    /// <summary>It left its track, played through or not.</summary>
    protected virtual void EndAnimation(TrackEntry entry) { }

    protected virtual void CompleteAnimation(TrackEntry entry) { }

    protected virtual void HandleEvent(TrackEntry entry, string name) { }
}
