using System.Numerics;

namespace Eightfold;

/// <summary>
/// Attack or skill of an enemy. Its attack steps define what happens; its row in the skill table defines cooldown,
/// range and damage. Skills with special behaviour have their own subclass.
/// </summary>
public class EnemySkill
{
    /// <summary>
    /// Distance that a lunge leaves between the front of the enemy's body and the target's centre, and the maximum
    /// distance between their centres.
    /// </summary>
    private const float LungeGap = 0.75f, MaxLungeGap = 1.75f;

    private double _readyAt;

    /// <summary>Whether all minions that the skill can summon were alive when it ended.</summary>
    private bool _hadAllMinions;

    /// <summary>Health lost since the skill began, as a fraction of the maximum.</summary>
    private float _healthLost;

    /// <summary>Number of the skill in AI tables and in the skill table; 0 is the basic attack.</summary>
    public int Slot { get; set; }

    /// <summary>Lowest difficulty at which this version of the skill is used.</summary>
    public DifficultyLevel MinDifficulty { get; set; } = DifficultyLevel.Normal;

    /// <summary>Mode of the enemy in which the skill is available.</summary>
    public SkillMode RequiredMode { get; set; }

    /// <summary>Health fraction at or below which the skill is available: one value, or one for each difficulty.</summary>
    public List<float> MaxHealthFractions { get; } = [1];

    /// <summary>
    /// Health fractions at which the skill is used once each. If this is empty, it can be used repeatedly. A hit that
    /// crosses several of them triggers the skill once.
    /// </summary>
    public List<float> HealthThresholds { get; } = [];

    /// <summary>Number of health fractions in <see cref="HealthThresholds"/> that have triggered the skill.</summary>
    public int PassedThresholdCount { get; private set; }

    /// <summary>Whether clones of the enemy can't use the skill.</summary>
    public bool IsOriginalOnly { get; set; }

    /// <summary>Whether the skill is only used against a target behind the enemy.</summary>
    public bool IsBackwards { get; set; }

    /// <summary>Whether the skill is also used in response to a hit, before that staggers the enemy.</summary>
    public bool IsEvasion { get; set; }

    /// <summary>Whether the skill interrupts the current one as soon as a hit makes it available.</summary>
    public bool InterruptsOthers { get; set; }

    /// <summary>Whether a developer has disabled the skill until the next spawn.</summary>
    public bool IsDisabled { get; set; }

    /// <summary>Minimum distance from the walls on both sides.</summary>
    public float WallMargin { get; set; }

    /// <summary>Minimum distance from the wall in front. It grows with the size of elites.</summary>
    public float MinSpaceAhead { get; set; }

    /// <summary>
    /// Health loss that interrupts the skill, as a fraction of the maximum: one value, or one for each difficulty. See
    /// <see cref="StepInterrupt.HealthLoss"/>.
    /// </summary>
    public List<float> InterruptingHealthLoss { get; } = [];

    /// <summary>Whether the cooldown begins at the skill's start instead of its end.</summary>
    public bool StartsCooldownOnCast { get; set; }

    /// <summary>
    /// Whether the cooldown begins again when one of the summoned minions dies. This applies if all of them were alive
    /// at the skill's end.
    /// </summary>
    public bool RestartsCooldownOnMinionDeath { get; set; }

    /// <summary>Attack steps, played one after the other.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>Table values for the current spawn. Null if the table has none: only a <see cref="Guard"/> can use the skill then.</summary>
    public NonHeroSkillData? Info { get; private set; }

    public bool IsActive => Enemy.CurrentSkill == this;

    /// <summary>Whether the attack's warning has been shown, after which only a knockback interrupts it.</summary>
    public bool IsCommitted => Runner.IsCommitted;

    internal bool IsRanged => Steps.Exists(static step => step.Actions.Exists(static action => action is Shot));

    internal bool IsCooldownOver => World.Time.Now + Enemy.CooldownReduction >= _readyAt;

    /// <summary>Attack steps of the next use.</summary>
    protected virtual List<AttackStep> CurrentSteps => Steps;

    /// <summary>All lists of attack steps from which <see cref="CurrentSteps"/> chooses.</summary>
    protected virtual IEnumerable<List<AttackStep>> StepVariants => [Steps];

    protected EnemyController Enemy { get; private set; } = null!;

    protected internal AttackRunner Runner { get; private set; } = null!;

    /// <summary>Whether the enemy's mode and health allow the skill.</summary>
    private bool IsAllowed => (RequiredMode == SkillMode.Any || RequiredMode == SkillMode.Second == Enemy.IsInSecondMode)
        && (HealthThresholds.Count == 0 ? Enemy.Stats.Health.Fraction <= MaxHealthFractions.ForCurrentDifficulty()
            : CountPassedThresholds() > PassedThresholdCount);

    /// <summary>Whether one of the skill's actions would have no effect now; see <see cref="AttackAction.IsRedundant"/>.</summary>
    private bool HasNoEffect => Steps.Exists(static step => step.Actions.Exists(static action => action.IsRedundant));

    /// <summary>Called once for each enemy object, not for each spawn.</summary>
    public virtual void Init(EnemyController enemy)
    {
        Enemy = enemy;
        Runner = new AttackRunner(enemy, enemy)
        {
            Hitbox = enemy.Object.GetInChildren<MeleeController>(includeInactive: true),
            Track = Slot == 0 ? UnitAnimator.AttackTrack : UnitAnimator.SkillTrack,
            HitLanded = OnHit, Ended = OnAttackEnded,
        };
        foreach (var steps in StepVariants)
        {
            AttackTelegraph.AddTo(steps, steps.SelectMany(step => step.Actions).OfType<Grab>().FirstOrDefault());
            foreach (var action in steps.SelectMany(step => step.Actions)) action.UseCostumeEffects(PreloadEffect);
        }
        if (RestartsCooldownOnMinionDeath) BattleSignals.EnemyKilled.Listen(enemy, _ => OnEnemyKilled());
    }

