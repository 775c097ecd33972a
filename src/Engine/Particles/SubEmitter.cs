namespace Eightfold.Engine;

public enum ParticleMoment : byte { Birth, Death, Ground }

/// <summary>Lets another emitter throw particles where one of this emitter's is born, dies or lands.</summary>
public sealed class SubEmitter
{
    public ParticleMoment When { get; set; } = ParticleMoment.Death;

    /// <summary>The child object that has the other emitter; its own bursts and rates aren't used.</summary>
    public string Name { get; set; } = "";

    public MinMax Count { get; set; } = 1;

    /// <summary>The share of the particle's speed that the new ones take over.</summary>
    public float Inherits { get; set; }

    internal ParticleEmitter? Emitter { get; set; }
}
