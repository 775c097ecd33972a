namespace Eightfold;

/// <summary>When something was used last, and whether it may be used again.</summary>
public struct Cooldown()
{
    /// <summary>Sums of frames are never exact.</summary>
    private const double Grain = 1e-6;

    private double _usedAt = double.NegativeInfinity;

    public void Begin() => _usedAt = World.Time.Now;

    /// <summary>It is ready at once.</summary>
    public void Reset() => _usedAt = double.NegativeInfinity;

    /// <summary>It has to be waited for longer, or shorter.</summary>
    public void Extend(float seconds) => _usedAt += seconds;

    /// <summary>Seconds; 0 only when it may be used again.</summary>
    public readonly float Left(float length) => IsOver(length) ? 0 : (float)Math.Max(Grain, _usedAt + length - World.Time.Now);

    /// <summary>At its very end it isn't over yet.</summary>
    public readonly bool IsOver(float length) => World.Time.Now - _usedAt > length + Grain;
}
