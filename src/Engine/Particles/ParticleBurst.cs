namespace Eightfold.Engine;

/// <summary>Emits many particles at once.</summary>
public sealed class ParticleBurst
{
    /// <summary>Time of the first burst, in seconds since the start of the emitter's cycle.</summary>
    public float Time { get; set; }

    /// <summary>Number of particles in each burst.</summary>
    public MinMax ParticleCount { get; set; } = 10;

    /// <summary>Number of bursts in each cycle.</summary>
    public int BurstsPerCycle { get; set; } = 1;

    /// <summary>Seconds between the bursts of a cycle.</summary>
    public float Interval { get; set; } = 0.1f;
}
