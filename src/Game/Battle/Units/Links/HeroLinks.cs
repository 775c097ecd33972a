namespace Eightfold;

/// <summary>References to the objects in a hero's template.</summary>
public sealed class HeroLinks : UnitLinks
{
    public SceneObject? AttackCollider { get; set; }

    public SceneObject? DashAttackCollider { get; set; }

    public SceneObject? SkillCollider { get; set; }

    /// <summary>Point that the camera follows during cinematic moments.</summary>
    public Transform? CameraFollow { get; set; }

    /// <summary>Position of the marker that shows the hero's side in some battle modes. Not used yet.</summary>
    public Transform? SideMarkerPosition { get; set; }

    /// <summary>Deactivates the attack colliders, but keeps their parent active.</summary>
    public void DeactivateAttackColliders()
    {
        SetActive(AttackColliderRoot, true);
        SetActive(AttackCollider, false);
        SetActive(DashAttackCollider, false);
        SetActive(SkillCollider, false);
    }

    /// <summary>Activates or deactivates the colliders of one kind of attack.</summary>
    public void SetAttackColliders(AttackColliders type, bool isActive) => SetActive(type switch
    {
        AttackColliders.All => AttackColliderRoot,
        AttackColliders.Attack => AttackCollider,
        AttackColliders.DashAttack => DashAttackCollider,
        AttackColliders.Skill => SkillCollider,
        _ => null,
    }, isActive);

    private static void SetActive(SceneObject? collider, bool isActive)
    {
        if (collider != null) collider.ActiveSelf = isActive;
    }
}
