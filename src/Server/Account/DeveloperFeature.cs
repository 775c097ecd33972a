using static Eightfold.CheatDataType;

namespace Eightfold.Server;

/// <summary>Lets developers change their accounts. Only a server that was started for them takes such requests.</summary>
public sealed class DeveloperFeature : Feature
{
    /// <summary>More don't fit into a message.</summary>
    private const int MostDraws = 1000;

    /// <summary>Of what is made one by one.</summary>
    private const int MostPieces = 1000;

    private const int AllStars = 0b111;

    private readonly Dictionary<CheatDataType, Action<Request, long[]>> _changes;

    public DeveloperFeature()
    {
        On(OpCode.FAKE_DATA, Change);
        Sends<Segment>(PlayerDataType.SEGMENT);
        Sends<BeginnerQuest>(PlayerDataType.BEGINNER_QUEST);
        // Shows how a maintenance is announced; 0 seconds say nothing.
        OnConnection((int)OpCode.SERVER_PREPARE_MAINTAIN, request => request.Answer.PutInt(Server.IsForDevelopers ? request.Body.GetInt() : 0));
        _changes = new()
        {
            [SET_MONEY] = (request, values) => request.Account.Info.Money[(MoneyType)values[0]] = Math.Max(0, values[1]),
            [ADD_RESOURCE] = (request, values) => Grant(request.Account, (TypeResources)values[0], (int)values[1], (int)values[2]),
            [ADD_ITEM_RAND_ITEM] = OpenPacks,
            [MAX_AWAKEN_ITEM] = Awaken,
            [CLEAR_ALL_ITEMS] = (request, _) => request.Account.Bag.Equipments.Clear(),
            [ADD_HERO] = AddHero,
            [CLEAR_ALL_HEROES] = LeaveAlone,
            [ADD_PET] = AddPet,
            [CHANGE_PET_LEVEL] = RaisePet,
            [PLAYED_FOR_WEEKS] = (request, _) => new Veteran(Server, request.Account).Make(),
            [CAMPAIGN_RESET] = (request, _) => Begin(request.Account),
            [CAMPAIGN_SET_PROCESS] = (request, values) => PassUpTo(Begin(request.Account).AddCompleteCampaign, Land.Campaign, request.Account, (int)values[0]),
            [CAMPAIGN_SET_STAGE] = (request, values) => request.Account.Get<PlayerCampaign>().CampaignProcess[(int)values[0]] = (int)values[1],
            [FAKE_EVENT_FROZEN_LAND_JUMP_STAGE] = (request, values) => Jump(request.Account, LiveEvents.FrozenLand, (int)values[0]),
            [FAKE_EVENT_RAREDU_LAND_JUMP_STAGE] = (request, values) => Jump(request.Account, LiveEvents.RareduLand, (int)values[0]),
            [FAKE_SET_TUTORIAL_STEP] = (request, values) => request.Account.Info.TutorialStep = (int)values[0],
            [SET_TRAINING_TIME] = (request, values) => request.Account.Get<PlayerCampaign>().PlayerTraining.StartTime = Server.Now - values[0],
            [FAKE_TOWER_FLOOR] = (request, values) => request.Account.Get<PlayerTower>().CurrentDifficultFloor[(int)values[0]] = (int)values[1],
            [FAKE_SET_SURVIVAL_RANDOM_FLOOR] = (request, values) => request.Account.Get<PlayerSurvival2>().SaveWave((int)values[0]),
            [FAKE_CHANGE_ARENA_ELO] = (request, values) =>
            {
                request.Account.Get<PlayerArena>().Elo = (int)values[0];
                Server.Count(request.Account, QuestType.COMPLETE_PLAY_ARENA);
            },
            [BEGIN_BATTLE] = (request, values) =>
                Server.Feature<BattleFeature>().LetIn(request.Account, (TypeMode)values[0], new((int)values[1], (DifficultLevel)values[2])),
            [SET_READY_QUEST] = (request, values) => SetReady(request.Account.Get<PlayerQuest>().QuestProgress, (int)values[0]),
            [SET_READY_LANDMARK] = (request, values) => SetPoints(request.Account, (int)values[0]),
            [RESET_QUEST] = (request, _) => request.Account.Get<PlayerQuest>().QuestProgress.Restart(),
            [SET_READY_ACHIEVEMENT] = (request, values) => SetReady(request.Account.Get<PlayerAchievement>().AchievementProgress, (int)values[0]),
            [RESET_ACHIEVEMENT] = (request, _) => request.Account.Get<PlayerAchievement>().AchievementProgress.Restart(),
            [SET_READY_BEGINNER_QUEST] = (request, values) =>
                request.Account.Get<BeginnerQuest>().QuestProgress[(int)values[0]] = new QuestProgress { State = QuestState.Done },
            [SET_READY_BEGINNER_LANDMARK] = (request, values) => request.Account.Get<BeginnerQuest>().LandmarksReached.Add((int)values[0]),
            [SEGMENT_SET_TIER] = (request, values) => request.Account.Get<Segment>().Tier = (int)values[0],
            [SEGMENT_SET_PHASE_AND_TRIGGER] = (request, values) =>
                (request.Account.Get<Segment>().Phase, request.Account.Get<Segment>().Trigger) = ((int)values[0], (int)values[1]),
            [SEGMENT_ACTIVE_ALL_PACK] = (request, _) => request.Account.Get<Segment>().HasAllPacks = true,
            [SEGMENT_SET_TRIGGER_PACK] = (request, values) => request.Account.Get<Segment>().Packs.Add((int)values[0]),
            [SET_READY_DAILY_REWARD] = (request, values) =>
            {
                var daily = request.Account.Get<PlayerDailyLogin>();
                (daily.LandMark, daily.IsOpen) = ((int)values[0], true);
            },
            [FAKE_EVENT_TAVERN_QUEST_CREATE] = WriteBoard,
            [PET_BINGO_QUEST_COMPLETE] = CompleteCell,
            [PET_BINGO_RESET] = (request, _) =>
            {
                var board = (PlayerPetBingoEvent)Standing(request.Account, LiveEvents.PetBingo).Record;
                board.QuestProgress.Clear();
                board.ClaimedRewards.Clear();
            },
            [RUN_EVENT] = RunEvent,
            [PASS_TIME] = (_, values) => Server.Pass((int)values[0]),
            [RESET_NEW_DAY] = (request, _) => Server.BeginDay(request.Account, isForced: true),
            [FAKE_EVENT_BATTLE_PASS_LEVEL] = (request, values) =>
            {
                var (pass, now) = Standing(request.Account, LiveEvents.BattlePass);
                ((IPass)pass).Level = (int)Math.Clamp(values[0], 0, LiveEvents.BattlePass.Ladder!.LastOf(now));
            },
            [FAKE_EVENT_HALLOWEEN_FESTIVAL_2_EVENT_POINT] = (request, values) =>
            {
                var festival = (PlayerEventHalloweenFestival2)Standing(request.Account, LiveEvents.HalloweenFestival).Record;
                (festival.CampaignEventPoint, festival.ArenaEventPoint, festival.DailyDungeonEventPoint, festival.PurchasePoint) = ((int)values[0], 0, 0, 0);
            },
            [ADD_FAKE_MAIL] = (request, _) => SendLetter(request),
            [ADD_FRIEND_REQUEST_RANDOM] = (request, values) => Server.Feature<FriendFeature>().LetAsk(request.Account, (int)values[0]),
            [FAKE_REQUEST_FRIEND] = (request, values) => Server.Feature<FriendFeature>().LetAsk(request.Account, [values[0]]),
            [CLEAR_DEVICE_ACCOUNT] = (request, _) => Server.Feature<LoginFeature>().Forget(request.Account, AuthProvider.DEVICE_INFO),
            [ITEM_SUB_OPT_RESET] = (request, values) => Draw(request.Account, values, RollKind.Options, OpCode.ITEM_OPT_CHANGES_FAKE_GENERATE),
            [ITEM_VALUE_RESET] = (request, values) => Draw(request.Account, values, RollKind.Values, OpCode.ITEM_VALUE_OPT_CHANGES_FAKE_GENERATE),
        };
        foreach (var asked in CheatRequest.All)
            if (asked.Live is { } live)
                _changes[asked.Kind] = live.Drops is null
                    ? (request, values) => CompleteQuest(request.Account, live, values)
                    : (request, values) => FindBoxes(request.Account, live, (int)values[0]);
    }

