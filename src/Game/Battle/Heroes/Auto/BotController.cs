namespace Eightfold;

/// <summary>
/// AI of a bot's hero. Each frame it uses a table to score all possible actions, and chooses one of the best at random.
/// It carries out the action through simulated input.
/// </summary>
/// <param name="table">Table with the scores of the actions; null for a hero who does nothing.</param>
public sealed class BotController(PlayerController hero, BattleTeam opponents, BotDecisionTable? table) : IHeroInputSource
{
    /// <summary>Horizontal distance below which hero and target are treated as being at the same position.</summary>
    private const float SamePositionDistance = 0.2f;

    /// <summary>Minimum height difference at which the hero has to jump or drop to reach the target.</summary>
    private const float MinJumpHeight = 1.2f;

    /// <summary>Maximum horizontal distance at which the hero jumps to reach a higher target.</summary>
    private const float MaxJumpDistance = 3.5f;

    /// <summary>Maximum seconds before the highest point of a jump at which the hero jumps again.</summary>
    private const float JumpTopToleranceSeconds = 0.06f;

    /// <summary>Minimum seconds between two turns while walking. Meanwhile, the hero stands still instead of turning back.</summary>
    private const float MinTurnIntervalSeconds = 0.3f;

    private readonly bool[] _fulfilledRows = new bool[table?.RowConditions.Count ?? 0];
    private readonly List<BotAction> _bestActions = [];
    private double _pauseEndTime;
    private double _lastTurnTime;
    private SkillInput _nextInput = SkillInput.None;
    private bool _attacksNextFrame;

    public float MoveInput { get; set; }

    public bool IsAttackRequested { get; set; }

    public bool IsJumpRequested { get; set; }

    public SkillInput SkillInput { get; set; } = SkillInput.None;

    /// <summary>Lets the AI switch to the other hero of its team; null if there is none.</summary>
    public HeroSwitch? HeroSwitch { get; init; }

    public PlayerController Hero => hero;

    public bool CanSwitch => HeroSwitch is { CanSwitch: true } && hero.State.IsGrounded;

    /// <summary>Direction to the target: −1 for left, 1 for right, 0 at the same position.</summary>
    public float DirectionToTarget =>
        Target.Position2D.X - hero.Position2D.X is var direction && MathF.Abs(direction) < SamePositionDistance ? 0 : MathF.Sign(direction);

    /// <summary>Whether the AI has paused since its last attack, dash or skill. It doesn't pause twice in a row.</summary>
    public bool HasPaused { get; private set; }

    /// <summary>Whether the hero can't act at all now, for example because of a stun.</summary>
    public bool IsIncapacitated =>
        !hero.PlayerState.IsInBattle || hero.PlayerState.IsAppearing || hero.State.IsDead || hero.Statuses.Has(UnitStatus.Stunned | UnitStatus.InputBlocked);

    /// <summary>Whether the hero can't act, or the AI is pausing. Walking is still possible during a pause.</summary>
    public bool IsInactive => IsIncapacitated || World.Time.Now < _pauseEndTime;

    private PlayerController Target => opponents.CurrentHero;

    /// <summary>Returns the AI table for a hero whose opponent has this arena rating. A higher rating leads to a better table.</summary>
    public static BotDecisionTable? GetTable(int heroId, int elo) =>
        GameAssetPaths.HeroAIData.Get(AssetPaths.ArenaRanks.Get()!.GetRankNumber(elo), heroId);

    /// <summary>Chooses and executes an action. Call once per frame, after the hero has read the input.</summary>
    public void ExecuteAction()
    {
        if (table is null || GameApp.IsPaused) return;
        (IsAttackRequested, IsJumpRequested, SkillInput) = (_attacksNextFrame, false, SkillInput.None);
        if (_attacksNextFrame || _nextInput != SkillInput.None)
        {
            ExecuteNextInput();
            return;
        }
        MoveInput = 0;
        if (ChooseAction() is not { } action) return;
        action.Execute(this);
        ResetActionResults();
    }

    /// <summary>Ends all input. Call when the fight is over, or while the AI has to be passive.</summary>
    public void ReleaseInput() => (MoveInput, IsAttackRequested, IsJumpRequested, SkillInput) = (0, false, false, SkillInput.None);

