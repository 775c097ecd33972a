namespace Eightfold;

/// <summary>Upgrades that were applied locally and not yet sent. They are collected and reported in one request per hero.</summary>
internal sealed class RaisedLevels(OpCode opCode)
{
    private readonly Dictionary<int, int> _levels = [];
    private Requests? _session;
    private int _heroId;

    public void Add(int heroId, int raised, int levels)
    {
        if (NetworkController.Instance.OrNull()?.Requests is not { } session) return;
        if (session != _session) _levels.Clear();
        if (heroId != _heroId) Tell();
        if (_levels.Count == 0) session.Later(Tell);
        (_session, _heroId) = (session, heroId);
        _levels[raised] = _levels.GetValueOrDefault(raised) + levels;
    }

    private void Tell()
    {
        if (_levels.Count == 0) return;
        var body = _levels.Aggregate(new UnknownOutbound().PutByte(_heroId).PutByte(_levels.Count),
            (body, raised) => body.PutByte(raised.Key).PutByte(raised.Value));
        _levels.Clear();
        Requests.Report(opCode, body, answer =>
        {
            if (answer.IsSuccess) return;
            SessionSignals.Refused.Post(new(answer.LogicCode));
            TakeBack();
        });
    }

    /// <summary>Reloads the account to undo the upgrades. Retries after a server error.</summary>
    private static void TakeBack() => AccountDataHandler.GetPlayerData(answer =>
    {
        if (answer.LogicCode == LogicCode.SERVER_ERROR) NetworkController.Instance.After(Wait.RealSeconds(Requests.SecondsToRecover), TakeBack);
    }, PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION);
}
