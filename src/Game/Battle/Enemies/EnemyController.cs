using System.Numerics;

namespace Eightfold;

/// <summary>An enemy. Its template defines its skills and behaviour.</summary>
public partial class EnemyController : BaseCharacterController, IDamageProvider, IAIControlled
{
    /// <summary>Time in seconds for which an enemy has to have been running to fall forwards when it dies.</summary>
    private const float MinRunSeconds = 0.1f;

    /// <summary>Health fraction at which a boss without another phase enrages.</summary>
    private const float RageHealthFraction = 0.5f;

    /// <summary>Seconds for which a dead boss stays on the ground.</summary>
    private const float BossCorpseSeconds = 60;

    /// <summary>Scale of elites and of their effects.</summary>
    private const float EliteScale = 1.5f;

    private readonly AttackerDamage _damage = new();

    /// <summary>Minions that this enemy and its minions have summoned. Their deaths don't count for victory, and they die with their boss.</summary>
    private readonly List<(EnemyController Unit, Guid SpawnGuid)> _minions = [];

    /// <summary>Enemy whose list of minions includes this one; null if it wasn't summoned.</summary>
    private EnemyController? _summoner;
    private bool _hasEnraged;
    private float _statGrowth = 1;
    private bool _isBossByDefault;
    private Color? _defaultGlow;

    private EnemyAnimator EnemyAnimator => (EnemyAnimator)Animator;

    public int Level { get; private set; } = 1;

    /// <summary>Whether the enemy is an elite.</summary>
    public bool IsElite { get; private set; }

    /// <summary>Index of the arena that stays closed until the enemy is dead; below 0 for none.</summary>
    public int ArenaIndex { get; set; } = -1;

    /// <summary>Index of the boss phase, which selects the stats.</summary>
    public int PhaseIndex { get; set; }

    /// <summary>Whether the battle can be won without killing this enemy. Has to be set after the spawn, which resets it.</summary>
    public bool IsOptional { get; set; }

    /// <summary>Whether the enemy faces the camera and is never mirrored. Its attacks to the left have their own animations.</summary>
    public bool IsFrontal { get; set; }

    /// <summary>
    /// Whether the enemy sleeps in its idle pose until its wave begins, because its entrance climbs out of the ground. All
    /// others sleep in the first frame of their entrance, in which they look like an object.
    /// </summary>
    public bool SleepsStanding { get; set; }

    /// <summary>Whether the enemy passes other kinds of enemies on its way to the target, instead of waiting behind them.</summary>
    public bool PassesOthers { get; set; }

    /// <summary>Whether this is a weaker, temporary clone of another enemy.</summary>
    public bool IsClone { get; private set; }

    /// <summary>Animation with which clones of this enemy disappear. If empty, they use the normal death animation.</summary>
    public string CloneLeaveAnimation { get; set; } = "";

    /// <summary>Whether another enemy appears when this one dies, and has to be defeated as well.</summary>
    public bool HasSuccessor => !IsClone && Object.Get<SpawnOnDeath>().OrNull()?.AppliesTo(this) == true;

    public PlayerController? Target { get; set; }

    public EnemyHealthBar? HealthBar { get; set; }

    /// <summary>Forward movement after a death while running.</summary>
    public Curve DieForceForward { get; set; } = new(new Curve.Key(0, 0.1f), new Curve.Key(0.4f, 0));

    /// <summary>Backward movement after a death while standing.</summary>
    public Curve DieForceBackward { get; set; } = new(new Curve.Key(0, 0.04f), new Curve.Key(0.3f, 0));

    public EnemySight Sight { get; private set; } = null!;

    /// <summary>Enemies don't fall into holes by their own movement, not even by a charge or a leap. They can be knocked into them.</summary>
    public override bool AvoidsHoles => !IsFlyingCharacter && !State.IsDead && !IsStunned();

    protected override float CorpseSeconds => IsBoss && !IsClone && !HasSuccessor ? BossCorpseSeconds : base.CorpseSeconds;

    private EnemySteering Steering { get; set; } = null!;

    private Vector2 OffsetToTarget => Target.OrNull() is { State.IsDead: false } target ? target.Position2D - Position2D : new Vector2(float.PositiveInfinity);

    /// <summary>Sets the values from which the next spawn calculates the stats.</summary>
    /// <param name="statGrowth">Multiplier for the stat growth per level.</param>
    public void SetStatLevel(int level, bool isElite = false, float statGrowth = 1) => (Level, IsElite, _statGrowth) = (level, isElite, statGrowth);

