namespace Eightfold;

/// <summary>
/// What the server is asked. Each request waits here for its answer, whatever becomes of the connection: the next login
/// sends it again, and the server, which knows it by its number, does it once.
/// </summary>
public sealed class Requests
{
    /// <summary>After a stumble the server is left in peace so long.</summary>
    internal const float SecondsToRecover = 10;

    private static readonly ByteBuf Trial = new();

    /// <summary>They do nothing: an answer that can't be read costs nobody anything.</summary>
    private static readonly OpCode[] Questions =
        [OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET, OpCode.RANKING_GET_DATA, OpCode.HISTORY_LIST_GET, OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET];

    private static readonly HashSet<OpCode> BattleResults =
    [
        OpCode.ARENA_COMPLETE, OpCode.GUILD_WAR_STAGE_COMPLETE,
        .. BattleModes.All.SelectMany(mode => (OpCode?[])[mode.Win, mode.Lose]).OfType<OpCode>(),
    ];

    /// <summary>How a battle has ended is true also when the player leaves before the server has heard of it.</summary>
    private static readonly HashSet<OpCode> Deeds =
    [
        .. BattleResults, .. BattleModes.All.Select(mode => mode.Save).OfType<OpCode>(),
    ];

    /// <summary>In the order in which they were asked; answers to one code come in the same order.</summary>
    private readonly List<Request> _open = [];

    private readonly List<Action> _later = [];

    /// <summary>The latest that was told of each thing.</summary>
    private readonly Dictionary<(OpCode OpCode, int About), Outbound> _told = [];

    /// <summary>Another run of the game mustn't use the same numbers.</summary>
    private long _lastNumber = Random.Shared.NextInt64(long.MaxValue / 2);

    /// <summary>Everything is answered.</summary>
    internal bool IsQuiet => _open.Count == 0;

    /// <summary>The player waits for one of them.</summary>
    internal bool IsAwaited => _open.Exists(static request => request.IsAwaited);

    /// <summary>The player has done something that the server's latest answer doesn't know of.</summary>
    internal bool IsAhead => _later.Count > 0 || _open.Exists(static request => request.IsReport);

    /// <summary>An answer to this is still to come.</summary>
    internal bool IsAsking(OpCode opCode) => _open.Exists(request => request.OpCode == opCode);

    /// <summary>Asks while the player waits: the screen is covered until the answer is there.</summary>
    /// <param name="body">Perhaps it is sent again later: nobody changes it any more.</param>
    /// <param name="succeeded">What the answer does to the account, and then to the screen.</param>
    /// <param name="refused">Called once the player has read why it wasn't done. Where the
    /// server has only stumbled, he may have it asked again instead.</param>
    public static void Ask<T>(OpCode opCode, Outbound? body = null, Action<T>? succeeded = null, Action? refused = null)
        where T : AbstractLogicCode, new() => Add<T>(opCode, body, isAwaited: true, answer =>
        {
            if (answer.IsSuccess) succeeded?.Invoke(answer);
            else Refuse(answer.LogicCode, refused, () => Ask(opCode, body, succeeded, refused));
        });

    /// <summary>The same where the answer says only how it went.</summary>
    public static void Ask(OpCode opCode, Outbound? body = null, Action? succeeded = null, Action? refused = null) =>
        Ask<LogicCodeInBound>(opCode, body, _ => succeeded?.Invoke(), refused);

    /// <summary>The same where the screen itself says why something was refused: every answer comes back.</summary>
    public static void AskForAnswer<T>(OpCode opCode, Outbound body, Action<T> answered) where T : AbstractLogicCode, new() =>
        Add(opCode, body, isAwaited: true, answered);

    /// <summary>The player reads why something wasn't done.</summary>
    /// <param name="askAgain">What he may choose instead where the server has only stumbled.</param>
    internal static void Refuse(LogicCode reason, Action? refused, Action askAgain) =>
        SessionSignals.Refused.Post(new(reason, refused, reason == LogicCode.SERVER_ERROR ? askAgain : null));

    /// <summary>Asks while the player goes on with something else. A refusal comes back like any other answer.</summary>
    public static void AskQuietly<T>(OpCode opCode, Outbound? body = null, Action<T>? answered = null) where T : AbstractLogicCode, new() =>
        Add<T>(opCode, body, isAwaited: false, answer => answered?.Invoke(answer));

    /// <summary>The same for what was done here already: what the server says meanwhile is older.</summary>
    public static void Report(OpCode opCode, Outbound body, Action<LogicCodeInBound> answered) => Add(opCode, body, isAwaited: false, answered, isReport: true);

    /// <summary>Reports how something stands by now. Where the server only stumbles it is told again, unless that has changed meanwhile.</summary>
    /// <param name="about">What is told of several things is latest for each of them.</param>
    /// <param name="late">Called when the server has taken it only after a stumble: what it told meanwhile is older.</param>
    public static void Tell(OpCode opCode, Outbound news, int about = 0, Action? late = null)
    {
        if (NetworkController.Instance.OrNull()?.Requests is not { } session) return;
        var isAgain = session._told.GetValueOrDefault((opCode, about)) == news;
        session._told[(opCode, about)] = news;
        Report(opCode, news, answer =>
        {
            if (answer.LogicCode == LogicCode.SERVER_ERROR) NetworkController.Instance.After(Wait.RealSeconds(SecondsToRecover), TellAgain);
            else if (isAgain) late?.Invoke();
        });

        void TellAgain()
        {
            if (NetworkController.Instance.Requests == session && session._told[(opCode, about)] == news) Tell(opCode, news, about, late);
        }
    }

