namespace Eightfold;

/// <summary>Movement state of a pet, which follows from its <see cref="PetBehaviour"/>.</summary>
public enum PetMovementState { Appear, Idle, Moving, CastSkill }

/// <summary>Behaviour that decides where a pet moves.</summary>
public enum PetBehaviour
{
    FollowHero,

    /// <summary>The pet does nothing until other code sets another behaviour.</summary>
    Paused,

    /// <summary>The pet's skill is ready, and the pet moves into range to use it.</summary>
    Approach,
    CastSkill,

    /// <summary>The pet has completed its skill and leaves the field with its hero.</summary>
    Leaving,
}
