namespace Eightfold;

/// <summary>Screen with the battle modes besides the campaign.</summary>
public sealed class ModuleUIChallenge : UnanimatedPanel
{
    /// <summary>Buttons that open the battle modes.</summary>
    [FromTemplate] private FeatureButton[] Entries { get; set; } = [];

    /// <summary>Descriptions of the battle modes.</summary>
    [FromTemplate] private BattleModeInfo[] Challenges { get; set; } = [];

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        Refresh();
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh()
    {
        foreach (var entry in Entries) entry.UpdateVisibilityAndLock();
        foreach (var challenge in Challenges) challenge.Show();
    }
}
