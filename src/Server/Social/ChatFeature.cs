using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Public chat, which is called the campfire in the game, and private chat. Bots talk in both: in public on a fixed
/// schedule, so that all players read the same, and now and then with friends.
/// </summary>
public sealed class ChatFeature : Feature
{
    private const int MaxMessageLength = 200;

    /// <summary>
    /// Rate limits: messages per account and, in public, per IP address, since new accounts cost nothing. Both apply to
    /// a number of seconds.
    /// </summary>
    private const int MaxMessagesPerAccount = 5, MaxMessagesPerAddress = 10, RateLimitSeconds = 10;

    /// <summary>Maximum public messages that are stored, and that are sent to a player who opens the chat.</summary>
    private const int MaxStoredMessages = 60, MaxSentMessages = 40;

    private const int ConversationIntervalSeconds = 17 * 60;

    /// <summary>Number of bot conversations in the chat history.</summary>
    private const int ConversationsInHistory = 8;

    /// <summary>Interval at which new messages of bots are sent.</summary>
    private const int BotUpdateIntervalSeconds = 3;

    /// <summary>Number of the shared account that stores the public chat.</summary>
    private const int PublicChatAccountNumber = 1;

    private readonly HashSet<long> _subscriberIds = [];

    /// <summary>Times of the latest messages, by account or IP address.</summary>
    private readonly Dictionary<string, Queue<long>> _recentMessages = [];
    private long _botMessagesSentUntil;
    private bool _isBotUpdateScheduled;

    public ChatFeature()
    {
        RegisterPart(PlayerDataType.CHAT_PUBLIC, request => request.Answer.PutJson(new PlayerChatPublic
        {
            // Messages with a time in the future are hidden. They were written while the clock was ahead, and would stay the latest ones for years.
            Messages = [.. PublicChat.Messages.Where(message => message.CreatedTime <= Server.Now).Concat(GetBotMessages(since: 0))
                .OrderBy(message => message.CreatedTime).TakeLast(MaxSentMessages)],
        }));
        RegisterPart<PlayerChatPrivate>(PlayerDataType.CHAT_PRIVATE);
        On(OpCode.CHAT_SUBSCRIBE, Subscribe);
        On(OpCode.CHAT_UNSUBSCRIBE, request =>
        {
            _subscriberIds.Remove(request.Account.Id);
            return LogicCode.SUCCESS;
        });
        On(OpCode.CHAT_PUBLIC_SEND, SendPublic);
        On(OpCode.CHAT_PRIVATE_SEND, SendPrivate);
        On(OpCode.CHAT_PRIVATE_READ, request =>
        {
            var friendId = request.Body.GetLong();
            if (!request.Account.Get<PlayerFriendBox>().IsFriend(friendId)) return LogicCode.FRIEND_NOT_FOUND;
            request.Account.Get<PlayerChatPrivate>().MarkRead(friendId, Server.Now);
            return LogicCode.SUCCESS;
        });
    }

    private BotMessages BotMessages => Server.GetTable<BotMessages>("conf/chat/talks");

    private PublicChatRecord PublicChat => Server.Accounts.GetShared(PublicChatAccountNumber).Get<PublicChatRecord>();

    /// <summary>On some days, a bot among the player's friends sends a message.</summary>
    protected internal override void BeginDay(Account account)
    {
        var friends = account.Get<PlayerFriendBox>().Friends.Keys.Where(PlayerFriend.IsBot).ToList();
        if (friends.Count == 0 || Server.Random.Next(2) == 0) return;
        var friendId = friends[Server.Random.Next(friends.Count)];
        SendFromBot(account, friendId, BotMessages.PickLine("greeting", Server.Random, account.Get<PlayerChatPrivate>().GetChat(friendId, account.Id)));
    }

    /// <summary>Deletes the account's public messages.</summary>
    protected internal override void OnAccountDeleting(Account account)
    {
        _subscriberIds.Remove(account.Id);
        PublicChat.Messages.RemoveAll(message => message.SenderId == account.Id);
    }

    private LogicCode Subscribe(Request request)
    {
        if (_subscriberIds.Count == 0) _botMessagesSentUntil = Server.Now;
        _subscriberIds.Add(request.Account.Id);
        if (!_isBotUpdateScheduled) ScheduleBotUpdate();
        return LogicCode.SUCCESS;
    }

    private void ScheduleBotUpdate()
    {
        _isBotUpdateScheduled = true;
        Server.Schedule(BotUpdateIntervalSeconds, SendBotMessages);
    }

