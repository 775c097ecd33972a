/*
 * Defines events that are played as small games, with their claims, wheels, box tables and packs.
 * The definitions hold the rules; the state of a game is in the player's record, which the lambdas
 * receive or look up. The pet bingo and its packs belong together: both take their period from the
 * pet bingo record, and the packs count purchases in it. The dice and the maze use
 * HasAvailableAction to show a badge when a move is possible.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events with a minigame: boards, wheels, cards and boxes.</summary>
public static partial class LiveEvents
{
    // Boards
    public static readonly LiveEvent<PlayerEventBingo> Bingo = new(EVENT_BINGO)
    {
        Claims = [new BingoClaim(OpCode.EVENT_BINGO_CLAIM, AssetPaths.BingoLines, AssetPaths.BingoQuests,
            context => context.Get(AssetPaths.BingoRewards)?.Content)],
        ProgressNotification = NotificationType.EVENT_BINGO_UPDATE, ClaimableNotification = NotificationType.EVENT_BINGO_CAN_CLAIM,
    };
    /// <summary>
    /// The reward track comes straight from Tables by its path, not through the run's DataId as in
    /// Bingo, so the rewards don't vary from run to run.
    /// </summary>
    public static readonly LiveEvent<PlayerPetBingoEvent> PetBingo = new(EVENT_PET_BINGO)
    {
        Screen = PanelType.EventPetScreen, PersonalPeriod = GetPetEventPeriod,
        Claims = [new BingoClaim(OpCode.EVENT_PET_BINGO_CLAIM, AssetPaths.PetBingoLines, AssetPaths.PetBingoQuests,
            context => context.Tables.Get<RewardTrack>(AssetPaths.PetBingoRewards.Path)) { IsEmptyLineDone = true }],
        ProgressNotification = NotificationType.EVENT_PET_BINGO_UPDATE, ClaimableNotification = NotificationType.EVENT_PET_BINGO_CAN_CLAIM,
    };

    /// <summary>Packs that are sold during the bingo event for pets. Their purchases are counted in the record of <see cref="PetBingo"/>.</summary>
    public static readonly LiveEvent<PlayerEventPacks> PetBundle = new(EVENT_PET_BUNDLE)
    {
        Screen = PanelType.EventPetScreen, PersonalPeriod = GetPetEventPeriod,
        Shop = new PackFamily(new FixedEventPacks(EVENT_PET_BUNDLE, AssetPaths.PetBingoPacks), OpCode.EVENT_PET_BUNDLE_PURCHASE_PACK,
            OpCode.EVENT_PET_BUNDLE_PURCHASE_PACK)
        {
            Limits = [new(player => RecordOf<PlayerPetBingoEvent>(EVENT_PET_BINGO, player).PurchaseCounts, pack => pack.MaxPurchases)],
        },
    };
    /// <summary>
    /// A run without a price gives no badge; otherwise the player must be able to pay for a roll
    /// now.
    /// </summary>
    public static readonly LiveEvent<PlayerEventNewServerDice> DiceBoard = new(EVENT_NEW_SERVER_DICE)
    {
        EventCurrency = MoneyType.Dice,
        HasAvailableAction = (_, context, player) =>
            context.Get(AssetPaths.NewServerDiceRollPrice) is { } price && player.Info.CanAfford(price.Content.Cost),
    };
    /// <summary>
    /// Choosing a main reward needs no money, so an id below 0 is enough for the badge. After that
    /// the player needs the cost of a card and cards left to open: with id 0 and no money the
    /// result is false. Claiming the main reward calls EndRound.
    /// </summary>
    public static readonly LiveEvent<PlayerEventValentineMazeOfLove> MazeOfLove = new(EVENT_VALENTINE_MAZE)
    {
        Claims =
        [
            new GiftClaim(OpCode.EVENT_VALENTINE_MAZE_CLAIM_BIG_REWARD, (progress, context) => ((PlayerEventValentineMazeOfLove)progress).MainReward(context))
                { MarkClaimed = progress => ((PlayerEventValentineMazeOfLove)progress).EndRound(), IsMailedAtEnd = true },
        ],
        EventCurrency = MoneyType.ValentineKeyOfLove,
        // The player first chooses a main reward, and then opens cards.
        HasAvailableAction = (progress, context, player) => progress is PlayerEventValentineMazeOfLove maze && !maze.IsCompleted(context)
            && (maze.GetSelectedMainRewardId() < 0 || player.Info.CanAfford(PlayerEventValentineMazeOfLove.CardCost) && !maze.HasOpenedEnoughCards(context)),
    };

    // Wheels
    public static readonly LiveEvent<PlayerEventGemGacha> GemWheel = new(EVENT_GEM_GACHA)
    {
        PrizeWheel = new PrizeWheel(OpCode.EVENT_GEM_SHOP_GACHA, AssetPaths.EventGemGachaData) { HasFreeSpins = true }
    };
    public static readonly LiveEvent<PlayerEventPacks> FrozenSpin = new(EVENT_FROZEN_SPIN)
    {
        Screen = PanelType.EventFrozenSpin,
        PrizeWheel = new PrizeWheel(OpCode.EVENT_FROZEN_LUCKY_SPIN, AssetPaths.FrozenLandWheel), EventCurrency = MoneyType.FrozenKey,
    };

    // Boxes
    public static readonly LiveEvent<PlayerEventEnhanceScrap> HungryChest = new(EVENT_ENHANCE_SCRAP);
    public static readonly LiveEvent<PlayerEventSecretBox> SecretBox = new(EVENT_SECRET_BOX) { Screen = PanelType.EventSecretBoxScreen };
    /// <summary>
    /// The key follows the type, not the field: texts and page template are looked up as
    /// event_halloween_festival_1.
    /// </summary>
    public static readonly LiveEvent<PlayerEventBoxes> HarvestNight = new(EVENT_HALLOWEEN_FESTIVAL_1) { BoxDropTable = AssetPaths.EventHalloweenFestival1Data };
    public static readonly LiveEvent<PlayerEventBoxes> LuckyBoxes = new(EVENT_LUNAR_NEW_YEAR_BOX)
    {
        BoxDropTable = AssetPaths.EventLunarNewYearBoxData, MarksNewPages = true
    };
    public static readonly LiveEvent<PlayerEventBoxes> EggHunt = new(EVENT_EASTER_BOX) { BoxDropTable = AssetPaths.EventEasterBoxData, MarksNewPages = true };

    /// <summary>
    /// Reads the player's own start from the pet bingo record, with a factory for a player who has
    /// none. A StartTime of 1000 and a duration of 600 seconds give (1000, 1600); a StartTime of 0
    /// gives (0, 0).
    /// </summary>
    private static (long Start, long End) GetPetEventPeriod(IAccount account, RuleBook rules) =>
        ((PlayerPetBingoEvent)account.Get(EVENT_PET_BINGO, static () => new PlayerPetBingoEvent())).StartTime is > 0 and var began
            ? (began, began + rules.Get(AssetPaths.PetBingoDuration).Seconds)
            : default;
}
