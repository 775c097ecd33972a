namespace Eightfold;

/// <summary>Makes several arenas one: as soon as the enemies of one see the hero, those of the others turn on him too.</summary>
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
