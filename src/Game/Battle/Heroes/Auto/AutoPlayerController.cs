using System.Numerics;

namespace Eightfold;

/// <summary>
/// Auto-play, which controls the hero in place of the player. The hero's AI table makes the decisions; this class
/// provides the conditions and actions for it. The player's own input has priority. Auto-play doesn't dodge attacks, so
/// playing by hand remains an advantage.
/// </summary>
public sealed class AutoPlayerController(PlayerController hero) : IHeroInputSource, IAIControlled
{
    /// <summary>Distance above which the hero dashes to the target.</summary>
    private const float DashDistance = 6;

    /// <summary>Height difference above which the hero jumps to attack a higher target, or drops to a lower one.</summary>
    private const float HeightTolerance = 1.6f;

    /// <summary>Maximum seconds before the highest point of a jump at which the hero attacks.</summary>
    private const float JumpTopToleranceSeconds = 0.1f;

    /// <summary>Maximum horizontal distance to a higher target for attacks from a jump. The attack range can limit it further.</summary>
    private const float JumpDistance = 2.4f;

    /// <summary>Minimum number of nearby enemies for an ultimate skill. A boss, elite or hero as the target is enough.</summary>
    private const int MinEnemiesForUltimate = 3;

    /// <summary>Seconds without a hit after which the hero tries another position, and seconds for moving there.</summary>
    private const float NoHitTimeoutSeconds = 3, RepositionSeconds = 1.2f;

    /// <summary>Maximum seconds between two updates. A longer gap means that the hero couldn't act meanwhile.</summary>
    private const float InterruptionSeconds = 0.2f;

    /// <summary>Fraction of the attack range within which enemies make the hero retreat. The retreat continues up to twice this distance.</summary>
    private const float RetreatRangeRatio = 0.3f;

    /// <summary>Minimum seconds between two retreats, in which the hero can attack.</summary>
    private const float RetreatCooldownSeconds = 0.6f;

    private readonly HeroPerception _perception = new(hero);
    private IReadOnlyList<BaseCharacterController> _enemies = [];
    private SkillInput _selectedSkill = SkillInput.None;
    private int _retreatDirection;
    private double _lastHitTime;
    private double _lastUpdateTime;
    private double _pauseEndTime;
    private double _reactionEndTime;
    private int _repositionDirection;
    private bool _isRetreating;
    private double _retreatEndTime;
    private bool _hasStartedAction;

    /// <summary>Whether auto-play moves and attacks.</summary>
    public bool IsAutoAttack { get; set; }

    /// <summary>Whether auto-play uses skills.</summary>
    public bool IsAutoSkill { get; set; }

    public float MoveInput { get; private set; }

    public bool IsAttackRequested { get; private set; }

    public bool IsJumpRequested { get; private set; }

    public SkillInput SkillInput { get; private set; } = SkillInput.None;

    public string AIStateName { get; set; } = "";

    /// <summary>
    /// Seconds before auto-play attacks a new target after the last one has died. Human players don't need this time,
    /// because they choose the next target in advance.
    /// </summary>
    public float ReactionSeconds { get; set; } = 0.6f;

    /// <summary>Whether the hero is still busy with an attack, skill, dash or jump that auto-play has started.</summary>
    public bool IsActionInProgress => _hasStartedAction && !(hero.CanStartAction && IsGrounded);

    internal PlayerController Hero => hero;

    /// <summary>Current target. Never null while the AI table uses it.</summary>
    internal BaseCharacterController Enemy { get; private set; } = null!;

    /// <summary>Whether the hero hasn't hit anything for some seconds.</summary>
    internal bool HasNotHitLately => World.Time.Now > _lastHitTime + NoHitTimeoutSeconds;

    internal bool IsEnemyAbove => OffsetToEnemy.Y > HeightTolerance;

    internal bool IsEnemyBelow => OffsetToEnemy.Y < -HeightTolerance;

    /// <summary>Whether a jump is possible and useful: from the ground, or as a double jump at the highest point.</summary>
    internal bool CanJumpHigher => IsGrounded || IsAtJumpTop && !hero.PlayerState.HasDoubleJumped;

    private Vector2 OffsetToEnemy => Enemy.Position2D - hero.Position2D;

    private float HorizontalDistance => MathF.Abs(OffsetToEnemy.X);

    private int DirectionToEnemy => OffsetToEnemy.X < 0 ? -1 : 1;

    private bool IsFacingEnemy => hero.State.IsFacingLeft == DirectionToEnemy < 0;

    /// <summary>Whether the hero is dashing away from the target. An attack or a jump would end the dash without a benefit.</summary>
    private bool IsDashingAway => hero.PlayerState.IsDashing && !IsFacingEnemy;

    private bool IsGrounded => hero.State.IsGrounded;

