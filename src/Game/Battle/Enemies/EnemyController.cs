using System.Numerics;

namespace Eightfold;

/// <summary>An enemy. Whom it sees it walks up to and strikes; its template says how.</summary>
public partial class EnemyController : BaseCharacterController, IDamage, IThinker
{
    /// <summary>Seconds of running after which its speed carries it on.</summary>
    private const float Underway = 0.1f;

    /// <summary>From here on a boss who has nobody else in him rages.</summary>
    private const float Half = 0.5f;

    /// <summary>Seconds for which a boss is a part of the ground when he is dead.</summary>
    private const float LiesAsBoss = 60;

    /// <summary>How much larger an elite is than others of its kind, and so is what it does.</summary>
    private const float EliteSize = 1.5f;

    private readonly DamageAttacker _package = new();

    /// <summary>Whom it has brought, and they in their turn, who have no part in the victory: they fall with their boss.</summary>
    private readonly List<(EnemyController Unit, Guid Life)> _minions = [];

    /// <summary>Who keeps count of whom it brings; null for one who came by himself.</summary>
    private EnemyController? _master;
    private bool _hasRaged;
    private float _rate = 1;
    private bool _isBossByKind;
    private Color? _glow;

    private EnemySpineController Body => (EnemySpineController)SpineController;

    public int Level { get; private set; } = 1;

    /// <summary>An elite.</summary>
    public bool IsSpecial { get; private set; }

    /// <summary>The part of the map that it belongs to, and that stays closed as long as it lives; below 0 for none.</summary>
    public int SpawnID { get; set; } = -1;

    /// <summary>Which of the forms in its sheet of stats it is: a boss may come back as another one.</summary>
    public int Phase { get; set; }

    /// <summary>Its death is no step to the victory. To be set when it has spawned.</summary>
    public bool DontCountDie { get; set; }

    /// <summary>It looks out of the picture: nothing mirrors it. What it does to its left has other names.</summary>
    public bool IsFrontal { get; set; }

    /// <summary>A weaker likeness of another one, which goes by itself after a while.</summary>
    public bool IsDouble { get; private set; }

    /// <summary>The animation by which its doubles leave; without one they die as it does.</summary>
    public string DoublesLeave { get; set; } = "";

    /// <summary>Another one is in it: nothing is won as long as it lives.</summary>
    public bool HasMoreToCome => !IsDouble && Object.Get<SpawnOnDead>().OrNull()?.IsFor(this) == true;

    public PlayerController? Target { get; set; }

    public HealthBloodBar? HealthBar { get; set; }

