namespace Eightfold.Engine;

public enum ParticleEvent : byte { Birth, Death, Ground }

/// <summary>Makes another emitter emit particles where one of this emitter's particles is born, dies or lands.</summary>
public sealed class SubEmitter
{
    public ParticleEvent Trigger { get; set; } = ParticleEvent.Death;

    /// <summary>Name of the child object with the triggered emitter. That emitter's own bursts and rates are ignored.</summary>
    public string Name { get; set; } = "";

    /// <summary>Number of new particles each time.</summary>
    public MinMax ParticleCount { get; set; } = 1;

    /// <summary>Fraction of the particle's velocity that the new ones inherit.</summary>
    public float InheritedVelocity { get; set; }

    internal ParticleEmitter? Emitter { get; set; }
}
