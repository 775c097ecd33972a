namespace Eightfold.Server;

/// <summary>
/// Keeps friends, on both sides. So that nobody is alone, some who belong to the game are friends from the first day on, and
/// others like to be asked.
/// </summary>
public sealed class FriendFeature : Feature
{
    private const int FirstFriends = 4;
    private const int FirstRequests = 2;

    /// <summary>Of each kind, for one player.</summary>
    private const int MostRequests = 50;

    /// <summary>Recommended at a time.</summary>
    private const int Recommended = 12;

    /// <summary>Among so many of the weakest a newcomer has his first friends.</summary>
    private const int Beginners = 60;

    public FriendFeature()
    {
        Sends(PlayerDataType.FRIEND, request =>
        {
            Renew(request.Account);
            request.Answer.PutJson(BoxOf(request.Account));
        });
        On(OpCode.FRIEND_SEARCH, request => Tell(request, People.Named(request.Body.GetString(isShortString: true).Trim())));
        On(OpCode.FRIEND_SEARCH_RECOMMENDATION, request => Tell(request, People.Fitting(request.Account)
            .Where(id => !BoxOf(request.Account).IsFriend(id) && !BoxOf(request.Account).IsSendRequest(id)).Take(Recommended)));
        On(OpCode.FRIEND_DELETE, Delete);
        On(OpCode.FRIEND_REQUEST_ADD, Ask);
        On(OpCode.FRIEND_REQUEST_CANCEL, Cancel);
        On(OpCode.FRIEND_REQUEST_MANAGE, Decide);
        On(OpCode.FRIEND_POINT_SEND, SendPoints);
        On(OpCode.FRIEND_POINT_CLAIM, ClaimPoints);
        On(OpCode.GUILD_MEMBER_MAIN_MENU_HERO_GET, ShowHero);
    }

    internal People People => new(Server);

    /// <summary>When made-up people came out of their turn, to answer.</summary>
    internal Dictionary<long, long> Visits { get; } = [];

    protected internal override void Prepare(Account account)
    {
        var first = People.MadeUp.Take(Beginners).ToArray();
        Server.Random.Shuffle(first);
        foreach (var person in first.Take(FirstFriends)) BoxOf(account).Friends[person.PlayerId] = People.FriendOf(person);
        foreach (var person in first.Skip(FirstFriends).Take(FirstRequests)) BoxOf(account).RequestMap[person.PlayerId] = People.FriendOf(person);
    }

    protected internal override void BeginDay(Account account)
    {
        var box = BoxOf(account);
        box.SentPointList.Clear();
        // Whom he asked while the server was about to end.
        foreach (var asked in box.Requested.Where(PlayerFriend.IsMadeUp).ToList()) Befriend(account, asked);
        // Now and then somebody else would like to be one.
        if (box.RequestMap.Count < FirstRequests && !IsFull(account))
            LetAsk(account, [.. People.Fitting(account)
                .Where(id => PlayerFriend.IsMadeUp(id) && !box.IsFriend(id) && !box.IsSendRequest(id) && !box.RequestMap.ContainsKey(id)).Take(1)]);
        // What real friends have sent stays until it is claimed; the others send each day.
        foreach (var id in box.Friends.Keys)
            if (PlayerFriend.IsMadeUp(id)) box.ClaimStates[id] = FriendPointClaimState.AvailableToClaim;
            else if (!box.CanClaimPoint(id)) box.ClaimStates.Remove(id);
    }

    protected internal override void Vanish(Account account)
    {
        var box = BoxOf(account);
        foreach (var other in box.Friends.Keys.Concat(box.RequestMap.Keys).Concat(box.Requested).Distinct().Select(Real).OfType<Account>())
        {
            Part(other, account.Id);
            BoxOf(other).RequestMap.Remove(account.Id);
            BoxOf(other).Requested.Remove(account.Id);
            Server.Notify(other, NotificationType.FRIEND_DELETE);
        }
    }

    private static PlayerFriendBox BoxOf(Account account) => account.Get<PlayerFriendBox>();

    private Account? Real(long id) => id > 0 ? Server.Accounts.Open(id) : null;

    private bool IsFull(Account account) => BoxOf(account).Friends.Count >= Server.Book.Account.GetMaxFriend(account.Info.Level);

