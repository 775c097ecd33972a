namespace Eightfold;

/// <summary>The map of a stage: where it ends, where the hero begins, and the zones that send its enemies.</summary>
public sealed class ManagerMapPVE : ManagerMapBase
{
    public Transform MapLeft { get; set; } = null!;

    public Transform MapRight { get; set; } = null!;

    public Transform PosStartPlayer { get; set; } = null!;

    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; } = [];
}
