namespace Eightfold;

/// <summary>Provides the damage of hits: an action, a skill, a pet.</summary>
public interface IDamageProvider
{
    /// <param name="index">Index of the hit's damage data. Its meaning depends on the provider; see <see cref="AttackAction.DamageIndex"/>.</param>
    AttackerDamage GetDamage(int index);
}
