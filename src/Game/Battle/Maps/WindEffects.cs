namespace Eightfold;

/// <summary>Particles and sound of the wind on a map.</summary>
public sealed class WindEffects : SceneComponent
{
    /// <summary>Particles for wind to the left.</summary>
    public ParticleEmitter LeftParticles { get; set; } = null!;

    /// <summary>Particles for wind to the right.</summary>
    public ParticleEmitter RightParticles { get; set; } = null!;

    public void Blow(bool isLeft)
    {
        (isLeft ? RightParticles : LeftParticles).Stop();
        (isLeft ? LeftParticles : RightParticles).Play();
        Object.Get<SoundController>().OrNull()?.Play("wind");
    }

    public void Stop()
    {
        LeftParticles.Stop();
        RightParticles.Stop();
    }
}
