/*
 * Runs test commands that change an account's data directly, so that developers can reach a game
 * state without playing for it. The constructor maps each supported kind of cheat to a handler;
 * RunCheat picks the handler for a request and passes it the numbers that belong to that kind.
 * Handlers that work on a live event get its record through GetProgress, which requires the event
 * to be running. Handlers report values they refuse mostly by throwing InvalidDataException, not
 * by a result code. Granting and removing resources goes through ChangeResource, and jumping to a
 * stage through CompleteStages.
 */
using static Eightfold.CheatDataType;

namespace Eightfold.Server;

/// <summary>Cheats for developers. Only a server that was started for developers accepts them.</summary>
public sealed class DeveloperFeature : Feature
{
    /// <summary>Maximum number of sample rerolls of a piece of gear, so that they fit into one message.</summary>
    private const int MaxSampleRerolls = 1000;

    /// <summary>Maximum amount of resources that are created one by one, such as gear and pets.</summary>
    private const int MaxCreatedAtOnce = BagCapacity.MaxPieces;

    /// <summary>Maximum number of pets without a hero. More of them wouldn't fit into a message, and the game would show none.</summary>
    private const int MaxPets = 700;

    /// <summary>
    /// Handlers by kind. The meaning and number of the values differ per kind and follow the
    /// definition in CheatRequest, so a handler that reads another index needs a matching
    /// definition there.
    /// </summary>
    private readonly Dictionary<CheatDataType, Action<Request, long[]>> _cheats;

