/*
 * Pairs the path of each board, wheel and box table with the type its content is read as, in
 * shared `Loader` fields. A table typed `EventData<T>` holds several collections, from which the
 * `DataId` of the active run picks one; the bingo tables aren't split by run. C# doesn't define in
 * which order the parts of a partial class initialize their static fields, so each initializer
 * uses only a literal path and no other field.
 */
namespace Eightfold;

public static partial class Loaders
{
    // Boards
    public static readonly Loader<BingoLines> BingoLines = new("conf/event/event_bingo_config");
    /// <summary>
    /// This field and `BingoLines` are named like their content types. Inside `Loader&lt;...&gt;`
    /// the name means the type, but in an expression within this class it means the field.
    /// </summary>
    public static readonly Loader<BingoQuests> BingoQuests = new("conf/event/event_bingo_quest");
    public static readonly Loader<BingoLines> PetBingoLines = new("conf/pet_bingo/pet_bingo_reward_config");
    public static readonly Loader<BingoQuests> PetBingoQuests = new("conf/pet_bingo/pet_bingo_quest");
    public static readonly Loader<EventDuration> PetBingoDuration = new("conf/pet_bingo/pet_bingo_config");
    public static readonly Loader<EventData<RewardTrack>> EventNewServerDiceRewardData = new("conf/event/event_new_server_dice_reward");
    public static readonly Loader<EventData<RewardTrack>> EventNewServerDiceRewardLapData = new("conf/event/event_new_server_dice_reward_lap");
    public static readonly Loader<EventData<EventPrice>> EventNewServerDiceRollCostData = new("conf/event/event_new_server_dice_cost");
    public static readonly Loader<EventData<MazeRules>> EventValentineMazeConfigData = new("conf/event/event_valentine_maze_config");
    public static readonly Loader<EventData<PrizeWheelData>> MazeRewardData = new("conf/event/event_valentine_maze_reward");
    /// <summary>
    /// The id of a main reward also sets its round, as `PlayerEventValentineMazeOfLove` divides it
    /// by 1000: 2003 belongs to round 2. Rounds must start at 1 without gaps, because they are
    /// counted by distinct values.
    /// </summary>
    public static readonly Loader<EventData<RewardTrack>> MazeMainRewardData = new("conf/event/event_valentine_maze_wish_list");

    // Wheels and boxes
    public static readonly Loader<EventData<PrizeWheelData>> EventGemGachaData = new("conf/event/event_gem_gacha");
    public static readonly Loader<EventData<PrizeWheelData>> EventFrozenSpinData = new("conf/event/event_frozen_spin");
    public static readonly Loader<EventData<PrizeWheelData>> EventSecretBoxData = new("conf/event/event_secret_box");
    public static readonly Loader<EventData<ScrapOffers>> EventEnhanceScrapData = new("conf/event/event_enhance_scrap");
    public static readonly Loader<EventData<BoxDrops>> EventEasterBoxData = new("conf/event/event_easter_box");
    public static readonly Loader<EventData<BoxDrops>> EventLunarNewYearBoxData = new("conf/event/event_lunar_new_year_box");
    public static readonly Loader<EventData<BoxDrops>> EventHalloweenFestival1Data = new("conf/event/event_halloween_festival_1");
}
