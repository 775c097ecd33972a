namespace Eightfold;

/// <summary>Damage of a tower hazard, such as a trap.</summary>
public sealed class TowerHazardDamage : DamageController
{
    public ModifierDefinition DamageDefinition { set => SetDamage(TrapDamage.CreateDamage(value)); }
}