    /// <summary>
    /// One operation code serves all cheats. The table is filled in two steps: first the handlers
    /// written out here, then those derived from the definitions that belong to a live event.
    /// </summary>
    public DeveloperFeature()
    {
        On(OpCode.FAKE_DATA, RunCheat);
        RegisterPart<Segment>(PlayerDataType.SEGMENT);
        RegisterPart<BeginnerQuest>(PlayerDataType.BEGINNER_QUEST);
        // Sends the announcement of a maintenance as a preview, with the seconds until it begins; 0 for no announcement.
        RegisterConnectionMessage((int)OpCode.SERVER_PREPARE_MAINTAIN, request => request.Answer.PutInt(Server.IsForDevelopers ? request.Body.GetInt() : 0));
        _cheats = new()
        {
            [SET_MONEY] = (request, values) => request.Account.Info.Money[(MoneyType)values[0]] = Math.Max(0, values[1]),
            [ADD_RESOURCE] = (request, values) => ChangeResource(request.Account, (ResourceType)values[0], (int)values[1], (int)values[2]),
            [ADD_ITEM_RAND_ITEM] = DrawLoot,
            [MAX_AWAKEN_ITEM] = Awaken,
            [CLEAR_ALL_ITEMS] = (request, _) => request.Account.Bag.Equipments.Clear(),
            [ADD_HERO] = AddHero,
            [CLEAR_ALL_HEROES] = RemoveAllHeroes,
            [ADD_PET] = AddPet,
            [CHANGE_PET_LEVEL] = SetPetLevel,
            [PLAYED_FOR_WEEKS] = (request, _) => new SampleProgress(Server, request.Account).Fill(),
            [CAMPAIGN_RESET] = (request, _) => ResetCampaign(request.Account),
            [CAMPAIGN_SET_PROCESS] = (request, values) =>
                CompleteStages(ResetCampaign(request.Account).RecordVictory, Land.Campaign, request.Account, (int)values[0]),
            [CAMPAIGN_SET_STAGE] = (request, values) => request.Account.Get<PlayerCampaign>().QuestMasks[(int)values[0]] = (int)values[1],
            [FAKE_EVENT_FROZEN_LAND_JUMP_STAGE] = (request, values) => SetLandProgress(request.Account, LiveEvents.FrozenLand, (int)values[0]),
            [FAKE_EVENT_RAREDU_LAND_JUMP_STAGE] = (request, values) => SetLandProgress(request.Account, LiveEvents.RareduLand, (int)values[0]),
            [FAKE_SET_TUTORIAL_STEP] = (request, values) => request.Account.Info.TutorialStep = (int)values[0],
            [SET_TRAINING_TIME] = (request, values) => request.Account.Get<PlayerCampaign>().PlayerTraining.StartTime = Server.Now - values[0],
            [FAKE_TOWER_FLOOR] = (request, values) => request.Account.Get<PlayerTower>().CompletedFloors[(int)values[0]] = (int)values[1],
            [FAKE_SET_SURVIVAL_RANDOM_FLOOR] = (request, values) => request.Account.Get<PlayerSurvival2>().SaveWave((int)values[0]),
            [FAKE_CHANGE_ARENA_ELO] = (request, values) =>
            {
                // The rating is written before the action is counted, so whatever reacts to the
                // action sees the new Elo.
                request.Account.Get<PlayerArena>().Elo = (int)values[0];
                Server.CountAction(request.Account, QuestType.COMPLETE_PLAY_ARENA);
            },
            [BEGIN_BATTLE] = (request, values) =>
                Server.Feature<BattleFeature>().ForceStart(request.Account, (TypeMode)values[0], new((int)values[1], (DifficultyLevel)values[2])),
            [SET_READY_QUEST] = (request, values) => MarkQuestDone(request.Account.Get<PlayerQuest>().QuestProgress, (int)values[0]),
            [SET_READY_LANDMARK] = (request, values) => SetQuestPoints(request.Account, (int)values[0]),
            [RESET_QUEST] = (request, _) => request.Account.Get<PlayerQuest>().QuestProgress.ResetAll(),
            [SET_READY_ACHIEVEMENT] = (request, values) => MarkQuestDone(request.Account.Get<PlayerAchievement>().AchievementProgress, (int)values[0]),
            [RESET_ACHIEVEMENT] = (request, _) => request.Account.Get<PlayerAchievement>().AchievementProgress.ResetAll(),
            [SET_READY_BEGINNER_QUEST] = (request, values) =>
                request.Account.Get<BeginnerQuest>().QuestProgress[(int)values[0]] = new QuestProgress { State = QuestState.Done },
            [SET_READY_BEGINNER_LANDMARK] = (request, values) => request.Account.Get<BeginnerQuest>().ReachedMilestones.Add((int)values[0]),
            [SEGMENT_SET_TIER] = (request, values) => request.Account.Get<Segment>().Tier = (int)values[0],
            [SEGMENT_SET_PHASE_AND_TRIGGER] = (request, values) =>
                (request.Account.Get<Segment>().Phase, request.Account.Get<Segment>().Trigger) = ((int)values[0], (int)values[1]),
            [SEGMENT_ACTIVE_ALL_PACK] = (request, _) => request.Account.Get<Segment>().HasAllPacks = true,
            [SEGMENT_SET_TRIGGER_PACK] = (request, values) => request.Account.Get<Segment>().Packs.Add((int)values[0]),
            [SET_READY_DAILY_REWARD] = (request, values) =>
            {
                // The value is a day counted from 1, while ClaimedCount is an index from 0: day 3
                // becomes index 2, and 0 or less is treated as day 1. An index beyond the reward
                // list makes the later claim fail with INVALID_INPUT_DATA.
                var daily = request.Account.Get<PlayerDailyLogin>();
                (daily.ClaimedCount, daily.HasUnclaimedReward) = ((int)Math.Max(1, values[0]) - 1, true);
            },
            [FAKE_EVENT_TAVERN_QUEST_CREATE] = SetTavernQuests,
            [PET_BINGO_QUEST_COMPLETE] = CompleteBingoQuest,
            [PET_BINGO_RESET] = (request, _) =>
            {
                // Progress and claimed lines are cleared together. Otherwise, lines would still
                // count as claimed on a board without progress.
                var board = (PlayerPetBingoEvent)GetProgress(request.Account, LiveEvents.PetBingo).Record;
                board.QuestProgress.Clear();
                board.ClaimedLines.Clear();
            },
            [RUN_EVENT] = RunEvent,
            [PASS_TIME] = (_, values) => Server.SkipTime((int)values[0]),
            [RESET_NEW_DAY] = (request, _) => Server.BeginDay(request.Account, isForced: true),
            [FAKE_EVENT_BATTLE_PASS_LEVEL] = (request, values) =>
            {
                // The highest level depends on the context of the running event, so both parts of
                // the result are needed. Level 0 is allowed.
                var (pass, context) = GetProgress(request.Account, LiveEvents.BattlePass);
                ((IPass)pass).Level = (int)Math.Clamp(values[0], 0, LiveEvents.BattlePass.Leveling!.MaxLevelOf(context));
            },
            [FAKE_EVENT_HALLOWEEN_FESTIVAL_2_EVENT_POINT] = (request, values) =>
            {
                // The whole amount goes into the campaign points and the other three sources are
                // set to 0, so the four add up to exactly the given value: 500 gives 500 + 0 + 0 +
                // 0.
                var festival = (PlayerEventHalloweenFestival)GetProgress(request.Account, LiveEvents.HalloweenFestival).Record;
                (festival.CampaignPoints, festival.ArenaPoints, festival.DungeonPoints, festival.PurchasePoints) = ((int)values[0], 0, 0, 0);
            },
            [ADD_FAKE_MAIL] = (request, _) => SendMail(request),
            [ADD_FRIEND_REQUEST_RANDOM] = (request, values) => Server.Feature<FriendFeature>().AddRequests(request.Account, (int)values[0]),
            [FAKE_REQUEST_FRIEND] = (request, values) => Server.Feature<FriendFeature>().AddRequests(request.Account, [values[0]]),
            [CLEAR_DEVICE_ACCOUNT] = (request, _) => Server.Feature<LoginFeature>().UnlinkProvider(request.Account, AuthProvider.DEVICE_INFO),
            [ITEM_SUB_OPT_RESET] = (request, values) => SendSampleRerolls(request.Account, values, RerollKind.Options, OpCode.ITEM_OPT_CHANGES_FAKE_GENERATE),
            [ITEM_VALUE_RESET] = (request, values) =>
                SendSampleRerolls(request.Account, values, RerollKind.Values, OpCode.ITEM_VALUE_OPT_CHANGES_FAKE_GENERATE),
        };
        // Runs after the table is built, so a definition with an event replaces an entry of the
        // same kind above. Events with a drop table for boxes get a cheat for the number of boxes,
        // the others one that completes a quest. Each handler captures the event of its own
        // iteration.
        foreach (var definition in CheatRequest.All)
            if (definition.Event is { } liveEvent)
                _cheats[definition.Type] = liveEvent.BoxDropTable is null
                    ? (request, values) => CompleteQuest(request.Account, liveEvent, values)
                    : (request, values) => SetBoxCount(request.Account, liveEvent, (int)values[0]);
    }

