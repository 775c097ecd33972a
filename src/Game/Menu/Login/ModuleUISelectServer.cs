namespace Eightfold;

/// <summary>Popup for choosing the game server for the next login.</summary>
public sealed class ModuleUISelectServer : ChoicePopup<int>
{
    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    /// <summary>Called after a server was confirmed, which may still be the same one.</summary>
    public Action? Confirmed { get; set; }

    protected override void Confirm()
    {
        LocalData.Server = Chosen;
        Confirmed?.Invoke();
        Close();
    }

    /// <summary>Preselects the server of the last login, or else the newest one.</summary>
    protected override void OnShow()
    {
        var servers = NetworkController.ConnectionHandler?.Servers.Keys.ToList() ?? [];
        if (servers.Count == 0) return;
        var last = servers.Contains(LocalData.LastLoginServer) ? LocalData.LastLoginServer : servers[^1];
        Show(servers, last, static (row, server) => row.Label.Content = Localize.GetLocalizedString($"cluster_{server}"));
    }
}
