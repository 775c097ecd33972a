using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// The fire at which everybody talks, and talks between two. Who belongs to the game talks too: at the fire by the clock, so
/// that all hear the same, and with friends now and then.
/// </summary>
public sealed class ChatFeature : Feature
{
    private const int Longest = 200;

    /// <summary>
    /// Somebody says so much in so many seconds, at most; and at the fire so much all who sit behind one address, since accounts cost nothing.
    /// </summary>
    private const int MostSaid = 5, MostSaidThere = 10, SecondsOfFlood = 10;

    /// <summary>Kept at the fire, and told to who sits down.</summary>
    private const int MostKept = 60, MostTold = 40;

    private const int SecondsBetweenTalks = 17 * 60;

    /// <summary>Of them are told to who comes.</summary>
    private const int TalksRemembered = 8;

    /// <summary>Made-up people look whether it is their turn.</summary>
    private const int SecondsOfBreath = 3;

    /// <summary>The record of all that was said at the fire.</summary>
    private const int Fire = 1;

    private readonly HashSet<long> _listeners = [];

    /// <summary>When, by account and by address.</summary>
    private readonly Dictionary<string, Queue<long>> _said = [];
    private long _heardUntil;
    private bool _isBreathing;

    public ChatFeature()
    {
        Sends(PlayerDataType.CHAT_PUBLIC, request => request.Answer.PutJson(new PlayerChatPublic
        {
            // What was said while the clock was ahead would be the last word for years.
            ChatMessage = [.. Kept.Messages.Where(message => message.CreatedTime <= Server.Now).Concat(MadeUpTalk(since: 0))
                .OrderBy(message => message.CreatedTime).TakeLast(MostTold)],
        }));
        Sends<PlayerChatPrivate>(PlayerDataType.CHAT_PRIVATE);
        On(OpCode.CHAT_SUBSCRIBE, Listen);
        On(OpCode.CHAT_UNSUBSCRIBE, request =>
        {
            _listeners.Remove(request.Account.Id);
            return LogicCode.SUCCESS;
        });
        On(OpCode.CHAT_PUBLIC_SEND, SayToAll);
        On(OpCode.CHAT_PRIVATE_SEND, SayToFriend);
        On(OpCode.CHAT_PRIVATE_READ, request =>
        {
            var friend = request.Body.GetLong();
            if (!request.Account.Get<PlayerFriendBox>().IsFriend(friend)) return LogicCode.FRIEND_NOT_FOUND;
            request.Account.Get<PlayerChatPrivate>().Read(friend, Server.Now);
            return LogicCode.SUCCESS;
        });
    }

    private Talks Talks => Server.Rules<Talks>("conf/chat/talks");

    private FireRecord Kept => Server.Accounts.Shared(Fire).Get<FireRecord>();

    /// <summary>One of the friends who belong to the game writes on some days.</summary>
    protected internal override void BeginDay(Account account)
    {
        var friends = account.Get<PlayerFriendBox>().Friends.Keys.Where(PlayerFriend.IsMadeUp).ToList();
        if (friends.Count == 0 || Server.Random.Next(2) == 0) return;
        var friend = friends[Server.Random.Next(friends.Count)];
        Write(account, friend, Talks.Any("greeting", Server.Random, account.Get<PlayerChatPrivate>().With(friend, account.Id)));
    }

    /// <summary>Nobody reads any more what he has said.</summary>
    protected internal override void Vanish(Account account)
    {
        _listeners.Remove(account.Id);
        Kept.Messages.RemoveAll(message => message.SenderId == account.Id);
    }

    private LogicCode Listen(Request request)
    {
        if (_listeners.Count == 0) _heardUntil = Server.Now;
        _listeners.Add(request.Account.Id);
        if (!_isBreathing) BreatheLater();
        return LogicCode.SUCCESS;
    }

    private void BreatheLater()
    {
        _isBreathing = true;
        Server.Later(SecondsOfBreath, Breathe);
    }

