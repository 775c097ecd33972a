namespace Eightfold;

/// <summary>Action that the AI of a bot's hero can choose. It is carried out through simulated input.</summary>
/// <param name="parameter">For a skill, its number from 1. For a pause, its duration in seconds.</param>
public sealed class BotAction(BotActionType type, float parameter)
{
    private SkillInput Skill => SkillInput.Skill1 + (int)parameter - 1;

    /// <summary>Whether the action is possible and useful now.</summary>
    public bool CanExecute(BotController ai)
    {
        var (hero, state, heroState) = (ai.Hero, ai.Hero.State, ai.Hero.PlayerState);
        var canStartAction = !ai.IsInactive && !heroState.IsDashing
            && state is { IsAttacking: false, IsAirAttacking: false, IsDashAttacking: false, IsUsingSkill: false };
        return type switch
        {
            BotActionType.Idle => canStartAction && !ai.HasPaused,
            // The hero can walk even while the AI pauses.
            BotActionType.MovingCloserTarget or BotActionType.MovingAwayTarget => !ai.IsIncapacitated && !hero.Statuses.Has(UnitStatus.Rooted)
                && !heroState.IsDashing && state is { IsAttacking: false, IsDashAttacking: false } && !hero.Movement.IsFalling,
            BotActionType.DashingCloserTarget or BotActionType.DashingAwayTarget => canStartAction && hero.PlayerActionController.Dash.CanDash,
            BotActionType.DashingAttack => !ai.IsInactive && heroState.IsDashing && state is { IsDashAttacking: false, IsUsingSkill: false },
            BotActionType.JumpInPlace => canStartAction && !hero.Movement.IsFalling && !heroState.HasJumped,
            BotActionType.DoubleJumpInPlace => canStartAction && !hero.Movement.IsFalling && heroState is { HasJumped: true, HasDoubleJumped: false },
            BotActionType.NormalAttack => canStartAction && state is { IsGrounded: true, CanStartActions: true },
            BotActionType.AirAttack => canStartAction && !state.IsGrounded && !hero.Movement.IsFalling,
            BotActionType.Skill => canStartAction
                && hero.SkillController.GetSkill((int)parameter - 1) is { IsReady: true } skill && (state.IsGrounded || skill.CanUseInAir),
            BotActionType.SwitchHero => !ai.IsInactive && ai.CanSwitch,
            _ => false,
        };
    }

    public void Execute(BotController ai)
    {
        switch (type)
        {
            case BotActionType.MovingCloserTarget:
                ai.MoveToTarget();
                break;
            case BotActionType.MovingAwayTarget:
                ai.MoveAwayFromTarget();
                break;
            case BotActionType.DashingCloserTarget:
                ai.PressNextFrame(SkillInput.Dash, ai.DirectionToTarget);
                break;
            case BotActionType.DashingAwayTarget:
                ai.PressNextFrame(SkillInput.Dash, -ai.DirectionToTarget);
                break;
            case BotActionType.DashingAttack:
                ai.IsAttackRequested = true;
                break;
            case BotActionType.JumpInPlace or BotActionType.DoubleJumpInPlace:
                ai.IsJumpRequested = true;
                break;
            case BotActionType.NormalAttack or BotActionType.AirAttack:
                ai.AttackNextFrame();
                break;
            case BotActionType.Skill:
                ai.PressNextFrame(Skill, ai.DirectionToTarget);
                break;
            case BotActionType.SwitchHero:
                ai.PressNextFrame(SkillInput.Switch, ai.DirectionToTarget);
                break;
            case BotActionType.Idle:
                ai.Pause(parameter);
                break;
        }
    }
}

/// <summary>Actions that the AI of a bot's hero can choose from. AI tables refer to them by name.</summary>
public enum BotActionType
{
    None,
    MovingCloserTarget,
    MovingAwayTarget,
    DashingCloserTarget,
    DashingAttack,
    JumpInPlace,
    DoubleJumpInPlace,
    NormalAttack,
    AirAttack,

    /// <summary>Uses a skill. The parameter is its number, from 1.</summary>
    Skill,
    SwitchHero,

    /// <summary>Pauses for some seconds, during which the hero can only walk. This imitates a slow reaction.</summary>
    Idle,
    DashingAwayTarget,
}
