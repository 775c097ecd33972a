namespace Eightfold.Server.Tests;

internal static class FeatureUnlocker
{
    /// <summary>Completes the stages that unlock features, and raises the player to level 2.</summary>
    public static void UnlockAll(GameServer server, Account account)
    {
        account.Info.Level = Math.Max(2, account.Info.Level);
        foreach (var feature in server.GetTable(AssetPaths.FeatureRequirements).Requirements)
            if (feature.RequiredStageId > 0 && !account.Get<PlayerCampaign>().HasClearedStage(feature.RequiredStageId))
                account.Get<PlayerCampaign>().QuestMasks[feature.RequiredStageId] = 1;
    }
}
