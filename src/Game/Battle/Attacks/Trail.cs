namespace Eightfold;

/// <summary>Particle trail in a unit's colour. It is attached to the unit permanently and emits only between Begin and End.</summary>
internal sealed class Trail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">
    /// Template whose root has the particle emitter, and optionally follows a part of the unit's skeleton. Empty for no
    /// trail.
    /// </param>
    public Trail(BaseCharacterController unit, Transform parent, string effect)
    {
        if (effect == "" || World.Assets.Template(effect) is not { } template) return;
        var trail = template.Create(parent);
        _emitter = trail.Get<ParticleEmitter>()!;
        _emitter.Color = unit.Color;
        if (trail.Get<PartFollower>() is { } follower) follower.Skeleton = unit.SkeletonAnimation;
    }

    public void Begin() => _emitter.OrNull()?.Play();

    public void End() => _emitter.OrNull()?.Stop();
}
