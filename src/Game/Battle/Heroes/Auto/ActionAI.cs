namespace Eightfold;

/// <summary>Action that the AI of a bot's hero can choose. It presses the AI's keys, as a player would.</summary>
/// <param name="parameter">Skill number from 1, or a duration in seconds.</param>
public sealed class ActionAI(ActionAITypes kind, float parameter)
{
    private SkillInput Skill => SkillInput.Skill1 + (int)parameter - 1;

    /// <summary>Whether the action is possible and useful now.</summary>
    public bool CanAction(PlayerAIController mind)
    {
        var (self, state, player) = (mind.Self, mind.Self.State, mind.Self.PlayerState);
        var isFree = !mind.IsStopped && !player.IsDash && state is { IsAttack: false, IsJumpAttack: false, IsDashAttack: false, IsSkill: false };
        return kind switch
        {
            ActionAITypes.Idle => isFree && !mind.HasPaused,
            // Walking is possible even while the AI pauses.
            ActionAITypes.MovingCloserTarget or ActionAITypes.MovingAwayTarget => !mind.IsHelpless && !self.Holds.Has(Hold.Rooted)
                && !player.IsDash && state is { IsAttack: false, IsDashAttack: false } && !self.Movement.IsFalling,
            ActionAITypes.DashingCloserTarget or ActionAITypes.DashingAwayTarget => isFree && self.PlayerActionController.Dash.CanDash,
            ActionAITypes.DashingAttack => !mind.IsStopped && player.IsDash && state is { IsDashAttack: false, IsSkill: false },
            ActionAITypes.JumpInPlace => isFree && !self.Movement.IsFalling && !player.Jumped,
            ActionAITypes.DoubleJumpInPlace => isFree && !self.Movement.IsFalling && player is { Jumped: true, DoubleJumped: false },
            ActionAITypes.NormalAttack => isFree && state is { IsGrounded: true, IsControlAction: true },
            ActionAITypes.AirAttack => isFree && !state.IsGrounded && !self.Movement.IsFalling,
            ActionAITypes.Skill => isFree
                && self.SkillController.GetSkillActive((int)parameter - 1) is { IsReady: true } skill && (state.IsGrounded || skill.CanUseInAir),
            ActionAITypes.SwitchHero => !mind.IsStopped && mind.CanSwitch,
            _ => false,
        };
    }

    public void Execute(PlayerAIController mind)
    {
        switch (kind)
        {
            case ActionAITypes.MovingCloserTarget:
                mind.Approach();
                break;
            case ActionAITypes.MovingAwayTarget:
                mind.MoveInput = -mind.WayToTarget;
                break;
            case ActionAITypes.DashingCloserTarget:
                mind.PressNext(SkillInput.Dash, mind.WayToTarget);
                break;
            case ActionAITypes.DashingAwayTarget:
                mind.PressNext(SkillInput.Dash, -mind.WayToTarget);
                break;
            case ActionAITypes.DashingAttack:
                mind.IsAttack = true;
                break;
            case ActionAITypes.JumpInPlace or ActionAITypes.DoubleJumpInPlace:
                mind.IsJump = true;
                break;
            case ActionAITypes.NormalAttack or ActionAITypes.AirAttack:
                mind.StrikeNext();
                break;
            case ActionAITypes.Skill:
                mind.PressNext(Skill, mind.WayToTarget);
                break;
            case ActionAITypes.SwitchHero:
                mind.PressNext(SkillInput.Switch, mind.WayToTarget);
                break;
            case ActionAITypes.Idle:
                mind.StopActionWhenIdleStateInSecond(parameter);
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

    /// <summary>The parameter is the number of the skill.</summary>
    Skill,
    SwitchHero,

    /// <summary>Pauses for some seconds, in which the hero can only walk. This imitates a slow reaction.</summary>
    Idle,
    DashingAwayTarget,
}
