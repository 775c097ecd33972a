using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>What the medals of the trial buy: on one shelf for each player, on the other for whoever comes first.</summary>
    public static readonly LiveEvent<PlayerEventBossTrialShop> BossTrialShop = new(EVENT_BOSS_TRIAL_SHOP)
    {
        Shops =
        [
            TrialShelf(Loaders.EventBossTrialShop, OpCode.EVENT_BOSS_TRIAL_PERSONAL_SHOP_BUY),
            TrialShelf(Loaders.EventBossTrialServerShop, OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_BUY) with
            {
                Limits =
                [
                    new(buyer => buyer.Account.BoughtByAll(EVENT_BOSS_TRIAL_SHOP, buyer.Events.GetEventTime(EVENT_BOSS_TRIAL_SHOP)!.Season), pack => pack.Limit)
                ],
            },
        ],
        Money = MoneyType.HonorMedal, Screen = MainMenuPanelType.EventBossTrialMenuScreen,
    };

    /// <summary>The fastest of the season.</summary>
    public static readonly LiveEvent<RankingBoard<EventBossTrialRanking>> BossTrialLeaderboard = new(EVENT_BOSS_TRIAL_LEADERBOARD);

    private static PurchaseFamily TrialShelf(Loader<EventData<PurchaseData>> packs, OpCode request) =>
        Exchange(EVENT_BOSS_TRIAL_SHOP, packs, request, new ClaimWire(IdWidth.Short, IdWidth.Short, Switches: 1) { IsIdFirst = true }) with
        {
            LastFree = buyer => Of<PlayerEventBossTrialShop>(EVENT_BOSS_TRIAL_SHOP, buyer).FreePackClaimTime, IsForAll = true, IsAskedAbout = true,
            VideoPlace = pack => $"event_boss_trial_shop_{pack.Id}",
        };
}
