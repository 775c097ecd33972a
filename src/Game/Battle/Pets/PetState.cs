namespace Eightfold;

/// <summary>Movement state of a pet.</summary>
public enum PetState { Appear, Idle, Moving, CastSkill }

/// <summary>Current behaviour of a pet.</summary>
public enum PetActionState
{
    FollowPlayer,

    /// <summary>Does nothing until another state is set.</summary>
    PauseState,

    /// <summary>Moves into range for its skill, which is ready.</summary>
    GetDistanceToUseSkill,
    CastSkill,

    /// <summary>Does nothing, because the hero has left the field.</summary>
    Idle,
}