    /// <summary>Has something asked before the next request, and at the latest when the player turns away from the game: until then it can grow.</summary>
    public void Later(Action ask) => _later.Add(ask);

    /// <inheritdoc cref="Later"/>
    public void AskNow()
    {
        var due = _later.ToArray();
        _later.Clear();
        foreach (var ask in due) ask();
    }

    /// <summary>Somebody is logged in on this connection: what is still open goes out on it, as far as there is room.</summary>
    internal void SendNext(Connector connector)
    {
        var room = UtilityGame.MaxPendingRequests - _open.Count(request => request.SentOn == connector);
        foreach (var request in _open.Where(request => request.SentOn != connector).Take(room)) Send(request, connector);
    }

    /// <summary>What the player who leaves now has done, and is still to be told.</summary>
    internal IEnumerable<UnconfirmedRequest> FindUnheard(long player)
    {
        foreach (var request in _open.Where(request => request.IsReport || Deeds.Contains(request.OpCode)))
            yield return ToUnconfirmed(request, player);
    }

    /// <summary>All that went out on this connection was read. Told again after an evening on another device, a report would be followed twice.</summary>
    internal void ForgetReports(Connector heard) => _open.RemoveAll(request => request.IsReport && request.SentOn == heard);

    /// <summary>Before anything else is asked. Requests that are still open are skipped.</summary>
    internal void Tell(IEnumerable<UnconfirmedRequest> deeds) =>
        _open.InsertRange(0, deeds.Where(deed => !_open.Exists(request => request.Number == deed.Number))
            .Select(deed => new Request(deed.Number, deed.OpCode, deed, IsAwaited: false, IsReport: false, static _ => { })).ToList());

    /// <summary>Whether a saved request has to stay saved until the server has answered it.</summary>
    internal static bool IsBattleResult(UnconfirmedRequest request) => BattleResults.Contains(request.OpCode);

    /// <summary>Hands an answer to its asker; false when nobody asked.</summary>
    internal bool Answer(Connector connector, OpCode opCode, ByteBuf body)
    {
        var place = _open.FindIndex(request => request.OpCode == opCode && request.SentOn == connector);
        if (place < 0) return false;
        var request = _open[place];
        _open.RemoveAt(place);
        SendNext(connector);
        Settle(request, body);
        return true;
    }

    /// <summary>It is done, though the answer got lost. False when nobody asked.</summary>
    internal bool Confirm(OpCode opCode)
    {
        if (_open.Find(request => request.OpCode == opCode) is not { } done) return false;
        _open.Remove(done);
        var success = new ByteBuf();
        success.PutShort((short)LogicCode.SUCCESS);
        success.Rewind();
        Settle(done, success);
        return true;
    }

    private void Settle(Request request, ByteBuf answer)
    {
        if (PlayerLocalData.Instance.UnconfirmedRequests.RemoveAll(saved => saved.Number == request.Number) > 0) PlayerLocalData.Instance.Save();
        // First: the answer may ask for more, and wait for it.
        if (!IsAwaited) SessionSignals.Await.Post(false);
        request.Answered(answer);
    }

    private static void Add<T>(OpCode opCode, Outbound? body, bool isAwaited, Action<T> answered, bool isReport = false) where T : AbstractLogicCode, new()
    {
        // Where there is no session, as in a developer's scene, nobody answers.
        if (NetworkController.Instance.OrNull()?.Connector is not { } connector) return;
        Trial.Reset();
        body ??= new UnknownOutbound();
        body.Serialize(Trial);
        if (Trial.HasOverflowed)
        {
            answered(new T { LogicCode = LogicCode.INVALID_INPUT_DATA });
            return;
        }
        var session = NetworkController.Instance.Requests;
        session.AskNow();
        var request = new Request(++session._lastNumber, opCode, body, isAwaited, isReport, told =>
        {
            var answer = Connector.Read<T>(opCode, told);
            if (answer.LogicCode == LogicCode.UNREADABLE_ANSWER && !Questions.Contains(opCode)) SessionSignals.Unread.Post();
            answered(answer);
        });
        session._open.Add(request);
        if (BattleResults.Contains(opCode)) SaveUnconfirmed(request);
        if (NetworkController.ConnectionHandler!.IsLogon) session.SendNext(connector);
        if (isAwaited) SessionSignals.Await.Post(true);
    }

    /// <summary>Saves a battle result on this device, so that it isn't lost if the game is killed before the server has answered.</summary>
    private static void SaveUnconfirmed(Request request)
    {
        if (NetworkController.ConnectionHandler is not { PlayerId: > 0 and var player }) return;
        PlayerLocalData.Instance.UnconfirmedRequests.Add(ToUnconfirmed(request, player));
        PlayerLocalData.Instance.Save();
    }

    private static UnconfirmedRequest ToUnconfirmed(Request request, long player)
    {
        Trial.Reset();
        request.Body.Serialize(Trial);
        return new UnconfirmedRequest(player, request.Number, request.OpCode, Trial.Written.ToArray());
    }

    private static void Send(Request request, Connector connector)
    {
        request.SentOn = connector;
        connector.Send(OpCode.REQUEST_NUMBER, new UnknownOutbound().PutLong(request.Number));
        connector.Send(request.OpCode, request.Body);
    }

    private sealed record Request(long Number, OpCode OpCode, Outbound Body, bool IsAwaited, bool IsReport, Action<ByteBuf> Answered)
    {
        /// <summary>The latest connection that it went out on.</summary>
        public Connector? SentOn { get; set; }
    }
}
