namespace Eightfold;

/// <summary>The lands as the player finds them.</summary>
public static class OwnLands
{
    extension(Land land)
    {
        /// <summary>Null as long as nothing is known of the player there.</summary>
        public PlayerLand? Player => land.Event is null ? DataAccountPlayer.PlayerHeroBoosts.GetValueOrDefault(land.Part) : land.Event.Player;

        /// <summary>How it is called above its maps.</summary>
        public string Title => land.Event?.Name.Localize() ?? UtilityGame.Format("hero_land".Localize(), HeroBannerInfo.Of(land.HeroId).GetHeroNameLocalized());

        /// <summary>How one of its maps is called.</summary>
        public string PlaceOf(int map) => land == Land.Campaign ? UtilityGame.GetMapName(map) : land.Title;

        public CampaignConfig Config => land.ConfigFor(PlayerContext.Local);

        /// <summary>How far the player is.</summary>
        public LandProgress Progress => land.ProgressOf(PlayerContext.Local);

        /// <summary>Where his stars are noted.</summary>
        public IStageProgress? Collected => land == Land.Campaign ? DataAccountPlayer.PlayerCampaign : land.Player;

        /// <summary>What the stars of its maps earn now.</summary>
        public GameStarReward Rewards => land.StarRewardsFor(PlayerContext.Local);

        /// <inheritdoc cref="OwnCampaign.IsHaveUnClaimMapStarReward"/>
        public bool IsHaveUnClaimMapStarReward(int fullMapId) =>
            land.Collected is { } own && land.Rewards.HasUnclaimedReward(fullMapId, own.CampaignProcess, own.RewardsClaimed);

        /// <summary>Who waits there; null where nobody does. In the campaign others are tried out.</summary>
        public StageSpawn? WavesOf(int stage) =>
            land == Land.Campaign ? MapLevelManager.GetStageSpawn(stage, Trials.CampaignLevelDesign) : land.WavesFor(PlayerContext.Local, stage);
    }
}
