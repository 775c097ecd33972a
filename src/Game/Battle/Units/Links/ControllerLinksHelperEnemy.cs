namespace Eightfold;

public sealed class ControllerLinksHelperEnemy : ControllerLinksHelperBase
{
    /// <summary>What it leaves behind when it is fast.</summary>
    public AfterImages? SkeletonGhost { get; set; }

    public Transform? HealthBarFollowPoint { get; set; }

    /// <summary>Its collider is what the enemy sees.</summary>
    public SceneObject? FovObject { get; set; }

    /// <summary>Shines around elites.</summary>
    public SceneObject? EffectSpec { get; set; }
}
