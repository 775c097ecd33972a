namespace Eightfold;

/// <summary>A land beside the campaign, with its own stars and rewards: a hero's, or one that an event opens.</summary>
/// <param name="Name">As developers call it.</param>
/// <param name="Stars">What its stars earn: by group of servers in a hero's land, by the run of the event in the others.</param>
/// <param name="Part">What the account keeps of a hero's land.</param>
/// <param name="HeroId">Whose land it is; -1 for that of an event.</param>
public sealed record Land(string Name, Loader<GameStarReward> Stars, PlayerDataType Part = default, int HeroId = -1, LiveEvent<PlayerLand>? Event = null)
{
    public static readonly Land[] OfHeroes =
    [
        new("Videvu", Loaders.HeroBoostGameStarRewardVidevu, PlayerDataType.VIDEVU_BOOST, HeroId: 2),
        new("Ruziro", Loaders.HeroBoostGameStarRewardRuziro, PlayerDataType.RUZIRO_BOOST, HeroId: 3),
        new("Raredu", Loaders.HeroBoostGameStarRewardRaredu, PlayerDataType.RAREDU_BOOST, HeroId: 5),
        new("Zezozir", Loaders.HeroBoostGameStarRewardZezozir, PlayerDataType.ZEZOZIR_BOOST, HeroId: 4),
        new("Rudevav", Loaders.HeroBoostGameStarRewardRudevav, PlayerDataType.RUDEVAV_BOOST, HeroId: 6),
        new("DeraZududed", Loaders.HeroBoostGameStarRewardDeraZududed, PlayerDataType.DERA_ZUDUDED_BOOST, HeroId: 7),
    ];

    public static readonly Land[] All =
    [
        .. OfHeroes,
        new("Frozen", Loaders.EventFrozenGameStarReward, Event: LiveEvents.FrozenLand),
        new("Raredu, for a while", Loaders.EventRareduGameStarReward, Event: LiveEvents.RareduLand),
    ];

    /// <summary>Null as long as nothing is known of the player there.</summary>
    public PlayerLand? Player => Event is null ? DataAccountPlayer.PlayerHeroBoosts.GetValueOrDefault(Part) : Event.Player;

    private int DataId => Event is null ? DataAccountPlayer.PlayerBasicInfo?.Server ?? 0 : DataAccountPlayer.PlayerEventTimes.GetEventTime(Event.Type)?.DataId ?? 0;

    /// <inheritdoc cref="CampaignHelper.IsHaveUnClaimMapStarReward"/>
    public bool IsHaveUnClaimMapStarReward(int fullMapId) => Player is { } player && Stars.Get(DataId) is { } rewards
        && rewards.IsWaiting(fullMapId, player.CampaignProcess, player.MapStarsReward);
}
