namespace Eightfold;

/// <summary>What a hit does to the one it meets. It is used again for later hits: nobody may keep it.</summary>
public sealed class FinalDamage
{
    public DamageAttacker Attacker { get; private set; } = null!;

    public float PhysicalDamage { get; set; }

    public float MagicalDamage { get; set; }

    public float PureDamage { get; set; }

    public bool IsCritical { get; set; }

    /// <summary>It was dodged.</summary>
    public bool IsMiss { get; set; }

    /// <summary>What comes with it, for the one who hits and for the one who is hit.</summary>
    public List<EffectData> ListEffect { get; } = [];

    public float Total => PhysicalDamage + MagicalDamage + PureDamage;

    public bool IsBlock => !IsMiss && Total <= 0;

    public bool IsDodge => IsMiss && Total <= 0;

    /// <summary>Nothing is left of the hit.</summary>
    public void Miss()
    {
        IsMiss = true;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
    }

    /// <summary>Takes a share off what is of a kind.</summary>
    public void Reduce(DamageType kind, float share)
    {
        var left = Math.Clamp(1 - share, 0, 1);
        if (Is(DamageType.PhysicalDamage, kind)) PhysicalDamage *= left;
        if (Is(DamageType.MagicalDamage, kind)) MagicalDamage *= left;
        if (Is(DamageType.PureDamage, kind)) PureDamage *= left;
    }

    /// <summary>Takes off what a shield can hold. What nothing else stops goes into it first.</summary>
    /// <returns>How much that was.</returns>
    public float Absorb(DamageType kind, float most)
    {
        var before = Total;
        if (Is(DamageType.PureDamage, kind)) PureDamage -= Math.Min(PureDamage, most);
        if (Is(DamageType.MagicalDamage, kind)) MagicalDamage -= Math.Min(MagicalDamage, most - (before - Total));
        if (Is(DamageType.PhysicalDamage, kind)) PhysicalDamage -= Math.Min(PhysicalDamage, most - (before - Total));
        return before - Total;
    }

    /// <summary>No more than this is left of it.</summary>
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
