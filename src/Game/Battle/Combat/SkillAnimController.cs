namespace Eightfold;

/// <summary>Says whose an effect of a skill is: all that hurts in it can ask here.</summary>
public sealed class SkillAnimController : SceneComponent
{
    public BaseCharacterController? CharacterController { get; set; }
}
