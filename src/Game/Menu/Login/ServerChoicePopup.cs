namespace Eightfold;

/// <summary>Popup for choosing the game server for the next login.</summary>
public sealed class ServerChoicePopup : ChoicePopup<int>
{
    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    /// <summary>Called after a server was confirmed, which may still be the same one.</summary>
    public Action? Confirmed { get; set; }

    protected override void Confirm()
    {
        LocalData.ServerId = Chosen;
        Confirmed?.Invoke();
        Close();
    }

    /// <summary>Preselects the chosen server, or else that of the last login, or else the newest one.</summary>
    protected override void OnShow()
    {
        var servers = NetworkController.ConnectionHandler?.Servers.Keys.ToList() ?? [];
        if (servers.Count == 0) return;
        var preselectedServer = ((int[])[LocalData.ServerId, LocalData.LastLoginServerId]).FirstOrDefault(servers.Contains, servers[^1]);
        Show(servers, preselectedServer, static (row, server) => row.Label.Content = Localize.GetLocalizedString($"cluster_{server}"));
    }
}