    public void Pause(float seconds) => (_pauseEndTime, HasPaused) = (World.Time.Now + seconds, true);

    /// <summary>Moves towards the target, jumping or dropping through platforms where necessary.</summary>
    internal void MoveToTarget()
    {
        var direction = Target.Position2D - hero.Position2D;
        Walk(DirectionToTarget);
        if (direction.Y > MinJumpHeight && MathF.Abs(direction.X) < MaxJumpDistance) IsJumpRequested = hero.State.IsGrounded
            || hero.Movement.PredictSecondsToTop() < JumpTopToleranceSeconds;
        // Drops through the platform that the hero stands on, or walks off its end.
        else if (direction.Y < -MinJumpHeight && !hero.DropThroughPlatform() && DirectionToTarget == 0) MoveInput = hero.Movement.FacingDirection;
    }

    /// <summary>Moves away from the target. If both are at the same position, the hero moves to the middle of the arena.</summary>
    internal void MoveAwayFromTarget()
    {
        var bounds = ManagerModeBase.Instance!.FightBounds;
        Walk(DirectionToTarget != 0 ? -DirectionToTarget : hero.Position2D.X < (bounds.Left + bounds.Right) / 2 ? 1 : -1);
    }

    private void Walk(float direction)
    {
        if (direction != 0 && direction != hero.Movement.FacingDirection)
        {
            if (World.Time.Now < _lastTurnTime + MinTurnIntervalSeconds) return;
            _lastTurnTime = World.Time.Now;
        }
        MoveInput = direction;
    }

    /// <summary>Turns the hero to the target now, and attacks in the next frame.</summary>
    internal void AttackNextFrame()
    {
        Turn(DirectionToTarget);
        _attacksNextFrame = true;
    }

    /// <summary>Turns the hero in a direction now, and presses a button in the next frame.</summary>
    /// <param name="direction">Negative for left, positive for right, 0 to keep the direction.</param>
    internal void PressNextFrame(SkillInput key, float direction)
    {
        Turn(direction);
        _nextInput = key;
    }

    private void Turn(float direction)
    {
        if (direction != 0) MoveInput = direction;
    }

    private void ExecuteNextInput()
    {
        if (_nextInput == SkillInput.Switch) HeroSwitch!.Switch(useSwitchSkill: true);
        else SkillInput = _nextInput;
        (_nextInput, _attacksNextFrame, HasPaused) = (SkillInput.None, false, false);
    }

    private BotAction? ChooseAction()
    {
        for (var row = 0; row < _fulfilledRows.Length; row++) _fulfilledRows[row] = AreFulfilled(table!.RowConditions[row]);
        _bestActions.Clear();
        var maxScore = 0f;
        for (var column = 0; column < table!.Actions.Count; column++)
        {
            if (!table.Actions[column].CanExecute(this)) continue;
            var score = 0f;
            for (var row = 0; row < _fulfilledRows.Length; row++)
                if (_fulfilledRows[row])
                    score += table.Scores[row * table.Actions.Count + column];
            if (score <= 0 || score < maxScore) continue;
            if (score > maxScore) _bestActions.Clear();
            maxScore = score;
            _bestActions.Add(table.Actions[column]);
        }
        return _bestActions.Count == 0 ? null : _bestActions[RandNumber.Random(0, _bestActions.Count)];
    }

    private bool AreFulfilled(Func<PlayerController, PlayerController, bool>[] conditions)
    {
        foreach (var condition in conditions)
            if (!condition(hero, Target))
                return false;
        return true;
    }

    /// <summary>Resets the results of the last actions, so that each result influences only one decision.</summary>
    private void ResetActionResults()
    {
        var actions = hero.PlayerActionController;
        actions.Attack.HasHit = actions.Attack.WasUsedWithoutHit = false;
        actions.DashAttack.HasHit = actions.DashAttack.WasUsedWithoutHit = actions.DashAttack.HasEnded = false;
        actions.Jump.HasLandedAfterJump = actions.Jump.HasLandedAfterDoubleJump = actions.Dash.HasEnded = false;
        for (var skill = 0; skill < 4; skill++)
            if (hero.SkillController.GetSkill(skill) is { } skillAction)
                skillAction.HasHit = skillAction.WasUsedWithoutHit = skillAction.HasEnded = false;
    }
}
