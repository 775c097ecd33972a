using System.Numerics;
using System.Xml.Linq;

namespace Eightfold.Engine;

/// <summary>A part as it is drawn. Its own space has the joint at 0 and y down.</summary>
internal sealed record RigPart(string Name, XElement Drawing)
{
    /// <summary>The part that carries it; null for the root.</summary>
    public string? Parent { get; init; }

    /// <summary>In the unit's space, whose origin is the ground between the feet.</summary>
    public Vector2 Joint { get; init; }

    public float Angle { get; init; }

    /// <summary>From the joint to its far end along y; null: as far as it is drawn.</summary>
    public float? Length { get; init; }

    /// <summary>The point of a weapon.</summary>
    public Vector2? Tip { get; init; }

    /// <summary>Where a halo grows when it rages.</summary>
    public Vector2? Eye { get; init; }

    /// <summary>What its ink covers.</summary>
    public Area Box { get; init; }

    /// <summary>The drawing that it is of.</summary>
    public required Rig Rig { get; init; }
}
