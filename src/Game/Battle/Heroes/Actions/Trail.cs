using System.Numerics;

namespace Eightfold;

/// <summary>Something that goes with an action's hero all the time and only at times leaves dust or light behind.</summary>
internal sealed class Trail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">Its root emits, and what is below it too. Empty for none.</param>
    public Trail(BaseAction action, string effect)
    {
        if (effect == "" || World.Assets.Template(action.Player.PlayerHero.PathOfEffect(effect)) is not { } template) return;
        var trail = template.Create(action.Transform);
        trail.Transform.LocalPosition = Vector3.Zero;
        _emitter = trail.Get<ParticleEmitter>();
    }

    public void Begin() => _emitter.OrNull()?.Play();

    public void End() => _emitter.OrNull()?.Stop();
}