    /// <summary>Others grow, take other names, and go.</summary>
    private void Renew(Account account)
    {
        var box = BoxOf(account);
        foreach (var known in (Dictionary<long, PlayerFriend>[])[box.Friends, box.RequestMap])
            foreach (var id in known.Keys.ToList())
                if (People.FriendOf(id) is { } friend) known[id] = friend;
                else known.Remove(id);
    }

    private LogicCode Tell(Request request, IEnumerable<long> found)
    {
        request.Answer.PutJson(found.Where(id => id != request.Account.Id).Select(People.FriendOf).OfType<PlayerFriend>().DistinctBy(friend => friend.FriendId)
            .ToDictionary(friend => friend.FriendId));
        return LogicCode.SUCCESS;
    }

    /// <summary>Who receives visitors at home.</summary>
    private LogicCode ShowHero(Request request)
    {
        var id = request.Body.GetLong();
        var hero = Real(id) is { } other ? other.Heroes.GetPlayerHero(other.Heroes.SelectedHero) : People.Find(id)?.Heroes!.FirstOrDefault();
        if (hero is null) return LogicCode.PLAYER_NOT_FOUND;
        request.Answer.PutJson(hero);
        return LogicCode.SUCCESS;
    }

    private LogicCode Ask(Request request)
    {
        var (account, id) = (request.Account, request.Body.GetLong());
        request.Answer.PutLong(id);
        var box = BoxOf(account);
        if (id == account.Id || People.Find(id) is null) return LogicCode.PLAYER_NOT_FOUND;
        if (box.IsFriend(id)) return LogicCode.FRIEND_ALREADY_EXISTED;
        if (box.IsSendRequest(id)) return LogicCode.FRIEND_REQUEST_ALREADY_EXISTED;
        if (IsFull(account) || box.Requested.Count >= MostRequests) return LogicCode.FRIEND_FULL;
        if (box.RequestMap.ContainsKey(id))
        {
            // Both have asked each other: the answer alone would say that he has to wait.
            var outcome = Befriend(account, id);
            if (outcome == LogicCode.SUCCESS) Server.Notify(account, NotificationType.FRIEND_ADD);
            return outcome;
        }
        if (Real(id) is not { } other) Server.Later(Server.Random.Next(15, 60), () => Befriend(account, id, isAsked: true));
        else if (BoxOf(other).RequestMap.Count >= MostRequests) return LogicCode.FRIEND_FULL;
        else
        {
            BoxOf(other).RequestMap[account.Id] = People.FriendOf(account.Id)!;
            Server.Notify(other, NotificationType.FRIEND_REQUEST);
        }
        box.Requested.Add(id);
        return LogicCode.SUCCESS;
    }

    private LogicCode Cancel(Request request)
    {
        var id = request.Body.GetLong();
        request.Answer.PutLong(id);
        if (!BoxOf(request.Account).Requested.Remove(id)) return LogicCode.FRIEND_REQUEST_NOT_FOUND;
        if (Real(id) is { } other && BoxOf(other).RequestMap.Remove(request.Account.Id)) Server.Notify(other, NotificationType.FRIEND_CANCEL_REQUEST);
        return LogicCode.SUCCESS;
    }

    private LogicCode Decide(Request request)
    {
        var (account, ids, isAccept) = (request.Account, request.Body.GetLongList(), request.Body.GetBool());
        var box = BoxOf(account);
        var (done, refusal) = (new List<long>(), LogicCode.FRIEND_REQUEST_NOT_FOUND);
        foreach (var id in ids.Where(box.RequestMap.ContainsKey).ToList())
        {
            if (isAccept && Befriend(account, id) is var result and not LogicCode.SUCCESS)
            {
                refusal = result;
                continue;
            }
            if (!isAccept) Refuse(account, id);
            done.Add(id);
        }
        var outcome = done.Count > 0 ? LogicCode.SUCCESS : refusal;
        // Who doesn't ask any more is named: his request is gone, too.
        request.Answer.PutLongList(outcome == LogicCode.FRIEND_REQUEST_NOT_FOUND ? ids : done);
        request.Answer.PutBool(isAccept);
        return outcome;
    }

