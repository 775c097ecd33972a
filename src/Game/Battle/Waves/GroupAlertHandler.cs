namespace Eightfold;

/// <summary>Connects several arenas: as soon as an enemy in one of them sees the hero, those in the others attack as well.</summary>
public sealed class GroupAlertHandler : SceneComponent
{
    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; set; } = [];

    protected override void OnEveryFrame()
    {
        var alerted = SpawnPoints.FindIndex(zone => zone.AlertedCharacter != null);
        for (var i = 0; i < SpawnPoints.Count && alerted >= 0; i++)
            if (i != alerted)
                SpawnPoints[i].AlertSpawnPoint(SpawnPoints[alerted].AlertedCharacter!);
    }
}
