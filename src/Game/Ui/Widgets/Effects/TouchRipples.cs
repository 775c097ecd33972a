/*
 * Polls the pointers every frame and restarts a particle emitter wherever one went down, reusing
 * emitters that are no longer alive and adding one when all are busy.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows a small ripple effect at every press, on any element.</summary>
public sealed class TouchRipples : SceneComponent
{
    private const int InitialPoolSize = 4;

    /// <summary>
    /// Holds playing and idle emitters alike; none is removed, so the list only grows.
    /// </summary>
    private readonly List<ParticleEmitter> _effects = [];

    [FromTemplate] private Template EffectTemplate { get; set; } = null!;

    protected override void OnCreated()
    {
        for (var i = 0; i < InitialPoolSize; i++) CreateEffect();
    }

    protected override void OnEveryFrame()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i].WentDown)
                SpawnEffect(Canvas.FromScreen(pointers[i].Position));
    }

    private void SpawnEffect(Vector2 position)
    {
        // If four emitters exist and all are alive, another press creates a fifth, which stays for
        // reuse.
        var effect = _effects.Find(static effect => !effect.IsAlive()).OrNull() ?? CreateEffect();
        effect.Transform.Position = new Vector3(position, 0);
        effect.Restart();
    }

    private ParticleEmitter CreateEffect()
    {
        var effect = EffectTemplate.Create(Transform).Get<ParticleEmitter>()!;
        _effects.Add(effect);
        return effect;
    }
}
