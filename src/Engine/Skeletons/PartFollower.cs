using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Keeps its object on a part of a skeleton: a crown on the head, a muzzle, a collider on a claw.</summary>
public sealed class PartFollower : SceneComponent
{
    /// <summary>The nearest one above unless set.</summary>
    public Skeleton? Skeleton { get; set; }

    /// <summary>The part's name; "head", "weapon" …</summary>
    public string Part { get; set; } = "";

    /// <summary>Turns with the part: its axes are those of the part's drawing.</summary>
    public bool Turns { get; set; } = true;

    /// <summary>Stands at the far end of the part: the muzzle of a gun, the tip of a blade.</summary>
    public bool AtTip { get; set; }

    /// <summary>A box collider on the same object covers what the part's ink does.</summary>
    public bool Fits { get; set; }

    protected internal override void OnActivated()
    {
        if (Skeleton == null) Skeleton = Object.GetInParents<Skeleton>();
        if (Skeleton is { Data: not null } unit && unit.Part(Part) is null) Log.Warning($"{Object.Path} follows \"{Part}\", which {unit.Name} doesn't have");
        World.Skeletons.Add(this);
        Follow();
    }

    protected internal override void OnDeactivated() => World.Skeletons.Remove(this);

    internal void Follow()
    {
        if (Skeleton == null || Skeleton.Part(Part) is not { } part) return;
        var at = AtTip ? part.Tip : part.Position;
        Transform.Position = new Vector3(at, Transform.Position.Z);
        if (Turns)
        {
            var unit = Skeleton.Transform;
            Transform.Rotation = unit.Rotation * Rotations.Mirror(Rotations.About(Vector3.UnitZ, part.Turned), unit.WorldScale);
        }
        if (Fits && Object.Get<BoxCollider>() is { } box)
        {
            var scale = Skeleton.Data!.Scale;
            (box.Offset, box.Size) = (part.Box.Center * new Vector2(scale, -scale), part.Box.Size * scale);
        }
    }
}
