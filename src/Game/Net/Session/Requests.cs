namespace Eightfold;

/// <summary>
/// Requests to the server. A request waits for its response even if the connection is lost: it is sent again after the
/// next login. Requests have unique numbers, so the server executes each only once.
/// </summary>
public sealed class Requests
{
    /// <summary>Delay before a retry after a server error.</summary>
    internal const float SecondsToRecover = 10;

    private static readonly ByteBuf Trial = new();

    /// <summary>Requests that only read data. If their response can't be read, no data is lost.</summary>
    private static readonly OpCode[] Questions =
        [OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET, OpCode.RANKING_GET_DATA, OpCode.HISTORY_LIST_GET, OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET];

    private static readonly HashSet<OpCode> BattleResults =
    [
        OpCode.ARENA_COMPLETE, OpCode.GUILD_WAR_STAGE_COMPLETE,
        .. BattleModes.All.SelectMany(mode => (OpCode?[])[mode.Win, mode.Lose]).OfType<OpCode>(),
    ];

    /// <summary>Requests with battle results. They are saved if the session ends before the server has confirmed them.</summary>
    private static readonly HashSet<OpCode> Deeds =
    [
        .. BattleResults, .. BattleModes.All.Select(mode => mode.Save).OfType<OpCode>(),
    ];

    /// <summary>Pending requests in the order of sending. The server responds to requests with the same code in this order.</summary>
    private readonly List<Request> _open = [];

    private readonly List<Action> _later = [];

    /// <summary>Last reported value, by code and subject.</summary>
    private readonly Dictionary<(OpCode OpCode, int About), Outbound> _told = [];

    /// <summary>Starts at a random number, so that two runs of the game don't use the same numbers.</summary>
    private long _lastNumber = Random.Shared.NextInt64(long.MaxValue / 2);

    /// <summary>Whether no request is pending.</summary>
    internal bool IsQuiet => _open.Count == 0;

    /// <summary>Whether any pending request blocks the player's input.</summary>
    internal bool IsAwaited => _open.Exists(static request => request.IsAwaited);

    /// <summary>Whether the player has made changes that the server's last response may not include.</summary>
    internal bool IsAhead => _later.Count > 0 || _open.Exists(static request => request.IsReport);

    /// <summary>Whether a request with this code is pending.</summary>
    internal bool IsAsking(OpCode opCode) => _open.Exists(request => request.OpCode == opCode);

    /// <summary>Sends a request and blocks input until the response arrives.</summary>
    /// <param name="body">Must not be changed afterwards, because it may be sent again.</param>
    /// <param name="succeeded">Applies the response to the account and the screen.</param>
    /// <param name="refused">Called after the player has closed the error message. After a server error, the player can retry instead.</param>
    public static void Ask<T>(OpCode opCode, Outbound? body = null, Action<T>? succeeded = null, Action? refused = null)
        where T : AbstractLogicCode, new() => Add<T>(opCode, body, isAwaited: true, answer =>
        {
            if (answer.IsSuccess) succeeded?.Invoke(answer);
            else Refuse(answer.LogicCode, refused, () => Ask(opCode, body, succeeded, refused));
        });

    /// <summary>Sends a request whose response has only a result code, and blocks input until it arrives.</summary>
    public static void Ask(OpCode opCode, Outbound? body = null, Action? succeeded = null, Action? refused = null) =>
        Ask<LogicCodeInBound>(opCode, body, _ => succeeded?.Invoke(), refused);

    /// <summary>Sends a request and blocks input until the response arrives. Errors are also passed to the handler, which has to show them.</summary>
    public static void AskForAnswer<T>(OpCode opCode, Outbound body, Action<T> answered) where T : AbstractLogicCode, new() =>
        Add(opCode, body, isAwaited: true, answered);

    /// <summary>Shows an error message for a refused request.</summary>
    /// <param name="askAgain">Sends the request again. Only offered after a server error.</param>
    internal static void Refuse(LogicCode reason, Action? refused, Action askAgain) =>
        SessionSignals.Refused.Post(new(reason, refused, reason == LogicCode.SERVER_ERROR ? askAgain : null));

