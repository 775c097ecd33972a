namespace Eightfold.Server;

/// <summary>Plays the games of live events: throws the dice, shuffles the cards, and hides boxes in the campaign.</summary>
public sealed class EventGameFeature : Feature
{
    private const int Sides = 6;

    private static readonly LiveEvent[] Hiding = [.. LiveEvents.All.Values.Where(live => live.Drops is not null)];

    public EventGameFeature()
    {
        On(OpCode.EVENT_NEW_SERVER_DICE_ROLL, RollDice);
        On(OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, BuyKeys);
        On(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, Wish);
        On(OpCode.EVENT_SECRET_BOX_OPEN, OpenSecretBox);
        On(OpCode.EVENT_ENHANCE_SCRAP_CLAIM, Feed);
        // Its answer names the card before it says how it went.
        Operations.Add((int)OpCode.EVENT_VALENTINE_OPEN_CARD, new Operation(OpenCard, NeedsLogin: true, HasLogicCode: false));
    }

    /// <summary>What a victory in the campaign brings beside its own rewards.</summary>
    /// <param name="stage">With its land and difficulty.</param>
    internal IEnumerable<Resource> Find(Account account, int stage)
    {
        foreach (var live in Hiding)
            if (Find<PlayerEventBoxes>(account, live) is ({ } found, var now) && now.Get(live.Drops!)?.Content is { } drops
                && drops.Find(found, CampaignHelper.ExpandFullStageId(stage).MapId, Server.Random) is > 0 and var count)
                yield return new Resource(TypeResources.ChestItem, drops.Chest, count);
    }

