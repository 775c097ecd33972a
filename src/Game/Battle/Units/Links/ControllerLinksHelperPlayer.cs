namespace Eightfold;

public sealed class ControllerLinksHelperPlayer : ControllerLinksHelperBase
{
    public SceneObject? AttackCollider { get; set; }

    public SceneObject? DashAttackCollider { get; set; }

    public SceneObject? SkillCollider { get; set; }

    /// <summary>Point that the camera follows during cinematic moments.</summary>
    public Transform? CameraFollow { get; set; }

    /// <summary>Position of the marker that shows the hero's side in some battle modes.</summary>
    public Transform? SelfSignalPosition { get; set; }

    /// <summary>Deactivates the attack colliders, but keeps their parent active.</summary>
    public void ResetColliders()
    {
        SetActive(RootCollider, true);
        SetActive(AttackCollider, false);
        SetActive(DashAttackCollider, false);
        SetActive(SkillCollider, false);
    }

    /// <summary>Activates or deactivates the colliders of one kind of attack.</summary>
    public void TurnOnCollider(ColliderType type, bool turnOn) => SetActive(type switch
    {
        ColliderType.All => RootCollider,
        ColliderType.Attack => AttackCollider,
        ColliderType.DashAttack => DashAttackCollider,
        ColliderType.Skill => SkillCollider,
        _ => null,
    }, turnOn);

    private static void SetActive(SceneObject? collider, bool isOn)
    {
        if (collider != null) collider.ActiveSelf = isOn;
    }
}
