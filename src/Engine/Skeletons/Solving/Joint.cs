using System.Numerics;

namespace Eightfold.Engine;

/// <summary>How the place and angle of a part come about. Angles are degrees, lengths units of the drawing, y down.</summary>
internal struct Joint
{
    /// <summary>Where it is drawn in the unit's space.</summary>
    public Vector2 Drawn;

    public float DrawnAngle;

    /// <summary>The part that carries it; −1 for the root.</summary>
    public int Parent;

    /// <summary>From the carrier's joint, in the carrier's space.</summary>
    public Vector2 Offset;

    public JointRule Rule;

    /// <summary>The leg, arm or link of cloth that begins here, by the rule.</summary>
    public int Index;

    /// <summary>Its angle is this, both terms, and <see cref="Follow"/> of what its carrier turned.</summary>
    public float Angle;
    public float Follow;
    public Term First;
    public Term Second;

    /// <summary>Moves a shoulder forward.</summary>
    public Term Twist;

    /// <summary>The number that is its size; −1 for none.</summary>
    public int Size;

    /// <summary>The point of a weapon; 0 for all else.</summary>
    public Vector2 Tip;

    /// <summary>From the joint to its far end.</summary>
    public float Length;
}

/// <summary>One number of a pose times a factor; a factor of 0 is nothing.</summary>
internal readonly record struct Term(int Number, float Factor);

internal enum JointRule : byte
{
    /// <summary>Turned by the pose and its carrier.</summary>
    Turned,

    /// <summary>The top of a leg that reaches for its foot.</summary>
    Leg,

    /// <summary>The top of an arm whose hand stays above the ground.</summary>
    Arm,

    /// <summary>Set by the leg or the snake that begins further up.</summary>
    Given,

    Cloth,

    /// <summary>The first link of a snake.</summary>
    Coil,
}

/// <summary>A leg, measured from its top joint down, and its sole.</summary>
/// <param name="Channel">Place, height and pitch of the sole.</param>
/// <param name="Bend">1 if the middle joint bends forward, −1 if back.</param>
/// <param name="Origin">What the place of the sole is measured from.</param>
/// <param name="Flat">The angle of the foot on flat ground.</param>
internal sealed record Leg(
    int Channel, int Middle, int Lower, float Thigh, float Shin, float Bend,
    float Toe, float High, float Heel, float Origin, float Flat);

/// <summary>An arm whose wrist stays so high above the ground.</summary>
/// <param name="Channel">Upper arm, forearm, bend of the hand.</param>
internal sealed record Arm(int Channel, float Upper, float Fore, float Hand, float Clear);

/// <summary>A link of cloth.</summary>
/// <param name="Late">How much later than the first link the breeze reaches it.</param>
/// <param name="Lift">A number of the pose that is added to its rest; −1 for none.</param>
internal sealed record ClothLink(
    float Lag, float Swing, float Stiff, float Carry, float Breeze, float Period, float Late, int Lift);