    public override void RecalculateStats()
    {
        var (stats, config) = (new EnemyStats(this), GameAssetPaths.EnemyStats.Get(Id)!.GetConfig(IsElite));
        Stats = stats;
        if (LivingParent is { } parentEnemy) stats.CopyFrom(parentEnemy.Stats);
        else
        {
            stats.InitStats(config.GetStats(Level, PhaseIndex, _statGrowth));
            stats.InitEndurance(config.Endurance, Level, IsElite);
        }
        RenewModifierReceiver();
        SelectSkills();
        if (HasPart) LinkedEnemy.OrNull()?.RecalculateStats();
    }

    /// <summary>Resets the pooled enemy for a new spawn and plays its entrance.</summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        SetDead(false);
        Transform.LocalScale = new Vector3(IsElite && !IsBoss ? EliteScale : 1);
        CurrentSkill?.Stop();
        IsOptional = HasSuccessor;
        HitCount = _hitsSinceDrop = 0;
        _hasEnraged = false;
        _minions.Clear();
        Sight.Reset();
        Movement.LiftOutOfGround();
        SetPatrolArea(Position2D.X, Position2D.X);
        RecalculateStats();
        ResetForSpawn();
        Animator.PlayAppear();
        // Invulnerable until the entrance ends, or an animation event allows hits before that.
        Statuses.Request(nameof(IsAppearing), UnitStatus.Invulnerable);
        SetAppearing(Animator.IsAppearPlaying);
    }

    /// <summary>
    /// Spawns an enemy from the pool. The caller can set it up further, and then has to post
    /// <see cref="BattleSignals.EnemySpawned"/>.
    /// </summary>
    /// <param name="arena">Index of the arena that stays closed until the enemy is dead; −1 for none.</param>
    public static EnemyController Spawn(Template kind, Vector3 position, int level, bool isElite, int arena = -1, float statGrowth = 1)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind, position, Quaternion.Identity);
        enemy.SetStatLevel(level, isElite, statGrowth);
        enemy.ArenaIndex = arena;
        enemy.OnSpawn();
        return enemy;
    }

    /// <summary>Spawns another enemy for the same arena, with the same target.</summary>
    /// <param name="countsForVictory">Whether its death counts for victory.</param>
    /// <param name="isClone">Whether it is a weaker clone of this enemy.</param>
    public EnemyController SpawnAlly(EnemyIdEnum kind, int level, Vector2 position, bool countsForVictory, bool isClone = false) =>
        SpawnAlly(kind.Template(), level, position, countsForVictory, isClone);

    /// <inheritdoc cref="SpawnAlly(EnemyIdEnum, int, Vector2, bool, bool)"/>
    public EnemyController SpawnAlly(Template kind, int level, Vector2 position, bool countsForVictory, bool isClone = false)
    {
        var other = SmartPool.Instance.Spawn<EnemyController>(kind, new Vector3(position, 0), Quaternion.Identity);
        other.SetStatLevel(level, isElite: countsForVictory && IsElite);
        (other.IsBoss, other.Target, other.ArenaIndex, other.IsClone) = (countsForVictory && IsBoss, Target, ArenaIndex, isClone);
        other.OnSpawn();
        other.IsOptional |= !countsForVictory;
        other.SetFacingLeft(State.IsFacingLeft);
        if (!countsForVictory) (other._summoner = _summoner.OrNull() ?? this)._minions.Add((other, other.UnitGuid));
        BattleSignals.EnemySpawned.Post(other);
        return other;
    }

    public override void UpdateCharacter()
    {
        if (State.IsDead || IsStunned() || IsAppearing || GameApp.IsPaused) return;
        Movement.SetInputDirection(0);
        if (!IsBusy()) Decide();
        else if (CurrentSkill is null) PlayIdle();
        Movement.UpdateWalkVelocity();
        if (IsFlyingCharacter && CurrentSkill is null) Hover();
    }

    /// <summary>Sets the area that the enemy patrols. If both ends are equal, it patrols around that position.</summary>
    public void SetPatrolArea(float left, float right) => Steering.PatrolArea = new Vector2(left, right);

    public void FixedUpdateCharacter()
    {
        WasHit = false;
        if (Movement.IsFalling || Position2D.Y < Steering.SpawnY - MaxHeightDifference) _guardRange = 0;
        if (!State.IsDead && !Statuses.Has(UnitStatus.Rooted) && (State.IsGrounded || IsFlyingCharacter)) Steering.StepAside();
        Movement.UpdateFixedStep();
    }

    /// <summary>Returns the damage and effects of a skill. The next call overwrites the returned object.</summary>
    public AttackerDamage GetDamage(int index)
    {
        var info = GetSkillInfo(index);
        (_damage.Attacker, _damage.StatCollection) = (this, Stats.StatCollection);
        (_damage.DamageModifiers, _damage.Effects) = (info?.Damages ?? [], info?.Effects ?? []);
        return _damage;
    }

    public override void StopAllActions() => CurrentSkill?.Stop();

    public override void OnBlockedOnLeft() => CurrentSkill?.OnStepInterrupt(StepInterrupt.Wall);

    public override void OnBlockedOnRight() => CurrentSkill?.OnStepInterrupt(StepInterrupt.Wall);

    public override void OnImpact(bool isX, Vector2 hitPosition)
    {
        base.OnImpact(isX, hitPosition);
        if (!isX) CurrentSkill?.OnStepInterrupt(StepInterrupt.Ground);
    }

    public override void PlayIdle() => Animator.EnsureIdlePlaying();

    public override void OnHealthChanged(float fraction, float previousFraction)
    {
        base.OnHealthChanged(fraction, previousFraction);
        if (fraction != previousFraction) ShowHealth(fraction, previousFraction);
        if (!IsBoss || _hasEnraged || fraction > RageHealthFraction || fraction <= 0 || HasSuccessor) return;
        _hasEnraged = true;
        BattleSignals.BossEnraged.Post(this);
    }

    public override void OnDead(Vector3 direction)
    {
        if (State.IsDead) return;
        var (isThrown, isRunning) = (HitReaction.IsKnockedOffFeet, Animator.HasRunFor(MinRunSeconds));
        CurrentSkill?.Stop();
        base.OnDead(direction);
        if (!IsClone) BattleFx.Instance.ShowDeathBlood(HeadPosition);
        if (isThrown) EnemyAnimator.PlayKnockbackDeath();
        else PlayDeath(isRunning);
        if (IsFlyingCharacter) Movement.SetFalling(true);
        if (HasSuccessor) Object.Get<SpawnOnDeath>()!.Spawn(this);
        if (Object.Get<ExplodeOnDeath>().OrNull() is { } explosion) explosion.StartCountdown(this);
        else BattleSignals.EnemyKilled.Post(this);
        if (!IsBoss) return;
        foreach (var (minion, guid) in _minions)
            if (minion != null && minion.UnitGuid == guid)
                minion.OnDead(direction);
        _minions.Clear();
    }

    /// <summary>Plays the death animation of an enemy that wasn't knocked back. Without such an animation it disappears immediately.</summary>
    public override void PlayDeath(bool isRunning)
    {
        Movement.Stop();
        var (names, isLeft) = (Animator.Names, State.IsFacingLeft);
        if (IsClone && CloneLeaveAnimation != "") Animator.PlayCustomDeath(CloneLeaveAnimation);
        else if (names.AnimDie == "") ReturnToPool();
        else if (names.AnimRunningDeath == "") Animator.PlayDeath();
        else if (isRunning)
        {
            Animator.PlayRunningDeath();
            Movement.AddForceOverTime(DieForceForward, ForceAxis.X, isReversed: isLeft);
        }
        else
        {
            Animator.PlayDeath();
            Movement.AddForceOverTime(DieForceBackward, ForceAxis.X, isReversed: !isLeft);
        }
    }

    public override void PlayDeathLanding() => EnemyAnimator.ContinueDeathOnGround();

    public override void SetFacingLeft(bool isLeft)
    {
        base.SetFacingLeft(isLeft);
        if (IsFrontal) Links.AnimationContainer.Transform.LocalRotation = Transform.LocalRotation;
    }

    public override void OnHpLost(float amount)
    {
        if (State.IsDead) return;
        foreach (var skill in _activeSkills) skill.OnHealthLost(amount / Stats.Health.Max);
        if (HasSuccessor && Object.Get<SpawnOnDeath>()!.IsThresholdReached(this)) OnDead(default);
    }

    protected override UnitAnimator CreateAnimator() => new EnemyAnimator(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        (UnitKind, IsEnemy) = (UnitKind.Enemy, true);
        (Sight, Steering) = (new EnemySight(this), new EnemySteering(this));
        foreach (var skill in Skills) skill.Init(this);
        _tree = Object.Get<BehaviourTree>();
        (_isBossByDefault, _defaultGlow) = (IsBoss, SkeletonAnimation.Glow);
        CountsHits |= SecondMode is not null;
    }

    /// <summary>Releases a grabbed hero and resets temporary roles before the enemy returns to the pool.</summary>
    protected override void OnDeactivated()
    {
        CurrentSkill?.Stop();
        (IsBoss, IsClone, _summoner) = (_isBossByDefault, false, null);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        CurrentSkill?.OnEveryFrame();
    }
}
