namespace Eightfold;

/// <summary>Developer page that opens any panel in any mode, as well as toasts, dialogs and covers.</summary>
public sealed class ScreenTester : SceneComponent, IListSource
{
    private const float RowHeight = 52;

    private static readonly MainMenuPanelType[] Types = [.. Enum.GetValues<MainMenuPanelType>().Where(type => type != MainMenuPanelType.None)];

    private static readonly List<Resource> Loot =
    [
        new(TypeResources.Money, (int)MoneyType.Gold, 12_500), new(TypeResources.Money, (int)MoneyType.Gem, 120),
        new(TypeResources.Money, (int)MoneyType.KeyPremium, 2), new(TypeResources.Money, (int)MoneyType.AwakenStone, 5),
    ];

    private string _told = "";

    public int Count => Types.Length;

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private Template Row { get; set; } = null!;
    [FromTemplate] private ToggleGroup Ways { get; set; } = null!;
    [FromTemplate] private Text Where { get; set; } = null!;
    [FromTemplate] private PanelUGUIControl Panels { get; set; } = null!;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    public float SizeOf(int index) => RowHeight;

    public ListCell CellAt(ListView list, int index)
    {
        var row = list.TakeCell<ScreenTesterRow>(Row);
        row.Show(Types[index], Open);
        return row;
    }

    public void Say() => Popups.OpenNotification("The gate stays closed until the last torch is lit.", () => Tell("read"));

    public void Ask() => Popups.OpenNotification(
        "Leave the fight? What you found so far is lost.", () => Tell("yes"), isYesNo: true, actionClose: () => Tell("no"));

    /// <summary>Opens a second dialog when the first one is confirmed.</summary>
    public void AskTwice() => Popups.OpenNotification("Sell this rune?", Ask, isYesNo: true);

    public void AskWithTitle() => Popups.OpenNotificationWithTitle(
        "It is gone for good, and so are the stones in it.", "Sell this rune?", isYesNo: true,
        yesAction: () => Tell("yes"), noAction: () => Tell("no"), closeAction: () => Tell("closed"));

    public void AskAboutReward() => Popups.OpenNotificationWithReward(
        "Open the old chest?", "It has waited for you since the flood.", Loot, () => Tell("yes"), () => Tell("no"));

    public void Reward() => Popups.ShowRewardPopup(null, Loot[..1], () => Tell("taken"));

    public void Rewards() => Popups.ShowRewardPopup(null, [.. Loot, .. Loot, .. Loot], () => Tell("all taken"));

    public void BigReward() => ((ModuleUIBigReward)Panels.OpenPopupAndKeepParent(MainMenuPanelType.BigReward)!).Show(
        Keys.PVP_TICKET, canBuy: true, new Money(MoneyType.Gem, 50), Loot[1..3], () => Tell("advert"), () => Tell("bought"), adsClaimed: 1, adsMax: 3);

    /// <summary>Opens the popup beside the pressed button, which is at the right edge.</summary>
    public void RewardDetail() => ((ModuleUIRewardDetail)Panels.OpenPopupAndKeepParent(MainMenuPanelType.RewardDetail)!).InitData(
        Loot, (UiTransform)Object.Child("popups/rewardDetail")!.Transform, targetInTop: true);

    public void Help() => ((ModuleUIBigDetail)Panels.OpenPopupAndKeepParent(MainMenuPanelType.BigDetail)!).Show(
        string.Join("\n\n", Enumerable.Range(1, 10).Select(tip => $"tip_{tip}".Localize())));

    /// <summary>They are only shown completely on the equipment screen.</summary>
    public void StatChanges()
    {
        Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen);
        foreach (var change in (ReadOnlySpan<string>)["<color=#20D712>+24 Attack</color>", "<color=#20D712>+130 Health</color>",
            "<color=#FF0D00>-3 Speed</color>"])
            Popups.ModuleUIEffect.ShowEffectStat(change);
    }

    public void Toast() => Popups.OpenToast("Equipped", 2);

    public void ToastOnTop() => Popups.OpenToastOnTop("The server rests in 5 minutes", 2);

    public void ShowCode() => Popups.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);

    /// <summary>Queues several popups at once, as after a battle. The unlocked feature is shown last.</summary>
    public void Burst()
    {
        Popups.QueueShowPopup(MainMenuPanelType.AutoUnlockFeature, () => Popups.OpenModuleUnlockFeature(FeatureType.ARENA));
        Popups.QueueShowPopup(MainMenuPanelType.LevelUpUser, () => Popups.OpenUserLevelUp(4, 5));
        Popups.QueueShowPopup(MainMenuPanelType.LevelUpHero, () => Popups.OpenLevelUpHero(0, 7, 8));
        Popups.QueueShowPopup(MainMenuPanelType.LevelUpHero, () => Popups.OpenLevelUpHero(2, 3, 4));
    }

    public void WaitForAnswer() => Panels.Cover.Show(() => Tell("no answer"), 5);

    public void Reconnect() => MainMenuCanvas.Open<ModuleUIReconnecting>(MainMenuPanelType.Reconnecting)?.Show(() => Tell("gave up"));

    /// <summary>Blocks the back key for a few seconds.</summary>
    public void Block()
    {
        var block = MainMenuCanvas.Open<ModuleUIBlockPanel>(MainMenuPanelType.BlockPanel)!;
        After(Wait.Seconds(4), block.SetOnClose);
    }

    public void LoadScene() => SceneManager.Instance.LoadScene(NameScene.TestUI);

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        View.Source = this;
    }

    protected override void OnEveryFrame() => Where.Content = $"{Panels.CurrentWindow} → {Panels.OriginWindow}\n{_told}";

    private void Open(MainMenuPanelType type)
    {
        var told = () => Tell("back again");
        switch (Ways.Selected!.Transform.SiblingIndex)
        {
            case 0: Panels.OpenPopupAndKeepParent(type, told); break;
            case 1: Panels.OpenPopupAndKeepParent2(type, told); break;
            case 2: Panels.OpenPopupAndCloseParent(type, told); break;
            default: Panels.OpenPopupAndCloseAllParentBefore(type, told); break;
        }
    }

    private void Tell(string what) => _told = what;
}
