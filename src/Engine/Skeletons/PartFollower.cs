using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Attaches its object to a part of a skeleton: a crown on the head, a muzzle, a collider on a claw.</summary>
public sealed class PartFollower : SceneComponent
{
    /// <summary>Skeleton to follow. By default the nearest one on the object or its ancestors.</summary>
    public Skeleton? Skeleton { get; set; }

    /// <summary>Name of the part: "head", "weapon" …</summary>
    public string PartName { get; set; } = "";

    /// <summary>Whether the object rotates with the part. Its axes are then those of the part in the drawing.</summary>
    public bool FollowsRotation { get; set; } = true;

    /// <summary>Whether the object follows the part's far end instead of its joint: the muzzle of a gun, the tip of a blade.</summary>
    public bool FollowsTip { get; set; }

    /// <summary>Whether a box collider on the same object gets the bounds of the part, without its glow.</summary>
    public bool ResizesCollider { get; set; }

    protected internal override void OnActivated()
    {
        if (Skeleton == null) Skeleton = Object.GetInParents<Skeleton>();
        if (Skeleton is { Data: not null } unit && unit.Part(PartName) is null)
            Log.Warning($"{Object.Path} follows \"{PartName}\", which {unit.Name} doesn't have");
        World.Skeletons.Add(this);
        Follow();
    }

    protected internal override void OnDeactivated() => World.Skeletons.Remove(this);

    internal void Follow()
    {
        if (Skeleton == null || Skeleton.Part(PartName) is not { } part) return;
        var position = FollowsTip ? part.Tip : part.Position;
        Transform.Position = new Vector3(position, Transform.Position.Z);
        if (FollowsRotation)
        {
            var unit = Skeleton.Transform;
            Transform.Rotation = unit.Rotation * Rotations.Mirror(Rotations.AboutAxis(Vector3.UnitZ, part.Rotation), unit.WorldScale);
        }
        if (ResizesCollider && Object.Get<BoxCollider>() is { } box)
        {
            var scale = Skeleton.Data!.Scale;
            (box.Offset, box.Size) = (part.Bounds.Center * new Vector2(scale, -scale), part.Bounds.Size * scale);
        }
    }
}
