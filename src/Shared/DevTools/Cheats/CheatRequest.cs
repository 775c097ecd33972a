/*
 * Holds the catalogue of cheats that the board and the server share, so that both agree on what a
 * request contains. All is built once, when the type is initialised, from the parameters and
 * helper methods around it. For an incoming request the type of the cheat comes first and Get
 * turns it into an entry; a mail follows if HasMail is set, and Read then takes the values in the
 * order of Parameters. A list is preceded by a count byte, so quests 12 and 7 are read as 2, 12, 7
 * and come out as [12, 7].
 */
using static Eightfold.CheatPage;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Cheat that the server applies to the developer's account. The cheat board shows a line for each.</summary>
/// <param name="Page">Page of the cheat board; null if the board has a separate control for the cheat.</param>
/// <param name="Title">Short description.</param>
/// <param name="Parameters">Parameters, in the order in which they are sent.</param>
public sealed record CheatRequest(CheatPage? Page, CheatDataType Type, string Title, params CheatParam[] Parameters)
{
    /// <summary>
    /// Has to stand above All: static fields are initialised from top to bottom, and All would
    /// otherwise pick up null. One byte lets ids from 0 to 255, or -1, pass IsInRange.
    /// </summary>
    private static readonly CheatParam HeroParam = new("hero", 1) { Choices = static choices => choices.Heroes() };
    /// <summary>
    /// Needed before All for the same reason. It takes four bytes, whereas the difficulty of
    /// BEGIN_BATTLE takes one, so the two can't be exchanged without changing the request.
    /// </summary>
    private static readonly CheatParam DifficultyParam = new("difficulty") { Choices = static choices => choices.ValuesOf<DifficultyLevel>() };

