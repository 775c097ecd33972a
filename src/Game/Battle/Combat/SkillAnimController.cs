namespace Eightfold;

/// <summary>Stores which unit owns a skill's effect, for the damage components inside it.</summary>
public sealed class SkillAnimController : SceneComponent
{
    public BaseCharacterController? CharacterController { get; set; }
}
