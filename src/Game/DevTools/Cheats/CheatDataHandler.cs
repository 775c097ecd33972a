namespace Eightfold;

/// <summary>Has the server change the account, for developers. Only one that was started for them does.</summary>
public static class CheatDataHandler
{
    private static readonly PlayerDataType[] Parts = Enum.GetValues<PlayerDataType>();

    private static int _lastAsked;

    /// <summary>What came of several changes is fetched once, after the last, whether or not all were made.</summary>
    public static void Change(CheatDataType kind, params long[] values)
    {
        var number = ++_lastAsked;
        Ask(kind, values, answer =>
        {
            if (answer.IsSuccess) Log.Info($"{kind}: done");
            else Refuse(kind, answer.LogicCode);
            if (number == _lastAsked) Refresh();
        });
    }

    /// <summary>For who makes the same change here, or fetches himself what he needs.</summary>
    public static void ChangeThere(CheatDataType kind, params long[] values) => Ask(kind, values, answer =>
    {
        if (!answer.IsSuccess) Refuse(kind, answer.LogicCode);
    });

    private static void Ask(CheatDataType kind, long[] values, Action<LogicCodeInBound> answered) =>
        Requests.AskQuietly<LogicCodeInBound>(OpCode.FAKE_DATA, CheatRequest.Of(kind).With(values), answer =>
        {
            // Both clocks jump.
            if (kind == CheatDataType.PASS_TIME && answer.IsSuccess) GameManager.SetServerTime(GameManager.GetCurrentTime() + values[0]);
            answered(answer);
        });

    private static void Refuse(CheatDataType kind, LogicCode reason) => AndroidUtils.ShowToast($"{CheatRequest.Of(kind).Title}: {reason}");

    private static void Refresh() => AccountDataHandler.GetPlayerData(answer =>
    {
        if (!answer.IsSuccess) return;
        GameEventHandler.RefreshAllActiveDataEvent();
        AndroidUtils.ShowToast("The account is changed");
    }, Parts);
}
