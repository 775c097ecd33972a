namespace Eightfold;

public enum DamageType
{
    AllDamage,
    PhysicalDamage,
    MagicalDamage,
    PureDamage,
}
