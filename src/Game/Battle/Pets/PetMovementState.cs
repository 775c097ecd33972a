namespace Eightfold;

/// <summary>Movement state of a pet, which follows from its <see cref="PetBehaviour"/>.</summary>
public enum PetMovementState { Appear, Idle, Moving, CastSkill }

/// <summary>Behaviour that decides where a pet moves.</summary>
public enum PetBehaviour
{
    FollowHero,

    /// <summary>Does nothing until other code sets another state.</summary>
    Paused,

    /// <summary>Moves into range to use its skill, which is ready.</summary>
    Approach,
    CastSkill,

    /// <summary>Has completed its skill and leaves the field with its hero.</summary>
    Leaving,
}
