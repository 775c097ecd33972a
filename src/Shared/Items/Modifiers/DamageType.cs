namespace Eightfold;

public enum DamageType
{
    AllDamage,
    PhysicalDamage,
    MagicalDamage,

    /// <summary>Damage that defense doesn't reduce.</summary>
    PureDamage,
}
