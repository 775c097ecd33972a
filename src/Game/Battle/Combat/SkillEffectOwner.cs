namespace Eightfold;

/// <summary>Stores which unit owns a skill's effect, for the damage components inside it.</summary>
public sealed class SkillEffectOwner : SceneComponent
{
    public BaseCharacterController? Unit { get; set; }
}
