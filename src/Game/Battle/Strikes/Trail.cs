namespace Eightfold;

/// <summary>Something that goes with a unit all the time and only at times leaves light behind, in the unit's colour.</summary>
internal sealed class Trail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">Its root emits, and may keep to a part of the unit. Empty for none.</param>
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