    private LogicCode Change(Request request)
    {
        var kind = (CheatDataType)System.Numerics.BitOperations.TrailingZeroCount(request.Body.GetLong());
        if (!Server.IsForDevelopers || !_changes.TryGetValue(kind, out var change)) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        change(request, CheatRequest.Of(kind).Read(request.Body));
        return LogicCode.SUCCESS;
    }

    /// <summary>Shows what so many draws for a piece would bring.</summary>
    private void Draw(Account account, long[] values, RollKind kind, OpCode told)
    {
        var (piece, draws) = (account.FindPiece((int)values[0]), (int)Math.Clamp(values[1], 0, MostDraws));
        Server.Push(account, told, push =>
        {
            push.PutShort((short)(piece is null ? LogicCode.ITEM_NOT_FOUND : LogicCode.SUCCESS));
            if (piece is not null)
                push.PutJson(Enumerable.Range(0, draws)
                    .Select(_ => new PlayerItemOptList { ListOpt = Server.Rewards.DrawAnew(piece, kind, Server.Random) }).ToList());
        });
    }

    /// <param name="number">What is below 0 is taken away, as far as it is there.</param>
    private void Grant(Account account, TypeResources type, int id, int number)
    {
        var isMade = type is TypeResources.Equipment or TypeResources.RandomItem or TypeResources.Pet or TypeResources.EventExpeditionMap
            or TypeResources.EventExpeditionMapRandom;
        if (!Enum.IsDefined(type) || isMade && Server.Book.Find(type, id) is null) throw new InvalidDataException($"there is no {type} {id}");
        if (number < 0) Take(account, type, id, -number);
        else Server.Rewards.Grant(account, [new Resource(type, id, isMade ? Math.Min(number, MostPieces) : number)]);
    }