    /// <summary>Sends a request in the background. Errors are also passed to the handler.</summary>
    public static void AskQuietly<T>(OpCode opCode, Outbound? body = null, Action<T>? answered = null) where T : AbstractLogicCode, new() =>
        Add<T>(opCode, body, isAwaited: false, answer => answered?.Invoke(answer));

    /// <summary>Reports a change that was already made locally. Account data that the server sends before its response is outdated.</summary>
    public static void Report(OpCode opCode, Outbound body, Action<LogicCodeInBound> answered) => Add(opCode, body, isAwaited: false, answered, isReport: true);

    /// <summary>Reports the current value of a setting. Retries after a server error, unless the value has changed in the meantime.</summary>
    /// <param name="about">Subject of the value, for codes that report several independent values.</param>
    /// <param name="late">Called if the server has accepted the value only after a retry. Account data received in the meantime is outdated.</param>
    public static void Tell(OpCode opCode, Outbound news, int about = 0, Action? late = null)
    {
        if (NetworkController.Instance.OrNull()?.Requests is not { } session) return;
        var isAgain = session._told.GetValueOrDefault((opCode, about)) == news;
        session._told[(opCode, about)] = news;
        Report(opCode, news, answer =>
        {
            if (answer.LogicCode == LogicCode.SERVER_ERROR) NetworkController.Instance.After(Wait.RealSeconds(SecondsToRecover), Retry);
            else if (isAgain) late?.Invoke();
        });

        void Retry()
        {
            if (NetworkController.Instance.Requests == session && session._told[(opCode, about)] == news) Tell(opCode, news, about, late);
        }
    }

    /// <summary>
    /// Delays an action, such as a request that collects several changes. It runs before the next request, or when the
    /// game is paused or closed.
    /// </summary>
    public void Later(Action ask) => _later.Add(ask);

    /// <inheritdoc cref="Later"/>
    public void AskNow()
    {
        var due = _later.ToArray();
        _later.Clear();
        foreach (var ask in due) ask();
    }

    /// <summary>Sends pending requests on this connection, up to the maximum number at a time. The player must be logged in.</summary>
    internal void SendNext(Connector connector)
    {
        var room = UtilityGame.MaxPendingRequests - _open.Count(request => request.SentOn == connector);
        foreach (var request in _open.Where(request => request.SentOn != connector).Take(room)) Send(request, connector);
    }

    /// <summary>Returns the player's actions that the server hasn't confirmed.</summary>
    internal IEnumerable<UnconfirmedRequest> FindUnheard(long player)
    {
        foreach (var request in _open.Where(request => request.IsReport || Deeds.Contains(request.OpCode)))
            yield return ToUnconfirmed(request, player);
    }

    /// <summary>
    /// Removes reports that the server has received on this connection. They must not be sent again later, because the
    /// player may have played on another device in the meantime.
    /// </summary>
    internal void ForgetReports(Connector heard) => _open.RemoveAll(request => request.IsReport && request.SentOn == heard);

    /// <summary>Adds unconfirmed actions of an earlier session, in front of all other requests. Requests that are still open are skipped.</summary>
    internal void Restore(IEnumerable<UnconfirmedRequest> deeds) =>
        _open.InsertRange(0, deeds.Where(deed => !_open.Exists(request => request.Number == deed.Number))
            .Select(deed => new Request(deed.Number, deed.OpCode, deed, IsAwaited: false, IsReport: false, static _ => { })).ToList());

    /// <summary>Passes a response to the handler of its request. Returns until if there is no such request.</summary>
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

    /// <summary>Completes a pending request successfully although its response was lost. Returns false if there is no such request.</summary>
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
        // Before the handler is called, because that may send new requests that block input again.
        if (!IsAwaited) SessionSignals.Await.Post(false);
        request.Answered(answer);
    }

    private static void Add<T>(OpCode opCode, Outbound? body, bool isAwaited, Action<T> answered, bool isReport = false) where T : AbstractLogicCode, new()
    {
        // Some developer scenes have no connection.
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
        /// <summary>Connection on which the request was sent last.</summary>
        public Connector? SentOn { get; set; }
    }
}