    private bool IsAtJumpTop => hero.Movement.PredictSecondsToTop() < JumpTopToleranceSeconds;

    private bool CanDash => hero.PlayerActionController.Dash.CanDash;

    /// <summary>Applies the auto-play settings that the player has chosen on the battle screen.</summary>
    public void ApplySettings() =>
        (IsAutoAttack, IsAutoSkill) = (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn);

    /// <summary>Restarts the time without a hit. Call when an attack has hit.</summary>
    public void RestartHitTimeout() => _lastHitTime = World.Time.Now;

    /// <summary>Decides the input for this frame.</summary>
    public void Update()
    {
        _hasStartedAction = IsActionInProgress || IsAttackRequested || IsJumpRequested || SkillInput != SkillInput.None;
        (MoveInput, IsAttackRequested, IsJumpRequested, SkillInput) = (0, false, false, SkillInput.None);
        if (hero.Statuses.Has(UnitStatus.InputBlocked)) return;
        // Doesn't count time in which auto-play couldn't act, for example because of a stun.
        if (World.Time.Now > _lastUpdateTime + InterruptionSeconds || hero.InputHandler.IsPlayerActing) RestartHitTimeout();
        _lastUpdateTime = World.Time.Now;
        if (!IsAutoAttack && !IsAutoSkill || ManagerModeBase.Instance is not { IsFightInactive: false } battle) return;
        // With auto-attack, any input of the player stops auto-play completely.
        var isStopped = IsAutoAttack && hero.InputHandler.IsPlayerActing;
        _enemies = battle.Opponents;
        if (_perception.FindEnemy(_enemies) is { } enemy)
        {
            // The hero doesn't wait again if the new target dies meanwhile, for example by a bullet that is still flying.
            if (enemy != Enemy && Enemy.OrNull() is not { State.IsDead: false } && World.Time.Now > _reactionEndTime)
                _reactionEndTime = World.Time.Now + ReactionSeconds;
            Enemy = enemy;
            if (!isStopped && World.Time.Now > _pauseEndTime && (World.Time.Now > _reactionEndTime || ShouldRetreat()))
                (enemy.OrNull() is PlayerController ? hero.DuelAutoPlayAI : hero.AutoPlayAI)?.Evaluate(this);
            if (IsAutoAttack && !isStopped && !IsGrounded) AvoidHole(battle);
            return;
        }
        RestartHitTimeout();
        // An opposing hero who appears or dashes can't be attacked for a moment, but the fight goes on.
        if (IsAutoAttack && !isStopped && battle.CurrentOpponent == null) MoveToNextFight(battle);
    }

