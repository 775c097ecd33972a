namespace Eightfold.Engine;

/// <summary>Keeps its object on a part of a skeleton: a crown on the head, a muzzle, a collider on a claw.</summary>
public sealed class PartFollower : SceneComponent
{
    /// <summary>The nearest one above unless set.</summary>
    public Skeleton? Skeleton { get; set; }

    public string Part { get; set; } = "";

    /// <summary>Turns with the part.</summary>
    public bool Turns { get; set; } = true;

    /// <summary>Stands in the middle of the part's box, and a box collider on the same object takes its size.</summary>
    public bool Fits { get; set; }
}
