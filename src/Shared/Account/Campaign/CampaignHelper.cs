using System.Numerics;

namespace Eightfold;

/// <summary>
/// Stages and maps are known by one number: world, difficulty, map and stage in their decimal places, as 110203 for the
/// third stage of the second map. Lands beside the campaign number theirs alike.
/// </summary>
public static class CampaignHelper
{
    private const int World = 100_000;
    private const int Difficulty = 10_000;
    internal const int Map = 100;

    /// <summary>What counts as a star in the mask of a stage.</summary>
    private const int Stars = 0b111;

    public static int CollapseStageId(int mapId, int stageId, DifficultLevel difficulty, int world = 1) =>
        world * World + (int)difficulty * Difficulty + mapId * Map + stageId;

    public static (int World, DifficultLevel Difficulty, int MapId, int StageId) ExpandFullStageId(int fullStageId) =>
        (fullStageId / World, (DifficultLevel)(fullStageId % World / Difficulty), fullStageId % Difficulty / Map, fullStageId % Map);

    public static int GetFullMapId(int mapId, DifficultLevel difficulty, int world = 1) => CollapseStageId(mapId, 0, difficulty, world) / Map;

    public static (int World, DifficultLevel Difficulty, int MapId) ExpandFullMapId(int fullMapId)
    {
        var (world, difficulty, mapId, _) = ExpandFullStageId(fullMapId * Map);
        return (world, difficulty, mapId);
    }

    public static int GetNumberStar(int bitmask) => BitOperations.PopCount((uint)(bitmask & Stars));

    /// <summary>All stars of a map, from the masks of its stages.</summary>
    public static int GetTotalStar(Dictionary<int, int> stageProcess, int fullMapId) =>
        stageProcess.Where(stage => stage.Key / Map == fullMapId).Sum(stage => GetNumberStar(stage.Value));

    /// <summary>Whether a reward of a map is reached and not claimed yet.</summary>
    /// <param name="starsRequired">For each reward, in the order of the bits that tell which are claimed.</param>
    public static bool IsHaveUnClaimReward(IReadOnlyList<int> starsRequired, int stars, int claimed) =>
        starsRequired.Where((required, index) => required <= stars && (claimed >> index & 1) == 0).Any();
}
