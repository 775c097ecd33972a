using static Eightfold.BoardPage;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Something that developers can have changed in their account: the board shows a line for each, and the server does it.</summary>
/// <param name="Page">Null for what the board has a line of its own for.</param>
/// <param name="Title">What it does, in short.</param>
/// <param name="Values">What it is told, in the order in which it travels.</param>
public sealed record CheatRequest(BoardPage? Page, CheatDataType Kind, string Title, params BoardValue[] Values)
{
    private static readonly BoardValue Hero = new("hero", 1) { Choices = static lists => lists.Heroes() };
    private static readonly BoardValue Difficulty = new("difficulty") { Choices = static lists => lists.Of<DifficultLevel>() };

    public static readonly CheatRequest[] All =
    [
        new(Wealth, SET_MONEY, "Have so much money", new("money", 1) { Choices = static lists => lists.Of<MoneyType>() }, new("amount", 8, 500_000)),
        new(Wealth, ADD_RESOURCE, "Get something", new("kind", 1, (int)TypeResources.Equipment) { Choices = static lists => lists.Of<TypeResources>() },
            new("id", Preset: 1005), new("number", Preset: 1), new("data", Preset: 0)),
        new(Wealth, ADD_ITEM_RAND_ITEM, "Open packs of gear", new("pack", 1, 1), new("number", 2, 10)),
        new(Wealth, MAX_AWAKEN_ITEM, "Awaken gear of a kind", new BoardValue("gear") { Choices = static lists => lists.OwnGear() }),
        new(Wealth, CLEAR_ALL_ITEMS, "Lose the gear in the bag"),
        new(Heroes, ADD_HERO, "Have a hero of a level", Hero, new("level", 2, 30)),
        new(Heroes, CLEAR_ALL_HEROES, "Begin again with one hero"),
        new(Heroes, ADD_PET, "Get a pet", new("pet", 1) { Choices = lists => lists.Things(TypeResources.Pet) }, new("level", 2, 1)),
        new(Heroes, CHANGE_PET_LEVEL, "Raise a pet", new("pet", 2) { Choices = static lists => lists.OwnPets() }, new("level", 2, 20)),
        new(Progress, CAMPAIGN_SET_PROCESS, "Campaign won up to", Stage(Land.Campaign)),
        new(Progress, CAMPAIGN_SET_STAGE, "Stars of a stage", Stage(Land.Campaign), new("star bits", 1, 7)),
        new(Progress, CAMPAIGN_RESET, "Campaign from the beginning"),
        new(Progress, FAKE_EVENT_FROZEN_LAND_JUMP_STAGE, "Frozen land won up to", Stage(LiveEvents.FrozenLand.Type)),
        new(Progress, FAKE_EVENT_RAREDU_LAND_JUMP_STAGE, "Raredu's land won up to", Stage(LiveEvents.RareduLand.Type)),
        new(Progress, FAKE_SET_TUTORIAL_STEP, "Lesson", new BoardValue("step")),
        new(Progress, SET_TRAINING_TIME, "Trained for", new BoardValue("seconds", Preset: 36_000)),
        new(Progress, FAKE_TOWER_FLOOR, "Tower won up to", Difficulty, new("floor", Preset: 10)),
        new(Progress, FAKE_SET_SURVIVAL_RANDOM_FLOOR, "Waves won up to", new BoardValue("wave", Preset: 10)),
        new(Progress, FAKE_CHANGE_ARENA_ELO, "Rating in the arena", new BoardValue("rating", Preset: 1500)),
        new(People, SEGMENT_SET_TIER, "Segment: tier", new BoardValue("tier", 1, 0)),
        new(People, SEGMENT_SET_PHASE_AND_TRIGGER, "Segment: phase and trigger", new("phase", 2, 0), new("trigger", 2, 0)),
        new(People, SEGMENT_ACTIVE_ALL_PACK, "Segment: open all packs"),
        new(People, SEGMENT_SET_TRIGGER_PACK, "Segment: open a pack", new BoardValue("pack", Preset: 0)),
        new(Quests, SET_READY_QUEST, "Quest of the day done", new BoardValue("quest", 1) { Choices = static lists => lists.DailyQuests() }),
        new(Quests, SET_READY_LANDMARK, "Points for a chest of the day", new BoardValue("chest", 1, 1)),
        new(Quests, RESET_QUEST, "Quests of the day anew"),
        new(Quests, SET_READY_ACHIEVEMENT, "Achievement reached", new BoardValue("achievement", 2) { Choices = static lists => lists.Achievements() }),
        new(Quests, RESET_ACHIEVEMENT, "Achievements anew"),
        new(Quests, SET_READY_BEGINNER_QUEST, "Beginner's quest done", new BoardValue("quest", Preset: 1)),
        new(Quests, SET_READY_BEGINNER_LANDMARK, "Beginner's chest reached", new BoardValue("chest", Preset: 1)),
        new(Quests, SET_READY_DAILY_REWARD, "Day of the daily gift", new BoardValue("day", 1, 1)),
        Quest(FAKE_EVENT_TAVERN_QUEST_COMPLETE, 4, LiveEvents.Tavern),
        new(Quests, FAKE_EVENT_TAVERN_QUEST_CREATE, "Tavern's board", new BoardValue("quests, as 12 7") { IsList = true }),
        Quest(FAKE_EVENT_ARENA_QUEST_COMPLETE, 1, LiveEvents.ArenaQuests),
        Quest(FAKE_EVENT_ENHANCE_GEAR_QUEST_COMPLETE, 1, LiveEvents.EnhanceGearQuests),
        Quest(FAKE_EVENT_NEW_YEAR_CHALLENGE_QUEST_COMPLETE, 2, LiveEvents.NewYearChallenge),
        Quest(FAKE_EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_COMPLETE, 2, LiveEvents.LunarNewYearQuests),
        Quest(FAKE_EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE, 2, LiveEvents.SevenDayChallenge),
        Quest(FAKE_EVENT_NEW_SERVER_QUEST_COMPLETE, 2, LiveEvents.NewServerQuests),
        new(Quests, FAKE_EVENT_BATTLE_PASS_QUEST_COMPLETE, "Quest of the battle pass done",
            new("quest") { Choices = lists => lists.Quests(LiveEvents.BattlePass) },
            new("list", 1) { Choices = static _ => [("Daily", 1), ("Weekly", 2)] }) { Live = LiveEvents.BattlePass },
        new(Quests, PET_BINGO_QUEST_COMPLETE, "Quest of the pet bingo done", new BoardValue("quest") { Choices = static lists => lists.PetBingo() }),
        new(Quests, PET_BINGO_RESET, "Pet bingo anew"),
        new(Events, RUN_EVENT, "Begin an event", new("event", 2) { Choices = static lists => lists.Events() }, new("day", 1, 0)),
        new(Events, RESET_NEW_DAY, "A new day"),
        new(Events, FAKE_EVENT_BATTLE_PASS_LEVEL, "Level of the battle pass", new BoardValue("level", Preset: 10)),
        new(Events, FAKE_EVENT_HALLOWEEN_FESTIVAL_1_EVENT_POINT, "Pumpkins found today", new BoardValue("number", 2, 3)) { Live = LiveEvents.HarvestNight },
        new(Events, FAKE_EVENT_HALLOWEEN_FESTIVAL_2_EVENT_POINT, "Points of the festival", new BoardValue("points", Preset: 100)),
        new(Events, FAKE_EVENT_LUNAR_NEW_YEAR_BOX_NUMBER, "New year's boxes found today", new BoardValue("number", 2, 3)) { Live = LiveEvents.LuckyBoxes },
        new(null, PASS_TIME, "Let time pass", new BoardValue("seconds")),
        new(null, BEGIN_BATTLE, "Enter a battle", new("mode", 1), new("place"), new("difficulty", 1)),
        new(null, ITEM_SUB_OPT_RESET, "Draw other bonuses", new("piece"), new("times")),
        new(null, ITEM_VALUE_RESET, "Draw other numbers", new("piece"), new("times")),
        new(People, ADD_FAKE_MAIL, "Get a letter with gifts") { HasLetter = true },
        new(People, ADD_FRIEND_REQUEST_RANDOM, "Be asked for friendship", new BoardValue("people", 1, 3)),
        new(People, FAKE_REQUEST_FRIEND, "Be asked by somebody", new BoardValue("player", 8)),
        new(People, CLEAR_DEVICE_ACCOUNT, "Be a new player at the next start"),
        new(People, PLAYED_FOR_WEEKS, "Something of everything, as after weeks"),
    ];

    /// <summary>The event that it is about.</summary>
    public LiveEvent? Live { get; private init; }

    /// <summary>What is no number comes first.</summary>
    public bool HasLetter { get; private init; }

    public static CheatRequest Of(CheatDataType kind) => Array.Find(All, request => request.Kind == kind)!;

    /// <summary>The same on the other side, after its kind was read.</summary>
    public long[] Read(ByteBuf body) =>
        [.. Values.SelectMany(value => Enumerable.Range(0, value.IsList ? body.GetByte() : 1).Select(_ => value.Read(body)))];

    private static BoardValue Stage(Land land) => new("stage") { Choices = lists => lists.Stages(land) };

    private static BoardValue Stage(GameEventType live) => Stage(Array.Find(Land.OfEvents, land => land.Event!.Type == live)!);

    private static CheatRequest Quest(CheatDataType kind, int bytes, LiveEvent live) =>
        new(Quests, kind, $"Quest done: {live.Name.Replace("event_", "").Replace('_', ' ')}",
            new BoardValue("quest", bytes) { Choices = lists => lists.Quests(live) }) { Live = live };
}