    /// <summary>Sends new messages of bots, while any player has the chat open.</summary>
    private void SendBotMessages()
    {
        _isBotUpdateScheduled = false;
        _subscriberIds.RemoveWhere(id => Server.Accounts.Open(id) is not { } account || !Server.IsOnline(account));
        if (_subscriberIds.Count == 0) return;
        ScheduleBotUpdate();
        foreach (var message in GetBotMessages(_botMessagesSentUntil)) Broadcast(message);
        _botMessagesSentUntil = Server.Now;
    }

    /// <summary>
    /// Returns the messages of bots since a given time, limited to the length of the history: the machine may have been
    /// asleep, or its clock years behind.
    /// </summary>
    private IEnumerable<PublicChatMessage> GetBotMessages(long since)
    {
        var (bots, conversations, until) = (Server.ArenaLeaderboard.Bots, BotMessages.Conversations, Server.Now);
        var from = Math.Max(since, until - ConversationsInHistory * ConversationIntervalSeconds);
        for (var number = from / ConversationIntervalSeconds - 1; number <= until / ConversationIntervalSeconds; number++)
        {
            var random = new Random((int)number);
            var time = number * ConversationIntervalSeconds + random.Next(ConversationIntervalSeconds / 2);
            var conversation = conversations[GetConversationIndex(number, conversations.Count)];
            var speakers = Enumerable.Range(0, 3).Select(_ => bots[random.Next(bots.Count)]).ToList();
            foreach (var line in conversation)
            {
                time += line.DelaySeconds;
                if (time > from && time <= until)
                    yield return SetSender(new PublicChatMessage { Message = line.Text, CreatedTime = time }, speakers[line.Speaker]);
            }
        }
    }

    /// <summary>Returns the index of a conversation. All are used once, in random order, before any is repeated.</summary>
    private static int GetConversationIndex(long number, int conversationCount)
    {
        var order = Enumerable.Range(0, conversationCount).ToArray();
        new Random((int)(number / conversationCount)).Shuffle(order);
        return order[number % conversationCount];
    }

    private LogicCode SendPublic(Request request)
    {
        if (ReadMessage(request, out var text) is var code and not LogicCode.SUCCESS) return code;
        if (!TryCountMessage($"{request.Session.Address}", MaxMessagesPerAddress)) return LogicCode.CHAT_FORBIDDEN;
        var message = SetSender(new PublicChatMessage { Message = text, CreatedTime = Server.Now }, Server.ArenaLeaderboard.GetOpponentInfo(request.Account));
        StoreMessage(message);
        Broadcast(message);
        // A player who is alone in the chat may get an answer from a bot.
        var isQuestion = IsQuestion(text);
        if (_subscriberIds.Count == 1 && (isQuestion || Server.Random.Next(3) > 0)) Server.Schedule(Server.Random.Next(4, 12), () =>
        {
            var answer = SetSender(
                new PublicChatMessage
                {
                    Message = BotMessages.PickLine(isQuestion ? "question" : "reply", Server.Random, PublicChat.Messages), CreatedTime = Server.Now
                },
                Server.ArenaLeaderboard.Bots[Server.Random.Next(Server.ArenaLeaderboard.Bots.Count)]);
            StoreMessage(answer);
            Broadcast(answer);
        });
        return LogicCode.SUCCESS;
    }

    private LogicCode SendPrivate(Request request)
    {
        var code = ReadMessage(request, out var text);
        var (account, id) = (request.Account, request.Body.GetLong());
        if (code != LogicCode.SUCCESS) return code;
        if (!account.Get<PlayerFriendBox>().IsFriend(id)) return LogicCode.FRIEND_NOT_FOUND;
        var message = SetSender(new PrivateChatMessage { Message = text, CreatedTime = Server.Now, RecipientId = id },
            Server.ArenaLeaderboard.GetOpponentInfo(account));
        account.Get<PlayerChatPrivate>().Add(message, account.Id);
        if (PlayerFriend.IsBot(id)) Server.Schedule(Server.Random.Next(4, 14), () =>
        {
            if (account.Get<PlayerFriendBox>().IsFriend(id))
                SendFromBot(account, id,
                    BotMessages.PickLine(
                    IsQuestion(text) ? "question" : "answer", Server.Random, account.Get<PlayerChatPrivate>().GetChat(id, account.Id)));
        });
        else if (Server.Accounts.Open(id) is { } recipient) Deliver(recipient, message);
        return LogicCode.SUCCESS;
    }

    private static bool IsQuestion(string text) => text.Contains('?');

