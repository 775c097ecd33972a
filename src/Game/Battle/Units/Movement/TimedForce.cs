namespace Eightfold;

/// <summary>Force that moves a unit along a curve over time.</summary>
/// <param name="StartTime">Game time when the force began, in seconds.</param>
/// <param name="Duration">Duration in seconds.</param>
/// <param name="IsReversed">Whether the direction is reversed.</param>
/// <param name="RespondsToCollisions">Whether a collision with the ground or a ceiling can end the force.</param>
internal readonly record struct TimedForce(
    Curve Curve, double StartTime, double Duration, bool IsReversed, bool RespondsToCollisions, float Amplifier, Action? Ended)
{
    public bool HasExpired(double now) => Duration <= now - StartTime;

    public float ValueAt(double now) => Curve.At((float)Math.Min(now - StartTime, Duration)) * (IsReversed ? -Amplifier : Amplifier);

    public bool Matches(ForceFilter filter) => filter == ForceFilter.All || RespondsToCollisions && IsReversed == filter < 0;
}
