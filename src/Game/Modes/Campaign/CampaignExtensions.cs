using System.Numerics;

namespace Eightfold;

/// <summary>The local player's progress in the campaign, and the layout of its maps.</summary>
public static class CampaignExtensions
{
    private static LandProgress Progress => MapLevelManager.Campaign;

    private static PlayerCampaign? Player => DataAccountPlayer.PlayerCampaign;

    /// <summary>Whether the player can claim a star reward on a map.</summary>
    public static bool HasUnclaimedStarReward(int fullMapId) =>
        Player is { } player && AssetPaths.MapStarRewards.Get()!.HasUnclaimedReward(fullMapId, player.QuestMasks, player.ClaimedStarRewardMasks);

    /// <summary>Whether the player can claim a star reward on any map.</summary>
    public static bool HasAnyUnclaimedStarReward() => MapsWithUnclaimedReward.Any();

    /// <summary>Whether the player can claim a star reward on any map of a world.</summary>
    public static bool HasUnclaimedStarRewardIn(int world) =>
        MapsWithUnclaimedReward.Any(map => CampaignHelper.ExpandFullStageId(map * CampaignHelper.MapFactor).World == world);

    private static IEnumerable<int> MapsWithUnclaimedReward =>
        Player?.QuestMasks.Keys.Select(stage => stage / CampaignHelper.MapFactor).Distinct().Where(HasUnclaimedStarReward) ?? [];

    /// <summary>Limits a map to the furthest one that the player has reached.</summary>
    public static int ClampToReachedMap(int fullMapId) => Math.Min(fullMapId, Progress.NextStageId / CampaignHelper.MapFactor);

    /// <summary>Returns the furthest unlocked map of a world at a difficulty, or the player's current map if none is unlocked.</summary>
    public static int GetFurthestMap(DifficultyLevel difficulty, int world)
    {
        var (progress, currentMap) = (Progress, Progress.NextStageId / CampaignHelper.MapFactor);
        return AssetPaths.CampaignConfig.Get()!.GetMaps(world, difficulty).Where(map => progress.IsUnlocked(map, 1, difficulty))
            .Select(map => CampaignHelper.GetFullMapId(map, difficulty, world)).Where(map => map <= currentMap).DefaultIfEmpty(currentMap).Max();
    }

    /// <summary>Whether the player has won the last stage of a world.</summary>
    public static bool IsWorldCompleted(int worldId) => Player?.NewestClearedStage >= AssetPaths.CampaignConfig.Get()!.GetLastStageOfWorld(worldId);

    /// <summary>Returns the position of a stage's node on its map, in pixels. Stages alternate between two heights.</summary>
    public static Vector2 GetNodePosition(int stageId) => new(80 + 160 * (stageId - 1), stageId % 2 == 1 ? -110 : 190);
}
