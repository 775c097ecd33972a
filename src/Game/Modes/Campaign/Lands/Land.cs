namespace Eightfold;

/// <summary>A land beside the campaign, with its own stars and rewards: a hero's, or one that an event opens.</summary>
/// <param name="Name">As developers call it.</param>
/// <param name="Stars">What its stars earn: by group of servers in a hero's land, by the run of the event in the others.</param>
/// <param name="ClaimStars">Asks for one of these rewards.</param>
/// <param name="Part">What the account keeps of a hero's land.</param>
/// <param name="HeroId">Whose land it is; -1 for that of an event.</param>
public sealed record Land(string Name, Loader<GameStarReward> Stars, OpCode ClaimStars, PlayerDataType Part = default, int HeroId = -1, LiveEvent<PlayerLand>? Event = null)
{
    /// <summary>Its stars are counted and rewarded in the same way.</summary>
    public static readonly Land Campaign = new("Campaign", Loaders.GameStarReward, OpCode.CAMPAIGN_CLAIM_STAR_REWARD);

    public static readonly Land[] OfHeroes =
    [
        new("Videvu", Loaders.HeroBoostGameStarRewardVidevu, OpCode.VIDEVU_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.VIDEVU_BOOST, HeroId: 2),
        new("Ruziro", Loaders.HeroBoostGameStarRewardRuziro, OpCode.RUZIRO_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.RUZIRO_BOOST, HeroId: 3),
        new("Raredu", Loaders.HeroBoostGameStarRewardRaredu, OpCode.RAREDU_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.RAREDU_BOOST, HeroId: 5),
        new("Zezozir", Loaders.HeroBoostGameStarRewardZezozir, OpCode.ZEZOZIR_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.ZEZOZIR_BOOST, HeroId: 4),
        new("Rudevav", Loaders.HeroBoostGameStarRewardRudevav, OpCode.RUDEVAV_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.RUDEVAV_BOOST, HeroId: 6),
        new("DeraZududed", Loaders.HeroBoostGameStarRewardDeraZududed, OpCode.DERA_ZUDUDED_BOOST_LAND_STAR_REWARD_CLAIM, PlayerDataType.DERA_ZUDUDED_BOOST, HeroId: 7),
    ];

    public static readonly Land[] All =
    [
        .. OfHeroes,
        new("Frozen", Loaders.EventFrozenGameStarReward, OpCode.EVENT_FROZEN_LAND_STAR_REWARD_CLAIM, Event: LiveEvents.FrozenLand),
        new("Raredu, for a while", Loaders.EventRareduGameStarReward, OpCode.EVENT_RAREDU_LAND_STAR_REWARD_CLAIM, Event: LiveEvents.RareduLand),
    ];

    /// <summary>Null as long as nothing is known of the player there.</summary>
    public PlayerLand? Player => Event is null ? DataAccountPlayer.PlayerHeroBoosts.GetValueOrDefault(Part) : Event.Player;

    public IStarRecord? Collected => this == Campaign ? DataAccountPlayer.PlayerCampaign : Player;

    /// <summary>What the stars of its maps earn now.</summary>
    public GameStarReward? Rewards => Stars.Get(DataId);

    private int DataId => Event is null ? DataAccountPlayer.PlayerBasicInfo?.Server ?? 0 : DataAccountPlayer.PlayerEventTimes.GetEventTime(Event.Type)?.DataId ?? 0;

    /// <inheritdoc cref="CampaignHelper.IsHaveUnClaimMapStarReward"/>
    public bool IsHaveUnClaimMapStarReward(int fullMapId) => Collected is { } own && Rewards?.IsWaiting(fullMapId, own.CampaignProcess, own.RewardsClaimed) == true;
}
