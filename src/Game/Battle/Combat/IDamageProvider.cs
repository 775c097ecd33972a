namespace Eightfold;

/// <summary>Provides the damage of hits: an action, a skill, a pet.</summary>
public interface IDamageProvider
{
    /// <param name="index">Index of the hit.</param>
    AttackerDamage GetDamage(int index);
}
