namespace Eightfold;

public sealed class ControllerLinksHelperPlayer : ControllerLinksHelperBase
{
    public SceneObject? AttackCollider { get; set; }

    public SceneObject? DashAttackCollider { get; set; }

    public SceneObject? SkillCollider { get; set; }

    /// <summary>What the camera holds on to while something great happens.</summary>
    public Transform? CameraFollow { get; set; }

    /// <summary>Where some battles show whose side it is on.</summary>
    public Transform? SelfSignalPosition { get; set; }

    /// <summary>Ready to act, and hitting nobody.</summary>
    public void ResetColliders()
    {
        Switch(RootCollider, true);
        Switch(AttackCollider, false);
        Switch(DashAttackCollider, false);
        Switch(SkillCollider, false);
    }

    /// <summary>Switches the colliders of one kind of blow.</summary>
    public void TurnOnCollider(ColliderType type, bool turnOn) => Switch(type switch
    {
        ColliderType.All => RootCollider,
        ColliderType.Attack => AttackCollider,
        ColliderType.DashAttack => DashAttackCollider,
        ColliderType.Skill => SkillCollider,
        _ => null,
    }, turnOn);

    private static void Switch(SceneObject? collider, bool isOn)
    {
        if (collider != null) collider.ActiveSelf = isOn;
    }
}