    /// <summary>
    /// Decides whether a cheat may run at all, then lets it work on the request. An exception from
    /// a handler passes through, and changes it made before throwing are not undone here.
    /// </summary>
    private LogicCode RunCheat(Request request)
    {
        // The kind arrives as a bit mask, and the position of its lowest set bit is the enum
        // value: 8 (binary 1000) gives kind 3. Higher bits are ignored, and a mask of 0 gives 64.
        var kind = (CheatDataType)System.Numerics.BitOperations.TrailingZeroCount(request.Body.GetLong());
        // This check guards all handlers, which don't check for developers themselves. It must
        // stay before the call.
        if (!Server.IsForDevelopers || !_cheats.TryGetValue(kind, out var cheat)) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        // The values follow the mask in the body, so they can only be read once the kind is known.
        // A handler may read on from there, as SendMail does.
        cheat(request, CheatRequest.Get(kind).Read(request.Body));
        return LogicCode.SUCCESS;
    }

    /// <summary>Sends sample results of rerolling a piece of gear, without changing the piece.</summary>
    private void SendSampleRerolls(Account account, long[] values, RerollKind kind, OpCode opCode)
    {
        // The piece may be null. The number of samples is limited to 0 to 1000, so a negative
        // count gives an empty list.
        var (piece, sampleCount) = (account.FindGear((int)values[0]), (int)Math.Clamp(values[1], 0, MaxSampleRerolls));
        Server.Push(account, opCode, push =>
        {
            // The result code comes first, and the list follows only if the piece was found. The
            // cheat request itself is answered with SUCCESS in both cases.
            push.PutShort((short)(piece is null ? LogicCode.ITEM_NOT_FOUND : LogicCode.SUCCESS));
            if (piece is not null)
                push.PutJson(Enumerable.Range(0, sampleCount)
                    .Select(_ => new RolledBonusList { Bonuses = Server.Rewards.Reroll(piece, kind, Server.Random) }).ToList());
        });
    }

