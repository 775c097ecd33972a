namespace Eightfold;

/// <summary>Hitboxes that follow parts of a unit's skeleton: a blade, a claw, a head.</summary>
public sealed class HitboxCollection : SceneComponent
{
    public List<PartFollower> HitBoxList { get; } = [];

    /// <param name="partName">Name of the skeleton part that the hitbox follows.</param>
    public Transform? GetHitbox(string partName) => HitBoxList.Find(box => box.PartName == partName).OrNull()?.Transform;
}
