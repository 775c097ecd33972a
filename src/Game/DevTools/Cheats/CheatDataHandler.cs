namespace Eightfold;

/// <summary>Sends cheats to the server, which executes them only if it was started for developers.</summary>
public static class CheatDataHandler
{
    private static readonly PlayerDataType[] Parts = Enum.GetValues<PlayerDataType>();

    private static int _lastAsked;

    /// <summary>Executes a cheat and reloads the account. Several cheats in a row cause only one reload, after the last response.</summary>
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

    /// <summary>Executes a cheat without reloading the account. For callers that apply the change locally or load the data themselves.</summary>
    public static void ChangeThere(CheatDataType kind, params long[] values) => Ask(kind, values, answer =>
    {
        if (!answer.IsSuccess) Refuse(kind, answer.LogicCode);
    });

    private static void Ask(CheatDataType kind, long[] values, Action<LogicCodeInBound> answered) =>
        Requests.AskQuietly<LogicCodeInBound>(OpCode.FAKE_DATA, CheatRequest.Of(kind).With(values), answer =>
        {
            // The client's clock has to follow the server's.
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