    /// <param name="amount">Negative amounts are taken away, down to 0.</param>
    private void ChangeResource(Account account, ResourceType type, int id, int amount)
    {
        // These types are created piece by piece from a definition, so they need a known id and a
        // limit on the amount. Other types are only checked for being a defined enum value.
        var isCreatedIndividually = type is ResourceType.Equipment or ResourceType.RandomItem or ResourceType.Pet or ResourceType.EventExpeditionMap
            or ResourceType.EventExpeditionMapRandom;
        if (!Enum.IsDefined(type) || isCreatedIndividually && Server.RuleBook.Find(type, id) is null)
            throw new InvalidDataException($"there is no {type} {id}");
        // For pets, the limit is the room that is left: with 650 pets without a hero, at most 50
        // more are granted, and with 700 or more, none.
        var max = type == ResourceType.Pet ? Math.Max(0, MaxPets - account.Pets.UnassignedPets.Count)
            : isCreatedIndividually ? MaxCreatedAtOnce
            : int.MaxValue;
        // The limit applies to grants only. A removal passes the amount on as a positive number.
        if (amount < 0) RemoveResource(account, type, id, -amount);
        else Server.Rewards.Grant(account, [new Resource(type, id, Math.Min(amount, max))]);
    }

    /// <summary>
    /// Expects a positive amount. Where fewer are owned than asked for, the cases for gear and pets
    /// remove what there is.
    /// </summary>
    private static void RemoveResource(Account account, ResourceType type, int id, int amount)
    {
        switch (type)
        {
            case ResourceType.Money:
                // Stops at 0: taking 50 from a balance of 30 leaves 0, not -20.
                account.Info.Money[(MoneyType)id] = Math.Max(0, account.Info.GetMoney((MoneyType)id) - amount);
                break;
            case ResourceType.Equipment:
                // The matches are copied to a list first, because removing from the bag while
                // enumerating it would throw.
                foreach (var piece in account.Bag.Equipments.Where(piece => piece.Id == id).Take(amount).ToList()) account.Bag.Equipments.Remove(piece);
                break;
            case ResourceType.Pet:
                // Only pets without a hero are searched. Those assigned to a hero stay.
                foreach (var pet in account.Pets.UnassignedPets.Where(pet => pet.PetId == id).Take(amount).ToList()) account.Pets.UnassignedPets.Remove(pet);
                break;
            case ResourceType.Avatar:
                // An avatar is owned or not, so the amount plays no role.
                account.Info.OwnedAvatarIds.Remove(id);
                break;
            // An account needs at least one hero.
            case ResourceType.Hero when account.Heroes.Heroes.Count > 1 && id > 0:
                account.RemoveHero(id);
                break;
            // Excludes heroes explicitly instead of using a default case. Otherwise, a hero
            // refused by the condition above, such as the first or the last one, would end up here
            // and be passed to Remove.
            case not ResourceType.Hero:
                account.Remove(new Resource(type, id, amount));
                break;
        }
    }

    private void DrawLoot(Request request, long[] values)
    {
        if (Server.GetTable(AssetPaths.LootTables, request.Account.Info.ServerId)[(int)values[0]] is not { } lootTable)
            throw new InvalidDataException($"there is no pack {values[0]}");
        // All draws are granted in a single call, and their number is limited like that of other
        // gear.
        Server.Rewards.Grant(request.Account, Enumerable.Range(0, (int)Math.Clamp(values[1], 0, MaxCreatedAtOnce)).Select(_ => lootTable.Draw(Server.Random)));
    }

    /// <summary>Awakens gear to the maximum star, and raises it to the maximum level that this allows.</summary>
    private void Awaken(Request request, long[] values)
    {
        var awakening = Server.GetTable(AssetPaths.AwakenData);
        // The id names a kind of gear, not a single piece, so all pieces of that kind are
        // awakened.
        foreach (var piece in request.Account.AllGear().Where(piece => piece.Id == values[0]))
        {
            var rarity = Server.RuleBook.RarityOf(piece);
            // A maximum of 0 stars marks a rarity without awakening. It is refused before the
            // piece is changed.
            if (awakening.GetMaxStarCount(rarity) == 0) throw new InvalidDataException($"gear {piece.Id} can't be awakened");
            (piece.AwakeningStars, piece.AwakeningSteps) = (awakening.GetMaxStarCount(rarity), 0);
            piece.Level = awakening.GetMaxLevelWithAllStars(rarity);
            // Drawn last, so that the draw sees the piece with its new stars and level.
            piece.AwakeningBonus = Server.Rewards.DrawAwakeningBonus(piece, Server.Random);
        }
    }

