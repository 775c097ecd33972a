/*
 * ManagerMapBase's wind loop calls StopWind for each calm and ChangeWind for each gust, so one
 * emitter plays at a time.
 */
namespace Eightfold;

/// <summary>Particles and sound of the wind on a map.</summary>
public sealed class ControlWindInGame : SceneComponent
{
    public ParticleEmitter ParticleLeft { get; set; } = null!;

    public ParticleEmitter ParticleRight { get; set; } = null!;

    /// <summary>
    /// Stops the opposite emitter first, so direction can change without StopWind.
    /// </summary>
    public void ChangeWind(bool isLeft)
    {
        (isLeft ? ParticleRight : ParticleLeft).Stop();
        (isLeft ? ParticleLeft : ParticleRight).Play();
        // Without a SoundController the gust is silent.
        Object.Get<SoundController>().OrNull()?.Play("wind");
    }

    public void StopWind()
    {
        ParticleLeft.Stop();
        ParticleRight.Stop();
    }
}
