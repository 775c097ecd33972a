namespace Eightfold.Server;

/// <summary>Minigames of live events: dice, cards, boxes, and the boxes that are hidden in the campaign.</summary>
public sealed class EventGameFeature : Feature
{
    private const int DieSides = 6;

    private static readonly LiveEvent[] EventsWithDrops = [.. LiveEvents.All.Values.Where(live => live.Drops is not null)];

    public EventGameFeature()
    {
        On(OpCode.EVENT_NEW_SERVER_DICE_ROLL, RollDice);
        On(OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, BuyKeys);
        On(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, Wish);
        On(OpCode.EVENT_SECRET_BOX_OPEN, OpenSecretBox);
        On(OpCode.EVENT_ENHANCE_SCRAP_CLAIM, Feed);
        // The answer contains the card before the result code.
        Operations.Add((int)OpCode.EVENT_VALENTINE_OPEN_CARD, new Operation(OpenCard, NeedsLogin: true, HasLogicCode: false));
    }

    /// <summary>Returns the event boxes that a campaign victory drops, in addition to the rewards of the stage.</summary>
    /// <param name="stage">Full stage id, which includes the map and the difficulty.</param>
    internal IEnumerable<Resource> Find(Account account, int stage)
    {
        foreach (var live in EventsWithDrops)
            if (Find<PlayerEventBoxes>(account, live) is ({ } found, var now) && now.Get(live.Drops!)?.Content is { } drops
                && drops.Roll(found, CampaignHelper.ExpandFullStageId(stage).MapId, Server.Random) is > 0 and var count)
                yield return new Resource(TypeResources.ChestItem, drops.Chest, count);
    }