    /// <summary>As long as anybody sits there.</summary>
    private void Breathe()
    {
        _isBreathing = false;
        _listeners.RemoveWhere(id => Server.Accounts.Open(id) is not { } account || !Server.IsOnline(account));
        if (_listeners.Count == 0) return;
        BreatheLater();
        foreach (var message in MadeUpTalk(_heardUntil)) Spread(message);
        _heardUntil = Server.Now;
    }

    /// <summary>What was said since then, as far as anybody remembers it: the machine may have slept, or its clock was years behind.</summary>
    private IEnumerable<PublicChatMessage> MadeUpTalk(long since)
    {
        var (people, talks, until) = (Server.Ladder.People, Talks.OfMany, Server.Now);
        var from = Math.Max(since, until - TalksRemembered * SecondsBetweenTalks);
        for (var number = from / SecondsBetweenTalks - 1; number <= until / SecondsBetweenTalks; number++)
        {
            var luck = new Random((int)number);
            var time = number * SecondsBetweenTalks + luck.Next(SecondsBetweenTalks / 2);
            var (talk, speakers) = (talks[PlaceOf(number, talks.Count)], Enumerable.Range(0, 3).Select(_ => people[luck.Next(people.Count)]).ToList());
            foreach (var line in talk)
            {
                time += line.After;
                if (time > from && time <= until) yield return Sign(new PublicChatMessage { Message = line.Text, CreatedTime = time }, speakers[line.Speaker]);
            }
        }
    }

    /// <summary>Each is heard once before any comes again, and then in another order.</summary>
    private static int PlaceOf(long number, int talks)
    {
        var order = Enumerable.Range(0, talks).ToArray();
        new Random((int)(number / talks)).Shuffle(order);
        return order[number % talks];
    }

