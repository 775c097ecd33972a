namespace Eightfold;

public static class TowerHelper
{
    /// <summary>
    /// Top floor. Its enemies depend on the season: two variants alternate, and the hard difficulty gets the one that
    /// the normal difficulty doesn't have.
    /// </summary>
    public const int FinalFloor = 50;

    /// <summary>Distance between two boss floors.</summary>
    public const int FloorsToBoss = 10;

    /// <summary>Id for floors that are the same in each season.</summary>
    private const int AnySeason = -1;

    /// <summary>
    /// Combines floor, difficulty and season variant into the id that the tables use. The variant is −1 for floors that
    /// are the same in each season.
    /// </summary>
    public static int CalculateCollapseFloorId(int floorId, int difficulty, int spawnFollowDifficultId) =>
        floorId + difficulty * 1000 + (spawnFollowDifficultId == AnySeason ? 0 : spawnFollowDifficultId * 10000);

    /// <summary>Returns the hazards of a floor with the indices of their positions.</summary>
    /// <param name="season">Number of this season's tower variant.</param>
    public static IEnumerable<(EffectEnvironmentElementData Hazard, int Place)> GetHazards(int floorId, DifficultLevel difficulty, int season) =>
        from map in new[] { season, AnySeason }.Select(tower => CalculateCollapseFloorId(floorId, (int)difficulty, tower)).Distinct()
        from hazard in GameLoaders.EffectEnvironmentTowerData.Get()!.CalculateEffectEnvironmentElementData(map)
        from place in hazard.CalculateSpawnFollowDifficultIds(map)
        select (hazard, place.SpawnId);

    /// <summary>Returns the enemies of a floor.</summary>
    /// <param name="season">Number of this season's tower variant.</param>
    public static StageSpawn GetTowerSpawn(int floorId, DifficultLevel difficulty, int season)
    {
        if (floorId == FinalFloor && difficulty != DifficultLevel.Normal) season = season == 1 ? 2 : 1;
        return Loaders.TowerSpawn.Get<StageSpawn>(CalculateCollapseFloorId(floorId, (int)difficulty, season))
            ?? Loaders.TowerSpawn.Get(CalculateCollapseFloorId(floorId, (int)difficulty, AnySeason))!;
    }
}
