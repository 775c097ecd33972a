namespace Eightfold;

/// <summary>Hero upgrades that were applied locally and not yet sent. They are collected, and reported in one request per hero.</summary>
internal sealed class PendingUpgrades(OpCode opCode)
{
    private readonly Dictionary<int, int> _pendingLevels = [];

    /// <summary>Requests of the session in which the pending upgrades were made. A new session loads the account again, without them.</summary>
    private Requests? _sessionRequests;
    private int _heroId;

    /// <param name="upgrade">Id of the skill or stat.</param>
    public void Add(int heroId, int upgrade, int levelCount)
    {
        if (NetworkController.Instance.OrNull()?.Requests is not { } requests) return;
        if (requests != _sessionRequests) _pendingLevels.Clear();
        if (heroId != _heroId) SendPending();
        if (_pendingLevels.Count == 0) requests.Defer(SendPending);
        (_sessionRequests, _heroId) = (requests, heroId);
        _pendingLevels[upgrade] = _pendingLevels.GetValueOrDefault(upgrade) + levelCount;
    }

    private void SendPending()
    {
        if (_pendingLevels.Count == 0) return;
        var body = _pendingLevels.Aggregate(new OutboundBuilder().PutByte(_heroId).PutByte(_pendingLevels.Count),
            (body, upgrade) => body.PutByte(upgrade.Key).PutByte(upgrade.Value));
        _pendingLevels.Clear();
        Requests.Report(opCode, body, response =>
        {
            if (response.IsSuccess) return;
            SessionSignals.RequestRefused.Post(new(response.LogicCode));
            ReloadAccount();
        });
    }

    /// <summary>Reloads the account to undo the upgrades. Retries after a server error.</summary>
    private static void ReloadAccount() => AccountDataHandler.RequestParts(response =>
    {
        if (response.LogicCode == LogicCode.SERVER_ERROR) NetworkController.Instance.After(Wait.RealSeconds(Requests.RetryDelaySeconds), ReloadAccount);
    }, PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION);
}
