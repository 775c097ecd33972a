namespace Eightfold;

public static class TowerHelper
{
    /// <summary>
    /// Top floor. Its enemies depend on the season: two variants alternate, and the hard difficulty gets the one that
    /// the normal difficulty doesn't have.
    /// </summary>
    public const int FinalFloor = 50;

    /// <summary>Number of floors from one boss floor to the next.</summary>
    public const int FloorsToBoss = 10;

    /// <summary>Season variant of floors that are the same in each season.</summary>
    private const int AnySeason = -1;

    /// <summary>
    /// Combines floor, difficulty and season variant into the id that the tables use. The variant is −1 for floors that
    /// are the same in each season.
    /// </summary>
    public static int GetTableId(int floorId, int difficulty, int seasonVariant) =>
        floorId + difficulty * 1000 + (seasonVariant == AnySeason ? 0 : seasonVariant * 10000);

    /// <summary>Returns the hazards of a floor with the indices of their positions.</summary>
    /// <param name="seasonVariant">Number of this season's tower variant.</param>
    public static IEnumerable<(TowerHazard Hazard, int PositionIndex)> GetHazards(int floorId, DifficultyLevel difficulty, int seasonVariant) =>
        from map in new[] { seasonVariant, AnySeason }.Select(variant => GetTableId(floorId, (int)difficulty, variant)).Distinct()
        from hazard in GameAssetPaths.TowerHazards.Get()!.GetHazards(map)
        from position in hazard.GetPositions(map)
        select (hazard, position.PositionIndex);

    /// <summary>Returns the enemies of a floor.</summary>
    /// <param name="seasonVariant">Number of this season's tower variant.</param>
    public static StageSpawn GetTowerSpawn(int floorId, DifficultyLevel difficulty, int seasonVariant)
    {
        if (floorId == FinalFloor && difficulty != DifficultyLevel.Normal) seasonVariant = seasonVariant == 1 ? 2 : 1;
        return AssetPaths.TowerSpawn.Get<StageSpawn>(GetTableId(floorId, (int)difficulty, seasonVariant))
            ?? AssetPaths.TowerSpawn.Get(GetTableId(floorId, (int)difficulty, AnySeason))!;
    }
}
