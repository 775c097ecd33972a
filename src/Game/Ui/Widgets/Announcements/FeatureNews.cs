namespace Eightfold;

/// <summary>Announces the features that a won campaign stage has unlocked.</summary>
public sealed class FeatureNews : SceneComponent
{
    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, static victory =>
    {
        foreach (var feature in DataAccountPlayer.ServerFeatureManager.ServerFeatures)
        {
            if (!victory.IsFirst || feature.State != ServerFeatureState.OPEN_BY_CAMPAIGN || feature.RequiredStageId != victory.FullStageId) continue;
            // Pet bingo starts for each player when it is unlocked, so its data has to be requested now.
            if (feature.FeatureId == FeatureType.PET_BINGO) AccountDataHandler.RequestParts(PlayerDataType.PET_BINGO);
            NewFeaturePopup.Queue(feature.FeatureId);
        }
    });
}
