namespace Eightfold;

/// <summary>Sends cheats to the server, which executes them only if it was started for developers.</summary>
public static class CheatDataHandler
{
    private static readonly PlayerDataType[] AllParts = Enum.GetValues<PlayerDataType>();

    private static int _lastRequestNumber;

    /// <summary>Executes a cheat and reloads the account. Several cheats in a row cause only one reload, after the last response.</summary>
    public static void Execute(CheatDataType cheat, params long[] values)
    {
        var requestNumber = ++_lastRequestNumber;
        Send(cheat, values, response =>
        {
            if (response.IsSuccess) Log.Info($"{cheat}: done");
            else ShowError(cheat, response.LogicCode);
            if (requestNumber == _lastRequestNumber) ReloadAccount();
        });
    }

    /// <summary>Executes a cheat without reloading the account. For callers that apply the change locally or load the data themselves.</summary>
    public static void ExecuteWithoutReload(CheatDataType cheat, params long[] values) => Send(cheat, values, response =>
    {
        if (!response.IsSuccess) ShowError(cheat, response.LogicCode);
    });

    private static void Send(CheatDataType cheat, long[] values, Action<LogicCodeInBound> onResponse) =>
        Requests.AskInBackground<LogicCodeInBound>(OpCode.FAKE_DATA, CheatRequest.Get(cheat).CreateMessage(values), response =>
        {
            // The client's clock has to follow the server's.
            if (cheat == CheatDataType.PASS_TIME && response.IsSuccess) GameManager.SetServerTime(GameManager.GetCurrentTime() + values[0]);
            onResponse(response);
        });

    private static void ShowError(CheatDataType cheat, LogicCode reason) => Toasts.Show($"{CheatRequest.Get(cheat).Title}: {reason}");

    private static void ReloadAccount() => AccountDataHandler.RequestParts(response =>
    {
        if (!response.IsSuccess) return;
        LiveEventRequests.RequestProgressOfRunningEvents();
        Toasts.Show("The account is changed");
    }, AllParts);
}
