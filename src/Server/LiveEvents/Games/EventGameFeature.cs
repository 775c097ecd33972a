/*
 * Handles the requests of event minigames, draws event boxes for campaign victories, and fills
 * events with sample progress. A request handler looks up the player's progress and answers
 * EVENT_OVER if there is none. It then checks or charges the request and changes the progress, and
 * Server.Rewards grants what was won, so a refused request grants nothing. Request fields are
 * read, and answer fields written, in a fixed sequence that must be kept. AddSampleProgress is
 * separate from the requests and changes the progress objects directly.
 */
namespace Eightfold.Server;

/// <summary>Minigames of live events, such as dice and cards, and the event boxes that drop in the campaign.</summary>
public sealed class EventGameFeature : Feature
{
    private const int DieSides = 6;

    private static readonly LiveEvent[] EventsWithDrops = [.. LiveEvents.All.Values.Where(liveEvent => liveEvent.BoxDropTable is not null)];

    public EventGameFeature()
    {
        On(OpCode.EVENT_NEW_SERVER_DICE_ROLL, RollDice);
        On(OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, BuyKeys);
        On(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, SelectMainReward);
        On(OpCode.EVENT_SECRET_BOX_OPEN, OpenSecretBox);
        On(OpCode.EVENT_ENHANCE_SCRAP_CLAIM, FeedHungryChest);
        // The answer contains the card before the result code.
        Operations.Add((int)OpCode.EVENT_VALENTINE_OPEN_CARD, new Operation(OpenCard, NeedsLogin: true, HasLogicCode: false));
    }

    /// <summary>Returns the event boxes that a campaign victory drops, in addition to the rewards of the stage.</summary>
    /// <param name="fullStageId">Full stage id, which includes the map and the difficulty.</param>
    internal IEnumerable<Resource> DrawEventBoxes(Account account, int fullStageId)
    {
        // The boxes are rolled lazily, while the caller enumerates the result. Enumerating it
        // twice would roll twice. Events without progress, without a drop table or with a roll of
        // 0 add nothing.
        foreach (var liveEvent in EventsWithDrops)
            if (FindProgress<PlayerEventBoxes>(account, liveEvent) is ({ } boxProgress, var context)
                && context.Get(liveEvent.BoxDropTable!)?.Content is { } drops
                && drops.Roll(boxProgress, CampaignHelper.ExpandFullStageId(fullStageId).MapId, Server.Random) is > 0 and var count)
                yield return new Resource(ResourceType.ChestItem, drops.ChestId, count);
    }

