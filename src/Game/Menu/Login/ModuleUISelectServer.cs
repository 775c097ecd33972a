namespace Eightfold;

/// <summary>The servers on which one can play. The next login goes to the chosen one.</summary>
public sealed class ModuleUISelectServer : ChoicePopup<int>
{
    private static PlayerLocalData Device => PlayerLocalData.Instance;

    /// <summary>Another one may have been chosen.</summary>
    public Action? WhenConfirmed { get; set; }

    protected override void Confirm()
    {
        Device.Server = Chosen;
        WhenConfirmed?.Invoke();
        Close();
    }

    /// <summary>That of the last login is chosen, or else the newest.</summary>
    protected override void OnShow()
    {
        var servers = NetworkController.ConnectionHandler?.ServerDict.Keys.ToList() ?? [];
        if (servers.Count == 0) return;
        var last = servers.Contains(Device.LastLoginServer) ? Device.LastLoginServer : servers[^1];
        Show(servers, last, static (row, server) => row.Label.Content = Localize.GetLocalizedString($"cluster_{server}"));
    }
}