    /// <summary>
    /// Positions decide the layout of the request and of the array from Read, so reordering or
    /// resizing a parameter affects sender and receiver alike. The second argument of a parameter
    /// is its size and the third its initial value: new("level", 2, 30) takes two bytes and starts
    /// at 30, while naming only Default keeps four bytes. A lone parameter is spelled new
    /// CheatParam(...), because a bare new(...) would be taken for the whole params array. Entries
    /// with a null page belong here too, since Get searches this array.
    /// </summary>
    public static readonly CheatRequest[] All =
    [
        new(Wealth, SET_MONEY, "Have so much money", new("money", 1) { Choices = static choices => choices.ValuesOf<MoneyType>() }, new("amount", 8, 500_000)),
        new(Wealth, ADD_RESOURCE, "Get something",
            new("kind", 1, (int)ResourceType.Equipment) { Choices = static choices => choices.ValuesOf<ResourceType>() },
            new("id", Default: 1005), new("number", Default: 1), new("data", Default: 0)),
        new(Wealth, ADD_ITEM_RAND_ITEM, "Open packs of gear", new("pack", 1, 1), new("number", 2, 10)),
        new(Wealth, MAX_AWAKEN_ITEM, "Awaken gear of a kind", new CheatParam("gear") { Choices = static choices => choices.OwnGear() }),
        new(Wealth, CLEAR_ALL_ITEMS, "Lose the gear in the bag"),
        new(Heroes, ADD_HERO, "Have a hero of a level", HeroParam, new("level", 2, 30)),
        new(Heroes, CLEAR_ALL_HEROES, "Begin again with one hero"),
        new(Heroes, ADD_PET, "Get a pet", new("pet", 1) { Choices = choices => choices.Resources(ResourceType.Pet) }, new("level", 2, 1)),
        new(Heroes, CHANGE_PET_LEVEL, "Raise a pet", new("pet", 2) { Choices = static choices => choices.OwnPets() }, new("level", 2, 20)),
        new(Progress, CAMPAIGN_SET_PROCESS, "Campaign won up to", StageParam(Land.Campaign)),
        new(Progress, CAMPAIGN_SET_STAGE, "Stars of a stage", StageParam(Land.Campaign), new("star bits", 1, 7)),
        new(Progress, CAMPAIGN_RESET, "Campaign from the beginning"),
        new(Progress, FAKE_EVENT_FROZEN_LAND_JUMP_STAGE, "Frozen land won up to", StageParam(LiveEvents.FrozenLand.Type)),
        new(Progress, FAKE_EVENT_RAREDU_LAND_JUMP_STAGE, "Raredu's land won up to", StageParam(LiveEvents.RareduLand.Type)),
        new(Progress, FAKE_SET_TUTORIAL_STEP, "Lesson", new CheatParam("step")),
        new(Progress, SET_TRAINING_TIME, "Trained for", new CheatParam("seconds", Default: 36_000)),
        new(Progress, FAKE_TOWER_FLOOR, "Tower won up to", DifficultyParam, new("floor", Default: 10)),
        new(Progress, FAKE_SET_SURVIVAL_RANDOM_FLOOR, "Waves won up to", new CheatParam("wave", Default: 10)),
        new(Progress, FAKE_CHANGE_ARENA_ELO, "Rating in the arena", new CheatParam("rating", Default: 1500)),
        new(People, SEGMENT_SET_TIER, "Segment: tier", new CheatParam("tier", 1, 0)),
        new(People, SEGMENT_SET_PHASE_AND_TRIGGER, "Segment: phase and trigger", new("phase", 2, 0), new("trigger", 2, 0)),
        new(People, SEGMENT_ACTIVE_ALL_PACK, "Segment: open all packs"),
        new(People, SEGMENT_SET_TRIGGER_PACK, "Segment: open a pack", new CheatParam("pack", Default: 0)),
        new(Quests, SET_READY_QUEST, "Quest of the day done", new CheatParam("quest", 1) { Choices = static choices => choices.DailyQuests() }),
        new(Quests, SET_READY_LANDMARK, "Points for a chest of the day", new CheatParam("chest", 1, 1)),
        new(Quests, RESET_QUEST, "Quests of the day anew"),
        new(Quests, SET_READY_ACHIEVEMENT, "Achievement reached", new CheatParam("achievement", 2) { Choices = static choices => choices.Achievements() }),
        new(Quests, RESET_ACHIEVEMENT, "Achievements anew"),
        new(Quests, SET_READY_BEGINNER_QUEST, "Beginner's quest done", new CheatParam("quest", Default: 1)),
        new(Quests, SET_READY_BEGINNER_LANDMARK, "Beginner's chest reached", new CheatParam("chest", Default: 1)),
        new(Quests, SET_READY_DAILY_REWARD, "Day of the daily gift", new CheatParam("day", 1, 1)),
        QuestCheat(FAKE_EVENT_TAVERN_QUEST_COMPLETE, 4, LiveEvents.Tavern),
        new(Quests, FAKE_EVENT_TAVERN_QUEST_CREATE, "Tavern's board", new CheatParam("quests, as 12 7") { IsList = true }),
        QuestCheat(FAKE_EVENT_ARENA_QUEST_COMPLETE, 1, LiveEvents.ArenaQuests),
        QuestCheat(FAKE_EVENT_ENHANCE_GEAR_QUEST_COMPLETE, 1, LiveEvents.EnhanceGearQuests),
        QuestCheat(FAKE_EVENT_NEW_YEAR_CHALLENGE_QUEST_COMPLETE, 2, LiveEvents.NewYearChallenge),
        QuestCheat(FAKE_EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_COMPLETE, 2, LiveEvents.LunarNewYearQuests),
        QuestCheat(FAKE_EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE, 2, LiveEvents.SevenDayChallenge),
        QuestCheat(FAKE_EVENT_NEW_SERVER_QUEST_COMPLETE, 2, LiveEvents.NewServerQuests),
        new(Quests, FAKE_EVENT_BATTLE_PASS_QUEST_COMPLETE, "Quest of the battle pass done",
            new("quest") { Choices = choices => choices.Quests(LiveEvents.BattlePass) },
            new("list", 1) { Choices = static _ => [("Daily", 1), ("Weekly", 2)] }) { Event = LiveEvents.BattlePass },
        new(Quests, PET_BINGO_QUEST_COMPLETE, "Quest of the pet bingo done", new CheatParam("quest") { Choices = static choices => choices.PetBingoQuests() }),
        new(Quests, PET_BINGO_RESET, "Pet bingo anew"),
        new(Events, RUN_EVENT, "Begin an event", new("event", 2) { Choices = static choices => choices.Events() }, new("day", 1, 0)),
        new(Events, RESET_NEW_DAY, "A new day"),
        new(Events, FAKE_EVENT_BATTLE_PASS_LEVEL, "Level of the battle pass", new CheatParam("level", Default: 10)),
        new(Events, FAKE_EVENT_HALLOWEEN_FESTIVAL_1_EVENT_POINT, "Pumpkins found today", new CheatParam("number", 2, 3)) { Event = LiveEvents.HarvestNight },
        new(Events, FAKE_EVENT_HALLOWEEN_FESTIVAL_2_EVENT_POINT, "Points of the festival", new CheatParam("points", Default: 100)),
        new(Events, FAKE_EVENT_LUNAR_NEW_YEAR_BOX_NUMBER, "New year's boxes found today", new CheatParam("number", 2, 3)) { Event = LiveEvents.LuckyBoxes },
        new(null, PASS_TIME, "Let time pass", new CheatParam("seconds")),
        new(null, BEGIN_BATTLE, "Enter a battle", new("mode", 1), new("place"), new("difficulty", 1)),
        new(null, ITEM_SUB_OPT_RESET, "Draw other bonuses", new("piece"), new("times")),
        new(null, ITEM_VALUE_RESET, "Draw other numbers", new("piece"), new("times")),
        new(People, ADD_FAKE_MAIL, "Get a letter with gifts") { HasMail = true },
        new(People, ADD_FRIEND_REQUEST_RANDOM, "Be asked for friendship", new CheatParam("people", 1, 3)),
        new(People, FAKE_REQUEST_FRIEND, "Be asked by somebody", new CheatParam("player", 8)),
        new(People, CLEAR_DEVICE_ACCOUNT, "Be a new player at the next start"),
        new(People, PLAYED_FOR_WEEKS, "Something of everything, as after weeks"),
    ];

