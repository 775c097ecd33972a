namespace Eightfold;

public static class TowerHelper
{
    /// <summary>The last floor is as it is in this season, and the other way round on the harder side.</summary>
    public const int FinalFloor = 50;

    /// <summary>Somebody strong waits on each tenth floor.</summary>
    public const int FloorsToBoss = 10;

    /// <summary>The tower as it always is.</summary>
    private const int AnySeason = -1;

    /// <summary>By this number one knows a floor of a certain season; -1 for all that have none of their own.</summary>
    public static int CalculateCollapseFloorId(int floorId, int difficulty, int spawnFollowDifficultId) =>
        floorId + difficulty * 1000 + (spawnFollowDifficultId == AnySeason ? 0 : spawnFollowDifficultId * 10000);

    /// <summary>What hurts on a floor beside those who wait there, and at which places.</summary>
    /// <param name="season">Which tower it is in this season.</param>
    public static IEnumerable<(EffectEnvironmentElementData Hazard, int Place)> GetHazards(int floorId, DifficultLevel difficulty, int season) =>
        from map in new[] { season, AnySeason }.Select(tower => CalculateCollapseFloorId(floorId, (int)difficulty, tower)).Distinct()
        from hazard in GameLoaders.EffectEnvironmentTowerData.Get()!.CalculateEffectEnvironmentElementData(map)
        from place in hazard.CalculateSpawnFollowDifficultIds(map)
        select (hazard, place.SpawnId);

    /// <summary>Who waits on a floor.</summary>
    /// <param name="season">Which tower it is in this season.</param>
    public static StageSpawn GetTowerSpawn(int floorId, DifficultLevel difficulty, int season)
    {
        if (floorId == FinalFloor && difficulty != DifficultLevel.Normal) season = season == 1 ? 2 : 1;
        return Loaders.TowerSpawn.Get<StageSpawn>(CalculateCollapseFloorId(floorId, (int)difficulty, season))
            ?? Loaders.TowerSpawn.Get(CalculateCollapseFloorId(floorId, (int)difficulty, AnySeason))!;
    }
}
