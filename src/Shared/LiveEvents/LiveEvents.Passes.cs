/*
 * Defines passes, in which experience raises a level and levels release rewards on a basic track,
 * a premium track or both, and a shop for battle pass coins. A pass is put together from private
 * arrays of claims, which go both into Claims, for single requests, and into BulkClaims, for
 * claiming at once. Static fields are initialized in the order of their text, so those arrays have
 * to stand above the pass that uses them; below it they would still be null. Leveling names the
 * experience currency and the level table.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Passes: levels that the player reaches by playing, with one or two reward tracks.</summary>
public static partial class LiveEvents
{
    /// <summary>
    /// Both tracks use one request, so Variant tells them apart: 1 is basic and 2 is premium.
    /// Client and server share the numbers, so a change has to reach both sides.
    /// </summary>
    private static readonly PassClaim[] BattlePassLevels =
    [
        new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, AssetPaths.BattlePassBasicRewards, new ClaimFormat(IdWidth.Int, Variant: 1), isPremium: false),
        new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, AssetPaths.BattlePassPremiumRewards, new ClaimFormat(IdWidth.Int, Variant: 2), isPremium: true),
    ];
    /// <summary>
    /// Variant numbers the quest lists separately from the level tracks, because the request is a
    /// different one: here 1 is daily and 2 weekly.
    /// </summary>
    private static readonly QuestClaim[] BattlePassQuests =
    [
        new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM, AssetPaths.BattlePassDailyQuests, new ClaimFormat(IdWidth.Int, Variant: 1))
        {
            // Picks the list out of the record at the time of the call, so replaced daily quests
            // are seen. Another record type makes the cast throw.
            SelectQuests = progress => ((PlayerEventBattlePass)progress).DailyQuests
        },
        new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM, AssetPaths.BattlePassWeeklyQuests, new ClaimFormat(IdWidth.Int, Variant: 2))
        {
            SelectQuests = progress => ((PlayerEventBattlePass)progress).WeeklyQuests
        },
    ];
    /// <summary>
    /// Levels and quests each have a request of their own to claim them together, hence two entries
    /// in BulkClaims. Prices and BuyRequest belong together: they let the player buy levels.
    /// </summary>
    public static readonly LiveEvent<PlayerEventBattlePass> BattlePass = new(EVENT_BATTLE_PASS)
    {
        Screen = PanelType.BattlePassScreen, Claims = [.. BattlePassLevels, .. BattlePassQuests],
        BulkClaims = [new(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM_ALL, BattlePassLevels), new(OpCode.EVENT_BATTLE_PASS_QUEST_CLAIM_ALL, BattlePassQuests)],
        Leveling = new(MoneyType.EventBattlePassExp, AssetPaths.BattlePassLevels)
        {
            Prices = AssetPaths.BattlePassLevelPrices, BuyRequest = OpCode.EVENT_BATTLE_PASS_LEVEL_BUY
        },
        Shop = PassPacks.PremiumPacks<PlayerEventBattlePass>(EVENT_BATTLE_PASS, AssetPaths.BattlePassPacks, OpCode.EVENT_BATTLE_PASS_PURCHASE),
        ProgressNotification = NotificationType.EVENT_BATTLE_PASS_QUEST_UPDATE, ClaimableNotification = NotificationType.EVENT_BATTLE_PASS_QUEST_COMPLETE,
    };

    /// <summary>
    /// There is no basic track, and the single premium one has Variant 2, the same number as in the
    /// battle pass.
    /// </summary>
    private static readonly PassClaim[] MidAutumnLevels =
        [new(OpCode.EVENT_MID_AUTUMN_LEVEL_CLAIM, AssetPaths.MidAutumnPassRewards, new ClaimFormat(IdWidth.Int, Variant: 2), isPremium: true)];
    /// <summary>
    /// Three lists share one request: 1 is daily, 2 weekly and 3 the trial quests. A further list
    /// needs a number that isn't taken.
    /// </summary>
    private static readonly QuestClaim[] MidAutumnQuests =
    [
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, AssetPaths.MidAutumnDailyQuests, new ClaimFormat(IdWidth.Int, Variant: 1))
        {
            SelectQuests = progress => ((PlayerEventBattlePassMidAutumn)progress).DailyQuests
        },
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, AssetPaths.MidAutumnWeeklyQuests, new ClaimFormat(IdWidth.Int, Variant: 2))
        {
            SelectQuests = progress => ((PlayerEventBattlePassMidAutumn)progress).WeeklyQuests
        },
        new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM, AssetPaths.MidAutumnTrialQuests, new ClaimFormat(IdWidth.Int, Variant: 3))
        {
            SelectQuests = progress => ((PlayerEventBattlePassMidAutumn)progress).TrialBossQuests
        },
    ];
    /// <summary>
    /// With two families, the Shop property returns the first, the premium packs, so code that has
    /// to reach the level packs goes through Shops. Leveling has no Prices or BuyRequest, unlike
    /// that of the battle pass.
    /// </summary>
    public static readonly LiveEvent<PlayerEventBattlePassMidAutumn> MidAutumnPass = new(EVENT_MID_AUTUMN)
    {
        Screen = PanelType.EventBattlePassMidAutumn, Claims = [.. MidAutumnLevels, .. MidAutumnQuests],
        BulkClaims = [new(OpCode.EVENT_MID_AUTUMN_LEVEL_CLAIM_ALL, MidAutumnLevels), new(OpCode.EVENT_MID_AUTUMN_QUEST_CLAIM_ALL, MidAutumnQuests)],
        Leveling = new(MoneyType.EventMidAutumnExp, AssetPaths.MidAutumnPassLevels) { KeepsQuestsAtMaxLevel = true },
        Shops =
        [
            PassPacks.PremiumPacks<PlayerEventBattlePassMidAutumn>(EVENT_MID_AUTUMN, AssetPaths.MidAutumnPassPacks, OpCode.EVENT_MID_AUTUMN_PURCHASE),
            PassPacks.MidAutumnLevelPacks
        ],
        ProgressNotification = NotificationType.EVENT_MID_AUTUMN_QUEST_UPDATE, ClaimableNotification = NotificationType.EVENT_MID_AUTUMN_QUEST_COMPLETE,
        RefreshNotifications = [NotificationType.EVENT_MID_AUTUMN_QUEST_UPDATE, NotificationType.EVENT_MID_AUTUMN_QUEST_COMPLETE],
    };

    /// <summary>
    /// The two tracks have the same request and neither an id nor a variant, and the bulk claim
    /// below uses that request too. A message therefore doesn't pick out a level or track.
    /// </summary>
    private static readonly PassClaim[] FrozenGloryLevels =
    [
        new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, AssetPaths.FrozenGloryBasicRewards, IdWidth.None, isPremium: false),
        new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, AssetPaths.FrozenGloryPremiumRewards, IdWidth.None, isPremium: true),
    ];
    public static readonly LiveEvent<PlayerEventFrozenGlory> FrozenGlory = new(EVENT_FROZEN_GLORY)
    {
        Screen = PanelType.FrozenLandPass, Claims = FrozenGloryLevels,
        BulkClaims = [new(OpCode.EVENT_FROZEN_GLORY_CLAIM_REWARD, FrozenGloryLevels)],
        Leveling = new(MoneyType.FrozenLandBattlePassExp, AssetPaths.FrozenGloryLevels),
        Shop = PassPacks.PremiumPacks<PlayerEventFrozenGlory>(EVENT_FROZEN_GLORY, AssetPaths.FrozenGloryPacks, OpCode.EVENT_FROZEN_GLORY_PURCHASE_PACK),
    };

    private static readonly PassClaim[] DeraZududedLevels =
        [new(OpCode.DERA_ZUDUDED_PASS_LEVEL_CLAIM, AssetPaths.DeraZududedPassRewards, IdWidth.Int, isPremium: true)];
    /// <summary>
    /// There is one quest list, so the format needs no Variant to tell lists apart.
    /// </summary>
    private static readonly QuestClaim[] DeraZududedQuests =
        [new(OpCode.DERA_ZUDUDED_PASS_QUEST_CLAIM, AssetPaths.DeraZududedPassQuests, new ClaimFormat(IdWidth.Int))
        {
            SelectQuests = progress => ((PlayerDeraZududedPass)progress).Quests
        }];
    /// <summary>
    /// The period belongs to the player. A StartTime of 5000 with a duration of 3600 seconds gives
    /// (5000, 8600), and a StartTime of 0 gives (0, 0). The end is worked out on each call, so a
    /// new duration in the rules also moves the end of passes that have begun.
    /// </summary>
    public static readonly LiveEvent<PlayerDeraZududedPass> DeraZududedPass = new(EVENT_DERA_ZUDUDED_PASS)
    {
        Screen = PanelType.EventDeraZududedPassScreen, Claims = [.. DeraZududedLevels, .. DeraZududedQuests],
        BulkClaims = [new(OpCode.DERA_ZUDUDED_PASS_LEVEL_CLAIM_ALL, DeraZududedLevels), new(OpCode.DERA_ZUDUDED_PASS_QUEST_CLAIM_ALL, DeraZududedQuests)],
        Leveling = new(MoneyType.EventDeraZududedPass, AssetPaths.DeraZududedPassLevels)
        {
            Prices = AssetPaths.DeraZududedPassLevelPrices, BuyRequest = OpCode.DERA_ZUDUDED_PASS_LEVEL_BUY, KeepsQuestsAtMaxLevel = true
        },
        Shop = PassPacks.PremiumPacks<PlayerDeraZududedPass>(EVENT_DERA_ZUDUDED_PASS, AssetPaths.DeraZududedPassPacks, OpCode.DERA_ZUDUDED_PASS_PURCHASE),
        PersonalPeriod = (account, rules) =>
            ((PlayerDeraZududedPass)account.Get(EVENT_DERA_ZUDUDED_PASS, static () => new PlayerDeraZududedPass())).StartTime is > 0 and var start
                ? (start, start + rules.Get(AssetPaths.DeraZududedPassDuration).Seconds) : default,
        ProgressNotification = NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE, ClaimableNotification = NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE,
    };

    /// <summary>
    /// Uses the same numbers as the battle pass, 1 for basic and 2 for premium, but under a request
    /// of its own.
    /// </summary>
    private static readonly PassClaim[] ProgressionLevels =
    [
        new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM, AssetPaths.ProgressionPassBasicRewards, new ClaimFormat(IdWidth.Int, Variant: 1), isPremium: false),
        new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM, AssetPaths.ProgressionPassPremiumRewards, new ClaimFormat(IdWidth.Int, Variant: 2), isPremium: true),
    ];
    /// <summary>
    /// The list is called DailyQuests like that of the battle pass, though the quests of this pass
    /// don't repeat.
    /// </summary>
    private static readonly QuestClaim[] ProgressionQuests =
        [new(OpCode.EVENT_PROGRESSION_PASS_QUEST_CLAIM, AssetPaths.ProgressionPassDailyQuests, new ClaimFormat(IdWidth.Int))
        {
            SelectQuests = progress => ((PlayerEventProgressionPass)progress).DailyQuests
        }];

    /// <summary>Pass that runs for the whole lifetime of the account. Its quests never repeat.</summary>
    public static readonly LiveEvent<PlayerEventProgressionPass> ProgressionPass = new(EVENT_PROGRESSION_PASS)
    {
        Screen = PanelType.ProgressionPassScreen, Claims = [.. ProgressionLevels, .. ProgressionQuests],
        BulkClaims =
        [
            new(OpCode.EVENT_PROGRESSION_PASS_LEVEL_CLAIM_ALL, ProgressionLevels), new(OpCode.EVENT_PROGRESSION_PASS_QUEST_CLAIM_ALL, ProgressionQuests)
        ],
        Leveling = new(MoneyType.EventProgressionPassExp, AssetPaths.ProgressionPassLevels)
        {
            Prices = AssetPaths.ProgressionPassLevelPrices, BuyRequest = OpCode.EVENT_PROGRESSION_PASS_LEVEL_BUY
        },
        Shop = PassPacks.PremiumPacks<PlayerEventProgressionPass>(EVENT_PROGRESSION_PASS, AssetPaths.ProgressionPassPacks,
            OpCode.EVENT_PROGRESSION_PASS_PURCHASE),
        ProgressNotification = NotificationType.EVENT_PROGRESSION_PASS_QUEST_UPDATE,
        ClaimableNotification = NotificationType.EVENT_PROGRESSION_PASS_QUEST_COMPLETE,
    };

    /// <summary>
    /// Sells for BattlePassCoin, which as EventCurrency gives the event a badge when the player can
    /// afford a pack. The with expression changes a copy, so NeedsConfirmation applies to this shop
    /// and not to others from CreateExchangePacks.
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> BattlePassShop = new(EVENT_SHOP_BATTLE_PASS)
    {
        Screen = PanelType.BattlePassShop, EventCurrency = MoneyType.BattlePassCoin,
        Shop = CreateExchangePacks(EVENT_SHOP_BATTLE_PASS, AssetPaths.BattlePassShopPacks, OpCode.EVENT_BATTLE_PASS_SHOP,
            IdWidth.Short) with { NeedsConfirmation = true },
    };
}
