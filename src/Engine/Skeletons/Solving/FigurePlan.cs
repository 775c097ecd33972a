using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A rig joined with the rules of its motion set: all that solving a pose needs to know.</summary>
internal sealed class FigurePlan
{
    /// <summary>In drawing order.</summary>
    public required Joint[] Joints { get; init; }

    /// <summary>Carriers before what they carry.</summary>
    public required int[] Order { get; init; }

    public required Leg[] Legs { get; init; }

    public required Arm[] Arms { get; init; }

    public required ClothLink[] Cloth { get; init; }

    public Coil? Coil { get; init; }

    /// <summary>Lengths of a pose times this are lengths of this unit.</summary>
    public required float Measure { get; init; }

    /// <summary>Where the root's joint is when the pose says 0.</summary>
    public required Vector2 Origin { get; init; }

    /// <summary>Shoulders twist along the chest and not along the ground.</summary>
    public required bool TwistsWithChest { get; init; }

    /// <summary>How high above the ground cloth lies.</summary>
    public required float ClothLies { get; init; }

    /// <summary>How many a pose has.</summary>
    public required int Numbers { get; init; }

    /// <summary>Where the numbers stand that move the whole figure: root, roll, turn, size.</summary>
    public required int At { get; init; }
    public required int Roll { get; init; }
    public required int Turn { get; init; }
    public required int Size { get; init; }
}
