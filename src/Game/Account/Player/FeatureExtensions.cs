namespace Eightfold;

/// <summary>Whether features are unlocked for the local player, and the messages that name their missing requirements.</summary>
public static class FeatureExtensions
{
    extension(ServerFeature feature)
    {
        public bool IsOpenByTime() => feature.OpeningTime < 1 || feature.OpeningTime < GameManager.GetCurrentTime();

        public bool IsOpenByVersion()
        {
            if (feature.MinClientVersion.Length == 0) return true;
            if (System.Version.TryParse(feature.MinClientVersion, out _)) return feature.MinClientVersion.CompareVersion(UtilityGame.GetVersion()) <= 0;
            Log.Warning($"{feature.FeatureId} requires \"{feature.MinClientVersion}\", which isn't a version");
            return false;
        }

        public bool IsOpenByTimeAndVersion() => feature.IsOpenByTime() && feature.IsOpenByVersion();

        public bool IsOpenByCampaign() => DataAccountPlayer.PlayerCampaign?.HasClearedStage(feature.RequiredStageId) == true;

        public bool IsOpen() => feature.IsOpenInState(feature.State);

        /// <summary>
        /// Whether a feature with these requirements is open when it is in this state. Callers can pass a default state
        /// if the server has sent none.
        /// </summary>
        public bool IsOpenInState(ServerFeatureState state) => state switch
        {
            ServerFeatureState.OPEN => true,
            ServerFeatureState.COMING_SOON or ServerFeatureState.MAINTAIN or ServerFeatureState.HIDE_TO_CONDITION => feature.IsOpenByTimeAndVersion(),
            ServerFeatureState.OPEN_BY_CAMPAIGN => feature.IsOpenByCampaign(),
            _ => false,
        };
    }

    extension(ServerFeatureManager features)
    {
        /// <summary>Whether the feature is open; false if the server hasn't sent it.</summary>
        public bool IsOpen(FeatureType feature) => features.GetFeature(feature)?.IsOpen() == true;
    }

    extension(FeatureRequirements config)
    {
        /// <summary>Whether the server has activated the feature.</summary>
        public bool IsActivated(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);

        /// <summary>Message that names the missing requirement.</summary>
        public string GetLockedMessage(FeatureType feature) =>
            config.GetRequirement(feature)?.GetLockedMessage(DataAccountPlayer.ServerFeatureManager.GetFeature(feature)?.RequiredStageId ?? 0)
            ?? TextKeys.FEATURE_IS_OPEN.Localize();
    }

    extension(FeatureRequirement feature)
    {
        /// <summary>Whether the player has the required level and has cleared the required campaign stage.</summary>
        public bool CanPlay() => feature.HasRequiredLevel && IsStagePassed(feature.RequiredStageId);

        private bool HasRequiredLevel => DataAccountPlayer.PlayerBasicInfo?.Level >= feature.RequiredLevel;

        /// <param name="requiredStageId">Campaign stage that the server requires.</param>
        public string GetLockedMessage(int requiredStageId)
        {
            if (!feature.HasRequiredLevel) return UtilityGame.Format(TextKeys.UNLOCKED_AT_LEVEL.Localize(), feature.RequiredLevel);
            if (IsStagePassed(requiredStageId)) return TextKeys.FEATURE_IS_OPEN.Localize();
            var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(requiredStageId);
            return UtilityGame.Format(TextKeys.PASS_STAGE_TO_UNLOCK_FEATURE.Localize(), map, stage, UtilityGame.GetDifficultyName(difficulty));
        }
    }

    private static bool IsStagePassed(int stage) => stage < 1 || DataAccountPlayer.PlayerCampaign?.HasClearedStage(stage) == true;
}
