using System.Numerics;

namespace Eightfold;

/// <summary>
/// Helpers for full stage ids and for the stars of maps. The decimal digits of a full stage id encode world,
/// difficulty, map and stage: 110203 is stage 3 of map 2 in world 1, at difficulty 1. Stages outside the campaign use
/// the same scheme.
/// </summary>
public static class CampaignHelper
{
    private const int WorldFactor = 100_000;
    private const int DifficultyFactor = 10_000;
    internal const int MapFactor = 100;

    /// <summary>Bits of a stage's quest mask that stand for stars.</summary>
    private const int StarMask = 0b111;

    public static int GetFullStageId(int mapId, int stageId, DifficultyLevel difficulty, int world = 1) =>
        world * WorldFactor + (int)difficulty * DifficultyFactor + mapId * MapFactor + stageId;

    public static (int World, DifficultyLevel Difficulty, int MapId, int StageId) ExpandFullStageId(int fullStageId) =>
        (fullStageId / WorldFactor, (DifficultyLevel)(fullStageId % WorldFactor / DifficultyFactor), fullStageId % DifficultyFactor / MapFactor,
            fullStageId % MapFactor);

    public static int GetFullMapId(int mapId, DifficultyLevel difficulty, int world = 1) => GetFullStageId(mapId, 0, difficulty, world) / MapFactor;

    public static (int World, DifficultyLevel Difficulty, int MapId) ExpandFullMapId(int fullMapId)
    {
        var (world, difficulty, mapId, _) = ExpandFullStageId(fullMapId * MapFactor);
        return (world, difficulty, mapId);
    }

    public static int GetStarCount(int questMask) => BitOperations.PopCount((uint)(questMask & StarMask));

    /// <summary>Sums the stars of a map, from the quest masks of its stages.</summary>
    public static int GetTotalStars(Dictionary<int, int> questMasks, int fullMapId) =>
        questMasks.Where(stage => stage.Key / MapFactor == fullMapId).Sum(stage => GetStarCount(stage.Value));

    /// <summary>Whether any star reward of a map is reached but not claimed yet.</summary>
    /// <param name="starsRequired">Stars needed for each reward, in the order of the bits of <paramref name="claimedBits"/>.</param>
    public static bool HasUnclaimedReward(IReadOnlyList<int> starsRequired, int stars, int claimedBits) =>
        starsRequired.Where((required, index) => required <= stars && (claimedBits >> index & 1) == 0).Any();
}
