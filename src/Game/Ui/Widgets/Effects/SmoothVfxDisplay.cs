/*
 * Collects the child emitters and their colors once on creation, then shows or fades them together
 * by scaling between alpha 1 and 0.
 */
namespace Eightfold;

/// <summary>Group of particle effects that appears immediately and disappears with a fade-out.</summary>
public sealed class SmoothVfxDisplay : SceneComponent
{
    private readonly List<ParticleEmitter> _particleSystems = [];
    private Color[] _initialColors = [];

    public float FadeSeconds { get; set; } = 1;

    public void ShowVfx()
    {
        // Ends a running fade-out, which would otherwise keep lowering the alpha of the restarted
        // effect.
        Object.KillTweens();
        Fade(1);
        foreach (var particles in _particleSystems) particles.Restart();
    }

    public void HideVfx() => Object.AnimateNumber(1, 0, FadeSeconds, Fade).OnComplete(() =>
    {
        // Waits for the end of the fade, because clearing earlier would make visible particles
        // vanish abruptly.
        foreach (var particles in _particleSystems)
        {
            particles.Stop();
            particles.Clear();
        }
    });

    protected override void OnCreated()
    {
        Object.GetAllInChildren(_particleSystems, includeInactive: true);
        _initialColors = [.. _particleSystems.Select(particles => particles.Color)];
    }

    private void Fade(float alpha)
    {
        for (var i = 0; i < _particleSystems.Count; i++) _particleSystems[i].Color = _initialColors[i].Fade(alpha);
    }
}
