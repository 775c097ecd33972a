namespace Eightfold;

/// <summary>What a hit does to the one it meets.</summary>
public sealed class FinalDamage
{
    public DamageAttacker? Attacker { get; set; }

    public float PhysicalDamage { get; set; }

    public float MagicalDamage { get; set; }

    public float PureDamage { get; set; }

    public bool IsCritical { get; set; }

    /// <summary>It was dodged.</summary>
    public bool IsMiss { get; set; }

    public float Total => PhysicalDamage + MagicalDamage + PureDamage;
}
