using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Passes: levels that one plays for, and what they bring on one line or two.</summary>
public static partial class LiveEvents
{
    private static readonly PassClaim[] BattlePassLevels =
    [
        new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, Loaders.EventBattlePassBasic, new ClaimWire(IdWidth.Int, Kind: 1), isPremium: false),
        new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, Loaders.EventBattlePassPremium, new ClaimWire(IdWidth.Int, Kind: 2), isPremium: true),
    ];
    private static readonly QuestClaim[] BattlePassQuests =
    [
        new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM, Loaders.EventBattlePassDaily, new ClaimWire(IdWidth.Int, Kind: 1))
        {
            List = standing => ((PlayerEventBattlePass)standing).DailyQuests
        },
        new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM, Loaders.EventBattlePassWeekly, new ClaimWire(IdWidth.Int, Kind: 2))
        {
            List = standing => ((PlayerEventBattlePass)standing).WeeklyQuests
        },
    ];
    public static readonly LiveEvent<PlayerEventBattlePass> BattlePass = new(EVENT_BATTLE_PASS)
    {
        Screen = MainMenuPanelType.BattlePassScreen, Claims = [.. BattlePassLevels, .. BattlePassQuests],
        AllClaims = [new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM_ALL, BattlePassLevels), new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM_ALL, BattlePassQuests)],
        Ladder = new(MoneyType.EventBattlePassExp, Loaders.EventBattlePassExp)
        {
            Prices = Loaders.EventBattlePassLevels, Buy = OpCode.EVENT_BATTLE_PASS_LEVEL_BUY
        },
        Shop = PassPacks.Opening<PlayerEventBattlePass>(EVENT_BATTLE_PASS, Loaders.EventBattlePassData, OpCode.EVENT_BATTLE_PASS_PURCHASE),
        Moved = NotificationType.EVENT_BATTLE_PASS_QUEST_UPDATE, Complete = NotificationType.EVENT_BATTLE_PASS_QUEST_COMPLETE,
    };

    private static readonly PassClaim[] MidAutumnLevels =
        [new(OpCode.EVENT_MID_AUTUMN_LEVEL_CLAIM, Loaders.EventMidAutumnRewards, new ClaimWire(IdWidth.Int, Kind: 2), isPremium: true)];
    private static readonly QuestClaim[] MidAutumnQuests =
    [
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, Loaders.EventMidAutumnDaily, new ClaimWire(IdWidth.Int, Kind: 1))
        {
            List = standing => ((PlayerEventBattlePassMidAutumn)standing).DailyQuests
        },
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, Loaders.EventMidAutumnWeekly, new ClaimWire(IdWidth.Int, Kind: 2))
        {
            List = standing => ((PlayerEventBattlePassMidAutumn)standing).WeeklyQuests
        },
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, Loaders.EventMidAutumnTrial, new ClaimWire(IdWidth.Int, Kind: 3))
        {
            List = standing => ((PlayerEventBattlePassMidAutumn)standing).TrialBossQuests
        },
    ];
    public static readonly LiveEvent<PlayerEventBattlePassMidAutumn> MidAutumnPass = new(EVENT_MID_AUTUMN)
    {
        Screen = MainMenuPanelType.EventBattlePassMidAutumn, Claims = [.. MidAutumnLevels, .. MidAutumnQuests],
        AllClaims = [new(OpCode.EVENT_MID_AUTUMN_LEVEL_CLAIM_ALL, MidAutumnLevels), new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM_ALL, MidAutumnQuests)],
        Ladder = new(MoneyType.EventMidAutumnExp, Loaders.EventMidAutumnExp),
        Shops =
        [
            PassPacks.Opening<PlayerEventBattlePassMidAutumn>(EVENT_MID_AUTUMN, Loaders.EventBattlePassMidAutumn, OpCode.EVENT_MID_AUTUMN_PURCHASE),
            PassPacks.MidAutumnLevels
        ],
        Moved = NotificationType.EVENT_MID_AUTUMN_QUEST_UPDATE, Complete = NotificationType.EVENT_MID_AUTUMN_QUEST_COMPLETE,
        Renewing = [NotificationType.EVENT_MID_AUTUMN_QUEST_UPDATE, NotificationType.EVENT_MID_AUTUMN_QUEST_COMPLETE],
    };

    private static readonly PassClaim[] FrozenGloryLevels =
    [
        new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, Loaders.EventFrozenGloryBasic, IdWidth.None, isPremium: false),
        new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, Loaders.EventFrozenGloryPremium, IdWidth.None, isPremium: true),
    ];
    public static readonly LiveEvent<PlayerEventFrozenGlory> FrozenGlory = new(EVENT_FROZEN_GLORY)
    {
        Screen = MainMenuPanelType.EventFrozenGloryReward, Claims = FrozenGloryLevels,
        AllClaims = [new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, FrozenGloryLevels)],
        Ladder = new(MoneyType.FrozenLandBattlePassExp, Loaders.EventFrozenGloryExp),
        Shop = PassPacks.Opening<PlayerEventFrozenGlory>(EVENT_FROZEN_GLORY, Loaders.EventFrozenGloryData, OpCode.EVENT_FROZEN_GLORY_PURCHASE_PACK),
    };

    private static readonly PassClaim[] DeraZududedLevels =
        [new(OpCode.DERA_ZUDUDED_PASS_LEVEL_CLAIM, Loaders.DeraZududedPassLines, IdWidth.Int, isPremium: true)];
    private static readonly QuestClaim[] DeraZududedQuests =
        [new(OpCode.DERA_ZUDUDED_PASS_QUEST_CLAIM, Loaders.DeraZududedPassQuests, new ClaimWire(IdWidth.Int))
        {
            List = standing => ((PlayerDeraZududedPass)standing).Quests
        }];
    public static readonly LiveEvent<PlayerDeraZududedPass> DeraZududedPass = new(EVENT_DERA_ZUDUDED_PASS)
    {
        Screen = MainMenuPanelType.EventDeraZududedPassScreen, Claims = [.. DeraZududedLevels, .. DeraZududedQuests],
        AllClaims = [new(OpCode.DERA_ZUDUDED_PASS_LEVEL_CLAIM_ALL, DeraZududedLevels), new(OpCode.DERA_ZUDUDED_PASS_QUEST_CLAIM_ALL, DeraZududedQuests)],
        Ladder = new(MoneyType.EventDeraZududedPass, Loaders.DeraZududedPassExp)
        {
            Prices = Loaders.DeraZududedPassPrices, Buy = OpCode.DERA_ZUDUDED_PASS_LEVEL_BUY
        },
        Shop = PassPacks.Opening<PlayerDeraZududedPass>(EVENT_DERA_ZUDUDED_PASS, Loaders.EventDeraZududedPassDataAsset, OpCode.DERA_ZUDUDED_PASS_PURCHASE),
        OwnTime = (account, rules) =>
            ((PlayerDeraZududedPass)account.Get(EVENT_DERA_ZUDUDED_PASS, static () => new PlayerDeraZududedPass())).TimeStart is > 0 and var start
                ? (start, start + rules.Get(Loaders.DeraZududedPassDuration).Seconds) : default,
        Moved = NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE, Complete = NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE,
    };

    private static readonly PassClaim[] ProgressionLevels =
    [
        new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM, Loaders.EventProgressionPassBasic, new ClaimWire(IdWidth.Int, Kind: 1), isPremium: false),
        new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM, Loaders.EventProgressionPassPremium, new ClaimWire(IdWidth.Int, Kind: 2), isPremium: true),
    ];
    private static readonly QuestClaim[] ProgressionQuests =
        [new(OpCode.EVENT_PROGRESSION_PASS_QUEST_CLAIM, Loaders.EventProgressionPassDaily, new ClaimWire(IdWidth.Int))
        {
            List = standing => ((PlayerEventProgressionPass)standing).DailyQuests
        }];

    /// <summary>It begins with the account and goes with it; what one does there is never asked for twice.</summary>
    public static readonly LiveEvent<PlayerEventProgressionPass> ProgressionPass = new(EVENT_PROGRESSION_PASS)
    {
        Screen = MainMenuPanelType.ProgressionPassScreen, Claims = [.. ProgressionLevels, .. ProgressionQuests],
        AllClaims =
        [
            new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM_ALL, ProgressionLevels), new(OpCode.EVENT_PROGRESSION_PASS_QUEST_CLAIM_ALL, ProgressionQuests)
        ],
        Ladder = new(MoneyType.EventProgressionPassExp, Loaders.EventProgressionPassExp)
        {
            Prices = Loaders.EventProgressionPassLevels, Buy = OpCode.EVENT_PROGRESSION_PASS_LEVEL_BUY
        },
        Shop = PassPacks.Opening<PlayerEventProgressionPass>(EVENT_PROGRESSION_PASS, Loaders.EventProgressionPassData, OpCode.EVENT_PROGRESSION_PASS_PURCHASE),
        Moved = NotificationType.EVENT_PROGRESSION_PASS_QUEST_UPDATE, Complete = NotificationType.EVENT_PROGRESSION_PASS_QUEST_COMPLETE,
    };

    public static readonly LiveEvent<PlayerEventOffers> BattlePassShop = new(EVENT_SHOP_BATTLE_PASS)
    {
        Screen = MainMenuPanelType.ShopBattlePassScreen, Money = MoneyType.BattlePassCoin,
        Shop = Exchange(EVENT_SHOP_BATTLE_PASS, Loaders.EventShopBattlePassData, OpCode.EVENT_BATTLE_PASS_SHOP, IdWidth.Short) with { IsAskedAbout = true },
    };
}
