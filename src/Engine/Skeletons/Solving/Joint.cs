using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Rules for the position and angle of a part. Angles are in degrees, lengths in units of the drawing, y down.</summary>
internal struct Joint
{
    /// <summary>Position in the drawing, in the unit's space.</summary>
    public Vector2 PositionInDrawing;

    public float AngleInDrawing;

    /// <summary>Index of the parent part; −1 for the root.</summary>
    public int ParentIndex;

    /// <summary>Offset from the parent's joint, in the parent's space.</summary>
    public Vector2 Offset;

    public JointRule Rule;

    /// <summary>Index of the leg, arm or cloth link that begins here, depending on the rule.</summary>
    public int LimbIndex;

    /// <summary>Angle of the part before the two terms of the pose and a fraction of the parent's rotation are added.</summary>
    public float BaseAngle;
    public float ParentRotationFraction;
    public PoseTerm FirstAngleTerm;
    public PoseTerm SecondAngleTerm;

    /// <summary>Moves the joint forwards or backwards when the shoulders twist. Only for upper arms.</summary>
    public PoseTerm ShoulderTwist;

    /// <summary>Index of the pose's number that scales the part; −1 for none.</summary>
    public int ScaleIndex;

    /// <summary>Tip of a weapon; 0 for all other parts.</summary>
    public Vector2 Tip;

    /// <summary>Distance from the joint to the far end.</summary>
    public float Length;
}

/// <summary>A number of a pose, multiplied by a factor. A factor of 0 disables the term.</summary>
internal readonly record struct PoseTerm(int ValueIndex, float Factor);

internal enum JointRule : byte
{
    /// <summary>Rotated by the pose and the parent.</summary>
    Rotated,

    /// <summary>Upper part of a leg that reaches for its foot.</summary>
    Leg,

    /// <summary>Upper part of an arm whose hand stays above the ground.</summary>
    Arm,

    /// <summary>Positioned by the leg or snake to which the part belongs.</summary>
    Dependent,

    Cloth,

    /// <summary>The first link of a snake.</summary>
    SnakeBody,
}

/// <summary>Lengths of a leg and of its sole, and the parts and pose numbers that belong to it.</summary>
/// <param name="FirstValueIndex">Index of the first of three successive numbers in the pose: position, height and pitch of the sole.</param>
/// <param name="BendDirection">1 if the middle joint bends forward, −1 if back.</param>
/// <param name="OriginX">x coordinate from which the sole's position in the pose is measured, in the unit's space.</param>
/// <param name="FlatAngle">The angle of the foot on flat ground.</param>
internal sealed record Leg(
    int FirstValueIndex, int MiddlePartIndex, int LowerPartIndex, float ThighLength, float ShinLength, float BendDirection,
    float ToeX, float AnkleHeight, float HeelX, float OriginX, float FlatAngle);

/// <summary>An arm whose wrist has a minimum height above the ground.</summary>
/// <param name="FirstValueIndex">
/// Index of the first of three successive numbers in the pose: angles of upper arm and forearm, and bend of the hand.
/// </param>
internal sealed record Arm(int FirstValueIndex, float UpperLength, float ForearmLength, float HandLength, float MinWristHeight);

/// <summary>A link of cloth.</summary>
/// <param name="PhaseDelay">Phase delay of the link's sway relative to the first link, in radians.</param>
/// <param name="LiftIndex">Index of the pose's number that is added to the link's rest angle; −1 for none.</param>
internal sealed record ClothLink(
    float ResponseFrames, float Damping, float ParentRotationFraction, float MovementInfluence, float SwayDegrees, float SwayPeriodFrames, float PhaseDelay,
        int LiftIndex);
