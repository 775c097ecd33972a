namespace Eightfold;

/// <summary>
/// Combines the input for a hero: keyboard, gamepad and touch for the player's own hero, an AI for all others. Presses
/// that come a little early are buffered until the hero can execute them.
/// </summary>
public sealed class InputHandler(PlayerController control)
{
    /// <summary>Vertical stick position below which the hero drops through a platform.</summary>
    private const float Down = -0.7f;

    private static readonly string[] SkillActions = [HeroControls.Skill1, HeroControls.Skill2, HeroControls.Skill3, HeroControls.Skill4];

    private readonly Press _attack = new(HeroControls.Attack);
    private readonly Press _jump = new(HeroControls.Jump);
    private readonly Press _dash = new(HeroControls.Dash);
    private readonly Press _switch = new(HeroControls.Switch);
    private readonly Press[] _skills = [.. SkillActions.Select(action => new Press(action))];

    /// <summary>Whether buffered presses don't expire, for long skills that block other actions.</summary>
    public bool IsPatient { get; set; }

    /// <summary>Whether the player has pressed jump, dash or switch, and the press is still buffered.</summary>
    public bool WantsAway => IsPlayers && (_jump.IsWaiting || _dash.IsWaiting || _switch.IsWaiting);

    private bool IsDeaf => control.Holds.Has(Hold.Deaf);

    private bool IsPlayers => !control.PlayerState.IsEnemy && !control.IsHeroAI && !IsDeaf;

    private IPlayerAIController? AI => IsDeaf ? null : control.PlayerAIController ?? control.AutoController;

    /// <summary>From −1 (left) to 1 (right).</summary>
    public float MoveInput
    {
        get
        {
            if (control.PlayerState.IsShowPlayer || !control.State.IsControlAction) return 0;
            var own = IsPlayers ? World.Input[HeroControls.Horizontal].Value : 0;
            return own != 0 ? own : AI?.MoveInput ?? 0;
        }
    }

    /// <summary>Whether to attack. Holding the button repeats the attack.</summary>
    public bool IsAttack => AI?.IsAttack == true || IsPlayers && (_attack.IsHeld || _attack.IsWaiting);

    public bool IsJump => AI?.IsJump == true || IsPlayers && _jump.IsWaiting;

    /// <summary>Whether the jump button was released just now. A short press makes a low jump.</summary>
    public bool IsJumpCut => IsPlayers && World.Input[HeroControls.Jump].WentUp;

    /// <summary>Whether to switch heroes. The battle carries out the switch.</summary>
    public bool IsSwitch => IsPlayers && _switch.IsWaiting;

    /// <summary>Whether to drop through the platform below.</summary>
    public bool IsDrop => IsPlayers && World.Input[HeroControls.Vertical].Value < Down;

    /// <summary>Requested skill or dash. Held buttons repeat it, but a new press of another button has priority.</summary>
    public SkillInput SkillInput => Find(static press => press.IsWaiting) ?? Find(static press => press.IsHeld) ?? AI?.SkillInput ?? SkillInput.None;

    /// <summary>Updates the input buffers. Call once per frame, even if the hero can't act. Input during menus and dialogues is ignored.</summary>
    public void Read()
    {
        var isMeant = IsPlayers && !GameApp.IsGamePause;
        if (_attack.Read(isMeant, IsPatient)) control.PlayerActionController.Count(BattleEndTrackingParam.AttackCount);
        _jump.Read(isMeant, IsPatient);
        _dash.Read(isMeant, IsPatient);
        _switch.Read(isMeant, IsPatient);
        foreach (var skill in _skills) skill.Read(isMeant, IsPatient);
    }

    /// <summary>Executes the requested dash or skill, if that is possible now.</summary>
    public void UpdateUseSkill()
    {
        var actions = control.PlayerActionController;
        switch (SkillInput)
        {
            case SkillInput.Dash:
                if (actions.Dash.Execute()) _dash.Forget();
                break;
            case >= SkillInput.Skill1 and <= SkillInput.Skill4 and var skill:
                if (actions.UseSkill(SkillActiveSlot.Skill1 + (int)skill)) _skills[(int)skill].Forget();
                break;
        }
    }

    public void TakeAttack() => _attack.Forget();

    public void TakeJump() => _jump.Forget();

    public void TakeSwitch() => _switch.Forget();

    private SkillInput? Find(Func<Press, bool> isWanted)
    {
        if (!IsPlayers) return null;
        if (isWanted(_dash)) return SkillInput.Dash;
        if (World.Input[HeroControls.Switch].WentDown) return SkillInput.Switch;
        for (var i = 0; i < _skills.Length; i++)
            if (isWanted(_skills[i]))
                return SkillInput.Skill1 + i;
        return null;
    }
}
