using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A rig combined with the rules of its motion set: everything needed to solve a pose.</summary>
internal sealed class SolverRig
{
    /// <summary>In drawing order.</summary>
    public required Joint[] Joints { get; init; }

    /// <summary>Indices of the joints, parents before their children.</summary>
    public required int[] SolvingOrder { get; init; }

    public required Leg[] Legs { get; init; }

    public required Arm[] Arms { get; init; }

    public required ClothLink[] ClothLinks { get; init; }

    public SnakeBody? SnakeBody { get; init; }

    /// <summary>Scale factor from the lengths in a pose to those of this unit.</summary>
    public required float PoseScale { get; init; }

    /// <summary>Position of the root joint when the pose doesn't move it.</summary>
    public required Vector2 RootRestPosition { get; init; }

    /// <summary>Whether shoulders twist along the chest instead of along the ground.</summary>
    public required bool TwistsWithChest { get; init; }

    /// <summary>Height above the ground at which cloth rests.</summary>
    public required float ClothRestHeight { get; init; }

    /// <summary>Number of values in a pose.</summary>
    public required int NumberCount { get; init; }

    /// <summary>Indices of the pose's numbers that move the whole figure: position of the root, roll, turn and size.</summary>
    public required int PositionIndex { get; init; }
    public required int RollIndex { get; init; }
    public required int TurnIndex { get; init; }
    public required int ScaleIndex { get; init; }
}
