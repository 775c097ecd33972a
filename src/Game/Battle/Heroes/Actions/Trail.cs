using System.Numerics;

namespace Eightfold;

/// <summary>Something that stays with a hero all the time and only at times leaves dust or light behind.</summary>
internal sealed class Trail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">Its root emits, what is below it too. Empty for a hero without one.</param>
    public Trail(PlayerController hero, string effect)
    {
        if (effect == "" || World.Assets.Template(hero.PlayerHero.Effect(effect)) is not { } template) return;
        var trail = template.Create(hero.Transform);
        trail.Transform.LocalPosition = Vector3.Zero;
        _emitter = trail.Get<ParticleEmitter>();
    }

    public void Begin() => _emitter.OrNull()?.Play();

    public void End() => _emitter.OrNull()?.Stop();
}
