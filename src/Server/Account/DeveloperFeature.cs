namespace Eightfold.Server;

/// <summary>
/// Lets developers change their accounts. Only a server that nobody else can reach takes such requests.
/// </summary>
public sealed class DeveloperFeature : Feature
{
    /// <summary>More don't fit into a message.</summary>
    private const int MostDraws = 1000;
    private const int AllStars = 0b111;

    /// <summary>Whose quests can be had done.</summary>
    private static readonly Dictionary<CheatDataType, LiveEvent> EventQuests = new()
    {
        [CheatDataType.FAKE_EVENT_TAVERN_QUEST_COMPLETE] = LiveEvents.Tavern,
        [CheatDataType.FAKE_EVENT_ARENA_QUEST_COMPLETE] = LiveEvents.ArenaQuests,
        [CheatDataType.FAKE_EVENT_ENHANCE_GEAR_QUEST_COMPLETE] = LiveEvents.EnhanceGearQuests,
        [CheatDataType.FAKE_EVENT_NEW_YEAR_CHALLENGE_QUEST_COMPLETE] = LiveEvents.NewYearChallenge,
        [CheatDataType.FAKE_EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_COMPLETE] = LiveEvents.LunarNewYearQuests,
        [CheatDataType.FAKE_EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE] = LiveEvents.SevenDayChallenge,
        [CheatDataType.FAKE_EVENT_NEW_SERVER_QUEST_COMPLETE] = LiveEvents.NewServerQuests,
    };

    private readonly Dictionary<CheatDataType, Action<Request>> _changes;

    public DeveloperFeature()
    {
        On(OpCode.FAKE_DATA, Change);
        // Shows how a maintenance is announced; 0 seconds say nothing.
        OnConnection((int)OpCode.SERVER_PREPARE_MAINTAIN, request => request.Answer.PutInt(Server.IsPrivate ? request.Body.GetInt() : 0));
        _changes = new()
        {
            [CheatDataType.SET_MONEY] = SetMoney,
            [CheatDataType.ADD_RESOURCE] = AddResource,
            [CheatDataType.ADD_HERO] = AddHero,
            [CheatDataType.ADD_PET] = AddPet,
            [CheatDataType.PLAYED_FOR_WEEKS] = request => new Veteran(Server, request.Account).Make(),
            [CheatDataType.PASS_TIME] = request => Server.Pass(request.Body.GetInt()),
            [CheatDataType.RUN_EVENT] = RunEvent,
            [CheatDataType.CLEAR_ALL_ITEMS] = request => request.Account.Bag.Equipments.Clear(),
            [CheatDataType.CAMPAIGN_RESET] = request => request.Account.Get<PlayerCampaign>().CampaignProcess.Clear(),
            [CheatDataType.CAMPAIGN_SET_PROCESS] = PassUpTo,
            [CheatDataType.CAMPAIGN_SET_STAGE] = SetStage,
            [CheatDataType.RESET_NEW_DAY] = request => Server.BeginDay(request.Account, isForced: true),
            [CheatDataType.SET_READY_QUEST] = request => SetReady(request.Account.Get<PlayerQuest>().QuestProgress, request.Body.GetByte()),
            [CheatDataType.SET_READY_ACHIEVEMENT] = request =>
                SetReady(request.Account.Get<PlayerAchievement>().AchievementProgress, request.Body.GetShort()),
            [CheatDataType.SET_READY_LANDMARK] = request => SetPoints(request.Account, request.Body.GetByte()),
            [CheatDataType.RESET_QUEST] = request => request.Account.Get<PlayerQuest>().QuestProgress.Restart(),
            [CheatDataType.RESET_ACHIEVEMENT] = request => request.Account.Get<PlayerAchievement>().AchievementProgress.Restart(),
            [CheatDataType.SET_READY_DAILY_REWARD] = SetDailyReward,
            [CheatDataType.SET_TRAINING_TIME] = request => request.Account.Get<PlayerCampaign>().PlayerTraining.StartTime = Server.Now - request.Body.GetInt(),
            [CheatDataType.FAKE_CHANGE_ARENA_ELO] = request =>
            {
                request.Account.Get<PlayerArena>().Elo = request.Body.GetInt();
                Server.Count(request.Account, QuestType.COMPLETE_PLAY_ARENA);
            },
            [CheatDataType.FAKE_TOWER_FLOOR] = request => request.Account.Get<PlayerTower>().CurrentDifficultFloor[request.Body.GetInt()] = request.Body.GetInt(),
            [CheatDataType.FAKE_SET_SURVIVAL_RANDOM_FLOOR] = request => request.Account.Get<PlayerSurvival2>().SaveWave(request.Body.GetInt()),
            [CheatDataType.FAKE_SET_TUTORIAL_STEP] = request => request.Account.Info.TutorialStep = request.Body.GetInt(),
            [CheatDataType.ITEM_SUB_OPT_RESET] = request => Draw(request, RollKind.Options, OpCode.ITEM_OPT_CHANGES_FAKE_GENERATE),
            [CheatDataType.ITEM_VALUE_RESET] = request => Draw(request, RollKind.Values, OpCode.ITEM_VALUE_OPT_CHANGES_FAKE_GENERATE),
        };
        foreach (var (kind, live) in EventQuests) _changes[kind] = request => CompleteQuest(request.Account, live, (int)CheatRequest.Of(kind).Read(request.Body)[0]);
    }

