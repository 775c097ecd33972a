namespace Eightfold;

/// <summary>Area effect that follows its caster. It ends after some time, or when the caster dies.</summary>
public abstract class SkillField : SceneComponent
{
    private SkillObjectController _controls = null!;
    private double _ends;

    /// <summary>Duration of the status effect in seconds.</summary>
    public float TimeEffect { get; set; } = 5;

    /// <summary>Lifetime in seconds.</summary>
    public float TimeDestroy { get; set; } = 10;

    [AliveOrNull]
    protected BaseCharacterController? Owner => _controls.CharacterController.OrNull() is { State.IsDead: false } owner && owner.Object.IsActive ? owner : null;

    protected override void OnCreated() => _controls = Object.Get<SkillObjectController>()!;

    protected override void OnActivated() => _ends = World.Time.Now + TimeDestroy;

    protected override void OnEveryFrame()
    {
        if (Owner.OrNull() is { } owner && World.Time.Now < _ends) Transform.Position = owner.Transform.Position;
        else SmartPool.Instance.Despawn(Object);
    }
}
