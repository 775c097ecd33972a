/*
 * Runs a real server with a manual clock and connects two clients, Ann and Bob, to test
 * friendships, friend points, chat and names. Requests go through Ask, which steps the shared
 * world until the answer has arrived, so each test reads as a plain sequence although client and
 * server exchange messages. Change and Read reach into the server's accounts directly, to prepare
 * states or to check what was stored. Handlers for pushed messages must be registered before the
 * action that triggers them, and the tests then step until the message is there.
 */
namespace Eightfold.Server.Tests;

/// <summary>Friends and chat between players on one server, and with bots.</summary>
public sealed class FriendTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();
    /// <summary>
    /// Time moves only when a test sets or advances it, which makes day limits and rate limits
    /// repeatable.
    /// </summary>
    private readonly ManualClock _clock = new("2026-07-08");
    private readonly GameServer _server;
    private readonly TestClient _ann, _bob;

    public FriendTests()
    {
        _server = new GameServer(_folder.Options(_clock));
        (_ann, _bob) = (Connect("ann"), Connect("bob"));
        // Comes after the connections, because an account can be opened by its id only once the
        // login has supplied one.
        foreach (var client in (TestClient[])[_ann, _bob]) Change(client, account => FeatureUnlocker.UnlockAll(_server, account));
    }

    public void Dispose()
    {
        // The clients go before the server they are connected to, and the server before the folder
        // that holds its data. The world that steps them comes last.
        _ann.Dispose();
        _bob.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void PlayersBecomeFriendsSendPointsAndUnfriend()
    {
        // The search below uses "bob", so it has to ignore the capital letter and accept a part of
        // the name.
        Ask<LogicCodeInBound>(_bob, OpCode.PLAYER_CHANGE_NAME, new OutboundBuilder().PutString("Bob🐉"));
        Assert.Contains(_bob.Login.PlayerId, Ask<FriendSearchInbound>(_ann, OpCode.FRIEND_SEARCH, new OutboundBuilder().PutString("bob")).Friends.Keys);
        // The calls run from left to right: the first request is stored, the second finds it
        // already there, and a request to oneself is answered as if the player didn't exist.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.FRIEND_REQUEST_ALREADY_EXISTED, LogicCode.PLAYER_NOT_FOUND],
            [SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob), SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob),
                SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _ann)]);
        // Requests in both directions make the players friends at once.
        var notifications = new List<NotificationType>();
        _bob.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), notice => notifications.AddRange(notice.Types));
        Assert.Equal(LogicCode.SUCCESS, SendPlayerId(_bob, OpCode.FRIEND_REQUEST_ADD, _ann));
        _world.StepUntil(() => notifications.Contains(NotificationType.FRIEND_ADD));
        // Each player has gained one friend, so four of the five were there before. Ann's outgoing
        // request is used up, and the two remaining incoming requests come from others.
        Assert.All(new[] { _ann, _bob },
            player => Assert.Equal(
                (5, 0, 2),
                    Read(player, account => ReadFriendBox(account, box => (box.Friends.Count, box.OutgoingRequests.Count, box.IncomingRequests.Count)))));

        // Friend points can be sent once a day. They can still be claimed after midnight.
        _clock.Set("2026-07-08", "23:59");
        Assert.Equal([LogicCode.SUCCESS, LogicCode.FRIEND_POINT_LIMIT_REACHED],
            [SendPointsRequest(_ann, OpCode.FRIEND_POINT_SEND, _bob), SendPointsRequest(_ann, OpCode.FRIEND_POINT_SEND, _bob)]);
        // Only two minutes later, but on the next day. The point sent yesterday can be claimed
        // once, and the second claim finds nothing.
        _clock.Set("2026-07-09", "00:01");
        Assert.Equal([LogicCode.SUCCESS, LogicCode.FRIEND_POINT_NOTHING_TO_RECEIVE],
            [SendPointsRequest(_bob, OpCode.FRIEND_POINT_CLAIM, _ann), SendPointsRequest(_bob, OpCode.FRIEND_POINT_CLAIM, _ann)]);
        Assert.Equal(1, Read(_bob, account => account.Info.GetMoney(MoneyType.FriendPoint)));

        // One player ends the friendship while the other sends points.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.FRIEND_POINT_LIMIT_REACHED, LogicCode.FRIEND_NOT_FOUND],
            [SendPlayerId(_bob, OpCode.FRIEND_DELETE, _ann), SendPointsRequest(_ann, OpCode.FRIEND_POINT_SEND, _bob),
                SendPlayerId(_ann, OpCode.FRIEND_DELETE, _bob)]);
    }

    [Fact]
    public void RefusedPlayerIsNotifiedAndMayAskAgain()
    {
        var notifications = new List<NotificationType>();
        _ann.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), notice => notifications.AddRange(notice.Types));
        SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob);
        // The flag after the list of ids decides: false refuses the requests, true accepts them.
        Assert.Equal(LogicCode.SUCCESS, Ask<FriendManagerRequestInBound>(_bob, OpCode.FRIEND_REQUEST_MANAGE,
            new OutboundBuilder().PutLongList([_ann.Login.PlayerId]).PutBool(false)).LogicCode);
        _world.StepUntil(() => notifications.Contains(NotificationType.FRIEND_CANCEL_REQUEST));
        // The refusal has removed the request, so there is nothing left to cancel and a new
        // request isn't taken for a duplicate.
        Assert.Equal([LogicCode.FRIEND_REQUEST_NOT_FOUND, LogicCode.SUCCESS],
            [SendPlayerId(_ann, OpCode.FRIEND_REQUEST_CANCEL, _bob), SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob)]);
    }

    [Fact]
    public void LastSeenIsTimeOfDisconnect()
    {
        // Separates the login from the disconnect. If the login time were reported, the difference
        // below would be 18600 seconds instead of 600.
        _clock.Advance(TimeSpan.FromHours(5));
        _bob.Dispose();
        // The server must have noticed the disconnect before the clock moves on, or it would
        // record a later time.
        _world.StepUntil(() => Read(_ann, _ => !_server.IsOnline(_server.Accounts.Open(_bob.Login.PlayerId)!)));
        _clock.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(600, _server.Now - Read(_ann, _ => _server.Feature<FriendFeature>().Players.GetLastOnlineTime(_bob.Login.PlayerId)));
    }

    /// <summary>The sender's friend list has filled up since the request.</summary>
    [Fact]
    public void FullFriendListDelaysAcceptance()
    {
        // Sent while there is still room, so that only the acceptance meets the full list.
        SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob);
        Change(_ann, account =>
        {
            // Negative ids keep the invented friends apart from connected players, whose ids are
            // above zero. The loop checks the number of friends and not the id, so it ends exactly
            // at the limit for the level, however many friends were there before.
            for (var id = 1; ReadFriendBox(account, box => box.Friends.Count) < _server.RuleBook.AccountRules.GetMaxFriends(account.Info.Level); id++)
                account.Get<PlayerFriendBox>().Friends[-id] = new PlayerFriend { FriendId = -id };
        });
        // This answer must leave the request in place, because the second Accept relies on it
        // after the list has been cleared.
        Assert.Equal(LogicCode.FRIEND_FULL, Accept());
        Change(_ann, account => account.Get<PlayerFriendBox>().Friends.Clear());
        Assert.Equal(LogicCode.SUCCESS, Accept());

        LogicCode Accept() => Ask<FriendManagerRequestInBound>(_bob, OpCode.FRIEND_REQUEST_MANAGE,
            new OutboundBuilder().PutLongList([_ann.Login.PlayerId]).PutBool(true)).LogicCode;
    }

    [Fact]
    public void ChatMessagesArriveOnceAndInTheirChat()
    {
        var received = new List<(bool IsPrivate, string Text)>();
        _bob.On(OpCode.CHAT_SERVER_SEND, new ChatInbound(), payload => received.Add((payload.Message is PrivateChatMessage, payload.Message!.Message)));
        // Without a friendship, there is no conversation to write in or to mark as read.
        Assert.Equal([LogicCode.FRIEND_NOT_FOUND, LogicCode.FRIEND_NOT_FOUND], [SendPrivate("psst"), SendPlayerId(_ann, OpCode.CHAT_PRIVATE_READ, _bob)]);
        // Requests in both directions create the friendship, so no separate acceptance is needed.
        SendPlayerId(_ann, OpCode.FRIEND_REQUEST_ADD, _bob);
        SendPlayerId(_bob, OpCode.FRIEND_REQUEST_ADD, _ann);
        Assert.Equal(LogicCode.SUCCESS, Ask<LogicCodeInBound>(_bob, OpCode.CHAT_SUBSCRIBE, new OutboundBuilder()).LogicCode);
        // Sends both in the same frame.
        _ann.Send(OpCode.CHAT_PRIVATE_SEND, new OutboundBuilder().PutLongString("psst").PutLong(_bob.Login.PlayerId));
        // The server trims the text and turns the line break into a space, but keeps the tags: "
        // <b>hello</b>\nyou " arrives as "<b>hello</b> you".
        _ann.Send(OpCode.CHAT_PUBLIC_SEND, new OutboundBuilder().PutLongString(" <b>hello</b>\nyou "));
        _world.StepUntil(() => received.Count == 2);
        Assert.Equal([(true, "psst"), (false, "<b>hello</b> you")], received);
        var privateChats = (PlayerChatPrivate)Ask<PlayerDataInbound>(_bob, OpCode.PLAYER_GET_DATA,
            PlayerDataMask.Of(PlayerDataType.CHAT_PRIVATE)).Data[PlayerDataType.CHAT_PRIVATE];
        // The private message is stored once and still unread, since receiving it doesn't mark it
        // as read.
        Assert.Equal((1, true),
            (privateChats.GetChat(_ann.Login.PlayerId, _bob.Login.PlayerId).Count, privateChats.HasUnread(_ann.Login.PlayerId, _bob.Login.PlayerId)));

        // Two spaces are trimmed to nothing and count as too short; 201 letters are too long.
        Assert.Equal([LogicCode.CHAT_LENGTH_INVALID, LogicCode.CHAT_LENGTH_INVALID], [SendPublic("  "), SendPublic(new string('a', 201))]);
        Assert.Contains(LogicCode.CHAT_FORBIDDEN, Enumerable.Range(0, 6).Select(_ => SendPublic("flood")));
        // The messages that filled the rate limit now lie an hour in the future. They must not
        // block the player until the clock has caught up with them.
        _clock.Advance(TimeSpan.FromHours(-1));
        Assert.Equal(LogicCode.SUCCESS, SendPublic("the clock was wrong"));

        LogicCode SendPrivate(string text) =>
            Ask<LogicCodeInBound>(_ann, OpCode.CHAT_PRIVATE_SEND, new OutboundBuilder().PutLongString(text).PutLong(_bob.Login.PlayerId)).LogicCode;
        LogicCode SendPublic(string text) => Ask<LogicCodeInBound>(_ann, OpCode.CHAT_PUBLIC_SEND, new OutboundBuilder().PutLongString(text)).LogicCode;
    }

    /// <summary>After a jump of the clock, only the latest bot messages are sent. Messages for years would keep the server busy.</summary>
    [Fact]
    public void ClockJumpSendsOnlyLatestMessages()
    {
        var messageCount = 0;
        _bob.On(OpCode.CHAT_SERVER_SEND, new ChatInbound(), _ => messageCount++);
        Ask<LogicCodeInBound>(_bob, OpCode.CHAT_SUBSCRIBE, new OutboundBuilder());
        _clock.Advance(TimeSpan.FromDays(30));
        _world.StepUntil(() => messageCount > 0);
        // Stops the messages, and waiting for the answer leaves time to count those already on
        // their way.
        Ask<LogicCodeInBound>(_bob, OpCode.CHAT_UNSUBSCRIBE, new OutboundBuilder());
        // At least one message shows that the bots still talk; the upper bound shows that 30 days
        // were not made up for.
        Assert.InRange(messageCount, 1, 40);
    }

    /// <summary>New accounts are free, so there is also a rate limit per IP address.</summary>
    [Fact]
    public void PublicChatIsRateLimitedPerAddress()
    {
        // The second text consists of invisible characters, which must count as empty although
        // trimming white space alone wouldn't remove them all.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.CHAT_LENGTH_INVALID], [Send(_ann, "hello"), Send(_ann, "\u200B\u2060\u3164")]);
        // ToList connects the clients once. A lazy sequence would connect new ones each time it is
        // enumerated.
        var spammers = Enumerable.Range(0, 4).Select(number => Connect($"crowd {number}")).ToList();
        // A fresh account can't write in public until its features are unlocked, which the next
        // line does.
        Assert.Equal(LogicCode.CHAT_FORBIDDEN, Send(spammers[0], "too new"));
        foreach (var client in spammers) Change(client, account => FeatureUnlocker.UnlockAll(_server, account));
        // Each of the four clients tries four messages, 16 in all, and nine get through. With
        // Ann's "hello", that makes ten from the shared address, though no single account has sent
        // more than four.
        Assert.Equal(9, spammers.Sum(client => Enumerable.Range(0, 4).Count(_ => Send(client, "buy my gold") == LogicCode.SUCCESS)));
        spammers.ForEach(client => client.Dispose());
        // After eleven seconds the address may write again, so Bob isn't shut out for long by what
        // the others did.
        _clock.Advance(TimeSpan.FromSeconds(11));
        Assert.Equal(LogicCode.SUCCESS, Send(_bob, "what was that?"));

        // Deleting an account deletes its messages, even if a bot was about to reply to one.
        var deletedId = _ann.Login.PlayerId;
        // Ann has made no new friends in this test, so the first entry is one she started with,
        // here a bot that may reply to her.
        var botId = Read(_ann, account => ReadFriendBox(account, box => box.Friends.Keys.First()));
        Ask<LogicCodeInBound>(_ann, OpCode.CHAT_PRIVATE_SEND, new OutboundBuilder().PutLongString("hello?").PutLong(botId));
        // Keeps the account object beyond its deletion, to stand for code that still holds it,
        // such as a late reply.
        var account = Read(_ann, account => account);
        Assert.Equal(LogicCode.SUCCESS, Ask<LogicCodeInBound>(_ann, OpCode.DELETE_ACCOUNT, new OutboundBuilder()).LogicCode);
        // Changes the deleted account in a run that saves. The record must stay absent afterwards,
        // otherwise a late change would bring deleted data back.
        _server.Accounts.RunAndSave(() => account.Get<PlayerFriendBox>().Friends.Clear());
        Assert.Null(_server.Accounts.Store.ReadRecord(deletedId, "PlayerFriendBox"));
        var publicChat = (PlayerChatPublic)Ask<PlayerDataInbound>(_bob, OpCode.PLAYER_GET_DATA,
            PlayerDataMask.Of(PlayerDataType.CHAT_PUBLIC)).Data[PlayerDataType.CHAT_PUBLIC];
        Assert.DoesNotContain(publicChat.Messages, message => message.SenderId == deletedId);

        LogicCode Send(TestClient client, string text) =>
            Ask<LogicCodeInBound>(client, OpCode.CHAT_PUBLIC_SEND, new OutboundBuilder().PutLongString(text)).LogicCode;
    }

    /// <summary>Neither players nor bots can be impersonated.</summary>
    [Fact]
    public void LookAlikeNamesAreRefused()
    {
        var botName = _server.ArenaLeaderboard.Bots[7].PlayerName;
        var playerName = Read(_bob, account => account.Info.Name);
        Assert.Equal([LogicCode.PLAYER_NAME_ALREADY_EXISTED, LogicCode.PLAYER_NAME_ALREADY_EXISTED, LogicCode.SUCCESS],
            new[] { botName.ToUpperInvariant(), ReplaceLetters(playerName), "Somebody" }
                .Select(name => Ask<LogicCodeInBound>(_ann, OpCode.PLAYER_CHANGE_NAME, new OutboundBuilder().PutString(name)).LogicCode));

        // Replaces letters by similar ones of other alphabets.
        static string ReplaceLetters(string name) => name.Replace('a', '\u0430').Replace('e', '\u0435').Replace('o', '\u043E').Replace('l', 'I');
    }

    private static T ReadFriendBox<T>(Account account, Func<PlayerFriendBox, T> read) => read(account.Get<PlayerFriendBox>());

    private LogicCode SendPlayerId(TestClient player, OpCode opCode, TestClient otherPlayer) =>
        Ask<LongIdResultInBound>(player, opCode, new OutboundBuilder().PutLong(otherPlayer.Login.PlayerId)).LogicCode;

    /// <summary>
    /// These requests take a list of ids even for a single player, and the code returned is the one
    /// for the whole request.
    /// </summary>
    private LogicCode SendPointsRequest(TestClient player, OpCode opCode, TestClient otherPlayer) =>
        Ask<ListLongIdInBound>(player, opCode, new OutboundBuilder().PutLongList([otherPlayer.Login.PlayerId])).LogicCode;

    /// <summary>
    /// Opens the account by id inside the run, so the change is made and saved together. The
    /// account must exist.
    /// </summary>
    private void Change(TestClient player, Action<Account> change) => _server.Accounts.RunAndSave(() => change(_server.Accounts.Open(player.Login.PlayerId)!));

    /// <summary>
    /// Carries the value out of the callback through a local variable, which requires that the run
    /// has finished when RunAndSave returns. An object returned this way is the server's own and
    /// not a snapshot, unless the callback makes one.
    /// </summary>
    private T Read<T>(TestClient player, Func<Account, T> read)
    {
        T result = default!;
        _server.Accounts.RunAndSave(() => result = read(_server.Accounts.Open(player.Login.PlayerId)!));
        return result;
    }

    private TestClient Connect(string name)
    {
        var client = new TestClient(_server.GamePort, _folder.Path, name);
        client.Connect();
        // Player ids are above zero, so zero means that the login is still under way. Callers can
        // use the id as soon as this returns.
        _world.StepUntil(() => client.Login.PlayerId > 0);
        return client;
    }

    /// <summary>
    /// Turns a request with a callback into a call that returns the answer. The world has to be
    /// stepped meanwhile, since the answer can't arrive without it, and pushed messages may reach
    /// their handlers during the same steps.
    /// </summary>
    private T Ask<T>(TestClient client, OpCode opCode, Outbound body) where T : ResultInbound, new()
    {
        T? response = null;
        client.Ask<T>(opCode, body, received => response = received);
        _world.StepUntil(() => response is not null);
        return response!;
    }
}
