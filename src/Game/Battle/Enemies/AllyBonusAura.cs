namespace Eightfold;

/// <summary>Aura that gives a bonus to allies near its owner.</summary>
public sealed class AllyBonusAura : SkillAura
{
    /// <summary>Seconds between two searches for allies.</summary>
    private const float SearchInterval = 0.5f;

    private static readonly Collider[] NearbyUnits = new Collider[64];

    private EffectData _bonusEffect = null!;
    private double _nextSearchAt;

    public AuraBonusType BonusType { get; set; }

    /// <summary>Bonus as a fraction.</summary>
    public float Bonus { get; set; } = 0.3f;

    public float Radius { get; set; } = 5;

    protected override void OnCreated()
    {
        base.OnCreated();
        _bonusEffect = new EffectData
        {
            Values =
            {
                [ModifierParam.EffectType] = (int)EffectId.StatChanger,
                [ModifierParam.StatId] = (int)(BonusType == AuraBonusType.Speed ? StatType.MoveSpeed : StatType.PhysicalDamage),
                [ModifierParam.Calculation] = (int)CalculationType.PercentAdd,
                [ModifierParam.Value] = Bonus,
                [ModifierParam.Duration] = EffectSeconds,
                [ModifierParam.VfxType] = 0,
            },
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _nextSearchAt = 0;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (Owner.OrNull() is not { } owner || World.Time.Now < _nextSearchAt) return;
        _nextSearchAt = World.Time.Now + SearchInterval;
        var count = World.Collisions.OverlapCircle(owner.Position2D, Radius, NearbyUnits, GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
            if (NearbyUnits[i].Unit() is { State.IsDead: false } other && other != owner && !owner.IsFoe(other))
                other.EffectManager.GetOrCreateEffect(EffectId.StatChanger, owner.UnitGuid)!.ApplyEffect(other, _bonusEffect);
    }
}

public enum AuraBonusType
{
    None,
    Speed,
    Attack,
}
