namespace Eightfold;

/// <summary>Result of a hit on one unit. Instances are reused, so don't keep a reference.</summary>
public sealed class FinalDamage
{
    public AttackerDamage SourceHit { get; private set; } = null!;

    public float PhysicalDamage { get; set; }

    public float MagicalDamage { get; set; }

    public float PureDamage { get; set; }

    public bool IsCritical { get; set; }

    /// <summary>Whether the target has dodged the hit.</summary>
    public bool HasMissed { get; set; }

    /// <summary>Status effects of the hit, for the attacker and for the target.</summary>
    public List<EffectData> Effects { get; } = [];

    public float Total => PhysicalDamage + MagicalDamage + PureDamage;

    /// <summary>Whether the hit wasn't dodged, but causes no damage.</summary>
    public bool IsBlocked => !HasMissed && Total <= 0;

    /// <summary>Whether the hit was dodged and causes no damage.</summary>
    public bool IsDodged => HasMissed && Total <= 0;

    /// <summary>Makes the hit miss, without any damage.</summary>
    public void Miss()
    {
        HasMissed = true;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
    }

    /// <summary>Reduces the damage of a type by a fraction.</summary>
    public void Reduce(DamageType type, float fraction)
    {
        var remaining = Math.Clamp(1 - fraction, 0, 1);
        if (Matches(DamageType.PhysicalDamage, type)) PhysicalDamage *= remaining;
        if (Matches(DamageType.MagicalDamage, type)) MagicalDamage *= remaining;
        if (Matches(DamageType.PureDamage, type)) PureDamage *= remaining;
    }

    /// <summary>Lets a shield absorb damage: pure damage first, then magical, then physical.</summary>
    /// <returns>Absorbed amount.</returns>
    public float Absorb(DamageType type, float maximum)
    {
        var before = Total;
        if (Matches(DamageType.PureDamage, type)) PureDamage -= Math.Min(PureDamage, maximum);
        if (Matches(DamageType.MagicalDamage, type)) MagicalDamage -= Math.Min(MagicalDamage, maximum - (before - Total));
        if (Matches(DamageType.PhysicalDamage, type)) PhysicalDamage -= Math.Min(PhysicalDamage, maximum - (before - Total));
        return before - Total;
    }

    /// <summary>Limits the total damage.</summary>
    public void Limit(float maximum)
    {
        maximum = Math.Max(0, maximum);
        PhysicalDamage = Math.Min(PhysicalDamage, maximum);
        MagicalDamage = Math.Min(MagicalDamage, maximum - PhysicalDamage);
        PureDamage = Math.Min(PureDamage, maximum - PhysicalDamage - MagicalDamage);
    }

    internal void ResetFor(AttackerDamage hit)
    {
        SourceHit = hit;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
        IsCritical = HasMissed = false;
        Effects.Clear();
    }

    private static bool Matches(DamageType component, DamageType type) => type == DamageType.AllDamage || type == component;
}
