/*
 * Pairs the config paths of event boards, mazes, wheels and boxes with the classes that parse
 * them. Code that needs a table passes the field to a lookup, and the type argument makes the
 * result typed. Tables wrapped in EventData are read through Content, whereas BingoClaim uses the
 * unwrapped bingo tables directly.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    // Boards
    public static readonly AssetPath<BingoLines> BingoLines = new("conf/event/event_bingo_config");
    /// <summary>
    /// Boards store quest ids, not the quests themselves. If an id disappears from its table,
    /// BingoClaim.CountAction skips the cell and its quest stops progressing.
    /// </summary>
    public static readonly AssetPath<BingoQuests> BingoQuests = new("conf/event/event_bingo_quest");
    /// <summary>
    /// Uses the same class as the other board, so BingoLines.CellCount fixes both at 9 cells.
    /// </summary>
    public static readonly AssetPath<BingoLines> PetBingoLines = new("conf/pet_bingo/pet_bingo_reward_config");
    public static readonly AssetPath<BingoQuests> PetBingoQuests = new("conf/pet_bingo/pet_bingo_quest");
    public static readonly AssetPath<EventDuration> PetBingoDuration = new("conf/pet_bingo/pet_bingo_config");
    public static readonly AssetPath<EventData<RewardTrack>> EventNewServerDiceRewardData = new("conf/event/event_new_server_dice_reward");
    public static readonly AssetPath<EventData<RewardTrack>> EventNewServerDiceRewardLapData = new("conf/event/event_new_server_dice_reward_lap");
    public static readonly AssetPath<EventData<EventPrice>> NewServerDiceRollPrice = new("conf/event/event_new_server_dice_cost");
    public static readonly AssetPath<EventData<MazeRules>> MazeRules = new("conf/event/event_valentine_maze_config");
    public static readonly AssetPath<EventData<PrizeWheelData>> MazeRewardData = new("conf/event/event_valentine_maze_reward");
    public static readonly AssetPath<EventData<RewardTrack>> MazeMainRewards = new("conf/event/event_valentine_maze_wish_list");

    // Wheels and boxes
    public static readonly AssetPath<EventData<PrizeWheelData>> EventGemGachaData = new("conf/event/event_gem_gacha");
    public static readonly AssetPath<EventData<PrizeWheelData>> FrozenLandWheel = new("conf/event/event_frozen_spin");
    public static readonly AssetPath<EventData<PrizeWheelData>> EventSecretBoxData = new("conf/event/event_secret_box");
    public static readonly AssetPath<EventData<ScrapOffers>> EventEnhanceScrapData = new("conf/event/event_enhance_scrap");
    public static readonly AssetPath<EventData<BoxDrops>> EventEasterBoxData = new("conf/event/event_easter_box");
    public static readonly AssetPath<EventData<BoxDrops>> EventLunarNewYearBoxData = new("conf/event/event_lunar_new_year_box");
    /// <summary>
    /// A table of box drops, unlike EventHalloweenFestival2Data, which is a reward track despite
    /// the similar name.
    /// </summary>
    public static readonly AssetPath<EventData<BoxDrops>> EventHalloweenFestival1Data = new("conf/event/event_halloween_festival_1");
}
