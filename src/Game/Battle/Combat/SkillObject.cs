namespace Eightfold;

/// <summary>Object that a skill places in the scene, with an event that the skill triggers.</summary>
public sealed class SkillObject : SceneComponent
{
    public BaseCharacterController? Unit { get; set; }

    /// <summary>Called when a skill has placed the object. Can be set in the object's template.</summary>
    public Action? SkillTriggered { get; set; }

    public void RaiseSkillTriggered() => SkillTriggered?.Invoke();
}