    /// <summary>
    /// Selects the strongest skill that is ready and can hit the target. Returns whether there is one. No skill interrupts
    /// a player who moves away from the target, jumps, dashes or switches heroes.
    /// </summary>
    internal bool TrySelectSkill()
    {
        if (hero.InputHandler.IsInterruptRequested || hero.InputHandler.PlayerMoveInput * DirectionToEnemy < 0) return false;
        for (_selectedSkill = SkillInput.Skill4; _selectedSkill >= SkillInput.Skill1; _selectedSkill--)
        {
            if (!hero.SkillController.CanUseSkill((int)_selectedSkill)) continue;
            var active = hero.SkillController.GetSkill((int)_selectedSkill)!;
            if (!IsGrounded && !active.CanUseInAir) continue;
            var range = SkillRangeEstimator.GetRange(active);
            if (_selectedSkill == SkillInput.Skill4 && !IsStrongEnemy(Enemy) && _perception.CountEnemies(_enemies, range) < MinEnemiesForUltimate) continue;
            if (HorizontalDistance < range
                && MathF.Abs(OffsetToEnemy.Y) < Math.Max(HeightTolerance, SkillRangeEstimator.GetAimedShotHeight(active)))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Whether enemies are too close, and the hero could gain space by moving to one side. Heroes with a longer attack
    /// range keep more distance.
    /// </summary>
    internal bool ShouldRetreat()
    {
        if (!IsGrounded || !_isRetreating && World.Time.Now < _retreatEndTime + RetreatCooldownSeconds) return false;
        var currentSpace = _perception.GetSpaceAfterMove(_enemies, 0);
        var distance = CanDash ? DashDistance : JumpDistance;
        var (spaceLeft, spaceRight) = (_perception.GetSpaceAfterMove(_enemies, -distance), _perception.GetSpaceAfterMove(_enemies, distance));
        var wasRetreating = _isRetreating;
        _isRetreating = currentSpace < hero.MaxAttackRange * RetreatRangeRatio * (wasRetreating ? 2 : 1) && Math.Max(spaceLeft, spaceRight) > currentSpace + 1;
        if (_isRetreating) _retreatDirection = spaceLeft > spaceRight ? -1 : 1;
        else if (wasRetreating) _retreatEndTime = World.Time.Now;
        return _isRetreating;
    }

    /// <summary>
    /// Whether an attack can hit the target. The hero attacks a higher target in a jump. For that, the hero has to be
    /// almost below it, unless the shots of the air attack are aimed.
    /// </summary>
    internal bool IsEnemyInReach() => IsEnemyAbove
        ? HorizontalDistance <= (SkillRangeEstimator.HasAimedShots(hero.PlayerActionController.AirAttack.Steps[0]) ? DashDistance
            : Math.Min(JumpDistance, hero.MaxAttackRange))
        : HorizontalDistance <= hero.MaxAttackRange && _perception.HasLineOfSight(Enemy);

    /// <summary>Whether the target is too close for attacks to hit, and the hero has space to step back.</summary>
    internal bool IsEnemyTooNear() => IsGrounded && !IsEnemyAbove && HorizontalDistance < hero.MinAttackRange && _perception.HasSpace(-DirectionToEnemy);

    internal void UseSkill()
    {
        hero.LookAtTarget(Enemy);
        SkillInput = _selectedSkill;
    }

    internal void Attack()
    {
        hero.LookAtTarget(Enemy);
        IsAttackRequested = IsAtJumpTop && !IsDashingAway;
    }

    internal void Jump()
    {
        hero.LookAtTarget(Enemy);
        IsJumpRequested = !IsDashingAway;
    }

    internal void MoveToEnemy()
    {
        // Running to a distant target doesn't count as time without a hit.
        if (HorizontalDistance > hero.MaxAttackRange && MathF.Abs(hero.Movement.LastMovement.X) > UnitMovement.SkinWidth) RestartHitTimeout();
        Run(DirectionToEnemy);
        if (HorizontalDistance > DashDistance && IsFacingEnemy && CanDash) SkillInput = SkillInput.Dash;
    }

    internal void RunFromEnemy() => Run(-DirectionToEnemy);

    /// <summary>Drops through the platform that the hero stands on, or walks off its end.</summary>
    internal void Descend()
    {
        if (!IsGrounded) MoveInput = HorizontalDistance > hero.MinAttackRange ? DirectionToEnemy : 0;
        else if (!hero.DropThroughPlatform()) Run(hero.State.IsFacingLeft ? -1 : 1);
    }

    /// <summary>Retreats to the side with more space. A dash also avoids damage.</summary>
    internal void Retreat()
    {
        MoveInput = _perception.HasSpace(_retreatDirection) ? _retreatDirection : -_retreatDirection;
        if (CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>Runs and jumps to another position, because attacks don't hit from the current one.</summary>
    internal void Reposition()
    {
        if (_repositionDirection == 0) _repositionDirection = RandNumber.Random(0, 2) * 2 - 1;
        if (!_perception.HasSpace(_repositionDirection) && _perception.HasSpace(-_repositionDirection)) _repositionDirection = -_repositionDirection;
        Run(_repositionDirection);
        IsJumpRequested |= IsGrounded;
        if (World.Time.Now < _lastHitTime + NoHitTimeoutSeconds + RepositionSeconds) return;
        _repositionDirection = 0;
        RestartHitTimeout();
    }

    /// <summary>Pauses all decisions for some seconds.</summary>
    internal void Idle(float seconds) => _pauseEndTime = World.Time.Now + seconds;

    /// <summary>Runs on to the next fight, or waits in the middle of the arena. For times without enemies.</summary>
    private void MoveToNextFight(ManagerModeBase battle)
    {
        if (battle.AreEnteredArenasCleared)
        {
            Run(battle.DirectionToNextArena);
            return;
        }
        var distance = GetOffsetToMiddle(battle);
        if (MathF.Abs(distance) > 1) Run(MathF.Sign(distance));
    }

    /// <summary>Keeps a hero in the air away from a hole, unless there is ground below the target on its other side.</summary>
    private void AvoidHole(ManagerModeBase battle)
    {
        if (MoveInput != 0 && Holes.IsBelow(Enemy.Position2D) && !_perception.HasSpace(MathF.Sign(MoveInput))) MoveInput = 0;
        if (MoveInput == 0 && Holes.IsBelow(hero.Position2D)) MoveInput = MathF.Sign(GetOffsetToMiddle(battle));
    }

    private float GetOffsetToMiddle(ManagerModeBase battle) => (battle.FightBounds.Left + battle.FightBounds.Right) / 2 - hero.Position2D.X;

    private void Run(int side)
    {
        MoveInput = side;
        IsJumpRequested = !_perception.HasSpace(side) && CanJumpHigher;
    }

    private static bool IsStrongEnemy(BaseCharacterController enemy) =>
        enemy.IsBoss || enemy.OrNull() is PlayerController or EnemyController { IsElite: true };
}
