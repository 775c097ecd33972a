using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>
    /// Shop that accepts the medals of the boss trial. The first family of packs has a limit for each player. All
    /// players of the server share the stock of the second one.
    /// </summary>
    public static readonly LiveEvent<PlayerEventBossTrialShop> BossTrialShop = new(EVENT_BOSS_TRIAL_SHOP)
    {
        Shops =
        [
            CreateTrialPacks(AssetPaths.BossTrialShopPacks, OpCode.EVENT_BOSS_TRIAL_PERSONAL_SHOP_BUY),
            CreateTrialPacks(AssetPaths.BossTrialServerShopPacks, OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_BUY) with
            {
                Limits =
                [
                    new(player => player.Account.GetServerPurchases(EVENT_BOSS_TRIAL_SHOP, player.Events.GetRun(EVENT_BOSS_TRIAL_SHOP)!.Season),
                        pack => pack.MaxPurchases)
                ],
            },
        ],
        EventCurrency = MoneyType.HonorMedal, Screen = PanelType.EventBossTrialMenuScreen,
    };

    /// <summary>Ranking of the season's fastest players.</summary>
    public static readonly LiveEvent<RankingBoard<BossTrialRankingRow>> BossTrialLeaderboard = new(EVENT_BOSS_TRIAL_LEADERBOARD);

    private static PackFamily CreateTrialPacks(AssetPath<EventData<PackCollection>> packs, OpCode request) =>
        CreateExchangePacks(EVENT_BOSS_TRIAL_SHOP, packs, request,
            new ClaimFormat(IdWidth.Short, IdWidth.Short, FlagCount: 1) { IsIdBeforeRewards = true }) with
        {
            LastFreeOrAdPurchases = player => RecordOf<PlayerEventBossTrialShop>(EVENT_BOSS_TRIAL_SHOP, player).LastFreeOrAdPurchases, HasSharedStock = true,
            NeedsConfirmation = true,
            AdPlacement = pack => $"event_boss_trial_shop_{pack.Id}",
        };
}
