namespace Eightfold;

/// <summary>Tells after a battle what the victory has opened.</summary>
public sealed class FeatureNews : SceneComponent
{
    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, static won =>
    {
        foreach (var feature in DataAccountPlayer.ServerFeatureManager.ServerFeatures)
        {
            if (!won.IsFirst || feature.State != ServerFeatureState.OPEN_BY_CAMPAIGN || feature.StageCampaignRequired != won.FullStageId) continue;
            // For each player it begins only now.
            if (feature.FeatureId == FeatureType.PET_BINGO) AccountDataHandler.GetPlayerData(PlayerDataType.PET_BINGO);
            ModuleUIUnlockFeature.Queue(feature.FeatureId);
        }
    });
}
