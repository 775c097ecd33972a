namespace Eightfold;

/// <summary>Leads whoever made an effect to what hurts in it.</summary>
public sealed class DamageControllerBridge : SceneComponent
{
    public DamageController DamageController { get; set; } = null!;
}
