namespace Eightfold;

/// <summary>Goes with whoever has called it, and spurs on those of his side who are near. It ends with him.</summary>
public sealed class ManagerAuraSkill : SceneComponent
{
    /// <summary>Seconds from one look around to the next.</summary>
    private const float Pause = 0.5f;

    private static readonly Collider[] Near = new Collider[64];

    private SkillObjectController _controls = null!;
    private EffectData _bonus = null!;
    private double _ends, _looks;

    public TypeEnemyBuff TypeBuff { get; set; }

    /// <summary>By how much, as a share.</summary>
    public float Bonus { get; set; } = 0.3f;

    public float Radius { get; set; } = 5;

    /// <summary>Seconds for which somebody has the bonus after he has left it.</summary>
    public float TimeEffect { get; set; } = 5;

    /// <summary>Seconds after which it ends by itself.</summary>
    public float TimeDestroy { get; set; } = 10;

    protected override void OnCreated()
    {
        _controls = Object.Get<SkillObjectController>()!;
        _bonus = new EffectData
        {
            Statics =
            {
                [OptParamType.EffectType] = (int)EffectId.StatChanger,
                [OptParamType.StatId] = (int)(TypeBuff == TypeEnemyBuff.Speed ? StatType.MoveSpeed : StatType.PhysicalDamage),
                [OptParamType.Calculation] = (int)CalculationType.PercentAdd,
                [OptParamType.Value] = Bonus,
                [OptParamType.Duration] = TimeEffect,
            },
        };
    }

    protected override void OnActivated() => (_ends, _looks) = (World.Time.Now + TimeDestroy, 0);

    protected override void OnEveryFrame()
    {
        if (_controls.CharacterController.OrNull() is not { State.IsDead: false } owner || !owner.Object.IsActive || World.Time.Now >= _ends)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        Transform.Position = owner.Transform.Position;
        if (World.Time.Now < _looks) return;
        _looks = World.Time.Now + Pause;
        var count = World.Collisions.OverlapCircle(owner.Position2D, Radius, Near, GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
            if (Near[i].Unit() is { State.IsDead: false } other && other != owner && !owner.IsFoe(other))
                other.EffectManager.GetOrCreateEffect(EffectId.StatChanger, owner.UnitGuid)!.ApplyEffect(other, _bonus);
    }
}

public enum TypeEnemyBuff
{
    None,
    Speed,
    Attack,
}
