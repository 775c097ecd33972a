using System.Numerics;
using System.Xml.Linq;

namespace Eightfold.Engine;

/// <summary>Drawing of a part. The origin of the part's space is the joint, with y down.</summary>
internal sealed record RigPart(string Name, XElement Drawing)
{
    /// <summary>Name of the parent part; null for the root.</summary>
    public string? ParentName { get; init; }

    /// <summary>Position of the joint in the unit's space, whose origin is the ground between the feet.</summary>
    public Vector2 Joint { get; init; }

    /// <summary>Rotation in the drawing, in degrees clockwise.</summary>
    public float Angle { get; init; }

    /// <summary>Distance from the joint to the far end along y; null for the extent of the drawing.</summary>
    public float? Length { get; init; }

    /// <summary>Tip of a weapon.</summary>
    public Vector2? Tip { get; init; }

    /// <summary>Position of the eye, where a halo is drawn when the unit is enraged.</summary>
    public Vector2? Eye { get; init; }

    /// <summary>Bounds of the ink layer.</summary>
    public Area Bounds { get; init; }

    public required Rig Rig { get; init; }
}