    private void AddHero(Request request, long[] values)
    {
        var (id, heroes) = ((int)values[0], request.Account.Heroes);
        if (id >= PlayerHeroes.PlayableCount) throw new InvalidDataException($"there is no hero {id}");
        // A hero that is already owned is kept, so repeating the cheat only changes the level and
        // the skills.
        var hero = heroes.GetPlayerHero(id) ?? heroes.AddNewHero(id, Server.RuleBook);
        // The number of entries in the hero's level table is the highest level.
        hero.Level = (int)Math.Clamp(values[1], 1, Server.GetTable(AssetPaths.HeroLevels, request.Account.Info.ServerId, id).Levels.Count);
        // Must follow the change of level, so that skills are learned for the new level.
        hero.LearnUnlockedSkills(Server.RuleBook.Skills);
    }

    /// <summary>Removes all heroes, and adds the first one as new, since an account needs a hero.</summary>
    private void RemoveAllHeroes(Request request, long[] _)
    {
        var account = request.Account;
        foreach (var hero in account.Heroes.GetOwnedHeroIds()) account.RemoveHero(hero);
        // Formations refer to heroes by id and would otherwise still name removed ones.
        account.Heroes.Formations.Clear();
        account.Heroes.AddNewHero(heroId: 0, Server.RuleBook);
    }

    private void AddPet(Request request, long[] values)
    {
        var (id, pets) = ((int)values[0], request.Account.Pets.UnassignedPets);
        ChangeResource(request.Account, ResourceType.Pet, id, 1);
        // Relies on new pets being added at the end of the list. There may be no match, since
        // nothing is granted once the limit of pets is reached.
        if (pets.LastOrDefault(pet => pet.PetId == id) is { } pet) pet.Level = Math.Max(1, (int)values[1]);
    }

    private static void SetPetLevel(Request request, long[] values)
    {
        var account = request.Account;
        // The first value is tried as the unique id of a pet without a hero, and only then as the
        // id for a hero's pet.
        var pet = account.Pets.UnassignedPets.Find(pet => pet.UId == values[0]) ?? account.Heroes.GetPet((int)values[0]);
        if (pet is null || values[1] < 1) throw new InvalidDataException($"there is no pet {values[0]} of level {values[1]}");
        pet.Level = (int)values[1];
    }

    /// <summary>
    /// Changes only the state of an entry that exists; the progress count stays as it is. Daily
    /// quests, achievements and event quests share this method.
    /// </summary>
    private static void MarkQuestDone(Dictionary<int, QuestProgress> quests, int id)
    {
        if (!quests.TryGetValue(id, out var quest)) throw new InvalidDataException($"there is no quest {id}");
        quest.State = QuestState.Done;
    }

    /// <summary>Sets the quest points to the amount that a milestone requires.</summary>
    private void SetQuestPoints(Account account, int milestoneId)
    {
        if (Server.GetTable(AssetPaths.DailyQuests).GetMilestone(milestoneId) is not { } milestone)
            throw new InvalidDataException($"there is no landmark {milestoneId}");
        // Replaces the balance instead of adding to it: if the milestone requires 60 points, an
        // account with 85 ends up with 60.
        account.Info.Money[MoneyType.QuestPoint] = milestone.RequiredPoints;
    }

    private void RunEvent(Request request, long[] values)
    {
        if (!LiveEvents.All.TryGetValue((GameEventType)values[0], out var liveEvent)) throw new InvalidDataException($"there is no event {values[0]}");
        Server.Feature<LiveEventFeature>().StartForDeveloper(request.Account, liveEvent, (int)values[1]);
        // Comes after the start, because an event that doesn't run has no record to fill.
        Server.Feature<EventGameFeature>().AddSampleProgress(request.Account, liveEvent, (int)values[1]);
    }

