namespace Eightfold;

/// <summary>Object that a skill places in the scene, with an event that the skill triggers.</summary>
public sealed class SkillObjectController : SceneComponent
{
    public BaseCharacterController? CharacterController { get; set; }

    /// <summary>Set in the object's template.</summary>
    public Action? EventControl { get; set; }

    public void RunEvent() => EventControl?.Invoke();
}
