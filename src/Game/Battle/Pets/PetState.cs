namespace Eightfold;

/// <summary>Movement state of a pet, which follows from its <see cref="PetActionState"/>.</summary>
public enum PetState { Appear, Idle, Moving, CastSkill }

/// <summary>Behaviour that decides where a pet moves.</summary>
public enum PetActionState
{
    FollowPlayer,

    /// <summary>Does nothing until other code sets another state.</summary>
    PauseState,

    /// <summary>Moves into range to use its skill, which is ready.</summary>
    GetDistanceToUseSkill,
    CastSkill,

    /// <summary>Has completed its skill and leaves the field with its hero.</summary>
    Idle,
}
