namespace Eightfold.Server;

/// <summary>
/// Friends, friend requests and friend points. New players start with some bots as friends, and other bots accept
/// requests, so that every player has friends.
/// </summary>
public sealed class FriendFeature : Feature
{
    private const int InitialFriendCount = 4;
    private const int InitialRequestCount = 2;

    /// <summary>Maximum open requests that a player has sent, and that a player has received.</summary>
    private const int MaxRequests = 50;

    /// <summary>Number of players recommended at a time.</summary>
    private const int RecommendationCount = 12;

    /// <summary>Number of weakest bots among whom a new player's first friends are drawn.</summary>
    private const int InitialFriendCandidateCount = 60;

    public FriendFeature()
    {
        RegisterPart(PlayerDataType.FRIEND, request =>
        {
            UpdateFriends(request.Account);
            request.Answer.PutJson(GetBox(request.Account));
        });
        On(OpCode.FRIEND_SEARCH, request => SendPlayers(request, Players.FindByName(request.Body.GetString(isShortString: true).Trim())));
        On(OpCode.FRIEND_SEARCH_RECOMMENDATION, request => SendPlayers(request, Players.Recommend(request.Account)
            .Where(id => !GetBox(request.Account).IsFriend(id) && !GetBox(request.Account).IsRequestSent(id)).Take(RecommendationCount)));
        On(OpCode.FRIEND_DELETE, DeleteFriend);
        On(OpCode.FRIEND_REQUEST_ADD, SendRequest);
        On(OpCode.FRIEND_REQUEST_CANCEL, CancelRequest);
        On(OpCode.FRIEND_REQUEST_MANAGE, AnswerRequests);
        On(OpCode.FRIEND_POINT_SEND, SendPoints);
        On(OpCode.FRIEND_POINT_CLAIM, ClaimPoints);
        On(OpCode.GUILD_MEMBER_MAIN_MENU_HERO_GET, SendMainHero);
    }

    internal PlayerDirectory Players => new(Server);

    /// <summary>Times at which bots were online outside of their schedule, to send a message.</summary>
    internal Dictionary<long, long> BotOnlineTimes { get; } = [];

    protected internal override void InitializeAccount(Account account)
    {
        var candidates = Players.Bots.Take(InitialFriendCandidateCount).ToArray();
        Server.Random.Shuffle(candidates);
        foreach (var bot in candidates.Take(InitialFriendCount)) GetBox(account).Friends[bot.PlayerId] = Players.CreateFriendEntry(bot);
        foreach (var bot in candidates.Skip(InitialFriendCount).Take(InitialRequestCount))
            GetBox(account).IncomingRequests[bot.PlayerId] = Players.CreateFriendEntry(bot);
    }

    protected internal override void BeginDay(Account account)
    {
        var box = GetBox(account);
        box.PointRecipientsToday.Clear();
        // Answers requests to bots whose scheduled answers were lost when the server shut down.
        foreach (var botId in box.OutgoingRequests.Where(PlayerFriend.IsBot).ToList()) Befriend(account, botId);
        // From time to time, a bot sends a request.
        if (box.IncomingRequests.Count < InitialRequestCount && !IsFull(account))
            AddRequests(account, [.. Players.Recommend(account)
                .Where(id => PlayerFriend.IsBot(id) && !box.IsFriend(id) && !box.IsRequestSent(id) && !box.IncomingRequests.ContainsKey(id)).Take(1)]);
        // Points from real friends stay until they are claimed. Bots send points every day.
        foreach (var id in box.Friends.Keys)
            if (PlayerFriend.IsBot(id)) box.PointClaimStates[id] = FriendPointClaimState.AvailableToClaim;
            else if (!box.CanClaimPoint(id)) box.PointClaimStates.Remove(id);
    }

    protected internal override void OnAccountDeleting(Account account)
    {
        var box = GetBox(account);
        var otherIds = box.Friends.Keys.Concat(box.IncomingRequests.Keys).Concat(box.OutgoingRequests).Distinct();
        foreach (var otherAccount in otherIds.Select(FindAccount).OfType<Account>())
        {
            RemoveFriend(otherAccount, account.Id);
            GetBox(otherAccount).IncomingRequests.Remove(account.Id);
            GetBox(otherAccount).OutgoingRequests.Remove(account.Id);
            Server.Notify(otherAccount, NotificationType.FRIEND_DELETE);
        }
    }

    private static PlayerFriendBox GetBox(Account account) => account.Get<PlayerFriendBox>();

    private Account? FindAccount(long id) => id > 0 ? Server.Accounts.Open(id) : null;

    private bool IsFull(Account account) => GetBox(account).Friends.Count >= Server.RuleBook.AccountRules.GetMaxFriends(account.Info.Level);