    /// <summary>
    /// The record is untyped, so callers cast it to the type that belongs to the event they pass.
    /// They never receive null.
    /// </summary>
    private (object Record, EventContext Context) GetProgress(Account account, LiveEvent liveEvent) =>
        Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent) is ({ } record, var context)
            ? (record, context)
            : throw new InvalidDataException($"{liveEvent.Name} doesn't run");

    /// <param name="values">Quest id. If the event has several quest lists, <see cref="ClaimFormat.Variant"/> of the list follows.</param>
    private void CompleteQuest(Account account, LiveEvent liveEvent, long[] values)
    {
        // With one value, the first quest list is taken. With two, the second value must match a
        // list, or First throws.
        var claim = liveEvent.Claims.OfType<QuestClaim>().First(claim => values.Length == 1 || claim.MessageFormat.Variant == values[1]);
        MarkQuestDone(claim.SelectQuests(GetProgress(account, liveEvent).Record).QuestProgress, (int)values[0]);
    }

    private void SetBoxCount(Account account, LiveEvent liveEvent, int amount) =>
        ((PlayerEventBoxes)GetProgress(account, liveEvent).Record).DailyBoxCount = amount;

    private void CompleteBingoQuest(Request request, long[] values)
    {
        var board = (IBingoBoard)GetProgress(request.Account, LiveEvents.PetBingo).Record;
        // OfType skips empty cells and those that hold no such quest. If several cells have the
        // same quest, all of them are completed.
        foreach (var cell in Enumerable.Range(0, BingoLines.CellCount)
            .Select(cell => board[cell])
            .OfType<RandomQuestProgress>()
            .Where(quest => quest.QuestId == values[0]))
            (cell.Progress, cell.State) = (cell.RequiredAmount, 1);
    }

    /// <summary>Replaces the quests of the tavern with the given ones.</summary>
    private void SetTavernQuests(Request request, long[] values)
    {
        var (record, context) = GetProgress(request.Account, LiveEvents.Tavern);
        // Collects the ids from all quest lists of the event. Intersect then drops unknown ids and
        // duplicates, which would make ToDictionary throw: 3, 3, 99 with known ids 1 to 5 leaves
        // only 3.
        var questIds = LiveEvents.Tavern.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(context)).Select(quest => (long)quest.Id);
        ((PlayerEventTavern)record).QuestProgress = values.Intersect(questIds).ToDictionary(quest => (int)quest, _ => new QuestProgress());
    }

    private void SendMail(Request request)
    {
        // The mail is read from the body directly, as it doesn't fit into an array of numbers.
        var mail = CheatMail.Read(request.Body);
        if (mail.EquipmentRewards.Exists(piece => Server.RuleBook.Find(ResourceType.Equipment, piece.Id) is null))
            throw new InvalidDataException("there is no such gear");
        Server.Mails.Send(request.Account, mail);
    }

    /// <summary>
    /// Puts a new record in place of the stored one and returns it. Callers that go on to record
    /// victories must use the returned record, not one fetched earlier.
    /// </summary>
    private static PlayerCampaign ResetCampaign(Account account) =>
        account.Reset(StoredNames.GetName(typeof(PlayerCampaign)), static () => new PlayerCampaign());

    private void SetLandProgress(Account account, LiveEvent<PlayerLand> liveEvent, int lastStage)
    {
        // The event must be one of Land.EventLands, since the result of the search isn't checked.
        var (land, record) = (Array.Find(Land.EventLands, land => land.Event == liveEvent)!, (PlayerLand)GetProgress(account, liveEvent).Record);
        // Cleared first, so that jumping back to an earlier stage also removes the stars of later
        // ones.
        record.QuestMasks.Clear();
        CompleteStages(record.RecordVictory, land, account, lastStage);
    }

    /// <summary>Completes all stages up to <paramref name="lastStage"/>, inclusive, with all stars.</summary>
    private void CompleteStages(Action<int, int> complete, Land land, Account account, int lastStage)
    {
        var config = land.ConfigFor(Server.ContextOf(account));
        // Stage 0 stands for the point before the first stage. With stages 1, 2 and 3, a last
        // stage of 2 records 1 and 2 and stops at 3. The check for an unchanged id ends the loop
        // when there is no further stage; without it, a last stage of 99 would repeat stage 3
        // forever.
        for (int stage = 0, next; (next = config.GetNextStageId(stage)) <= lastStage && next != stage; stage = next) complete(next, Land.AllStarsMask);
    }
}
