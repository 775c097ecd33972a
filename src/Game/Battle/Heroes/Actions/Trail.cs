namespace Eightfold;

/// <summary>Something that goes with an action's hero all the time and only at times leaves light behind, in the hero's colour.</summary>
internal sealed class Trail
{
    private readonly ParticleEmitter? _emitter;

    /// <param name="effect">Its root emits, and may keep to a part of the hero. Empty for none.</param>
    public Trail(BaseAction action, string effect)
    {
        if (effect == "" || World.Assets.Template(action.Player.PlayerHero.PathOfEffect(effect)) is not { } template) return;
        var trail = template.Create(action.Transform);
        _emitter = trail.Get<ParticleEmitter>()!;
        _emitter.Color = action.Player.Color;
        if (trail.Get<PartFollower>() is { } follower) follower.Skeleton = action.Player.SkeletonAnimation;
    }

    public void Begin() => _emitter.OrNull()?.Play();

    public void End() => _emitter.OrNull()?.Stop();
}