    /// <summary>Updates the data of friends, and removes those whose accounts were deleted.</summary>
    private void UpdateFriends(Account account)
    {
        var box = GetBox(account);
        foreach (var friendList in (Dictionary<long, PlayerFriend>[])[box.Friends, box.IncomingRequests])
            foreach (var id in friendList.Keys.ToList())
                if (Players.CreateFriendEntry(id) is { } friend) friendList[id] = friend;
                else friendList.Remove(id);
    }

    private LogicCode SendPlayers(Request request, IEnumerable<long> found)
    {
        request.Answer.PutJson(found.Where(id => id != request.Account.Id).Select(Players.CreateFriendEntry).OfType<PlayerFriend>()
            .DistinctBy(friend => friend.FriendId)
            .ToDictionary(friend => friend.FriendId));
        return LogicCode.SUCCESS;
    }

    /// <summary>Sends the hero that another player shows in the main menu.</summary>
    private LogicCode SendMainHero(Request request)
    {
        var id = request.Body.GetLong();
        var hero = FindAccount(id) is { } otherAccount ? otherAccount.Heroes.GetPlayerHero(otherAccount.Heroes.SelectedHeroId)
            : Players.Find(id)?.Heroes!.FirstOrDefault();
        if (hero is null) return LogicCode.PLAYER_NOT_FOUND;
        request.Answer.PutJson(hero);
        return LogicCode.SUCCESS;
    }

    private LogicCode SendRequest(Request request)
    {
        var (account, id) = (request.Account, request.Body.GetLong());
        request.Answer.PutLong(id);
        var box = GetBox(account);
        if (id == account.Id || Players.Find(id) is null) return LogicCode.PLAYER_NOT_FOUND;
        if (box.IsFriend(id)) return LogicCode.FRIEND_ALREADY_EXISTED;
        if (box.IsRequestSent(id)) return LogicCode.FRIEND_REQUEST_ALREADY_EXISTED;
        if (IsFull(account) || box.OutgoingRequests.Count >= MaxRequests) return LogicCode.FRIEND_FULL;
        if (box.IncomingRequests.ContainsKey(id))
        {
            // Both players have sent a request, so they become friends at once. The notification is needed because the
            // answer only confirms that the request was sent.
            var code = Befriend(account, id);
            if (code == LogicCode.SUCCESS) Server.Notify(account, NotificationType.FRIEND_ADD);
            return code;
        }
        if (FindAccount(id) is not { } otherAccount) Server.Schedule(Server.Random.Next(15, 60), () => Befriend(account, id, isBotAnswer: true));
        else if (GetBox(otherAccount).IncomingRequests.Count >= MaxRequests) return LogicCode.FRIEND_FULL;
        else
        {
            GetBox(otherAccount).IncomingRequests[account.Id] = Players.CreateFriendEntry(account.Id)!;
            Server.Notify(otherAccount, NotificationType.FRIEND_REQUEST);
        }
        box.OutgoingRequests.Add(id);
        return LogicCode.SUCCESS;
    }

    private LogicCode CancelRequest(Request request)
    {
        var id = request.Body.GetLong();
        request.Answer.PutLong(id);
        if (!GetBox(request.Account).OutgoingRequests.Remove(id)) return LogicCode.FRIEND_REQUEST_NOT_FOUND;
        if (FindAccount(id) is { } otherAccount && GetBox(otherAccount).IncomingRequests.Remove(request.Account.Id))
            Server.Notify(otherAccount, NotificationType.FRIEND_CANCEL_REQUEST);
        return LogicCode.SUCCESS;
    }

    private LogicCode AnswerRequests(Request request)
    {
        var (account, ids, isAccepted) = (request.Account, request.Body.GetLongList(), request.Body.GetBool());
        var box = GetBox(account);
        var (answered, error) = (new List<long>(), LogicCode.FRIEND_REQUEST_NOT_FOUND);
        foreach (var id in ids.Where(box.IncomingRequests.ContainsKey).ToList())
        {
            if (isAccepted && Befriend(account, id) is var result and not LogicCode.SUCCESS)
            {
                error = result;
                continue;
            }
            if (!isAccepted) RefuseRequest(account, id);
            answered.Add(id);
        }
        var code = answered.Count > 0 ? LogicCode.SUCCESS : error;
        // Withdrawn requests are listed too, so that the client removes them.
        request.Answer.PutLongList(code == LogicCode.FRIEND_REQUEST_NOT_FOUND ? ids : answered);
        request.Answer.PutBool(isAccepted);
        return code;
    }

    private void RefuseRequest(Account account, long id)
    {
        GetBox(account).IncomingRequests.Remove(id);
        if (FindAccount(id) is not { } otherAccount || !GetBox(otherAccount).OutgoingRequests.Remove(account.Id)) return;
        // This updates the other player's list, and allows another request.
        Server.Notify(otherAccount, NotificationType.FRIEND_CANCEL_REQUEST);
    }

