namespace Eightfold;

/// <summary>What a pet's body is about.</summary>
public enum PetState { Appear, Idle, Moving, CastSkill }

/// <summary>What a pet has in mind.</summary>
public enum PetActionState
{
    FollowPlayer,

    /// <summary>Nothing, until somebody tells it otherwise.</summary>
    PauseState,

    /// <summary>Its skill is ready: it goes where it can use it.</summary>
    GetDistanceToUseSkill,
    CastSkill,

    /// <summary>Its hero has left the field.</summary>
    Idle,
}
