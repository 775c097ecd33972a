namespace Eightfold.Engine;

/// <summary>A shape that can be met.</summary>
public abstract class Collider : SceneComponent
{
    /// <summary>Felt but not solid.</summary>
    public bool IsTrigger { get; set; }
}
