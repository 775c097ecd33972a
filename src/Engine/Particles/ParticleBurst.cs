namespace Eightfold.Engine;

/// <summary>Many particles at one moment of an emitter's time.</summary>
public sealed class ParticleBurst
{
    /// <summary>Seconds after the emitter began.</summary>
    public float Time { get; set; }

    public MinMax Count { get; set; } = 10;

    /// <summary>How often it comes in each round.</summary>
    public int Times { get; set; } = 1;

    /// <summary>Seconds between two of them.</summary>
    public float Every { get; set; } = 0.1f;
}
