using System.Numerics;

namespace Eightfold;

/// <summary>How far the player is on the maps, and where their stages lie.</summary>
public static class OwnCampaign
{
    private static LandProgress Progress => MapLevelManager.Campaign;

    private static PlayerCampaign? Player => DataAccountPlayer.PlayerCampaign;

    /// <summary>Whether the stars of a map have earned something that waits there.</summary>
    public static bool IsHaveUnClaimMapStarReward(int fullMapId) =>
        Player is { } player && Loaders.GameStarReward.Get()!.HasUnclaimedReward(fullMapId, player.CampaignProcess, player.ClaimedStarRewards);

    /// <summary>The same for any map.</summary>
    public static bool GetIsNewStarRewardAll() => MapsWithReward.Any();

    /// <summary>The same for any map of a world.</summary>
    public static bool IsHaveStarRewardIn(int world) =>
        MapsWithReward.Any(map => CampaignHelper.ExpandFullStageId(map * CampaignHelper.MapUnit).World == world);

    private static IEnumerable<int> MapsWithReward =>
        Player?.CampaignProcess.Keys.Select(stage => stage / CampaignHelper.MapUnit).Distinct().Where(IsHaveUnClaimMapStarReward) ?? [];

    /// <summary>The map, or the player's own where he isn't as far yet.</summary>
    public static int GetMaxMapId(int fullMapId) => Math.Min(fullMapId, Progress.NextStage / CampaignHelper.MapUnit);

    /// <summary>The furthest map of a world that is open in that difficulty; the player's own where none is.</summary>
    public static int GetMaxMapByDifficult(DifficultLevel difficulty, int world)
    {
        var (progress, own) = (Progress, Progress.NextStage / CampaignHelper.MapUnit);
        return Loaders.CampaignConfig.Get()!.GetMaps(world, difficulty).Where(map => progress.IsUnlocked(map, 1, difficulty))
            .Select(map => CampaignHelper.GetFullMapId(map, difficulty, world)).Where(map => map <= own).DefaultIfEmpty(own).Max();
    }

    public static bool IsPassWorldWithId(int worldId) => Player?.Stage >= Loaders.CampaignConfig.Get()!.GetLastStageOfWorld(worldId);

    /// <summary>Of a stage on its map: they go up and down.</summary>
    public static Vector2 GetPosition(int stageId) => new(80 + 160 * (stageId - 1), stageId % 2 == 1 ? -110 : 190);
}