    /// <summary>For developers: something to play with, and as much done as somebody has after some days.</summary>
    internal void Play(Account account, LiveEvent live, int days)
    {
        const int purse = 40;
        var asked = live.Shops.SelectMany(shop => shop.Packs.Sold(Server.BuyerOf(account))).SelectMany(pack => pack.Costs).Select(cost => cost.MoneyType);
        foreach (var money in asked.Append(live.Money).Distinct().Except([MoneyType.None, MoneyType.Gold, MoneyType.Gem]))
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)money, purse));
        var (standing, now) = Server.Feature<LiveEventFeature>().Find(account, live);
        if (standing is not null && days > 0) Advance(account, live, standing, now, days);
        switch (standing)
        {
            case IBingoBoard board:
                for (var cell = 0; cell < Math.Min(BingoLines.Cells, days * 2); cell++) board[cell]!.State = 1;
                break;
            case PlayerEventBoxes boxes:
                boxes.DailyBoxCount = days;
                break;
        }
    }

    /// <summary>Some of it is done every day, all of it in a week; what that brings is taken, but for the last.</summary>
    private void Advance(Account account, LiveEvent live, object standing, EventMoment now, int days)
    {
        const int mostDeeds = 1000;
        var share = Math.Min(1, days / 6f);
        foreach (var claim in live.Claims.OfType<QuestClaim>())
        {
            var quests = claim.Quests(now).Where(quest => claim.List(standing).QuestProgress.ContainsKey(quest.Id)).ToList();
            foreach (var quest in quests.Take((int)MathF.Ceiling(quests.Count * share))) claim.List(standing).QuestProgress[quest.Id].State = QuestState.Done;
        }
        if (live.Ladder is { } ladder && standing is IPass pass) pass.Level = (int)(ladder.LastOf(now) * share);
        if (standing is IEventCounter counter && live.Claims.SelectMany(claim => claim.Steps(now)).OfType<RewardStep>().LastOrDefault() is { } last)
            for (var deeds = 0; deeds < mostDeeds && counter.Reached(now) < last.Required * share; deeds++)
                counter.Count(live.Counts[0], Math.Max(1, (long)(last.Required * share)));
        foreach (var claim in live.Claims.Where(static claim => claim.Road == PurchaseRoad.Free))
            foreach (var step in claim.Ready(standing, now).SkipLast(1).ToList()) Server.Treasury.Settle(account, claim.Take(standing, step, now));
    }

    private (T? Standing, EventMoment Now) Find<T>(Account account, LiveEvent live) where T : class =>
        Server.Feature<LiveEventFeature>().Find(account, live) is var (standing, now) ? (standing as T, now) : default;

    /// <summary>What lies where he stops is his, and something more each time he comes round.</summary>
    private LogicCode RollDice(Request request)
    {
        if (Find<PlayerEventNewServerDice>(request.Account, LiveEvents.Dice) is not ({ } journey, var now)) return LogicCode.EVENT_OVER;
        if (!Server.Treasury.TryPay(request.Account, now.Get(Loaders.EventNewServerDiceRollCostData)!.Content.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        var (from, laps, dice) = (journey.Position, journey.LapCompleted, Server.Random.Next(Sides) + 1);
        journey.Move(dice, (from + dice) % PlayerEventNewServerDice.Stones);
        var stone = now.Get(Loaders.EventNewServerDiceRewardData)!.Content[journey.Position];
        var lap = journey.LapCompleted > laps
            ? now.Get(Loaders.EventNewServerDiceRewardLapData)!.Content.Steps.Find(step => step.Required == journey.LapCompleted)
            : null;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [.. stone?.Rewards ?? [], .. lap?.Rewards ?? []]));
        request.Answer.PutByte((byte)dice);
        request.Answer.PutInt(journey.Position);
        request.Answer.PutShort((short)from);
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenCard(Request request)
    {
        var cell = request.Body.GetInt();
        var (maze, now) = Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove);
        var code = maze is null ? LogicCode.EVENT_OVER : Server.Treasury.Settle(request.Account, maze.OpenCard(cell, now));
        request.Answer.PutInt(cell);
        request.Answer.PutShort((short)code);
        if (code != LogicCode.SUCCESS) return code;
        var card = now.Get(Loaders.MazeRewardData)!.Content.Draw(Server.Random);
        maze!.ValentineCardOpenData.RewardOpened[cell] = card.Id;
        request.Answer.PutInt(card.Id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [card.Reward]));
        if (maze.HaveMet(now)) Server.Notify(request.Account, NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD);
        return code;
    }

    private LogicCode BuyKeys(Request request)
    {
        var count = request.Body.GetByte();
        if (Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var now)) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Settle(request.Account, maze.BuyKeys(count, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account,
            [new Resource(TypeResources.Money, (int)PlayerEventValentineMazeOfLove.Key.MoneyType, count)]));
        request.Answer.PutShort(count);
        return LogicCode.SUCCESS;
    }

    private LogicCode Wish(Request request)
    {
        var id = request.Body.GetInt();
        request.Answer.PutShort((short)id);
        if (Find<PlayerEventValentineMazeOfLove>(request.Account, LiveEvents.MazeOfLove) is not ({ } maze, var now)) return LogicCode.EVENT_OVER;
        if (!maze.Wishes(now).Any(wish => wish.Id == id)) return LogicCode.INVALID_INPUT_DATA;
        maze.ValentineCardOpenData.WishCardSelected = id;
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenSecretBox(Request request)
    {
        if (Find<PlayerEventSecretBox>(request.Account, LiveEvents.SecretBox) is not ({ } box, var now)) return LogicCode.EVENT_OVER;
        if (box.IsClaimed) return LogicCode.INVALID_INPUT_DATA;
        box.UpdateStatusClaim();
        Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [now.Get(Loaders.EventSecretBoxData)!.Content.Draw(Server.Random).Reward]));
        return LogicCode.SUCCESS;
    }

    private LogicCode Feed(Request request)
    {
        var (id, isVideo, pieces, runes) = (request.Body.GetByte(), request.Body.GetBool(), request.Body.GetIntList(), request.Body.GetIntList());
        if (Find<PlayerEventEnhanceScrap>(request.Account, LiveEvents.HungryChest) is not ({ } chest, var now)) return LogicCode.EVENT_OVER;
        if (now.Get(Loaders.EventEnhanceScrapData)!.Content[id] is not { } offer) return LogicCode.INVALID_INPUT_DATA;
        var points = Find<PlayerEventEnhanceGear>(request.Account, LiveEvents.EnhanceGear) is ({ } smith, var forge) ? smith.Reached(forge) : 0;
        if (Server.Treasury.Settle(request.Account, offer.Feed(Server.BuyerOf(request.Account), chest, points, isVideo, pieces, runes)) is var refusal
            and not LogicCode.SUCCESS) return refusal;
        if (isVideo) Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, offer.Rewards));
        request.Answer.PutByte(id);
        request.Answer.PutBool(isVideo);
        return LogicCode.SUCCESS;
    }
}