    /// <summary>Live event that the cheat belongs to; null for none.</summary>
    public LiveEvent? Event { get; private init; }

    /// <summary>Whether the request contains a mail, before the parameters.</summary>
    public bool HasMail { get; private init; }

    /// <summary>
    /// Returns the first match, so a type should have just one entry. A type without an entry gives
    /// null despite the return type, so a new cheat has to be added to All before it can be looked
    /// up.
    /// </summary>
    public static CheatRequest Get(CheatDataType type) => Array.Find(All, request => request.Type == type)!;

    /// <summary>Reads the parameters on the server, after the type of the cheat was read.</summary>
    public long[] Read(ByteBuf body) =>
        [.. Parameters.SelectMany(parameter => Enumerable.Range(0, parameter.IsList ? body.GetByte() : 1).Select(_ => parameter.Read(body)))];

    /// <summary>
    /// The lambda captures the land and asks for its stages only when the choices are evaluated, so
    /// building All needs no stage data. The stage is sent in four bytes.
    /// </summary>
    private static CheatParam StageParam(Land land) => new("stage") { Choices = choices => choices.Stages(land) };

    /// <summary>
    /// Finds the land by the type of its event while All is being built, so Land.EventLands must be
    /// filled by then, contain a land for that type, and hold only lands with an event.
    /// </summary>
    private static CheatParam StageParam(GameEventType liveEvent) => StageParam(Array.Find(Land.EventLands, land => land.Event!.Type == liveEvent)!);

    /// <summary>
    /// The size of the id differs between events, such as four bytes for the tavern and one for the
    /// arena, and must hold the largest quest id of the event. The title comes from the event's
    /// name: "event_some_name" would become "Quest done: some name". Event is set as well, which
    /// ties the entry to the event whose quests it offers.
    /// </summary>
    private static CheatRequest QuestCheat(CheatDataType type, int idByteCount, LiveEvent liveEvent) =>
        new(Quests, type, $"Quest done: {liveEvent.Name.Replace("event_", "").Replace('_', ' ')}",
            new CheatParam("quest", idByteCount) { Choices = choices => choices.Quests(liveEvent) }) { Event = liveEvent };
}
