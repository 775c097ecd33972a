/*
 * Strengthens living allies around the owner by applying stat effects to them at regular
 * intervals. OnCreated builds the effects once from BonusType and Bonus, so both have to be set
 * before it, while Radius is read at each search. Nothing here takes a bonus away: each effect is
 * given for EffectSeconds, and applied again while the ally is in range.
 */
namespace Eightfold;

/// <summary>Aura that gives a bonus to allies near its owner.</summary>
public sealed class AllyBonusAura : SkillAura
{
    /// <summary>Seconds between two searches for allies.</summary>
    private const float SearchInterval = 0.5f;

    /// <summary>
    /// Shared by all auras, because a search uses its results at once. It has room for 64
    /// colliders.
    /// </summary>
    private static readonly Collider[] NearbyUnits = new Collider[64];

    /// <summary>Effects that the aura gives to allies, one for each stat.</summary>
    private EffectData[] _bonusEffects = [];
    private double _nextSearchAt;

    public AuraBonusType BonusType { get; set; }

    /// <summary>Bonus as a fraction.</summary>
    public float Bonus { get; set; } = 0.3f;

    public float Radius { get; set; } = 5;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Every type except Speed raises both kinds of damage.
        StatType[] stats = BonusType == AuraBonusType.Speed ? [StatType.MoveSpeed] : [StatType.PhysicalDamage, StatType.MagicalDamage];
        _bonusEffects = Array.ConvertAll(stats, stat => new EffectData
        {
            Values =
            {
                [ModifierParam.EffectType] = (int)EffectId.StatChanger,
                [ModifierParam.StatId] = (int)stat,
                [ModifierParam.Calculation] = (int)CalculationType.PercentAdd,
                [ModifierParam.Value] = Bonus,
                [ModifierParam.Duration] = EffectSeconds,
                [ModifierParam.VfxType] = 0,
            },
        });
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // Lets the first frame after activation search without waiting for the rest of an old
        // interval.
        _nextSearchAt = 0;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (Owner.OrNull() is not { } owner || World.Time.Now < _nextSearchAt) return;
        _nextSearchAt = World.Time.Now + SearchInterval;
        var count = World.Collisions.OverlapCircle(owner.Position2D, Radius, NearbyUnits, GameManager.LayerEnemyMask);
        // Entries from count on are left over from earlier searches and mustn't be read.
        for (var i = 0; i < count; i++)
            if (NearbyUnits[i].Unit() is { State.IsDead: false } other && other != owner && !owner.IsFoe(other))
                foreach (var effect in _bonusEffects)
                    other.EffectManager.GetOrCreateEffect(EffectId.StatChanger, effect.Guid)!.ApplyEffect(other, effect);
    }
}

public enum AuraBonusType
{
    None,
    Speed,
    Attack,
}
