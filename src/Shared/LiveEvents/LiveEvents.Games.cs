using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events with a minigame: boards, wheels, cards and boxes.</summary>
public static partial class LiveEvents
{
    // Boards
    public static readonly LiveEvent<PlayerEventBingo> Bingo = new(EVENT_BINGO)
    {
        Claims = [new BingoClaim(OpCode.EVENT_BINGO_CLAIM, Loaders.EventBingoConfig, Loaders.EventBingoQuest,
            context => context.Get(Loaders.EventBingo)?.Content)],
        ProgressNotification = NotificationType.EVENT_BINGO_UPDATE, ClaimableNotification = NotificationType.EVENT_BINGO_CAN_CLAIM,
    };
    public static readonly LiveEvent<PlayerPetBingoEvent> PetBingo = new(EVENT_PET_BINGO)
    {
        Screen = MainMenuPanelType.EventPetScreen, PersonalTime = PetTime,
        Claims = [new BingoClaim(OpCode.EVENT_PET_BINGO_CLAIM, Loaders.PlayerEventPetBingoRewardConfigData, Loaders.PlayerEventPetBingoQuest,
            context => context.Tables.Get<RewardTrack>(Loaders.PlayerEventPetBingoRewardData.Path)) { IsEmptyLineDone = true }],
        ProgressNotification = NotificationType.EVENT_PET_BINGO_UPDATE, ClaimableNotification = NotificationType.EVENT_PET_BINGO_CAN_CLAIM,
    };

    /// <summary>The purchases are counted in the record of <see cref="PetBingo"/>.</summary>
    public static readonly LiveEvent<PlayerEventPacks> PetBundle = new(EVENT_PET_BUNDLE)
    {
        Screen = MainMenuPanelType.EventPetScreen, PersonalTime = PetTime,
        Shop = new PurchaseFamily(new FixedEventPacks(EVENT_PET_BUNDLE, Loaders.EventPetBingoBundleData), OpCode.EVENT_PET_BUNDLE_PURCHASE_PACK,
            OpCode.EVENT_PET_BUNDLE_PURCHASE_PACK)
        {
            Limits = [new(player => RecordOf<PlayerPetBingoEvent>(EVENT_PET_BINGO, player).NumberBought, pack => pack.Limit)],
        },
    };
    public static readonly LiveEvent<PlayerEventNewServerDice> Dice = new(EVENT_NEW_SERVER_DICE)
    {
        Money = MoneyType.Dice,
        HasAvailableAction = (_, context, player) =>
            context.Get(Loaders.EventNewServerDiceRollCostData) is { } price && player.Info.IsEnough(price.Content.Cost),
    };
    public static readonly LiveEvent<PlayerEventValentineMazeOfLove> MazeOfLove = new(EVENT_VALENTINE_MAZE)
    {
        Claims =
        [
            new GiftClaim(OpCode.EVENT_VALENTINE_MAZE_LAIM_BIG_REWARD, (progress, context) => ((PlayerEventValentineMazeOfLove)progress).BigReward(context))
                { MarkClaimed = progress => ((PlayerEventValentineMazeOfLove)progress).EndRound() },
        ],
        Money = MoneyType.ValentineKeyOfLove,
        // The player first chooses a wish, and then opens cards.
        HasAvailableAction = (progress, context, player) => progress is PlayerEventValentineMazeOfLove maze && !maze.IsCompleted(context)
            && (maze.GetSelectedWish() < 0 || player.Info.IsEnough(PlayerEventValentineMazeOfLove.CardCost) && !maze.HasOpenedEnough(context)),
    };

    // Wheels
    public static readonly LiveEvent<PlayerEventGemGacha> GemWheel = new(EVENT_GEM_GACHA)
    {
        PrizeWheel = new PrizeWheel(OpCode.EVENT_GEM_SHOP_GACHA, Loaders.EventGemGachaData) { HasFreeSpins = true }
    };
    public static readonly LiveEvent<PlayerEventPacks> FrozenSpin = new(EVENT_FROZEN_SPIN)
    {
        Screen = MainMenuPanelType.EventFrozenSpin,
        PrizeWheel = new PrizeWheel(OpCode.EVENT_FROZEN_LUCKY_SPIN, Loaders.EventFrozenSpinData), Money = MoneyType.FrozenKey,
    };

    // Boxes
    public static readonly LiveEvent<PlayerEventEnhanceScrap> HungryChest = new(EVENT_ENHANCE_SCRAP);
    public static readonly LiveEvent<PlayerEventSecretBox> SecretBox = new(EVENT_SECRET_BOX) { Screen = MainMenuPanelType.EventSecretBoxScreen };
    public static readonly LiveEvent<PlayerEventBoxes> HarvestNight = new(EVENT_HALLOWEEN_FESTIVAL_1) { Drops = Loaders.EventHalloweenFestival1Data };
    public static readonly LiveEvent<PlayerEventBoxes> LuckyBoxes = new(EVENT_LUNAR_NEW_YEAR_BOX)
    {
        Drops = Loaders.EventLunarNewYearBoxData, MarksNewPages = true
    };
    public static readonly LiveEvent<PlayerEventBoxes> EggHunt = new(EVENT_EASTER_BOX) { Drops = Loaders.EventEasterBoxData, MarksNewPages = true };

    private static (long Start, long End) PetTime(IAccount account, RuleBook rules) =>
        ((PlayerPetBingoEvent)account.Get(EVENT_PET_BINGO, static () => new PlayerPetBingoEvent())).CreatedTime is > 0 and var began
            ? (began, began + rules.Get(Loaders.PlayerEventPetBingoConfigData).Seconds)
            : default;
}
