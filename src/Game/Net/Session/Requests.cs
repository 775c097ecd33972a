namespace Eightfold;

/// <summary>
/// Requests to the server. A request waits for its response even if the connection is lost: it is sent again after the
/// next login. Requests have unique numbers, so the server executes each only once.
/// </summary>
public sealed class Requests
{
    /// <summary>Delay before a retry after a server error.</summary>
    internal const float RetryDelaySeconds = 10;

    private static readonly ByteBuf SerializationBuffer = new();

    /// <summary>Requests that only read data. If their response can't be read, no data is lost.</summary>
    private static readonly OpCode[] ReadOnlyRequests =
        [OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET, OpCode.RANKING_GET_DATA, OpCode.HISTORY_LIST_GET, OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET];

    /// <summary>Requests that end a battle. They are saved on the device as soon as they are sent.</summary>
    private static readonly HashSet<OpCode> BattleEndRequests =
    [
        OpCode.ARENA_COMPLETE, OpCode.GUILD_WAR_STAGE_COMPLETE,
        .. BattleModes.All.SelectMany(mode => (OpCode?[])[mode.WinRequest, mode.LoseRequest]).OfType<OpCode>(),
    ];

    /// <summary>
    /// Requests that end a battle or save its progress. They are saved on the device if the session ends before the
    /// server has confirmed them.
    /// </summary>
    private static readonly HashSet<OpCode> BattleRequests =
    [
        .. BattleEndRequests, .. BattleModes.All.Select(mode => mode.SaveRequest).OfType<OpCode>(),
    ];

    /// <summary>Pending requests in the order of sending. The server responds to requests with the same code in this order.</summary>
    private readonly List<PendingRequest> _pending = [];

    private readonly List<Action> _deferred = [];

    /// <summary>Last reported value, by code and by the subject that the value belongs to.</summary>
    private readonly Dictionary<(OpCode OpCode, int Subject), Outbound> _reportedValues = [];

    /// <summary>Starts at a random number, so that two runs of the game don't use the same numbers.</summary>
    private long _lastNumber = Random.Shared.NextInt64(long.MaxValue / 2);

    /// <summary>Whether no request is pending.</summary>
    internal bool IsIdle => _pending.Count == 0;

    /// <summary>Whether any pending request blocks the player's input.</summary>
    internal bool IsBlockingInput => _pending.Exists(static request => request.BlocksInput);

    /// <summary>Whether the player has made changes that are possibly missing in the server's last response.</summary>
    internal bool HasUnconfirmedChanges => _deferred.Count > 0 || _pending.Exists(static request => request.IsReport);

    /// <summary>Whether a request with this code is pending.</summary>
    internal bool IsPending(OpCode opCode) => _pending.Exists(request => request.OpCode == opCode);

    /// <summary>Sends a request and blocks input until the response arrives.</summary>
    /// <param name="body">Must not be changed afterwards, because it may be sent again.</param>
    /// <param name="onSuccess">Applies the response to the account and the screen.</param>
    /// <param name="onRefused">Called after the player has closed the error message. After a server error, the player can retry instead.</param>
    public static void Ask<T>(OpCode opCode, Outbound? body = null, Action<T>? onSuccess = null, Action? onRefused = null)
        where T : ResultInbound, new() => Add<T>(opCode, body, blocksInput: true, response =>
        {
            if (response.IsSuccess) onSuccess?.Invoke(response);
            else ReportRefusal(response.LogicCode, onRefused, () => Ask(opCode, body, onSuccess, onRefused));
        });

    /// <summary>Sends a request whose response has only a result code, and blocks input until it arrives.</summary>
    public static void Ask(OpCode opCode, Outbound? body = null, Action? onSuccess = null, Action? onRefused = null) =>
        Ask<LogicCodeInBound>(opCode, body, _ => onSuccess?.Invoke(), onRefused);

    /// <summary>Sends a request and blocks input until the response arrives. Errors are also passed to the handler, which has to show them.</summary>
    public static void AskForResult<T>(OpCode opCode, Outbound body, Action<T> onResponse) where T : ResultInbound, new() =>
        Add(opCode, body, blocksInput: true, onResponse);

