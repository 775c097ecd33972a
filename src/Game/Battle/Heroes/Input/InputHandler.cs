namespace Eightfold;

/// <summary>
/// Input for a hero. The player controls one hero with keyboard, gamepad or touch; an AI controls all others. Presses
/// that come a little early are buffered until the hero can execute them.
/// </summary>
public sealed class InputHandler(PlayerController hero)
{
    /// <summary>Vertical stick position below which the hero drops through a platform, from −1 to 1.</summary>
    private const float DropStickThreshold = -0.7f;

    private static readonly string[] SkillActions = [HeroControls.Skill1, HeroControls.Skill2, HeroControls.Skill3, HeroControls.Skill4];

    private readonly BufferedInput _attack = new(HeroControls.Attack);
    private readonly BufferedInput _jump = new(HeroControls.Jump);
    private readonly BufferedInput _dash = new(HeroControls.Dash);
    private readonly BufferedInput _switch = new(HeroControls.Switch);
    private readonly BufferedInput[] _skills = [.. SkillActions.Select(action => new BufferedInput(action))];

    /// <summary>Whether buffered presses are kept until they are executed. For long skills that block other actions.</summary>
    public bool KeepsBufferedInput { get; set; }

    /// <summary>Whether the player has pressed jump, dash or switch, and the press is still buffered.</summary>
    public bool IsInterruptRequested => AcceptsPlayerInput && (_jump.IsBuffered || _dash.IsBuffered || _switch.IsBuffered);

    /// <summary>Whether the player is controlling the hero at the moment. Auto-play pauses then, but may help with skills.</summary>
    public bool IsPlayerActing => PlayerMoveInput != 0 || IsDropRequested
        || AcceptsPlayerInput && (IsActive(_attack) || IsActive(_jump) || IsActive(_dash) || IsActive(_switch) || Array.Exists(_skills, IsActive));

    /// <summary>Horizontal movement input of the player, from −1 (left) to 1 (right).</summary>
    public float PlayerMoveInput => AcceptsPlayerInput ? World.Input[HeroControls.Horizontal].Value : 0;

    private bool IgnoresInput => hero.Statuses.Has(UnitStatus.InputBlocked);

    private bool AcceptsPlayerInput => !hero.PlayerState.IsOpponent && !hero.IsBot && !IgnoresInput;

    private IHeroInputSource? AI => IgnoresInput ? null : hero.CustomAI ?? hero.AutoPlay;

    /// <summary>Horizontal movement input, from −1 (left) to 1 (right).</summary>
    public float MoveInput
    {
        get
        {
            if (hero.PlayerState.IsAppearing || !hero.State.CanStartActions) return 0;
            return PlayerMoveInput != 0 ? PlayerMoveInput : AI?.MoveInput ?? 0;
        }
    }

    /// <summary>Whether to attack. Holding the button repeats the attack.</summary>
    public bool IsAttackRequested => AI?.IsAttackRequested == true || AcceptsPlayerInput && (_attack.IsHeld || _attack.IsBuffered);

    public bool IsJumpRequested => AI?.IsJumpRequested == true || AcceptsPlayerInput && _jump.IsBuffered;

    /// <summary>Whether the jump button was released in this frame. Releasing it early makes the jump lower.</summary>
    public bool IsJumpReleased => AcceptsPlayerInput && World.Input[HeroControls.Jump].WentUp;

    /// <summary>Whether to switch heroes. The battle carries out the switch.</summary>
    public bool IsSwitchRequested => AcceptsPlayerInput && _switch.IsBuffered;

    /// <summary>Whether to drop through the platform below.</summary>
    public bool IsDropRequested => AcceptsPlayerInput && World.Input[HeroControls.Vertical].Value < DropStickThreshold;

    /// <summary>Requested skill or dash. A held button repeats its action, but a new press of another button has priority.</summary>
    public SkillInput SkillInput =>
        FindSkillInput(static press => press.IsBuffered) ?? FindSkillInput(static press => press.IsHeld) ?? AI?.SkillInput ?? SkillInput.None;

    /// <summary>Updates the input buffers. Call once per frame, even if the hero can't act. Input during menus and dialogues is ignored.</summary>
    public void ReadInput()
    {
        var isAccepted = AcceptsPlayerInput && !GameApp.IsPaused;
        // The player can't foresee the actions of auto-play, so no press expires during them.
        var neverExpires = KeepsBufferedInput || hero.AutoPlay.IsActionInProgress;
        if (_attack.Update(isAccepted, neverExpires)) hero.PlayerActionController.TrackAction(BattleMetric.AttackCount);
        if (_jump.Update(isAccepted, neverExpires) | _dash.Update(isAccepted, neverExpires) | _switch.Update(isAccepted, neverExpires)) ClearSkills();
        for (var i = 0; i < _skills.Length; i++)
        {
            // A skill that is requested during another action follows it, unless something else is requested in the meantime.
            // Most actions last longer than the buffer.
            var isReady = IsSkillReady(i);
            if (isReady && World.Input[SkillActions[i]].WentDown) ClearSkills();
            _skills[i].Update(isAccepted, neverExpires || isReady && !hero.CanStartAction);
        }
    }

    /// <summary>Executes the requested dash or skill, if that is possible now.</summary>
    public void ExecuteSkillInput()
    {
        var actions = hero.PlayerActionController;
        switch (SkillInput)
        {
            case SkillInput.Dash:
                if (actions.Dash.Execute()) _dash.Clear();
                break;
            case >= SkillInput.Skill1 and <= SkillInput.Skill4 and var skill:
                if (actions.UseSkill(SkillSlot.Skill1 + (int)skill)) _skills[(int)skill].Clear();
                break;
        }
    }

    public void ConsumeAttack() => _attack.Clear();

    public void ConsumeJump() => _jump.Clear();

    public void ConsumeSwitch() => _switch.Clear();

    private static bool IsActive(BufferedInput input) => input.IsHeld || input.IsBuffered;

    private bool IsSkillReady(int index) => hero.SkillController.GetSkill(index) is { IsReady: true };

    private void ClearSkills()
    {
        foreach (var skill in _skills) skill.Clear();
    }

    private SkillInput? FindSkillInput(Func<BufferedInput, bool> isRequested)
    {
        if (!AcceptsPlayerInput) return null;
        if (isRequested(_dash)) return SkillInput.Dash;
        if (World.Input[HeroControls.Switch].WentDown) return SkillInput.Switch;
        // A skill that isn't ready must not hide another one that is.
        for (var i = 0; i < _skills.Length; i++)
            if (isRequested(_skills[i]) && IsSkillReady(i))
                return SkillInput.Skill1 + i;
        return null;
    }
}
