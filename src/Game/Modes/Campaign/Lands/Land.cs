namespace Eightfold;

/// <summary>A land beside the campaign, with its own stars and rewards.</summary>
/// <param name="Name">As developers call it.</param>
/// <param name="Stars">What its stars earn: by group of servers in a hero's land, by the run of the event in the others.</param>
/// <param name="FindPlayer">Null as long as nothing is known of the player there.</param>
public sealed record Land(string Name, Loader<GameStarReward> Stars, Func<PlayerLand?> FindPlayer, GameEventType? Event = null)
{
    public static readonly Land[] All =
    [
        Of("Videvu", Loaders.HeroBoostGameStarRewardVidevu, PlayerDataType.VIDEVU_BOOST),
        Of("Ruziro", Loaders.HeroBoostGameStarRewardRuziro, PlayerDataType.RUZIRO_BOOST),
        Of("Raredu", Loaders.HeroBoostGameStarRewardRaredu, PlayerDataType.RAREDU_BOOST),
        Of("Zezozir", Loaders.HeroBoostGameStarRewardZezozir, PlayerDataType.ZEZOZIR_BOOST),
        Of("Rudevav", Loaders.HeroBoostGameStarRewardRudevav, PlayerDataType.RUDEVAV_BOOST),
        Of("DeraZududed", Loaders.HeroBoostGameStarRewardDeraZududed, PlayerDataType.DERA_ZUDUDED_BOOST),
        new("Frozen", Loaders.EventFrozenGameStarReward, () => DataAccountPlayer.PlayerEvents.PlayerEventFrozenLand, GameEventType.EVENT_FROZEN_LAND),
        new("Raredu, for a while", Loaders.EventRareduGameStarReward, () => DataAccountPlayer.PlayerEvents.PlayerEventRareduLand, GameEventType.EVENT_RAREDU_LAND),
    ];

    public PlayerLand? Player => FindPlayer();

    private int DataId => Event is { } type ? DataAccountPlayer.PlayerEventTimes.GetEventTime(type)?.DataId ?? 0 : DataAccountPlayer.PlayerBasicInfo?.Server ?? 0;

    /// <inheritdoc cref="CampaignHelper.IsHaveUnClaimMapStarReward"/>
    public bool IsHaveUnClaimMapStarReward(int fullMapId) => Player is { } player && Stars.Get(DataId) is { } rewards
        && rewards.IsWaiting(fullMapId, player.CampaignProcess, player.MapStarsReward);

    private static Land Of(string name, Loader<GameStarReward> stars, PlayerDataType record) =>
        new(name, stars, () => DataAccountPlayer.PlayerHeroBoosts.GetValueOrDefault(record));
}