    /// <summary>Shows an error message for a refused request.</summary>
    /// <param name="retry">Sends the request again. Only offered after a server error.</param>
    internal static void ReportRefusal(LogicCode reason, Action? onRefused, Action retry) =>
        SessionSignals.RequestRefused.Post(new(reason, onRefused, reason == LogicCode.SERVER_ERROR ? retry : null));

    /// <summary>Sends a request in the background. Errors are also passed to the handler.</summary>
    public static void AskInBackground<T>(OpCode opCode, Outbound? body = null, Action<T>? onResponse = null) where T : ResultInbound, new() =>
        Add<T>(opCode, body, blocksInput: false, response => onResponse?.Invoke(response));

    /// <summary>
    /// Reports a change that was already made locally. Account data that arrives before the response to this report may
    /// lack the change.
    /// </summary>
    public static void Report(OpCode opCode, Outbound body, Action<LogicCodeInBound> onResponse) =>
        Add(opCode, body, blocksInput: false, onResponse, isReport: true);

    /// <summary>Reports the current value of a setting. Retries after a server error, unless the value has changed in the meantime.</summary>
    /// <param name="subject">Subject of the value, for codes that report several independent values.</param>
    /// <param name="onLateSuccess">
    /// Called if the server has accepted the value only after a retry. Account data received in the meantime is
    /// outdated.
    /// </param>
    public static void ReportValue(OpCode opCode, Outbound value, int subject = 0, Action? onLateSuccess = null)
    {
        if (NetworkController.Instance.OrNull()?.Requests is not { } requests) return;
        var isRetry = requests._reportedValues.GetValueOrDefault((opCode, subject)) == value;
        requests._reportedValues[(opCode, subject)] = value;
        Report(opCode, value, response =>
        {
            if (response.LogicCode == LogicCode.SERVER_ERROR) NetworkController.Instance.After(Wait.RealSeconds(RetryDelaySeconds), Retry);
            else if (isRetry) onLateSuccess?.Invoke();
        });

        void Retry()
        {
            if (NetworkController.Instance.Requests == requests && requests._reportedValues[(opCode, subject)] == value)
                ReportValue(opCode, value, subject, onLateSuccess);
        }
    }

    /// <summary>
    /// Delays an action, such as a request that collects several changes. It runs before the next request, or when the
    /// game is paused or closed.
    /// </summary>
    public void Defer(Action action) => _deferred.Add(action);

    /// <summary>Runs the delayed actions now.</summary>
    public void RunDeferred()
    {
        var deferred = _deferred.ToArray();
        _deferred.Clear();
        foreach (var action in deferred) action();
    }

    /// <summary>Sends pending requests on this connection, up to the maximum number at a time. The player must be logged in.</summary>
    internal void SendPending(Connector connector)
    {
        var freeSlots = UtilityGame.MaxPendingRequests - _pending.Count(request => request.SentOn == connector);
        foreach (var request in _pending.Where(request => request.SentOn != connector).Take(freeSlots)) Send(request, connector);
    }

    /// <summary>Returns the player's actions that the server hasn't confirmed.</summary>
    internal IEnumerable<UnconfirmedRequest> FindUnconfirmed(long player)
    {
        foreach (var request in _pending.Where(request => request.IsReport || BattleRequests.Contains(request.OpCode)))
            yield return ToUnconfirmed(request, player);
    }

    /// <summary>
    /// Removes reports that the server has received on this connection. They must not be sent again later, because the
    /// player may have played on another device in the meantime.
    /// </summary>
    internal void RemoveReports(Connector connector) => _pending.RemoveAll(request => request.IsReport && request.SentOn == connector);

    /// <summary>Adds unconfirmed actions of an earlier session, in front of all other requests. Requests that are still open are skipped.</summary>
    internal void Restore(IEnumerable<UnconfirmedRequest> requests) =>
        _pending.InsertRange(0, requests.Where(unconfirmed => !_pending.Exists(request => request.Number == unconfirmed.Number))
            .Select(unconfirmed =>
                new PendingRequest(unconfirmed.Number, unconfirmed.OpCode, unconfirmed, BlocksInput: false, IsReport: false, static _ => { })).ToList());