    private static void Take(Account account, TypeResources type, int id, int number)
    {
        switch (type)
        {
            case TypeResources.Money:
                account.Info.Money[(MoneyType)id] = Math.Max(0, account.Info.GetMoney((MoneyType)id) - number);
                break;
            case TypeResources.Equipment:
                foreach (var piece in account.Bag.Equipments.Where(piece => piece.Id == id).Take(number).ToList()) account.Bag.Equipments.Remove(piece);
                break;
            case TypeResources.Pet:
                foreach (var pet in account.Pets.AllPets.Where(pet => pet.PetId == id).Take(number).ToList()) account.Pets.AllPets.Remove(pet);
                break;
            case TypeResources.Avatar:
                account.Info.AvatarOwned.Remove(id);
                break;
            // Nobody can play without one.
            case TypeResources.Hero when account.Heroes.Heroes.Count > 1 && id > 0:
                account.Leave(id);
                break;
            case not TypeResources.Hero:
                account.Take(new Resource(type, id, number));
                break;
        }
    }

    private void OpenPacks(Request request, long[] values)
    {
        if (Server.Rules(Loaders.ItemRatePacks, request.Account.Info.Server)[(int)values[0]] is not { } pack)
            throw new InvalidDataException($"there is no pack {values[0]}");
        Server.Rewards.Grant(request.Account, Enumerable.Range(0, (int)Math.Clamp(values[1], 0, MostPieces)).Select(_ => pack.Draw(Server.Random)));
    }

    /// <summary>As far as it goes, and raised as far as that allows.</summary>
    private void Awaken(Request request, long[] values)
    {
        var awakening = Server.Rules(Loaders.AwakenData);
        foreach (var piece in request.Account.Pieces().Where(piece => piece.Id == values[0]))
        {
            var rarity = Server.Book.RarityOf(piece);
            if (awakening.GetMaxStar(rarity) == 0) throw new InvalidDataException($"gear {piece.Id} can't be awakened");
            (piece.AwakenStar, piece.AwakenPreUpLevel) = (awakening.GetMaxStar(rarity), 0);
            piece.Level = awakening.CalculateMaxLevelEnhanceAfterAwaken(rarity);
            piece.AwakenOpt = Server.Rewards.DrawAwakening(piece, Server.Random);
        }
    }

    private void AddHero(Request request, long[] values)
    {
        var (id, heroes) = ((int)values[0], request.Account.Heroes);
        if (id >= PlayerHeroes.Number) throw new InvalidDataException($"there is no hero {id}");
        var hero = heroes.GetPlayerHero(id) ?? heroes.Join(id, Server.Book);
        hero.Level = (int)Math.Clamp(values[1], 1, Server.Rules(Loaders.HeroDataLevelConfig, request.Account.Info.Server, id).DataLevel.Count);
        hero.LearnSkills(Server.Book.Skills);
    }

    /// <summary>Nobody can play without a hero: the first one is new.</summary>
    private void LeaveAlone(Request request, long[] _)
    {
        var account = request.Account;
        foreach (var hero in account.Heroes.GetAllOwnedHeroesId()) account.Leave(hero);
        account.Heroes.Formation.Clear();
        account.Heroes.Join(heroId: 0, Server.Book);
    }