    /// <summary>For developers: sends friend requests to the account from other players.</summary>
    /// <param name="senders">Number of players who send a request.</param>
    internal void AddRequests(Account account, int senders) =>
        AddRequests(account, Players.Recommend(account)
            .Where(id => id != account.Id && !GetBox(account).IsFriend(id) && !GetBox(account).IncomingRequests.ContainsKey(id)).Distinct()
            .Take(senders).ToList());

    /// <summary>Adds friend requests to the account, and notifies the player if there are any.</summary>
    /// <param name="senders">Ids of the players who send a request.</param>
    internal void AddRequests(Account account, IReadOnlyList<long> senders)
    {
        foreach (var id in senders)
            if (id != account.Id && Players.CreateFriendEntry(id) is { } friend) GetBox(account).IncomingRequests[id] = friend;
            else throw new InvalidDataException($"there is no player {id}");
        if (senders.Count > 0) Server.Notify(account, NotificationType.FRIEND_REQUEST);
    }

    /// <param name="isBotAnswer">Whether this is a bot's delayed answer, which has no effect if the player has withdrawn the request.</param>
    private LogicCode Befriend(Account account, long id, bool isBotAnswer = false)
    {
        var (box, otherAccount) = (GetBox(account), FindAccount(id));
        if (isBotAnswer && !box.IsRequestSent(id)) return LogicCode.FRIEND_REQUEST_NOT_FOUND;
        if (IsFull(account) || otherAccount is not null && IsFull(otherAccount)) return LogicCode.FRIEND_FULL;
        AddFriend(account, id);
        if (otherAccount is not null) AddFriend(otherAccount, account.Id);
        if (isBotAnswer || otherAccount is not null) Server.Notify(isBotAnswer ? account : otherAccount!, NotificationType.FRIEND_ADD);
        return LogicCode.SUCCESS;
    }

    private void AddFriend(Account account, long id)
    {
        var box = GetBox(account);
        box.IncomingRequests.Remove(id);
        box.OutgoingRequests.Remove(id);
        if (Players.CreateFriendEntry(id) is { } friend) box.Friends[id] = friend;
    }

    private LogicCode DeleteFriend(Request request)
    {
        var id = request.Body.GetLong();
        request.Answer.PutLong(id);
        if (!GetBox(request.Account).IsFriend(id)) return LogicCode.FRIEND_NOT_FOUND;
        RemoveFriend(request.Account, id);
        if (FindAccount(id) is not { } otherAccount) return LogicCode.SUCCESS;
        RemoveFriend(otherAccount, request.Account.Id);
        Server.Notify(otherAccount, NotificationType.FRIEND_DELETE);
        return LogicCode.SUCCESS;
    }

    private static void RemoveFriend(Account account, long id)
    {
        GetBox(account).RemoveFriend(id);
        account.Get<PlayerChatPrivate>().RemoveChat(id, account.Id);
    }

    /// <summary>Sends friend points, one a day to each friend.</summary>
    private LogicCode SendPoints(Request request)
    {
        var (account, box) = (request.Account, GetBox(request.Account));
        var sent = request.Body.GetLongList().Distinct().Where(id => box.IsFriend(id) && !box.PointRecipientsToday.Contains(id)).ToList();
        foreach (var id in sent)
        {
            box.PointRecipientsToday.Add(id);
            if (FindAccount(id) is not { } otherAccount || !GetBox(otherAccount).IsFriend(account.Id)) continue;
            GetBox(otherAccount).PointClaimStates[account.Id] = FriendPointClaimState.AvailableToClaim;
            Server.Notify(otherAccount, NotificationType.FRIEND_CAN_CLAIM_POINT);
        }
        request.Answer.PutLongList(sent);
        if (sent.Count == 0) return LogicCode.FRIEND_POINT_LIMIT_REACHED;
        Server.CountAction(account, QuestType.FRIEND_POINT_SEND, sent.Count);
        return LogicCode.SUCCESS;
    }

    private LogicCode ClaimPoints(Request request)
    {
        var box = GetBox(request.Account);
        var claimed = request.Body.GetLongList().Distinct().Where(id => box.IsFriend(id) && box.CanClaimPoint(id)).ToList();
        box.SetPointClaimState(claimed, FriendPointClaimState.Claimed);
        request.Answer.PutLongList(claimed);
        if (claimed.Count == 0) return LogicCode.FRIEND_POINT_NOTHING_TO_RECEIVE;
        Server.Treasury.Give(request.Account, new Resource(ResourceType.Money, (int)MoneyType.FriendPoint, claimed.Count));
        return LogicCode.SUCCESS;
    }
}
