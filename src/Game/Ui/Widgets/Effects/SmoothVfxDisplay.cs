namespace Eightfold;

/// <summary>Shows a group of particle effects without a transition, and fades it out.</summary>
public sealed class SmoothVfxDisplay : SceneComponent
{
    private readonly List<ParticleEmitter> _particleSystems = [];
    private Color[] _initStartColors = [];

    public float FadeSeconds { get; set; } = 1;

    public void ShowVfx()
    {
        Object.KillTweens();
        Fade(1);
        foreach (var particles in _particleSystems) particles.Restart();
    }

    public void HideVfx() => Object.Count(1, 0, FadeSeconds, Fade).OnComplete(() =>
    {
        foreach (var particles in _particleSystems)
        {
            particles.Stop();
            particles.Clear();
        }
    });

    protected override void OnCreated()
    {
        Object.GetAllInChildren(_particleSystems, includeInactive: true);
        _initStartColors = [.. _particleSystems.Select(particles => particles.Color)];
    }

    private void Fade(float alpha)
    {
        for (var i = 0; i < _particleSystems.Count; i++) _particleSystems[i].Color = _initStartColors[i].Fade(alpha);
    }
}