    private void AddPet(Request request, long[] values)
    {
        var (id, pets) = ((int)values[0], request.Account.Pets.AllPets);
        Grant(request.Account, TypeResources.Pet, id, 1);
        if (pets.LastOrDefault(pet => pet.PetId == id) is { } pet) pet.Level = Math.Max(1, (int)values[1]);
    }

    private static void RaisePet(Request request, long[] values)
    {
        var account = request.Account;
        var pet = account.Pets.AllPets.Find(pet => pet.UId == values[0]) ?? account.Heroes.GetPet((int)values[0]);
        if (pet is null || values[1] < 1) throw new InvalidDataException($"there is no pet {values[0]} of level {values[1]}");
        pet.Level = (int)values[1];
    }

    private static void SetReady(Dictionary<int, QuestProgress> quests, int id)
    {
        if (!quests.TryGetValue(id, out var quest)) throw new InvalidDataException($"there is no quest {id}");
        quest.State = QuestState.Done;
    }

    /// <summary>As many points as a landmark asks for.</summary>
    private void SetPoints(Account account, int landmark)
    {
        if (Server.Rules(Loaders.QuestData).GetQuestLandmarkData(landmark) is not { } reached)
            throw new InvalidDataException($"there is no landmark {landmark}");
        account.Info.Money[MoneyType.QuestPoint] = reached.PointRequired;
    }

    private void RunEvent(Request request, long[] values)
    {
        if (!LiveEvents.All.TryGetValue((GameEventType)values[0], out var live)) throw new InvalidDataException($"there is no event {values[0]}");
        Server.Feature<LiveEventFeature>().Stage(request.Account, live, (int)values[1]);
        Server.Feature<EventGameFeature>().Play(request.Account, live, (int)values[1]);
    }

    private (object Record, EventMoment Now) Standing(Account account, LiveEvent live) =>
        Server.Feature<LiveEventFeature>().Find(account, live) is ({ } record, var now)
            ? (record, now)
            : throw new InvalidDataException($"{live.Name} doesn't run");

    /// <param name="values">The quest and, where the event has several lists of them, which one is meant.</param>
    private void CompleteQuest(Account account, LiveEvent live, long[] values)
    {
        var claim = live.Claims.OfType<QuestClaim>().First(claim => values.Length == 1 || claim.Wire.Kind == values[1]);
        SetReady(claim.List(Standing(account, live).Record).QuestProgress, (int)values[0]);
    }

    private void FindBoxes(Account account, LiveEvent live, int number) => ((PlayerEventBoxes)Standing(account, live).Record).DailyBoxCount = number;

    private void CompleteCell(Request request, long[] values)
    {
        var board = (IBingoBoard)Standing(request.Account, LiveEvents.PetBingo).Record;
        foreach (var cell in Enumerable.Range(0, BingoLines.Cells)
            .Select(cell => board[cell])
            .OfType<RandomQuestProgress>()
            .Where(quest => quest.QuestId == values[0]))
            (cell.Progress, cell.State) = (cell.Required, 1);
    }

    /// <summary>The tavern asks for these quests, and for no others.</summary>
    private void WriteBoard(Request request, long[] values)
    {
        var (record, now) = Standing(request.Account, LiveEvents.Tavern);
        var known = LiveEvents.Tavern.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(now)).Select(quest => (long)quest.Id);
        ((PlayerEventTavern)record).QuestProgress = values.Intersect(known).ToDictionary(quest => (int)quest, _ => new QuestProgress());
    }

    private void SendLetter(Request request)
    {
        var letter = CheatLetter.Read(request.Body);
        if (letter.EquipmentRewards.Exists(piece => Server.Book.Find(TypeResources.Equipment, piece.Id) is null))
            throw new InvalidDataException("there is no such gear");
        Server.Mails.Send(request.Account, letter);
    }

    private static PlayerCampaign Begin(Account account) => account.Renew(StoredNames.Of(typeof(PlayerCampaign)), static () => new PlayerCampaign());

    private void Jump(Account account, LiveEvent<PlayerLand> live, int last)
    {
        var (land, record) = (Array.Find(Land.OfEvents, land => land.Event == live)!, (PlayerLand)Standing(account, live).Record);
        record.CampaignProcess.Clear();
        PassUpTo(record.AddCompleteCampaign, land, account, last);
    }

    /// <summary>All stages up to one, with all their stars.</summary>
    private void PassUpTo(Action<int, int> pass, Land land, Account account, int last)
    {
        var config = land.ConfigFor(Server.BuyerOf(account));
        for (int stage = 0, next; (next = config.GetNextStage(stage)) <= last && next != stage; stage = next) pass(next, AllStars);
    }
}