    private LogicCode Change(Request request)
    {
        var kind = (CheatDataType)System.Numerics.BitOperations.TrailingZeroCount(request.Body.GetLong());
        if (!Server.IsPrivate || !_changes.TryGetValue(kind, out var change)) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        change(request);
        return LogicCode.SUCCESS;
    }

    /// <summary>Shows what so many draws for a piece would bring.</summary>
    private void Draw(Request request, RollKind kind, OpCode told)
    {
        var (piece, draws) = (request.Account.FindPiece(request.Body.GetInt()), Math.Clamp(request.Body.GetInt(), 0, MostDraws));
        Server.Push(request.Account, told, push =>
        {
            push.PutShort((short)(piece is null ? LogicCode.ITEM_NOT_FOUND : LogicCode.SUCCESS));
            if (piece is not null) push.PutJson(Enumerable.Range(0, draws).Select(_ => new PlayerItemOptList { ListOpt = Server.Rewards.DrawAnew(piece, kind, Server.Random) }).ToList());
        });
    }

    private static void SetMoney(Request request) =>
        request.Account.Info.Money[(MoneyType)request.Body.GetByte()] = request.Body.GetLong();

    private void AddResource(Request request) => Server.Rewards.Grant(
        request.Account, [new Resource((TypeResources)request.Body.GetByte(), request.Body.GetInt(), request.Body.GetInt())]);

    private void AddHero(Request request)
    {
        var (id, level) = (request.Body.GetByte(), request.Body.GetShort());
        var heroes = request.Account.Heroes;
        var hero = heroes.GetPlayerHero(id) ?? heroes.Join(id, Server.Book);
        hero.Level = level;
        hero.LearnSkills(Server.Book.Skills);
    }

    private void AddPet(Request request)
    {
        var (id, level) = (request.Body.GetByte(), request.Body.GetShort());
        Server.Rewards.Grant(request.Account, [new Resource(TypeResources.Pet, id, 1)]);
        if (request.Account.Pets.AllPets.LastOrDefault(pet => pet.PetId == id) is { } pet) pet.Level = level;
    }

    private static void SetReady(Dictionary<int, QuestProgress> quests, int id)
    {
        if (quests.TryGetValue(id, out var quest)) quest.State = QuestState.Done;
    }

    /// <summary>As many points as a landmark asks for.</summary>
    private void SetPoints(Account account, int landmark)
    {
        if (Server.Rules(Loaders.QuestData).GetQuestLandmarkData(landmark) is { } reached)
            account.Info.Money[MoneyType.QuestPoint] = reached.PointRequired;
    }

    private static void SetDailyReward(Request request)
    {
        var daily = request.Account.Get<PlayerDailyLogin>();
        (daily.LandMark, daily.IsOpen) = (request.Body.GetByte(), true);
    }

    private void RunEvent(Request request)
    {
        var (live, day) = (LiveEvents.All[(GameEventType)request.Body.GetShort()], request.Body.GetByte());
        Server.Feature<LiveEventFeature>().Stage(request.Account, live, day);
        Server.Feature<EventGameFeature>().Play(request.Account, live, day);
    }

    private static void CompleteQuest(Account account, LiveEvent live, int quest)
    {
        foreach (var claim in live.Claims.OfType<QuestClaim>()) SetReady(claim.List(account.Get(live.Type, live.Begin)).QuestProgress, quest);
    }

    /// <summary>All stages up to one, with all their stars.</summary>
    private void PassUpTo(Request request)
    {
        var last = request.Body.GetInt();
        var process = request.Account.Get<PlayerCampaign>().CampaignProcess;
        for (int stage = 0, next = CampaignConfig.FirstStage; next <= last && next != stage; next = Land.Campaign.Config.GetNextStage(stage))
            process[stage = next] = AllStars;
    }

    private static void SetStage(Request request) =>
        request.Account.Get<PlayerCampaign>().CampaignProcess[request.Body.GetInt()] = request.Body.GetByte();
}
