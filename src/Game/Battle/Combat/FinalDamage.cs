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

    internal void Begin(DamageAttacker attacker)
    {
        Attacker = attacker;
        PhysicalDamage = MagicalDamage = PureDamage = 0;
        IsCritical = IsMiss = false;
        ListEffect.Clear();
    }
}