    /// <summary>For developers: adds event currency, and as much progress as a player makes in some days.</summary>
    internal void AddSampleProgress(Account account, LiveEvent live, int days)
    {
        const int amount = 40;
        var currencies = live.Shops.SelectMany(shop => shop.Packs.OnSale(Server.PlayerOf(account))).SelectMany(pack => pack.Costs).Select(cost => cost.MoneyType);
        foreach (var money in currencies.Append(live.Money).Distinct().Except([MoneyType.None, MoneyType.Gold, MoneyType.Gem]))
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)money, amount));
        var (standing, now) = Server.Feature<LiveEventFeature>().Find(account, live);
        if (standing is not null && days > 0) SimulateProgress(account, live, standing, now, days);
        switch (standing)
        {
            case IBingoBoard board:
                for (var cell = 0; cell < Math.Min(BingoLines.CellCount, days * 2); cell++) board[cell]!.State = 1;
                break;
            case PlayerEventBoxes boxes:
                boxes.DailyBoxCount = days;
                break;
        }
    }

    /// <summary>Simulates the progress of some days; six days complete everything. All free rewards but the last one are claimed.</summary>
    private void SimulateProgress(Account account, LiveEvent live, object standing, EventContext now, int days)
    {
        const int maxActions = 1000;
        var fraction = Math.Min(1, days / 6f);
        foreach (var claim in live.Claims.OfType<QuestClaim>())
        {
            var quests = claim.Quests(now).Where(quest => claim.SelectQuests(standing).QuestProgress.ContainsKey(quest.Id)).ToList();
            foreach (var quest in quests.Take((int)MathF.Ceiling(quests.Count * fraction)))
                claim.SelectQuests(standing).QuestProgress[quest.Id].State = QuestState.Done;
        }
        if (live.Leveling is { } ladder && standing is IPass pass) pass.Level = (int)(ladder.MaxLevelOf(now) * fraction);
        if (standing is IEventCounter counter && live.Claims.SelectMany(claim => claim.Steps(now)).OfType<RewardStep>().LastOrDefault() is { } last)
            for (var actions = 0; actions < maxActions && counter.GetProgress(now) < last.Required * fraction; actions++)
                counter.Count(live.ScoredActions[0], Math.Max(1, (long)(last.Required * fraction)));
        foreach (var claim in live.Claims.Where(static claim => claim.PaymentMethod == PaymentMethod.Free))
            foreach (var step in claim.ReadySteps(standing, now).SkipLast(1).ToList()) Server.Treasury.Execute(account, claim.ClaimStep(standing, step, now));
    }

    private (T? Progress, EventContext Context) Find<T>(Account account, LiveEvent live) where T : class =>
        Server.Feature<LiveEventFeature>().Find(account, live) is var (standing, now) ? (standing as T, now) : default;

    /// <summary>Rolls the dice. Grants the reward of the field, and another one for each completed lap.</summary>
    private LogicCode RollDice(Request request)
    {
        if (Find<PlayerEventNewServerDice>(request.Account, LiveEvents.Dice) is not ({ } journey, var now)) return LogicCode.EVENT_OVER;
        if (!Server.Treasury.TryPay(request.Account, now.Get(Loaders.EventNewServerDiceRollCostData)!.Content.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        var (from, laps, dice) = (journey.Position, journey.CompletedLaps, Server.Random.Next(DieSides) + 1);
        journey.Move(dice, (from + dice) % PlayerEventNewServerDice.FieldCount);
        var field = now.Get(Loaders.EventNewServerDiceRewardData)!.Content[journey.Position];
        var lap = journey.CompletedLaps > laps
            ? now.Get(Loaders.EventNewServerDiceRewardLapData)!.Content.Steps.Find(step => step.Required == journey.CompletedLaps)
            : null;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [.. field?.Rewards ?? [], .. lap?.Rewards ?? []]));
        request.Answer.PutByte((byte)dice);
        request.Answer.PutInt(journey.Position);
        request.Answer.PutShort((short)from);
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenCard(Request request)
    {
        var cell = request.Body.GetInt();
        var (maze, now) = Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove);
        var code = maze is null ? LogicCode.EVENT_OVER : Server.Treasury.Execute(request.Account, maze.OpenCard(cell, now));
        request.Answer.PutInt(cell);
        request.Answer.PutShort((short)code);
        if (code != LogicCode.SUCCESS) return code;
        var card = now.Get(Loaders.MazeRewardData)!.Content.Draw(Server.Random);
        maze!.ValentineCardOpenData.OpenedRewards[cell] = card.Id;
        request.Answer.PutInt(card.Id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [card.Reward]));
        if (maze.HasOpenedEnough(now)) Server.Notify(request.Account, NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD);
        return code;
    }

    private LogicCode BuyKeys(Request request)
    {
        var count = request.Body.GetByte();
        if (Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var now)) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Execute(request.Account, maze.BuyKeys(count, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account,
            [new Resource(TypeResources.Money, (int)PlayerEventValentineMazeOfLove.CardCost.MoneyType, count)]));
        request.Answer.PutShort(count);
        return LogicCode.SUCCESS;
    }

    private LogicCode Wish(Request request)
    {
        var id = request.Body.GetInt();
        request.Answer.PutShort((short)id);
        if (Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var now)) return LogicCode.EVENT_OVER;
        if (!maze.Wishes(now).Any(wish => wish.Id == id)) return LogicCode.INVALID_INPUT_DATA;
        maze.ValentineCardOpenData.SelectedWish = id;
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenSecretBox(Request request)
    {
        if (Find<PlayerEventSecretBox>(request.Account, LiveEvents.SecretBox) is not ({ } box, var now)) return LogicCode.EVENT_OVER;
        if (box.IsClaimed) return LogicCode.INVALID_INPUT_DATA;
        box.MarkClaimed();
        Server.Treasury.CountVideo(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [now.Get(Loaders.EventSecretBoxData)!.Content.Draw(Server.Random).Reward]));
        return LogicCode.SUCCESS;
    }

    private LogicCode Feed(Request request)
    {
        var (id, isVideo, pieces, runes) = (request.Body.GetByte(), request.Body.GetBool(), request.Body.GetIntList(), request.Body.GetIntList());
        if (Find<PlayerEventEnhanceScrap>(request.Account, LiveEvents.HungryChest) is not ({ } chest, var now)) return LogicCode.EVENT_OVER;
        if (now.Get(Loaders.EventEnhanceScrapData)!.Content[id] is not { } offer) return LogicCode.INVALID_INPUT_DATA;
        var points = Find<PlayerEventEnhanceGear>(request.Account, LiveEvents.EnhanceGear) is ({ } enhanceProgress, var enhanceEvent)
            ? enhanceProgress.GetProgress(enhanceEvent) : 0;
        if (Server.Treasury.Execute(request.Account, offer.Exchange(Server.PlayerOf(request.Account), chest, points, isVideo, pieces, runes)) is var refusal
            and not LogicCode.SUCCESS) return refusal;
        if (isVideo) Server.Treasury.CountVideo(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, offer.Rewards));
        request.Answer.PutByte(id);
        request.Answer.PutBool(isVideo);
        return LogicCode.SUCCESS;
    }
}