    /// <summary>For developers: adds event currency, and as much progress as a player makes in some days.</summary>
    internal void AddSampleProgress(Account account, LiveEvent liveEvent, int days)
    {
        const int amount = 40;
        // Collects the currencies that the event's shops charge for packs now on sale. Together
        // with the event's own currency, each is given once, even if several packs cost it. Gold
        // and gems are left out because they aren't specific to the event.
        var currencies = liveEvent.Shops.SelectMany(shop => shop.Packs.OnSale(Server.ContextOf(account)))
            .SelectMany(pack => pack.Costs).Select(cost => cost.MoneyType);
        foreach (var money in currencies.Append(liveEvent.EventCurrency).Distinct().Except([MoneyType.None, MoneyType.Gold, MoneyType.Gem]))
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)money, amount));
        var (progress, context) = Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent);
        if (progress is not null && days > 0) SimulateProgress(account, liveEvent, progress, context, days);
        switch (progress)
        {
            case IBingoBoard board:
                // Marks two cells per day from the start of the board, so 3 days mark cells 0 to
                // 5. The limit keeps many days from running past the last cell.
                for (var cell = 0; cell < Math.Min(BingoLines.CellCount, days * 2); cell++) board[cell]!.State = 1;
                break;
            case PlayerEventBoxes boxes:
                boxes.DailyBoxCount = days;
                break;
        }
    }

    /// <summary>Simulates the progress of some days; six days complete everything. All free rewards but the last one are claimed.</summary>
    private void SimulateProgress(Account account, LiveEvent liveEvent, object progress, EventContext context, int days)
    {
        // Ends the counting loop below even if the counted action doesn't raise the progress far
        // enough.
        const int maxActions = 1000;
        // The divisor is a float, so part of the way isn't rounded down to 0: 3 days give 0.5, and
        // 6 or more give 1.
        var fraction = Math.Min(1, days / 6f);
        foreach (var claim in liveEvent.Claims.OfType<QuestClaim>())
        {
            // Only quests with a progress entry are taken, since the loop below looks them up by
            // id and would throw for a missing one.
            var quests = claim.Quests(context).Where(quest => claim.SelectQuests(progress).QuestProgress.ContainsKey(quest.Id)).ToList();
            // Rounds up, so even one day completes a quest if there are any: of 5 quests, 3 days
            // complete 3.
            foreach (var quest in quests.Take((int)MathF.Ceiling(quests.Count * fraction)))
                claim.SelectQuests(progress).QuestProgress[quest.Id].State = QuestState.Done;
        }
        // Rounds down, unlike the quests: with a maximum level of 25, 3 days give level 12.
        if (liveEvent.Leveling is { } leveling && progress is IPass pass) pass.Level = (int)(leveling.MaxLevelOf(context) * fraction);
        // The last reward step sets the goal. If it requires 100, 3 days aim for 50, and the loop
        // counts actions of that size until the progress gets there. The size is at least 1,
        // because a small goal would otherwise be cut to 0 and never advance the counter.
        if (progress is IEventCounter counter
            && liveEvent.Claims.SelectMany(claim => claim.Steps(context)).OfType<RewardStep>().LastOrDefault() is { } lastStep)
            for (var actions = 0; actions < maxActions && counter.GetProgress(context) < lastStep.RequiredAmount * fraction; actions++)
                counter.CountAction(liveEvent.ScoredActions[0], Math.Max(1, (long)(lastStep.RequiredAmount * fraction)));
        // Must come after the changes above, since they decide which steps are ready. The last
        // ready step of each free claim stays open, so a claim with a single ready step isn't
        // touched. The steps are copied to a list first, so that claiming can't alter the sequence
        // during the loop.
        foreach (var claim in liveEvent.Claims.Where(static claim => claim.PaymentMethod == PaymentMethod.Free))
            foreach (var step in claim.ReadySteps(progress, context).SkipLast(1).ToList())
                Server.Treasury.Execute(account, claim.ClaimStep(progress, step, context));
    }

    /// <summary>
    /// Progress is null both if the event has none for the player and if it is of another type than
    /// T. Callers test for this with a pattern before they use the context.
    /// </summary>
    private (T? Progress, EventContext Context) FindProgress<T>(Account account, LiveEvent liveEvent) where T : class =>
        Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent) is var (progress, context) ? (progress as T, context) : default;

    /// <summary>Rolls the dice. Grants the reward of the field, and another one for each completed lap.</summary>
    private LogicCode RollDice(Request request)
    {
        if (FindProgress<PlayerEventNewServerDice>(request.Account, LiveEvents.DiceBoard) is not ({ } diceProgress, var context)) return LogicCode.EVENT_OVER;
        if (!Server.Treasury.TryPay(request.Account, context.Get(AssetPaths.NewServerDiceRollPrice)!.Content.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        // The old position and lap count are saved before Move changes them; the answer and the
        // lap check need them. Next returns 0 to 5, so the roll is 1 to 6.
        var (previousPosition, previousLaps, roll) = (diceProgress.Position, diceProgress.CompletedLaps, Server.Random.Next(DieSides) + 1);
        // The remainder wraps around the board: from the last field, a roll of 1 leads to position
        // 0.
        diceProgress.Move(roll, (previousPosition + roll) % PlayerEventNewServerDice.FieldCount);
        var field = context.Get(AssetPaths.EventNewServerDiceRewardData)!.Content[diceProgress.Position];
        // The lap reward belongs to exactly the lap number just reached. A lap without a matching
        // step adds nothing.
        var lapReward = diceProgress.CompletedLaps > previousLaps
            ? context.Get(AssetPaths.EventNewServerDiceRewardLapData)!.Content.Steps.Find(step => step.RequiredAmount == diceProgress.CompletedLaps)
            : null;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [.. field?.Rewards ?? [], .. lapReward?.Rewards ?? []]));
        request.Answer.PutByte((byte)roll);
        request.Answer.PutInt(diceProgress.Position);
        request.Answer.PutShort((short)previousPosition);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Writes the result code itself, after the cell. A refused request ends there; a successful
    /// one continues with the card's id and the granted rewards.
    /// </summary>
    private LogicCode OpenCard(Request request)
    {
        var cell = request.Body.GetInt();
        var (maze, context) = FindProgress<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove);
        var code = maze is null ? LogicCode.EVENT_OVER : Server.Treasury.Execute(request.Account, maze.OpenCard(cell, context));
        request.Answer.PutInt(cell);
        request.Answer.PutShort((short)code);
        if (code != LogicCode.SUCCESS) return code;
        var card = context.Get(AssetPaths.MazeRewardData)!.Content.Draw(Server.Random);
        // The maze can't be null here, since that case has already returned EVENT_OVER. The card
        // is drawn only after the Treasury has accepted the opening, and its id is stored under
        // the cell.
        maze!.MazeProgress.OpenedRewardIds[cell] = card.Id;
        request.Answer.PutInt(card.Id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [card.Reward]));
        if (maze.HasOpenedEnoughCards(context)) Server.Notify(request.Account, NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD);
        return code;
    }

    private LogicCode BuyKeys(Request request)
    {
        var count = request.Body.GetByte();
        if (FindProgress<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var context)) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Execute(request.Account, maze.BuyKeys(count, context)) is var code and not LogicCode.SUCCESS) return code;
        // The keys are the currency that opening a card costs, so they are granted as money of
        // that type.
        request.Answer.PutJson(Server.Rewards.Grant(request.Account,
            [new Resource(ResourceType.Money, (int)PlayerEventValentineMazeOfLove.CardCost.MoneyType, count)]));
        request.Answer.PutShort(count);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Only stores the choice and grants nothing. A later valid choice replaces it. The id is put
    /// into the answer before the checks, so it is there for refused choices too.
    /// </summary>
    private LogicCode SelectMainReward(Request request)
    {
        var id = request.Body.GetInt();
        request.Answer.PutShort((short)id);
        if (FindProgress<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var context)) return LogicCode.EVENT_OVER;
        if (!maze.AvailableMainRewards(context).Any(reward => reward.Id == id)) return LogicCode.INVALID_INPUT_DATA;
        maze.MazeProgress.SelectedMainRewardId = id;
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenSecretBox(Request request)
    {
        if (FindProgress<PlayerEventSecretBox>(request.Account, LiveEvents.SecretBox) is not ({ } box, var context)) return LogicCode.EVENT_OVER;
        if (box.IsClaimed) return LogicCode.INVALID_INPUT_DATA;
        // Marked before the grant, so that the check above turns down the next attempt. Opening
        // the box also counts as watching an ad.
        box.MarkClaimed();
        Server.Treasury.CountAd(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [context.Get(AssetPaths.EventSecretBoxData)!.Content.Draw(Server.Random).Reward]));
        return LogicCode.SUCCESS;
    }

    private LogicCode FeedHungryChest(Request request)
    {
        // The tuple is evaluated from left to right, so its order is the order of the fields in
        // the request: offer, ad flag, gear, runes.
        var (id, isPaidByAd, pieces, runes) = (request.Body.GetByte(), request.Body.GetBool(), request.Body.GetIntList(), request.Body.GetIntList());
        if (FindProgress<PlayerEventEnhanceScrap>(request.Account, LiveEvents.HungryChest) is not ({ } chest, var context)) return LogicCode.EVENT_OVER;
        if (context.Get(AssetPaths.EventEnhanceScrapData)!.Content[id] is not { } offer) return LogicCode.INVALID_INPUT_DATA;
        // The points come from a different event, the one for enhancing gear. Without progress
        // there, the exchange is judged with 0 points.
        var points = FindProgress<PlayerEventEnhanceGear>(request.Account, LiveEvents.EnhanceGear) is ({ } enhanceProgress, var enhanceEvent)
            ? enhanceProgress.GetProgress(enhanceEvent) : 0;
        if (Server.Treasury.Execute(request.Account, offer.Exchange(Server.ContextOf(request.Account), chest, points, isPaidByAd, pieces, runes)) is var code
            and not LogicCode.SUCCESS)
            return code;
        // The ad is counted only once the exchange has succeeded, so a refused offer doesn't add
        // to the count.
        if (isPaidByAd) Server.Treasury.CountAd(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, offer.Rewards));
        request.Answer.PutByte(id);
        request.Answer.PutBool(isPaidByAd);
        return LogicCode.SUCCESS;
    }
}
