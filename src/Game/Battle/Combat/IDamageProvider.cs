namespace Eightfold;

/// <summary>Provides the damage of hits: an action, a skill, a pet.</summary>
public interface IDamageProvider
{
    /// <param name="index">Selects the damage data of the hit. What it counts is explained at <see cref="AttackAction.DamageIndex"/>.</param>
    AttackerDamage GetDamage(int index);
}
