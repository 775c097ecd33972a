namespace Eightfold;

/// <summary>
/// Developer page that shows the state of the connection and the account. <see cref="DeveloperLogin"/> connects and
/// logs in. Start with <c>./play --scene boot</c>.
/// </summary>
public sealed class ConnectionPage : SceneComponent
{
    /// <summary>XP that the reward button adds. Enough for the first level-up.</summary>
    private const int RewardExp = 60;

    private const int RewardGold = 1250;
    private const int RewardGems = 15;

    private LabeledValueRow _state = null!;
    private LabeledValueRow _latency = null!;
    private LabeledValueRow _clock = null!;

    [FromTemplate] private AccountSummary AccountView { get; set; } = null!;

    [FromTemplate] private SceneObject Connection { get; set; } = null!;

    [FromTemplate] private SceneObject Version { get; set; } = null!;

    [FromTemplate] private SceneObject Rewards { get; set; } = null!;

    /// <summary>The server's response to the request for the server list.</summary>
    [FromTemplate] private Text Answer { get; set; } = null!;

    private static Connector? Connector => NetworkController.Instance.Connector;

    /// <summary>Called by the button: requests the server list and shows the response.</summary>
    public void AskForServers()
    {
        Answer.Content = "…";
        NetworkController.ConnectionHandler?.RequestServerList();
    }

    /// <summary>Called by the button: has the server add some currency. The account is reloaded once, after the last change.</summary>
    public void AskForReward()
    {
        AddCurrency(MoneyType.Gold, RewardGold);
        AddCurrency(MoneyType.Gem, RewardGems);
        AddCurrency(MoneyType.AccountExp, RewardExp);
    }

    protected override void OnFirstFrame()
    {
        LanguageManager.Instance.InitLanguage();
        _state = LabeledValueRow.Add(Connection, "State", "searching");
        _latency = LabeledValueRow.Add(Connection, "Latency", "");
        _clock = LabeledValueRow.Add(Connection, "Server time", "");
        ShowVersion();
        ShowRewards();
        AccountSignals.PartsRequestAnswered.Listen(this, () => AccountView.Watch());
        SessionSignals.ServerListReceived.Listen(this, code => Answer.Content =
            $"{(LogicCode)code}: server {string.Join(", ", NetworkController.ConnectionHandler!.Servers.Keys)}");
        Start(Refresh());
    }

    private static void AddCurrency(MoneyType money, int amount) =>
        CheatDataHandler.Execute(CheatDataType.ADD_RESOURCE, (int)ResourceType.Money, (int)money, amount, 0);

    private IEnumerator<Wait> Refresh()
    {
        while (true)
        {
            if (Connector is { } connector)
            {
                connector.Ping();
                _state.Value = $"{connector.State.ToString().ToLowerInvariant()} to {connector.Address}";
                _latency.Value = $"{connector.LatestLatency:0.0} ms, {connector.AverageLatency:0.0} on average";
                _clock.Value = $"{TimeHelper.ToDate(GameManager.GetCurrentTime()):yyyy-MM-dd HH:mm:ss}";
            }
            yield return Wait.RealSeconds(0.5f);
        }
    }

    private void ShowVersion()
    {
        var version = Edition.GetConfig();
        LabeledValueRow.Add(Version, "Version", UtilityGame.GetVersion());
        LabeledValueRow.Add(Version, "Package", version.PackageName);
        LabeledValueRow.Add(Version, "Edition", version.IsPremium ? "paid" : "free");
        LabeledValueRow.Add(Version, "Configuration", NetworkConfig.ConfigurationServer ?? version.ServerListHost);
        LabeledValueRow.Add(Version, "Remote key", version.RemoteConfigKey);
    }

    private void ShowRewards()
    {
        var sheet = AssetPaths.HeroSellData.Get()!;
        foreach (var hero in sheet.HeroSellInfos)
            LabeledValueRow.Add(Rewards, $"Hero {hero.Id}", string.Join(", ", hero.Rewards.Select(reward => $"{reward.Value} {(MoneyType)reward.Id}")));
    }
}
