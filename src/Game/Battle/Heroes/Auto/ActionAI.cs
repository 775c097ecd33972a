namespace Eightfold;

/// <summary>Action that the AI of a bot's hero can choose. It is carried out through simulated input.</summary>
/// <param name="parameter">For a skill, its number from 1. For a pause, its duration in seconds.</param>
public sealed class ActionAI(ActionAITypes type, float parameter)
{
    private SkillInput Skill => SkillInput.Skill1 + (int)parameter - 1;

    /// <summary>Whether the action is possible and useful now.</summary>
    public bool CanAction(PlayerAIController ai)
    {
        var (hero, state, player) = (ai.Hero, ai.Hero.State, ai.Hero.PlayerState);
        var canStartAction = !ai.IsInactive && !player.IsDash && state is { IsAttack: false, IsJumpAttack: false, IsDashAttack: false, IsSkill: false };
        return type switch
        {
            ActionAITypes.Idle => canStartAction && !ai.HasPaused,
            // The hero can walk even while the AI pauses.
            ActionAITypes.MovingCloserTarget or ActionAITypes.MovingAwayTarget => !ai.IsIncapacitated && !hero.Statuses.Has(UnitStatus.Rooted)
                && !player.IsDash && state is { IsAttack: false, IsDashAttack: false } && !hero.Movement.IsFalling,
            ActionAITypes.DashingCloserTarget or ActionAITypes.DashingAwayTarget => canStartAction && hero.PlayerActionController.Dash.CanDash,
            ActionAITypes.DashingAttack => !ai.IsInactive && player.IsDash && state is { IsDashAttack: false, IsSkill: false },
            ActionAITypes.JumpInPlace => canStartAction && !hero.Movement.IsFalling && !player.Jumped,
            ActionAITypes.DoubleJumpInPlace => canStartAction && !hero.Movement.IsFalling && player is { Jumped: true, DoubleJumped: false },
            ActionAITypes.NormalAttack => canStartAction && state is { IsGrounded: true, CanStartActions: true },
            ActionAITypes.AirAttack => canStartAction && !state.IsGrounded && !hero.Movement.IsFalling,
            ActionAITypes.Skill => canStartAction
                && hero.SkillController.GetSkillActive((int)parameter - 1) is { IsReady: true } skill && (state.IsGrounded || skill.CanUseInAir),
            ActionAITypes.SwitchHero => !ai.IsInactive && ai.CanSwitch,
            _ => false,
        };
    }

    public void Execute(PlayerAIController ai)
    {
        switch (type)
        {
            case ActionAITypes.MovingCloserTarget:
                ai.MoveToTarget();
                break;
            case ActionAITypes.MovingAwayTarget:
                ai.MoveInput = -ai.DirectionToTarget;
                break;
            case ActionAITypes.DashingCloserTarget:
                ai.PressNextFrame(SkillInput.Dash, ai.DirectionToTarget);
                break;
            case ActionAITypes.DashingAwayTarget:
                ai.PressNextFrame(SkillInput.Dash, -ai.DirectionToTarget);
                break;
            case ActionAITypes.DashingAttack:
                ai.IsAttack = true;
                break;
            case ActionAITypes.JumpInPlace or ActionAITypes.DoubleJumpInPlace:
                ai.IsJump = true;
                break;
            case ActionAITypes.NormalAttack or ActionAITypes.AirAttack:
                ai.AttackNextFrame();
                break;
            case ActionAITypes.Skill:
                ai.PressNextFrame(Skill, ai.DirectionToTarget);
                break;
            case ActionAITypes.SwitchHero:
                ai.PressNextFrame(SkillInput.Switch, ai.DirectionToTarget);
                break;
            case ActionAITypes.Idle:
                ai.StopActionWhenIdleStateInSecond(parameter);
                break;
        }
    }
}

/// <summary>Actions that the AI of a bot's hero can choose from. AI tables refer to them by name.</summary>
public enum ActionAITypes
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
