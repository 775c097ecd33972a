namespace Eightfold;

/// <summary>Area effect that follows its caster. It ends after some time, or when the caster dies.</summary>
public abstract class SkillAura : SceneComponent
{
    private SkillObject _skillObject = null!;
    private double _endsAt;

    /// <summary>Duration of the status effect in seconds.</summary>
    public float EffectSeconds { get; set; } = 5;

    public float LifetimeSeconds { get; set; } = 10;

    [AliveOrNull]
    protected BaseCharacterController? Owner =>
        _skillObject.Unit.OrNull() is { State.IsDead: false } owner && owner.Object.IsActive ? owner : null;

    protected override void OnCreated() => _skillObject = Object.Get<SkillObject>()!;

    protected override void OnActivated() => _endsAt = World.Time.Now + LifetimeSeconds;

    protected override void OnEveryFrame()
    {
        if (Owner.OrNull() is { } owner && World.Time.Now < _endsAt) Transform.Position = owner.Transform.Position;
        else SmartPool.Instance.Despawn(Object);
    }
}