    /// <summary>How its own speed carries it on when it dies running.</summary>
    public Curve DieForceForward { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.4f, 0));

    /// <summary>How it reels when it dies on its feet.</summary>
    public Curve DieForceBackward { get; set; } = new(new Curve.Key(0, 0.04f), new Curve.Key(0.3f, 0));

    public EnemySight Sight { get; private set; } = null!;

    protected override float Lies => IsBoss && !IsDouble && !HasMoreToCome ? LiesAsBoss : base.Lies;

    private EnemyLegs Legs { get; set; } = null!;

    private Vector2 WayToTarget => Target.OrNull() is { State.IsDead: false } target ? target.Position2D - Position2D : new Vector2(float.PositiveInfinity);

    /// <summary>Whose stats it gets with its next life.</summary>
    /// <param name="rate">How much of what levels add counts.</param>
    public void InitStatLevel(int level, bool isSpecial = false, float rate = 1) => (Level, IsSpecial, _rate) = (level, isSpecial, rate);

    public override void UpdateInfo()
    {
        var (stat, config) = (new StatEnemyController(this), GameLoaders.StatEnemyConfig.Get(Id)!.GetStatEnemyConfig(IsSpecial));
        Stat = stat;
        if (Whole is { } whole) stat.CopyStatOnParent(whole.Stat);
        else
        {
            stat.InitStats(config.GetListStat(Level, Phase, _rate));
            stat.InitEndurance(config.Endurance, Level, IsSpecial);
        }
        RenewModifierReceiver();
        RenewSkills();
        if (IsParent) ControllerParent.OrNull()?.UpdateInfo();
    }

    /// <summary>Another life: it comes out of the ground, or wherever its kind comes from.</summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        SetDead(false);
        Transform.LocalScale = new Vector3(IsSpecial && !IsBoss ? EliteSize : 1);
        Skill?.Stop();
        DontCountDie = HasMoreToCome;
        CountHit = _countHurt = 0;
        _hasRaged = false;
        _minions.Clear();
        Sight.Forget();
        Movement.BackToGround();
        UpdateGuardPosition(Position2D.X, Position2D.X);
        UpdateInfo();
        BeginLife();
        SpineController.CallAnimAppear();
        // Until an animation says so, or its entrance is over.
        Holds.Request(nameof(IsShowTime), Hold.Unhurtable);
        SetShowTime(SpineController.IsAnimAppear);
    }

    /// <summary>One of a kind comes to a place, out of the pool. Whoever wants more of it says so before <see cref="BattleSignals.SpawnEnemy"/>.</summary>
    /// <param name="arena">The one that waits for its death; −1 for none.</param>
    public static EnemyController Spawn(Template kind, Vector3 place, int level, bool isElite, int arena = -1, float rate = 1)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind, place, Quaternion.Identity);
        enemy.InitStatLevel(level, isElite, rate);
        enemy.SpawnID = arena;
        enemy.OnSpawn();
        return enemy;
    }

    /// <summary>Another one comes, and fights for the same.</summary>
    /// <param name="counts">Whether its death is a step to the victory.</param>
    /// <param name="isDouble">It only looks like one of its kind.</param>
    public EnemyController Bring(EnemyIdEnum kind, int level, Vector2 place, bool counts, bool isDouble = false) =>
        Bring(kind.Template(), level, place, counts, isDouble);

    /// <inheritdoc cref="Bring(EnemyIdEnum, int, Vector2, bool, bool)"/>
    public EnemyController Bring(Template kind, int level, Vector2 place, bool counts, bool isDouble = false)
    {
        var other = SmartPool.Instance.Spawn<EnemyController>(kind, new Vector3(place, 0), Quaternion.Identity);
        other.InitStatLevel(level, isSpecial: counts && IsSpecial);
        (other.IsBoss, other.Target, other.SpawnID, other.IsDouble) = (counts && IsBoss, Target, SpawnID, isDouble);
        other.OnSpawn();
        other.DontCountDie |= !counts;
        other.SetPlayerFlip(State.FlipChar);
        if (!counts) (other._master = _master.OrNull() ?? this)._minions.Add((other, other.UnitGuid));
        BattleSignals.SpawnEnemy.Post(other);
        return other;
    }

    public override void UpdateCharacter()
    {
        if (State.IsDead || IsStunned() || IsShowTime) return;
        Movement.MoveHorizontal(0);
        if (!IsDoingAnyBlockingAction()) Decide();
        else if (Skill is null) SetAnimIdle();
        Movement.Move();
        if (IsFlyingCharacter && Skill is null) Hover();
    }

    /// <summary>Where it keeps watch: from one place to another, or around a single one.</summary>
    public void UpdateGuardPosition(float left, float right) => Legs.GuardPosition = new Vector2(left, right);

    public void FixedUpdateCharacter()
    {
        IsHurting = false;
        if (Movement.IsFalling || Position2D.Y < Legs.Home - Height) _postRange = 0;
        if (!State.IsDead && !Holds.Has(Hold.Rooted) && (State.IsGrounded || IsFlyingCharacter)) Legs.MakeRoom();
        Movement.BaseFixUpdate();
    }

    /// <summary>What the hits of one of its rows bring. Valid until the next call.</summary>
    public DamageAttacker GetDamage(int index)
    {
        var info = GetSkillInfo(index);
        (_package.Unit, _package.StatCollection) = (this, Stat.StatCollection);
        (_package.ListModifierDamage, _package.ListEffect) = (info?.Damages ?? [], info?.Effects ?? []);
        return _package;
    }

    public override void StopAllActions() => Skill?.Stop();

    public override void OnMoveLeftCollideWall() => Skill?.Meet(StepEnd.Wall);

    public override void OnMoveRightCollideWall() => Skill?.Meet(StepEnd.Wall);

    public override void OnTouchGround(bool isX, Vector2 hitPosition)
    {
        base.OnTouchGround(isX, hitPosition);
        if (!isX) Skill?.Meet(StepEnd.Ground);
    }

    public override void SetAnimIdle() => SpineController.Idle();

    public override void OnHeathChange(float percent, float percentBefore)
    {
        base.OnHeathChange(percent, percentBefore);
        if (percent != percentBefore) ShowHealth(percent, percentBefore);
        if (!IsBoss || _hasRaged || percent > Half || percent <= 0 || HasMoreToCome) return;
        _hasRaged = true;
        BattleSignals.BossRages.Post(this);
    }

    public override void OnDead(Vector3 direction)
    {
        if (State.IsDead) return;
        var (isThrown, isRunning) = (HitReaction.IsDown, SpineController.IsAnimRunning(Underway));
        Skill?.Stop();
        base.OnDead(direction);
        if (!IsDouble) BattleFx.Instance.Burst(Head);
        if (isThrown) Body.Fall();
        else PlayDead(isRunning);
        if (IsFlyingCharacter) Movement.SetFall(true);
        if (HasMoreToCome) Object.Get<SpawnOnDead>()!.Spawn(this);
        if (Object.Get<BurstOnDead>().OrNull() is { } burst) burst.Begin(this);
        else BattleSignals.KillEnemy.Post(this);
        if (!IsBoss) return;
        foreach (var (minion, life) in _minions)
            if (minion != null && minion.UnitGuid == life)
                minion.OnDead(direction);
        _minions.Clear();
    }

    /// <summary>It goes down by itself. Without an animation for that it is gone at once.</summary>
    public override void PlayDead(bool isRunning)
    {
        Movement.Stop();
        var (view, isLeft) = (SpineController.View, State.FlipChar);
        if (IsDouble && DoublesLeave != "") SpineController.CallAnimLeave(DoublesLeave);
        else if (view.AnimDie == "") DeSpawnSceneObject();
        else if (view.AnimDie2 == "") SpineController.CallAnimDie();
        else if (isRunning)
        {
            SpineController.CallAnimDie2();
            Movement.AddForceOverTime(DieForceForward, ForceType.X, isFlip: isLeft);
        }
        else
        {
            SpineController.CallAnimDie();
            Movement.AddForceOverTime(DieForceBackward, ForceType.X, isFlip: !isLeft);
        }
    }

    public override void SetAnimDieLanding() => Body.Land();

    public override void SetPlayerFlip(bool isFlip)
    {
        base.SetPlayerFlip(isFlip);
        if (IsFrontal) LinksHelper.AnimationContainer.Transform.LocalRotation = Transform.LocalRotation;
    }

    public override void OnHpLost(float amount)
    {
        if (State.IsDead) return;
        foreach (var skill in _skills) skill.Lose(amount / Stat.Health.Max);
        if (HasMoreToCome && Object.Get<SpawnOnDead>()!.IsDue(this)) OnDead(default);
    }

    protected override SpineController CreateSpineController() => new EnemySpineController(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        (TypePlayer, IsEnemy) = (TypeCharacter.Enemy, true);
        (Sight, Legs) = (new EnemySight(this), new EnemyLegs(this));
        foreach (var skill in Skills) skill.Init(this);
        _tree = Object.Get<BehaviourTree>();
        (_isBossByKind, _glow) = (IsBoss, SkeletonAnimation.Glow);
        ConToChangeMode2 |= SecondMode is not null;
    }

    /// <summary>Whoever it held is free, and whoever it was in this life, it won't be in the next.</summary>
    protected override void OnDeactivated()
    {
        Skill?.Stop();
        if (IsDouble) SkeletonAnimation.Alpha = 1;
        (IsBoss, IsDouble, _master) = (_isBossByKind, false, null);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        Skill?.OnEveryFrame();
    }
}