    /// <summary>Whether the request ends a battle.</summary>
    internal static bool IsBattleEnd(UnconfirmedRequest request) => BattleEndRequests.Contains(request.OpCode);

    /// <summary>Passes a response to the handler of its request. Returns false if there is no such request.</summary>
    internal bool HandleResponse(Connector connector, OpCode opCode, ByteBuf body)
    {
        var index = _pending.FindIndex(request => request.OpCode == opCode && request.SentOn == connector);
        if (index < 0) return false;
        var request = _pending[index];
        _pending.RemoveAt(index);
        SendPending(connector);
        Complete(request, body);
        return true;
    }

    /// <summary>Completes a pending request successfully although its response was lost. Returns false if there is no such request.</summary>
    internal bool CompleteAsSuccess(OpCode opCode)
    {
        if (_pending.Find(request => request.OpCode == opCode) is not { } completed) return false;
        _pending.Remove(completed);
        var success = new ByteBuf();
        success.PutShort((short)LogicCode.SUCCESS);
        success.Rewind();
        Complete(completed, success);
        return true;
    }

    private void Complete(PendingRequest request, ByteBuf response)
    {
        if (PlayerLocalData.Instance.UnconfirmedRequests.RemoveAll(saved => saved.Number == request.Number) > 0) PlayerLocalData.Instance.Save();
        // Before the handler is called, because that may send new requests that block input again.
        if (!IsBlockingInput) SessionSignals.InputBlocked.Post(false);
        request.OnResponse(response);
    }

    private static void Add<T>(OpCode opCode, Outbound? body, bool blocksInput, Action<T> onResponse, bool isReport = false) where T : ResultInbound, new()
    {
        // Some developer scenes have no connection.
        if (NetworkController.Instance.OrNull()?.Connector is not { } connector) return;
        SerializationBuffer.Reset();
        body ??= new OutboundBuilder();
        body.Serialize(SerializationBuffer);
        if (SerializationBuffer.HasOverflowed)
        {
            onResponse(new T { LogicCode = LogicCode.INVALID_INPUT_DATA });
            return;
        }
        var requests = NetworkController.Instance.Requests;
        requests.RunDeferred();
        var request = new PendingRequest(++requests._lastNumber, opCode, body, blocksInput, isReport, body =>
        {
            var response = Connector.Read<T>(opCode, body);
            if (response.LogicCode == LogicCode.UNREADABLE_ANSWER && !ReadOnlyRequests.Contains(opCode)) SessionSignals.ResponseUnreadable.Post();
            onResponse(response);
        });
        requests._pending.Add(request);
        if (BattleEndRequests.Contains(opCode)) SaveUnconfirmed(request);
        if (NetworkController.ConnectionHandler!.IsLoggedIn) requests.SendPending(connector);
        if (blocksInput) SessionSignals.InputBlocked.Post(true);
    }

    /// <summary>Saves a battle result on this device, so that it isn't lost if the game is killed before the server has answered.</summary>
    private static void SaveUnconfirmed(PendingRequest request)
    {
        if (NetworkController.ConnectionHandler is not { PlayerId: > 0 and var player }) return;
        PlayerLocalData.Instance.UnconfirmedRequests.Add(ToUnconfirmed(request, player));
        PlayerLocalData.Instance.Save();
    }

    private static UnconfirmedRequest ToUnconfirmed(PendingRequest request, long player)
    {
        SerializationBuffer.Reset();
        request.Body.Serialize(SerializationBuffer);
        return new UnconfirmedRequest(player, request.Number, request.OpCode, SerializationBuffer.Written.ToArray());
    }

    private static void Send(PendingRequest request, Connector connector)
    {
        request.SentOn = connector;
        connector.Send(OpCode.REQUEST_NUMBER, new OutboundBuilder().PutLong(request.Number));
        connector.Send(request.OpCode, request.Body);
    }

    private sealed record PendingRequest(long Number, OpCode OpCode, Outbound Body, bool BlocksInput, bool IsReport, Action<ByteBuf> OnResponse)
    {
        /// <summary>Connection on which the request was sent last.</summary>
        public Connector? SentOn { get; set; }
    }
}
