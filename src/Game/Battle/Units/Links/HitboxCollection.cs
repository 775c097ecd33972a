namespace Eightfold;

/// <summary>Finds what meets others, or is met, with a part of a figure: a blade, a claw, a head.</summary>
public sealed class HitboxCollection : SceneComponent
{
    public List<PartFollower> HitBoxList { get; } = [];

    /// <param name="slotName">The part that it goes with.</param>
    public Transform? GetHitbox(string slotName) => HitBoxList.Find(box => box.Part == slotName).OrNull()?.Transform;
}