    /// <summary>Preloads an effect, so that its first use doesn't cause a stutter.</summary>
    private static string PreloadEffect(string effect, int count)
    {
        if (effect != "" && World.Assets.Template(effect) is { } template) SmartPool.Instance.Preload(template, count);
        return effect;
    }

    /// <summary>Resets the skill for a new spawn.</summary>
    public virtual void Reset(NonHeroSkillData? info)
    {
        (Info, _readyAt, PassedThresholdCount, _hadAllMinions, IsDisabled) = (info, 0, 0, false, false);
        foreach (var steps in StepVariants)
            foreach (var step in steps)
                foreach (var action in step.Actions)
                    action.Reset();
    }

    /// <summary>Whether the skill can be used now, at any distance from the target.</summary>
    public virtual bool CanCast() =>
        !IsDisabled && Info is not null && IsCooldownOver && IsAllowed && !(IsOriginalOnly && Enemy.IsClone) && !HasNoEffect
            && (WallMargin == 0 && MinSpaceAhead == 0 || HasSpace());

    /// <summary>Whether a target is in range.</summary>
    /// <param name="offset">Offset from the enemy to the target.</param>
    public virtual bool IsInRange(Vector2 offset) =>
        Info is { } info && offset.Length() is var distance && distance >= info.MinRange && distance <= info.MaxRange;

    public virtual void Cast()
    {
        if (StartsCooldownOnCast) StartCooldown();
        (_healthLost, PassedThresholdCount) = (0, CountPassedThresholds());
        (Runner.Target, Runner.AnimationSpeed) = (Enemy.Target, Info is { UsesAttackSpeed: true } ? Enemy.Stats.AttackSpeed.Value : 1);
        var gap = Math.Min(LungeGap + (Enemy.Links.HitCollider.OrNull()?.Size.X ?? 0) / 2, MaxLungeGap) * Enemy.Transform.LocalScale.X;
        Runner.TargetDistance = Slot == 0 ? Math.Max(gap, Enemy.NearestFreeDistance) : gap;
        Runner.Play(CurrentSteps, Slot, Info?.DurationSeconds ?? 0);
    }

    /// <summary>Interrupts the skill.</summary>
    public void Stop()
    {
        Enemy.Movement.RemoveForces(ForceAxis.X);
        Runner.Interrupt();
    }

    /// <inheritdoc cref="AttackRunner.OnEveryFrame"/>
    internal virtual void OnEveryFrame()
    {
        // The player may have switched heroes.
        Runner.Target = Enemy.Target;
        Runner.OnEveryFrame();
    }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (Runner.HandleEvent(entry, name)) OnAnimationEvent(name);
    }

    internal void OnAnimationCompleted(TrackEntry entry) => Runner.OnAnimationCompleted(entry);

    internal void OnAnimationEnded(TrackEntry entry) => Runner.OnAnimationEnded(entry);

    internal void OnStepInterrupt(StepInterrupt interrupt) => Runner.HandleInterrupt(interrupt);

    /// <summary>Called when the enemy loses health, even while another skill or none is in use.</summary>
    internal virtual void OnHealthLost(float fraction)
    {
        _healthLost += fraction;
        if (InterruptingHealthLoss.Count > 0 && _healthLost >= InterruptingHealthLoss.ForCurrentDifficulty() && IsActive)
            OnStepInterrupt(StepInterrupt.HealthLoss);
        // Staggered enemies can use the skill, stunned or frozen ones can't.
        var isHeld = Enemy.IsStunned() && Enemy.HitReaction.IsOver;
        if (InterruptsOthers && !IsActive && !isHeld && !Enemy.IsAppearing && Enemy.State.IsGrounded && CanCast()) Enemy.Cast(this);
    }

    /// <summary>Called for each event of the skill's animations.</summary>
    protected virtual void OnAnimationEvent(string name) { }

    /// <summary>Called when the skill hits. This can also happen after its end, for example by a projectile.</summary>
    protected virtual void OnHit(BaseCharacterController target) { }

    /// <summary>Called when the skill has ended or was interrupted, to release what it holds.</summary>
    protected virtual void OnEnded() { }

    private bool HasSpace()
    {
        var ((left, right), x) = (Terrain.FindWalls(Enemy), Enemy.Position2D.X);
        var spaceAhead = Enemy.State.IsFacingLeft ? x - left : right - x;
        return x - left > WallMargin && right - x > WallMargin && spaceAhead > MinSpaceAhead * Enemy.Transform.LocalScale.X;
    }

    private int CountPassedThresholds()
    {
        var passed = 0;
        foreach (var fraction in HealthThresholds)
            if (Enemy.Stats.Health.Fraction <= fraction)
                passed++;
        return passed;
    }

    /// <summary>Starts the cooldown. The random factor keeps equal enemies from attacking in sync.</summary>
    private void StartCooldown() => _readyAt = World.Time.Now + (Info?.CooldownSeconds ?? 0) * RandNumber.Random(0.7f, 1.3f);

    /// <summary>Called when any enemy was killed. Starts the cooldown if it was one of the skill's minions.</summary>
    private void OnEnemyKilled()
    {
        if (!_hadAllMinions || HasNoEffect) return;
        _hadAllMinions = false;
        StartCooldown();
    }

    private void OnAttackEnded()
    {
        _hadAllMinions = RestartsCooldownOnMinionDeath && HasNoEffect;
        if (!StartsCooldownOnCast) StartCooldown();
        Enemy.OnSkillEnded();
        OnEnded();
    }
}