    /// <summary>Sends a private message from a bot.</summary>
    /// <param name="text">Text key of the message.</param>
    private void SendFromBot(Account account, long botId, string text)
    {
        var friends = Server.Feature<FriendFeature>();
        if (friends.Players.Find(botId) is not { } friend) return;
        friends.BotOnlineTimes[botId] = Server.Now;
        Deliver(account, SetSender(new PrivateChatMessage { Message = text, CreatedTime = Server.Now, RecipientId = account.Id }, friend));
    }

    private void Deliver(Account account, PrivateChatMessage message)
    {
        account.Get<PlayerChatPrivate>().Add(message, account.Id);
        Server.Push(account, OpCode.CHAT_SERVER_SEND, push => ChatInbound.Write(push, message));
    }

    /// <summary>Sends a public message to all listeners but its sender.</summary>
    private void Broadcast(PublicChatMessage message)
    {
        foreach (var id in _subscriberIds)
            if (id != message.SenderId && Server.Accounts.Open(id) is { } subscriber)
                Server.Push(subscriber, OpCode.CHAT_SERVER_SEND, push => ChatInbound.Write(push, message));
    }

    private void StoreMessage(PublicChatMessage message)
    {
        var messages = PublicChat.Messages;
        messages.Add(message);
        if (messages.Count > MaxStoredMessages) messages.RemoveAt(0);
    }

    /// <summary>
    /// Reads a message as one line. Refuses it if it is too long or invisible, if the player sends too many, or if the
    /// chat isn't unlocked yet.
    /// </summary>
    private LogicCode ReadMessage(Request request, out string text)
    {
        text = string.Concat(request.Body.GetString(isShortString: false).Select(letter => char.IsControl(letter) ? ' ' : letter)).Trim();
        if (text.Length > MaxMessageLength || !text.EnumerateRunes().Any(BasicInfoConfig.IsVisible)) return LogicCode.CHAT_LENGTH_INVALID;
        if (!Server.GetTable(AssetPaths.FeatureRequirements).IsUnlocked(FeatureType.CHAT, request.Account)) return LogicCode.CHAT_FORBIDDEN;
        return TryCountMessage($"{request.Account.Id}", MaxMessagesPerAccount) ? LogicCode.SUCCESS : LogicCode.CHAT_FORBIDDEN;
    }

    private bool TryCountMessage(string sender, int limit)
    {
        if (!_recentMessages.TryGetValue(sender, out var times)) _recentMessages[sender] = times = [];
        // The absolute difference is used, so that players aren't blocked when the clock is set back.
        while (times.TryPeek(out var first) && Math.Abs(Server.Now - first) >= RateLimitSeconds) times.Dequeue();
        if (times.Count >= limit) return false;
        times.Enqueue(Server.Now);
        return true;
    }

    private static T SetSender<T>(T message, PlayerCard sender) where T : PublicChatMessage
    {
        (message.ServerId, message.SenderId, message.PlayerName, message.AvatarId, message.PlayerLevel) =
            (sender.ServerId, sender.PlayerId, sender.PlayerName, sender.AvatarId, sender.PlayerLevel);
        return message;
    }

    [StoredAs("Fire")]
    private sealed class PublicChatRecord
    {
        [JsonProperty("0")]
        public List<PublicChatMessage> Messages { get; set; } = [];
    }
}

/// <summary>Table of the bots' messages.</summary>
public sealed class BotMessages : SheetAsset<BotMessages>
{
    private const int RecentLineCount = 8;

    private ILookup<string, string> _linesByKind = null!;

    /// <summary>Conversations between several bots, for the public chat.</summary>
    public List<List<Line>> Conversations { get; private set; } = [];

    /// <summary>Returns a random line of that kind, if possible none of the latest ones.</summary>
    public string PickLine(string kind, Random random, IReadOnlyList<PublicChatMessage> recent)
    {
        var lines = _linesByKind[kind].Except(recent.TakeLast(RecentLineCount).Select(message => message.Message)).ToList();
        return lines.Count > 0 ? lines[random.Next(lines.Count)] : _linesByKind[kind].First();
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        var lines = rows.ConvertAll(row => (Talk: row.String("talk"), Line: new Line(row.Int("speaker"), row.Int("after"), row.String("text"))));
        // The column "talk" contains the number of a conversation or, for single lines, a kind such as "greeting".
        _linesByKind = lines.ToLookup(line => line.Talk, line => line.Line.Text);
        Conversations = [.. lines.Where(line => char.IsDigit(line.Talk[0])).GroupBy(line => line.Talk, line => line.Line).Select(talk => talk.ToList())];
    }

    /// <param name="Speaker">Index of the bot in the conversation.</param>
    /// <param name="DelaySeconds">Seconds after the previous line.</param>
    public sealed record Line(int Speaker, int DelaySeconds, string Text);
}
