namespace Eightfold;

/// <summary>Force that moves a unit along a curve over time.</summary>
/// <param name="Start">Game time.</param>
/// <param name="Duration">Seconds.</param>
/// <param name="IsFlipped">Whether the direction is reversed.</param>
/// <param name="MindsCollisions">Whether a collision can weaken or end the force.</param>
internal readonly record struct PhysicsForce(
    Curve Curve, double Start, double Duration, bool IsFlipped, bool MindsCollisions, float Amplifier, Action? Ended)
{
    public bool IsOver(double now) => Duration <= now - Start;

    public float At(double now) => Curve.At((float)Math.Min(now - Start, Duration)) * (IsFlipped ? -Amplifier : Amplifier);

    public bool Is(ForceSide side) => side == ForceSide.All || MindsCollisions && IsFlipped == side < 0;
}
