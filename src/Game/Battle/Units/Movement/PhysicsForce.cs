namespace Eightfold;

/// <summary>A push that follows a curve over time.</summary>
/// <param name="Start">Game time.</param>
/// <param name="Duration">Seconds.</param>
/// <param name="IsFlipped">It pushes the other way.</param>
/// <param name="MindsCollisions">Bumping into something can end it.</param>
internal readonly record struct PhysicsForce(
    Curve Curve, double Start, double Duration, bool IsFlipped, bool MindsCollisions, float Amplifier, Action? Ended)
{
    public bool IsOver(double now) => Duration <= now - Start;

    public float At(double now) => Curve.At((float)Math.Min(now - Start, Duration)) * (IsFlipped ? -Amplifier : Amplifier);

    public bool Is(ForceSide side) => side == ForceSide.All || MindsCollisions && IsFlipped == side < 0;
}
