namespace Eightfold;

/// <summary>
/// What a hero shall do now: by keys, gamepad and on-screen controls for the player's own, by an AI for all others. A
/// press that comes a little early waits until the hero can follow it.
/// </summary>
public sealed class InputHandler(PlayerController control)
{
    /// <summary>Pulled down further than this, the stick means it.</summary>
    private const float Down = -0.7f;

    private static readonly string[] SkillActions = [HeroControls.Skill1, HeroControls.Skill2, HeroControls.Skill3, HeroControls.Skill4];

    private readonly Press _attack = new(HeroControls.Attack);
    private readonly Press _jump = new(HeroControls.Jump);
    private readonly Press _dash = new(HeroControls.Dash);
    private readonly Press _switch = new(HeroControls.Switch);
    private readonly Press[] _skills = [.. SkillActions.Select(action => new Press(action))];

    /// <summary>What is pressed isn't forgotten as long as he can't follow it.</summary>
    public bool IsPatient { get; set; }

    /// <summary>The player has pressed what leads away from here, and it has to wait.</summary>
    public bool WantsAway => IsPlayers && (_jump.IsWaiting || _dash.IsWaiting || _switch.IsWaiting);

    private bool IsDeaf => control.Holds.Has(Hold.Deaf);

    private bool IsPlayers => !control.PlayerState.IsEnemy && !control.IsHeroAI && !IsDeaf;

    private IPlayerAIController? AI => IsDeaf ? null : control.PlayerAIController ?? control.AutoController;

    /// <summary>−1 to 1.</summary>
    public float MoveInput
    {
        get
        {
            if (control.PlayerState.IsShowPlayer || !control.State.IsControlAction) return 0;
            var own = IsPlayers ? World.Input[HeroControls.Horizontal].Value : 0;
            return own != 0 ? own : AI?.MoveInput ?? 0;
        }
    }

    /// <summary>Holding it goes on striking.</summary>
    public bool IsAttack => AI?.IsAttack == true || IsPlayers && (_attack.IsHeld || _attack.IsWaiting);

    public bool IsJump => AI?.IsJump == true || IsPlayers && _jump.IsWaiting;

    /// <summary>The player has let go of it: a short press is a low jump.</summary>
    public bool IsJumpCut => IsPlayers && World.Input[HeroControls.Jump].WentUp;

    /// <summary>The other hero shall come: the battle sees to it.</summary>
    public bool IsSwitch => IsPlayers && _switch.IsWaiting;

    /// <summary>Through the platform below.</summary>
    public bool IsDrop => IsPlayers && World.Input[HeroControls.Vertical].Value < Down;

    /// <summary>Holding a button goes on asking for it; a new press of another comes first.</summary>
    public SkillInput SkillInput => Find(static press => press.IsWaiting) ?? Find(static press => press.IsHeld) ?? AI?.SkillInput ?? SkillInput.None;

    /// <summary>Once a frame, whether the hero can act or not. What is pressed in a menu or a talk isn't meant for him.</summary>
    public void Read()
    {
        var isMeant = IsPlayers && !GameApp.IsGamePause;
        if (_attack.Read(isMeant, IsPatient)) control.PlayerActionController.Count(BattleEndTrackingParam.AttackCount);
        _jump.Read(isMeant, IsPatient);
        _dash.Read(isMeant, IsPatient);
        _switch.Read(isMeant, IsPatient);
        foreach (var skill in _skills) skill.Read(isMeant, IsPatient);
    }

    /// <summary>Does the dash or skill that is wanted, if it can be done now.</summary>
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
