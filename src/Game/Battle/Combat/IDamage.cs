namespace Eightfold;

/// <summary>Provides the damage of hits: an action, a skill, a pet.</summary>
public interface IDamage
{
    /// <param name="index">Index of the hit.</param>
    DamageAttacker GetDamage(int index);
}