    private void Refuse(Account account, long id)
    {
        BoxOf(account).RequestMap.Remove(id);
        if (Real(id) is not { } other || !BoxOf(other).Requested.Remove(account.Id)) return;
        // His own list says so from now on, and he may ask again.
        Server.Notify(other, NotificationType.FRIEND_CANCEL_REQUEST);
    }

    /// <summary>For developers: somebody wants to be his friend.</summary>
    internal void LetAsk(Account account, int people) =>
        LetAsk(account, People.Fitting(account)
            .Where(id => id != account.Id && !BoxOf(account).IsFriend(id) && !BoxOf(account).RequestMap.ContainsKey(id)).Distinct()
            .Take(people).ToList());

    /// <inheritdoc cref="LetAsk(Account, int)"/>
    internal void LetAsk(Account account, IReadOnlyList<long> people)
    {
        foreach (var id in people)
            if (id != account.Id && People.FriendOf(id) is { } friend) BoxOf(account).RequestMap[id] = friend;
            else throw new InvalidDataException($"there is no player {id}");
        Server.Notify(account, NotificationType.FRIEND_REQUEST);
    }

    /// <param name="isAsked">Only if he still wants it.</param>
    private LogicCode Befriend(Account account, long id, bool isAsked = false)
    {
        var (box, other) = (BoxOf(account), Real(id));
        if (isAsked && !box.IsSendRequest(id)) return LogicCode.FRIEND_REQUEST_NOT_FOUND;
        if (IsFull(account) || other is not null && IsFull(other)) return LogicCode.FRIEND_FULL;
        Join(account, id);
        if (other is not null) Join(other, account.Id);
        if (isAsked || other is not null) Server.Notify(isAsked ? account : other!, NotificationType.FRIEND_ADD);
        return LogicCode.SUCCESS;
    }

    private void Join(Account account, long id)
    {
        var box = BoxOf(account);
        box.RequestMap.Remove(id);
        box.Requested.Remove(id);
        if (People.FriendOf(id) is { } friend) box.Friends[id] = friend;
    }

    private LogicCode Delete(Request request)
    {
        var id = request.Body.GetLong();
        request.Answer.PutLong(id);
        if (!BoxOf(request.Account).IsFriend(id)) return LogicCode.FRIEND_NOT_FOUND;
        Part(request.Account, id);
        if (Real(id) is not { } other) return LogicCode.SUCCESS;
        Part(other, request.Account.Id);
        Server.Notify(other, NotificationType.FRIEND_DELETE);
        return LogicCode.SUCCESS;
    }

    private static void Part(Account account, long id)
    {
        BoxOf(account).Part(id);
        account.Get<PlayerChatPrivate>().Forget(id, account.Id);
    }

    /// <summary>One a day for each friend.</summary>
    private LogicCode SendPoints(Request request)
    {
        var (account, box) = (request.Account, BoxOf(request.Account));
        var sent = request.Body.GetLongList().Distinct().Where(id => box.IsFriend(id) && !box.SentPointList.Contains(id)).ToList();
        foreach (var id in sent)
        {
            box.SentPointList.Add(id);
            if (Real(id) is not { } other || !BoxOf(other).IsFriend(account.Id)) continue;
            BoxOf(other).ClaimStates[account.Id] = FriendPointClaimState.AvailableToClaim;
            Server.Notify(other, NotificationType.FRIEND_CAN_CLAIM_POINT);
        }
        request.Answer.PutLongList(sent);
        if (sent.Count == 0) return LogicCode.FRIEND_POINT_LIMIT_REACHED;
        Server.Count(account, QuestType.FRIEND_POINT_SEND, sent.Count);
        return LogicCode.SUCCESS;
    }

    private LogicCode ClaimPoints(Request request)
    {
        var box = BoxOf(request.Account);
        var claimed = request.Body.GetLongList().Distinct().Where(id => box.IsFriend(id) && box.CanClaimPoint(id)).ToList();
        box.SetClaimState(claimed, FriendPointClaimState.Claimed);
        request.Answer.PutLongList(claimed);
        if (claimed.Count == 0) return LogicCode.FRIEND_POINT_NOTHING_TO_RECEIVE;
        Server.Treasury.Give(request.Account, new Resource(TypeResources.Money, (int)MoneyType.FriendPoint, claimed.Count));
        return LogicCode.SUCCESS;
    }
}
