namespace Eightfold;

/// <summary>Extension members of lands that need the local player.</summary>
public static class LandExtensions
{
    extension(Land land)
    {
        /// <summary>The player's record in a hero land or event; null if none is loaded.</summary>
        public PlayerLand? Player => land.Event is null ? DataAccountPlayer.HeroLands.GetValueOrDefault(land.ProgressDataType) : land.Event.TypedProgress;

        /// <summary>Localized name of the land.</summary>
        public string Title => land.Event?.Name.Localize() ?? UtilityGame.Format("hero_land".Localize(), HeroProfile.Of(land.HeroId).GetLocalizedName());

        /// <summary>Localized name of a map.</summary>
        public string GetMapName(int mapId) => land == Land.Campaign ? UtilityGame.GetMapName(mapId) : land.Title;

        public CampaignConfig Config => land.ConfigFor(PlayerContext.Local);

        /// <summary>The player's progress in the land.</summary>
        public LandProgress Progress => land.ProgressOf(PlayerContext.Local);

        /// <summary>Stars that the player has earned, and the rewards claimed for them.</summary>
        public IStageProgress? StarProgress => land == Land.Campaign ? DataAccountPlayer.PlayerCampaign : land.Player;

        /// <summary>Rewards for collecting stars on the land's maps.</summary>
        public MapStarRewards StarRewards => land.StarRewardsFor(PlayerContext.Local);

        /// <inheritdoc cref="CampaignExtensions.HasUnclaimedStarReward"/>
        public bool HasUnclaimedStarReward(int fullMapId) =>
            land.StarProgress is { } progress && land.StarRewards.HasUnclaimedReward(fullMapId, progress.QuestMasks, progress.ClaimedRewardMasks);

        /// <summary>Enemies of a stage; null if it has none. The campaign's enemies may vary in A/B tests.</summary>
        public StageSpawn? WavesOf(int fullStageId) =>
            land == Land.Campaign ? MapLevelManager.GetStageSpawn(fullStageId, AbTests.CampaignVariant) : land.WavesFor(PlayerContext.Local, fullStageId);
    }
}
