namespace Eightfold;

/// <summary>Goes with whoever has called it, and does something to those around him. It ends with him.</summary>
public abstract class SkillField : SceneComponent
{
    private SkillObjectController _controls = null!;
    private double _ends;

    /// <summary>Seconds for which somebody feels it after he has left it.</summary>
    public float TimeEffect { get; set; } = 5;

    /// <summary>Seconds after which it ends by itself.</summary>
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
