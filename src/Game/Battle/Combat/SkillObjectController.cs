namespace Eightfold;

/// <summary>Something that a unit's skill puts into the scene, with what happens there when the skill says so.</summary>
public sealed class SkillObjectController : SceneComponent
{
    public BaseCharacterController? CharacterController { get; set; }

    /// <summary>Written in its template.</summary>
    public Action? EventControl { get; set; }

    public void RunEvent() => EventControl?.Invoke();
}
