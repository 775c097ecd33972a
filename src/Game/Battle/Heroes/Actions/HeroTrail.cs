namespace Eightfold;

/// <summary>Particle trail in the hero's colour. It is attached to the hero permanently and emits only between Begin and End.</summary>
internal sealed class HeroTrail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">
    /// Template whose root has the particle emitter, and optionally follows a part of the hero's skeleton. Empty for no
    /// trail.
    /// </param>
    public HeroTrail(PlayerController hero, Transform parent, string effect)
    {
        if (effect == "" || World.Assets.Template(effect) is not { } template) return;
        var trail = template.Create(parent);
        _emitter = trail.Get<ParticleEmitter>()!;
        _emitter.Color = hero.Color;
        if (trail.Get<PartFollower>() is { } follower) follower.Skeleton = hero.SkeletonAnimation;
    }

    public void Begin() => _emitter.OrNull()?.Play();

    public void End() => _emitter.OrNull()?.Stop();
}
