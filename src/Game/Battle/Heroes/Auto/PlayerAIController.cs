namespace Eightfold;

/// <summary>
/// AI for a hero who fights other heroes. Each frame it uses a table to score all possible actions, chooses one of the
/// best at random, and presses the keys that a player would press for it.
/// </summary>
/// <param name="table">Table with the scores; null for a hero who only stands there.</param>
public sealed class PlayerAIController(PlayerController hero, CharacterInfoPlay foes, HeroAIData? table) : IPlayerAIController
{
    /// <summary>Horizontal distance below which hero and target are treated as being at the same position.</summary>
    private const float Near = 0.2f;

    /// <summary>Height difference above which the hero has to jump or drop to reach the target.</summary>
    private const float Step = 1.2f;

    /// <summary>Horizontal distance within which the hero jumps to reach a higher target.</summary>
    private const float Leap = 3.5f;

    private readonly bool[] _rows = new bool[table?.ConditionAIs.Count ?? 0];
    private readonly List<ActionAI> _best = [];
    private double _idleUntil;
    private SkillInput _next = SkillInput.None;
    private bool _strikesNext;

    public float MoveInput { get; set; }

    public bool IsAttack { get; set; }

    public bool IsJump { get; set; }

    public SkillInput SkillInput { get; set; } = SkillInput.None;

    /// <summary>Switches to the other hero of this side; null if there is none.</summary>
    public SwitchCharacter? Switch { get; init; }

    public PlayerController Self => hero;

    public bool CanSwitch => Switch is { CanSwitch: true } && hero.State.IsGrounded;

    /// <summary>Direction to the target: −1 for left, 1 for right, 0 at the same position.</summary>
    public float WayToTarget => Target.Position2D.X - hero.Position2D.X is var way && MathF.Abs(way) < Near ? 0 : MathF.Sign(way);

    /// <summary>Whether the AI has paused since its last attack, dash or skill. It doesn't pause twice in a row.</summary>
    public bool HasPaused { get; private set; }

    /// <summary>Whether the hero can't act at all now.</summary>
    public bool IsHelpless => !hero.PlayerState.IsPlaying || hero.PlayerState.IsShowPlayer || hero.State.IsDead || hero.Holds.Has(Hold.Stunned | Hold.Deaf);

    /// <summary>Whether the hero can't act, or the AI is pausing. Walking is still possible during a pause.</summary>
    public bool IsStopped => IsHelpless || World.Time.Now < _idleUntil;

    private PlayerController Target => foes.CurrentController;

    /// <summary>Returns the AI table for a hero whose opponent has this arena rating. Higher ranks have better tables.</summary>
    public static HeroAIData? TableOf(int heroId, int elo) =>
        GameLoaders.HeroAIData.Get(Loaders.RewardArenaData.Get()!.CalculateIndexCurrentRank(elo), heroId);

    /// <summary>Chooses and executes an action. Call once per frame, after the hero has read the input.</summary>
    public void ExecuteAction()
    {
        if (table is null || GameApp.IsGamePause || GameManager.Instance.Cheats.IsCheatPlayerAIStopAction) return;
        (IsAttack, IsJump, SkillInput) = (_strikesNext, false, SkillInput.None);
        if (_strikesNext || _next != SkillInput.None)
        {
            Press();
            return;
        }
        MoveInput = 0;
        if (Choose() is not { } action) return;
        action.Execute(this);
        Forget();
    }

    public void StopActionWhenIdleStateInSecond(float seconds) => (_idleUntil, HasPaused) = (World.Time.Now + seconds, true);

    /// <summary>Moves towards the target, jumping or dropping through platforms where necessary.</summary>
    internal void Approach()
    {
        var way = Target.Position2D - hero.Position2D;
        MoveInput = WayToTarget;
        if (way.Y > Step && MathF.Abs(way.X) < Leap) IsJump = hero.State.IsGrounded || hero.Movement.GetWillBeTopPositionyTime() < Step / 20;
        // Drops through the platform that the hero stands on, or walks off its end.
        else if (way.Y < -Step && !hero.Movement.Drop() && MoveInput == 0) MoveInput = hero.Movement.DirX;
    }

    /// <summary>Turns the hero now, and presses the key in the next frame.</summary>
    internal void StrikeNext()
    {
        Turn(WayToTarget);
        _strikesNext = true;
    }

    /// <inheritdoc cref="StrikeNext"/>
    internal void PressNext(SkillInput key, float way)
    {
        Turn(way);
        _next = key;
    }

    private void Turn(float way)
    {
        if (way != 0) MoveInput = way;
    }

    private void Press()
    {
        if (_next == SkillInput.Switch) Switch!.Switch(useSwitchSkill: true);
        else SkillInput = _next;
        (_next, _strikesNext, HasPaused) = (SkillInput.None, false, false);
    }

    private ActionAI? Choose()
    {
        for (var row = 0; row < _rows.Length; row++) _rows[row] = Holds(table!.ConditionAIs[row]);
        _best.Clear();
        var most = 0f;
        for (var column = 0; column < table!.ActionAIs.Count; column++)
        {
            if (!table.ActionAIs[column].CanAction(this)) continue;
            var points = 0f;
            for (var row = 0; row < _rows.Length; row++)
                if (_rows[row])
                    points += table.Points[row * table.ActionAIs.Count + column];
            if (points <= 0 || points < most) continue;
            if (points > most) _best.Clear();
            most = points;
            _best.Add(table.ActionAIs[column]);
        }
        return _best.Count == 0 ? null : _best[RandNumber.Random(0, _best.Count)];
    }

    private bool Holds(Func<PlayerController, PlayerController, bool>[] conditions)
    {
        foreach (var condition in conditions)
            if (!condition(hero, Target))
                return false;
        return true;
    }

    /// <summary>Resets the results of the last actions, because a decision has taken them into account.</summary>
    private void Forget()
    {
        var actions = hero.PlayerActionController;
        actions.Attack.IsHitByNormalAttack = actions.Attack.IsMissByNormalAttack = false;
        actions.DashAttack.IsHitByDashAttack = actions.DashAttack.IsMissByDashAttack = actions.DashAttack.IsEndDashAttack = false;
        actions.Jump.IsEndJump = actions.Jump.IsEndDoubleJump = actions.Dash.IsEndDash = false;
        for (var skill = 0; skill < 4; skill++)
            if (hero.SkillController.GetSkillActive(skill) is { } used)
                used.IsHitBySkill = used.IsMissBySkill = used.IsEndSkill = false;
    }
}
