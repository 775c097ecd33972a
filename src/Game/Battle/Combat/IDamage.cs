namespace Eightfold;

/// <summary>Whoever can say what a hit brings: an action, a skill, a pet.</summary>
public interface IDamage
{
    /// <param name="index">Which of its hits.</param>
    DamageAttacker GetDamage(int index);
}
