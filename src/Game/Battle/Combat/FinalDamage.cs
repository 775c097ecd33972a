namespace Eightfold;

/// <summary>Result of a hit on one unit. Instances are reused, so don't keep a reference.</summary>
public sealed class FinalDamage
{
    public DamageAttacker Attacker { get; private set; } = null!;

    public float PhysicalDamage { get; set; }

    public float MagicalDamage { get; set; }

    public float PureDamage { get; set; }

    public bool IsCritical { get; set; }

    /// <summary>Whether the hit was dodged.</summary>
    public bool IsMiss { get; set; }

    /// <summary>Status effects of the hit, for the attacker and for the target.</summary>
    public List<EffectData> ListEffect { get; } = [];

    public float Total => PhysicalDamage + MagicalDamage + PureDamage;

    public bool IsBlock => !IsMiss && Total <= 0;

    public bool IsDodge => IsMiss && Total <= 0;

    /// <summary>Makes the hit miss, without any damage.</summary>
    public void Miss()
    {
        IsMiss = true;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
    }

    /// <summary>Reduces the damage of a type by a fraction.</summary>
    public void Reduce(DamageType kind, float share)
    {
        var left = Math.Clamp(1 - share, 0, 1);
        if (Is(DamageType.PhysicalDamage, kind)) PhysicalDamage *= left;
        if (Is(DamageType.MagicalDamage, kind)) MagicalDamage *= left;
        if (Is(DamageType.PureDamage, kind)) PureDamage *= left;
    }

    /// <summary>Lets a shield absorb damage: pure damage first, then magical, then physical.</summary>
    /// <returns>Absorbed amount.</returns>
    public float Absorb(DamageType kind, float most)
    {
        var before = Total;
        if (Is(DamageType.PureDamage, kind)) PureDamage -= Math.Min(PureDamage, most);
        if (Is(DamageType.MagicalDamage, kind)) MagicalDamage -= Math.Min(MagicalDamage, most - (before - Total));
        if (Is(DamageType.PhysicalDamage, kind)) PhysicalDamage -= Math.Min(PhysicalDamage, most - (before - Total));
        return before - Total;
    }

    /// <summary>Limits the total damage.</summary>
    public void Limit(float most)
    {
        most = Math.Max(0, most);
        PhysicalDamage = Math.Min(PhysicalDamage, most);
        MagicalDamage = Math.Min(MagicalDamage, most - PhysicalDamage);
        PureDamage = Math.Min(PureDamage, most - PhysicalDamage - MagicalDamage);
    }

    internal void Begin(DamageAttacker attacker)
    {
        Attacker = attacker;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
        IsCritical = IsMiss = false;
        ListEffect.Clear();
    }

    private static bool Is(DamageType part, DamageType kind) => kind == DamageType.AllDamage || kind == part;
}
