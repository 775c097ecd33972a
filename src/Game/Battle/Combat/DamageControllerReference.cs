namespace Eightfold;

/// <summary>Refers from an effect's root to its damage component.</summary>
public sealed class DamageControllerReference : SceneComponent
{
    public DamageController DamageController { get; set; } = null!;
}
