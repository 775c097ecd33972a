namespace Eightfold;

/// <summary>
/// Plays a hero against heroes. At each moment it weighs all that he could do by its table and does one of the best, by
/// the keys that a player would press.
/// </summary>
/// <param name="table">Null for who only stands there.</param>
public sealed class PlayerAIController(PlayerController hero, CharacterInfoPlay foes, HeroAIData? table) : IPlayerAIController
{
    /// <summary>Who is nearer stands in the same place.</summary>
    private const float Near = 0.2f;

    /// <summary>Whoever stands so much higher or lower has to be reached by a jump.</summary>
    private const float Step = 1.2f;

    /// <summary>From so far away one jumps up to him.</summary>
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

    /// <summary>Changes places with the other hero of his side, if there is one.</summary>
    public SwitchCharacter? Switch { get; init; }

    public PlayerController Self => hero;

    public bool CanSwitch => Switch is { CanSwitch: true } && hero.State.IsGrounded;

    /// <summary>−1 for left, 1 for right, 0 when there is nowhere to go.</summary>
    public float WayToTarget => Target.Position2D.X - hero.Position2D.X is var way && MathF.Abs(way) < Near ? 0 : MathF.Sign(way);

    /// <summary>Whoever has hesitated does something before he hesitates again.</summary>
    public bool HasPaused { get; private set; }

    /// <summary>He can't do anything now.</summary>
    public bool IsHelpless => !hero.PlayerState.IsPlaying || hero.PlayerState.IsShowPlayer || hero.State.IsDead || hero.Holds.Has(Hold.Stunned | Hold.Deaf);

    /// <summary>He can't, or is caught unawares.</summary>
    public bool IsStopped => IsHelpless || World.Time.Now < _idleUntil;

    private PlayerController Target => foes.CurrentController;

    /// <summary>How a hero fights whom the player of these points meets; better with each rank that has tables of its own.</summary>
    public static HeroAIData? TableOf(int heroId, int elo) =>
        GameLoaders.HeroAIData.Get(Loaders.RewardArenaData.Get()!.CalculateIndexCurrentRank(elo), heroId);

    /// <summary>To be called once a frame, after the hero has read his keys.</summary>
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

    /// <summary>He goes to him, up and down where that has to be.</summary>
    internal void Approach()
    {
        var way = Target.Position2D - hero.Position2D;
        MoveInput = WayToTarget;
        if (way.Y > Step && MathF.Abs(way.X) < Leap) IsJump = hero.State.IsGrounded || hero.Movement.GetWillBeTopPositionyTime() < Step / 20;
        // Through the ledge below which he stands, or off its end.
        else if (way.Y < -Step && !hero.Movement.Drop() && MoveInput == 0) MoveInput = hero.Movement.DirX;
    }

    /// <summary>He turns first, and strikes in the next moment.</summary>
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

    /// <summary>How his last deeds went was considered now.</summary>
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
