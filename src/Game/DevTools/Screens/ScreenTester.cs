namespace Eightfold;

/// <summary>Developer page that opens any panel in any mode, as well as toasts, dialogs and covers. Its buttons call the public methods.</summary>
public sealed class ScreenTester : SceneComponent, IListSource
{
    private const float RowHeight = 52;

    private static readonly PanelType[] PanelTypes = [.. Enum.GetValues<PanelType>().Where(type => type != PanelType.None)];

    private static readonly List<Resource> SampleRewards =
    [
        new(ResourceType.Money, (int)MoneyType.Gold, 12_500), new(ResourceType.Money, (int)MoneyType.Gem, 120),
        new(ResourceType.Money, (int)MoneyType.KeyPremium, 2), new(ResourceType.Money, (int)MoneyType.AwakenStone, 5),
    ];

    private string _lastResult = "";

    public int Count => PanelTypes.Length;

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private Template Row { get; set; } = null!;
    /// <summary>Toggles for how a panel is opened: over the current one, over it with a callback for it, in place of it, or alone.</summary>
    [FromTemplate] private ToggleGroup OpenModes { get; set; } = null!;
    /// <summary>Shows the current and the previous panel, and the result of the last popup.</summary>
    [FromTemplate] private Text StateLabel { get; set; } = null!;
    [FromTemplate] private PanelManager Panels { get; set; } = null!;

    private static PopupManager Popups => PopupManager.Instance;

    public float SizeOf(int index) => RowHeight;

    public ListCell CellAt(ListView list, int index)
    {
        var row = list.TakeCell<ScreenTesterRow>(Row);
        row.Show(PanelTypes[index], Open);
        return row;
    }

    /// <summary>Opens a message with a single button.</summary>
    public void Say() => Popups.OpenNotification("The gate stays closed until the last torch is lit.", () => ShowResult("read"));

    /// <summary>Opens a question with a yes and a no button.</summary>
    public void Ask() => Popups.OpenNotification(
        "Leave the fight? What you found so far is lost.", () => ShowResult("yes"), isYesNo: true, onNo: () => ShowResult("no"));

    /// <summary>Opens a second dialog when the first one is confirmed.</summary>
    public void AskTwice() => Popups.OpenNotification("Sell this rune?", Ask, isYesNo: true);

    public void AskWithTitle() => Popups.OpenNotificationWithTitle(
        "It is gone for good, and so are the stones in it.", "Sell this rune?", isYesNo: true,
        onYes: () => ShowResult("yes"), onNo: () => ShowResult("no"), onClosing: () => ShowResult("closed"));

    public void AskAboutReward() => Popups.OpenNotificationWithReward(
        "Open the old chest?", "It has waited for you since the flood.", SampleRewards, () => ShowResult("yes"), () => ShowResult("no"));

    public void Reward() => Popups.ShowRewardPopup(null, SampleRewards[..1], () => ShowResult("taken"));

    public void Rewards() => Popups.ShowRewardPopup(null, [.. SampleRewards, .. SampleRewards, .. SampleRewards], () => ShowResult("all taken"));

    /// <summary>Offers arena tickets for gems or for an ad.</summary>
    public void ShowTicketOffer() => ((RewardsPopup)Panels.OpenOver(PanelType.RewardListPopup)!).Show(
        TextKeys.PVP_TICKET, canBuy: true, new Money(MoneyType.Gem, 50), SampleRewards[1..3],
        () => ShowResult("ad"), () => ShowResult("bought"), watchedAds: 1, maxAds: 3);

    /// <summary>Opens the popup beside the pressed button, which is at the right edge.</summary>
    public void RewardDetail() => ((ModuleUIRewardDetail)Panels.OpenOver(PanelType.ChestRewardsTooltip)!).InitData(
        SampleRewards, (UiTransform)Object.Child("popups/rewardDetail")!.Transform, opensDownwards: true);

    public void Help() => ((HelpTextPopup)Panels.OpenOver(PanelType.HelpPopup)!).Show(
        string.Join("\n\n", Enumerable.Range(1, 10).Select(tip => $"tip_{tip}".Localize())));

    /// <summary>Shows changes of stats. They are only shown completely on the equipment screen.</summary>
    public void StatChanges()
    {
        Panels.OpenOver(PanelType.EquipmentScreen);
        foreach (var change in (ReadOnlySpan<string>)["<color=#20D712>+24 Attack</color>", "<color=#20D712>+130 Health</color>",
            "<color=#FF0D00>-3 Speed</color>"])
            Popups.StatChangeTexts.ShowStatChange(change);
    }

    public void Toast() => Popups.OpenToast("Equipped", 2);

    public void ToastOnTop() => Popups.OpenToastOnTop("The server rests in 5 minutes", 2);

    /// <summary>Shows the message for a result code of the server.</summary>
    public void ShowCode() => Popups.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);

    /// <summary>Queues several popups together, as after a battle. The unlocked feature is shown last.</summary>
    public void Burst()
    {
        Popups.QueuePopup(PanelType.FeatureUnlocked, () => Popups.OpenNewFeature(FeatureType.ARENA));
        Popups.QueuePopup(PanelType.AccountLevelUp, () => Popups.OpenAccountLevelUp(4, 5));
        Popups.QueuePopup(PanelType.HeroLevelUp, () => Popups.OpenHeroLevelUp(0, 7, 8));
        Popups.QueuePopup(PanelType.HeroLevelUp, () => Popups.OpenHeroLevelUp(2, 3, 4));
    }

    /// <summary>Blocks all input, as while the game waits for the server, until the timeout.</summary>
    public void WaitForAnswer() => Panels.RequestBlocker.Show(() => ShowResult("no answer"), 5);

    public void Reconnect() => MainMenuCanvas.Open<ModuleUIReconnecting>(PanelType.Reconnecting)?.Show(() => ShowResult("gave up"));

    /// <summary>Blocks the back key for a few seconds.</summary>
    public void Block()
    {
        var block = MainMenuCanvas.Open<ModuleUIBlockPanel>(PanelType.InputBlocker)!;
        After(Wait.Seconds(4), block.ForceClose);
    }

    public void LoadScene() => SceneManager.Instance.LoadScene(SceneName.TestUI);

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        View.Source = this;
    }

    protected override void OnEveryFrame() => StateLabel.Content = $"{Panels.CurrentPanel} → {Panels.PreviousPanel}\n{_lastResult}";

    private void Open(PanelType type)
    {
        var onClosed = () => ShowResult("back again");
        switch (OpenModes.Selected!.Transform.SiblingIndex)
        {
            case 0: Panels.OpenOver(type, onClosed); break;
            case 1: Panels.OpenOverAndNotify(type, onClosed); break;
            case 2: Panels.OpenInPlace(type, onClosed); break;
            default: Panels.CloseAllAndOpen(type, onClosed); break;
        }
    }

    private void ShowResult(string result) => _lastResult = result;
}