    private LogicCode SayToAll(Request request)
    {
        if (Check(request, out var text) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (!MaySay($"{request.Session.Address}", MostSaidThere)) return LogicCode.CHAT_FORBIDDEN;
        var message = Sign(new PublicChatMessage { Message = text, CreatedTime = Server.Now }, Server.Ladder.CardOf(request.Account));
        Keep(message);
        Spread(message);
        // Alone at the fire one is heard all the same.
        var isQuestion = IsQuestion(text);
        if (_listeners.Count == 1 && (isQuestion || Server.Random.Next(3) > 0)) Server.Later(Server.Random.Next(4, 12), () =>
        {
            var answer = Sign(
                new PublicChatMessage { Message = Talks.Any(isQuestion ? "question" : "reply", Server.Random, Kept.Messages), CreatedTime = Server.Now },
                Server.Ladder.People[Server.Random.Next(Server.Ladder.People.Count)]);
            Keep(answer);
            Spread(answer);
        });
        return LogicCode.SUCCESS;
    }

    private LogicCode SayToFriend(Request request)
    {
        var refusal = Check(request, out var text);
        var (account, id) = (request.Account, request.Body.GetLong());
        if (refusal != LogicCode.SUCCESS) return refusal;
        if (!account.Get<PlayerFriendBox>().IsFriend(id)) return LogicCode.FRIEND_NOT_FOUND;
        var message = Sign(new PrivateChatMessage { Message = text, CreatedTime = Server.Now, RecipientId = id }, Server.Ladder.CardOf(account));
        account.Get<PlayerChatPrivate>().Add(message, account.Id);
        if (PlayerFriend.IsMadeUp(id)) Server.Later(Server.Random.Next(4, 14), () =>
        {
            if (account.Get<PlayerFriendBox>().IsFriend(id))
                Write(account, id, Talks.Any(IsQuestion(text) ? "question" : "answer", Server.Random, account.Get<PlayerChatPrivate>().With(id, account.Id)));
        });
        else if (Server.Accounts.Open(id) is { } other) Hand(other, message);
        return LogicCode.SUCCESS;
    }

    private static bool IsQuestion(string text) => text.Contains('?');

    /// <summary>A made-up friend writes.</summary>
    /// <param name="text">Its key.</param>
    private void Write(Account account, long from, string text)
    {
        var friends = Server.Feature<FriendFeature>();
        if (friends.People.Find(from) is not { } friend) return;
        friends.Visits[from] = Server.Now;
        Hand(account, Sign(new PrivateChatMessage { Message = text, CreatedTime = Server.Now, RecipientId = account.Id }, friend));
    }

    private void Hand(Account account, PrivateChatMessage message)
    {
        account.Get<PlayerChatPrivate>().Add(message, account.Id);
        Server.Push(account, OpCode.CHAT_SERVER_SEND, push => ChatInbound.Write(push, message));
    }

    /// <summary>Who has said it has seen it already.</summary>
    private void Spread(PublicChatMessage message)
    {
        foreach (var id in _listeners)
            if (id != message.SenderId && Server.Accounts.Open(id) is { } listener)
                Server.Push(listener, OpCode.CHAT_SERVER_SEND, push => ChatInbound.Write(push, message));
    }

    private void Keep(PublicChatMessage message)
    {
        var messages = Kept.Messages;
        messages.Add(message);
        if (messages.Count > MostKept) messages.RemoveAt(0);
    }

    /// <summary>One line of what can be seen, not too long and not too often, of somebody to whom the chat is open.</summary>
    private LogicCode Check(Request request, out string text)
    {
        text = string.Concat(request.Body.GetString(isShortString: false).Select(letter => char.IsControl(letter) ? ' ' : letter)).Trim();
        if (text.Length > Longest || !text.EnumerateRunes().Any(BasicInfoConfig.IsSeen)) return LogicCode.CHAT_LENGTH_INVALID;
        if (!Server.Rules(Loaders.FeatureRequiredConfigAsset).IsReached(FeatureType.CHAT, request.Account)) return LogicCode.CHAT_FORBIDDEN;
        return MaySay($"{request.Account.Id}", MostSaid) ? LogicCode.SUCCESS : LogicCode.CHAT_FORBIDDEN;
    }

    private bool MaySay(string who, int most)
    {
        if (!_said.TryGetValue(who, out var said)) _said[who] = said = [];
        // A clock that is put back silences nobody.
        while (said.TryPeek(out var first) && Math.Abs(Server.Now - first) >= SecondsOfFlood) said.Dequeue();
        if (said.Count >= most) return false;
        said.Enqueue(Server.Now);
        return true;
    }

    private static T Sign<T>(T message, PlayerCard card) where T : PublicChatMessage
    {
        (message.ServerId, message.SenderId, message.PlayerName, message.AvatarId, message.PlayerLevel) =
            (card.Server, card.PlayerId, card.PlayerName, card.PlayerAvatar, card.PlayerLevel);
        return message;
    }

    [StoredAs("Fire")]
    private sealed class FireRecord
    {
        [JsonProperty("0")]
        public List<PublicChatMessage> Messages { get; set; } = [];
    }
}

/// <summary>What made-up people have to say.</summary>
public sealed class Talks : SheetAsset<Talks>
{
    private const int LinesRemembered = 8;

    private ILookup<string, string> _single = null!;

    /// <summary>Between several, at the fire.</summary>
    public List<List<Line>> OfMany { get; private set; } = [];

    /// <summary>A line of that kind, if possible none of the latest that were heard.</summary>
    public string Any(string kind, Random random, IReadOnlyList<PublicChatMessage> heard)
    {
        var lines = _single[kind].Except(heard.TakeLast(LinesRemembered).Select(message => message.Message)).ToList();
        return lines.Count > 0 ? lines[random.Next(lines.Count)] : _single[kind].First();
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        var lines = rows.ConvertAll(row => (Talk: row.String("talk"), Line: new Line(row.Int("speaker"), row.Int("after"), row.String("text"))));
        _single = lines.ToLookup(line => line.Talk, line => line.Line.Text);
        OfMany = [.. lines.Where(line => char.IsDigit(line.Talk[0])).GroupBy(line => line.Talk, line => line.Line).Select(talk => talk.ToList())];
    }

    /// <param name="Speaker">The how many-th of them, from 0 on.</param>
    /// <param name="After">Seconds after the one before.</param>
    public sealed record Line(int Speaker, int After, string Text);
}
