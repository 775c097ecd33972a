namespace Eightfold;

/// <summary>References to the objects in an enemy's template.</summary>
public sealed class EnemyLinks : UnitLinks
{
    /// <summary>Afterimages of fast movements.</summary>
    public AfterImages? AfterImages { get; set; }

    /// <summary>Position of the health bar. Not used yet.</summary>
    public Transform? HealthBarFollowPoint { get; set; }

    /// <summary>Object with the collider that represents the enemy's field of view.</summary>
    public SceneObject? FovObject { get; set; }

    /// <summary>Glow around elites. Not used yet.</summary>
    public SceneObject? EliteGlow { get; set; }
}
