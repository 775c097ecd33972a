using System.Numerics;

namespace Eightfold;

/// <summary>An enemy. Its template defines its skills and behaviour.</summary>
public partial class EnemyController : BaseCharacterController, IDamage, IThinker
{
    /// <summary>Minimum running time in seconds for the death animation that carries on the movement.</summary>
    private const float Underway = 0.1f;

    /// <summary>Health fraction at which a boss without another phase enrages.</summary>
    private const float Half = 0.5f;

    /// <summary>Seconds for which a dead boss stays on the ground.</summary>
    private const float LiesAsBoss = 60;

    /// <summary>Scale of elites and of their effects.</summary>
    private const float EliteSize = 1.5f;

    private readonly DamageAttacker _package = new();

    /// <summary>Minions that this enemy and its minions have summoned. Their deaths don't count for victory, and they die with their boss.</summary>
    private readonly List<(EnemyController Unit, Guid SpawnGuid)> _minions = [];

    /// <summary>Enemy whose list of minions includes this one; null if it wasn't summoned.</summary>
    private EnemyController? _master;
    private bool _hasRaged;
    private float _rate = 1;
    private bool _isBossByKind;
    private Color? _glow;

    private EnemySpineController Body => (EnemySpineController)SpineController;

    public int Level { get; private set; } = 1;

    /// <summary>Whether the enemy is an elite.</summary>
    public bool IsSpecial { get; private set; }

    /// <summary>Index of the arena that stays closed until the enemy is dead; below 0 for none.</summary>
    public int SpawnID { get; set; } = -1;

    /// <summary>Index of the boss phase, which selects the stats.</summary>
    public int Phase { get; set; }

    /// <summary>Whether the enemy's death doesn't count for victory. The spawn resets this.</summary>
    public bool DontCountDie { get; set; }

    /// <summary>Whether the enemy faces the camera and is never mirrored. Its attacks to the left have their own animations.</summary>
    public bool IsFrontal { get; set; }

    /// <summary>Whether this is a weaker, temporary clone of another enemy.</summary>
    public bool IsDouble { get; private set; }

    /// <summary>Animation with which clones of this enemy disappear. If empty, they use the normal death animation.</summary>
    public string DoublesLeave { get; set; } = "";

    /// <summary>Whether another enemy appears when this one dies, and has to be defeated as well.</summary>
    public bool HasMoreToCome => !IsDouble && Object.Get<SpawnOnDead>().OrNull()?.IsFor(this) == true;

    public PlayerController? Target { get; set; }

    public HealthBloodBar? HealthBar { get; set; }

    /// <summary>Forward movement after a death while running.</summary>
    public Curve DieForceForward { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.4f, 0));

    /// <summary>Backward movement after a death while standing.</summary>
    public Curve DieForceBackward { get; set; } = new(new Curve.Key(0, 0.04f), new Curve.Key(0.3f, 0));

    public EnemySight Sight { get; private set; } = null!;

    protected override float Lies => IsBoss && !IsDouble && !HasMoreToCome ? LiesAsBoss : base.Lies;

    private EnemyLegs Legs { get; set; } = null!;

    private Vector2 WayToTarget => Target.OrNull() is { State.IsDead: false } target ? target.Position2D - Position2D : new Vector2(float.PositiveInfinity);

    /// <summary>Sets the values from which the next spawn calculates the stats.</summary>
    /// <param name="rate">Multiplier for the stat growth per level.</param>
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

    /// <summary>Resets the pooled enemy for a new spawn and plays its entrance.</summary>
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
        // Invulnerable until the entrance ends, or an animation event allows hits before that.
        Holds.Request(nameof(IsShowTime), Hold.Unhurtable);
        SetShowTime(SpineController.IsAnimAppear);
    }

    /// <summary>
    /// Spawns an enemy from the pool. The caller can set it up further, and then has to post
    /// <see cref="BattleSignals.SpawnEnemy"/>.
    /// </summary>
    /// <param name="arena">Index of the arena that stays closed until the enemy is dead; −1 for none.</param>
    public static EnemyController Spawn(Template kind, Vector3 place, int level, bool isElite, int arena = -1, float rate = 1)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind, place, Quaternion.Identity);
        enemy.InitStatLevel(level, isElite, rate);
        enemy.SpawnID = arena;
        enemy.OnSpawn();
        return enemy;
    }

    /// <summary>Spawns another enemy for the same arena, with the same target.</summary>
    /// <param name="counts">Whether its death counts for victory.</param>
    /// <param name="isDouble">Whether it is a weaker clone of this enemy.</param>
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

    /// <summary>Sets the area that the enemy patrols. If both ends are equal, it patrols around that position.</summary>
    public void UpdateGuardPosition(float left, float right) => Legs.GuardPosition = new Vector2(left, right);

    public void FixedUpdateCharacter()
    {
        IsHurting = false;
        if (Movement.IsFalling || Position2D.Y < Legs.Home - Height) _postRange = 0;
        if (!State.IsDead && !Holds.Has(Hold.Rooted) && (State.IsGrounded || IsFlyingCharacter)) Legs.MakeRoom();
        Movement.BaseFixUpdate();
    }

    /// <summary>Returns the damage and effects of a skill. The next call overwrites the returned object.</summary>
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

    /// <summary>Plays the death animation of an enemy that wasn't knocked back. Without such an animation it disappears at once.</summary>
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

    /// <summary>Releases a grabbed hero and resets temporary roles before the enemy returns to the pool.</summary>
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
