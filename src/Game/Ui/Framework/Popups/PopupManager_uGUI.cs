using R3;

namespace Eightfold;

/// <summary>
/// Shows the popups that all features share, over whatever is open in the running scene. In a scene without a main
/// canvas there is nothing to show them on.
/// </summary>
public sealed class PopupManager_uGUI : SingletonMonoDontDestroy<PopupManager_uGUI>
{
    /// <summary>The sorting layer of popups.</summary>
    public const string LAYER_POPUP = "Popup";

    private const float LogicCodeSeconds = 2;

    /// <summary>Who has grown and wasn't celebrated yet.</summary>
    private readonly List<LevelGain> _grown = [];

    /// <summary>A result is being shown: the screen takes no input, and other popups wait.</summary>
    public bool MustWaitAnim { get => Queue.MustWaitAnim.Value; set => Queue.MustWaitAnim.Value = value; }

    /// <summary>Shows which stats a change has raised or lowered.</summary>
    public ModuleUIEffect ModuleUIEffect { get; set; } = null!;

    [FromTemplate]
    private QueueShowPopup Queue { get; set; } = null!;

    [FromTemplate]
    private ToastPopup ToastPopup { get; set; } = null!;

    [FromTemplate]
    private SceneObject LockScreenObject { get; set; } = null!;

    /// <summary>Says something with one button, or asks a question with two. A question that is still open is replaced.</summary>
    /// <param name="content">Rich text: names that players typed are escaped first.</param>
    /// <param name="actionClose">The answer is no.</param>
    /// <param name="keepOnclickBg">A press beside it does nothing, instead of meaning no.</param>
    /// <param name="canClose">Without, only an answer closes it.</param>
    public ModuleUINotification? OpenNotification(
        string content, Action? action = null, bool isYesNo = false, Action? actionClose = null, bool keepOnclickBg = false,
        string localizeYes = Keys.YES, string localizeNo = Keys.NO, string layer = LAYER_POPUP, bool canClose = true,
        Action? closingPopup = null)
    {
        if (MainMenuCanvas.Open<ModuleUINotification>(MainMenuPanelType.Notification) is not { } popup) return null;
        popup.SetAnswers(action, actionClose);
        // What a message led to whose place this one takes follows too.
        popup.ClosingPopup += closingPopup;
        popup.Init(content, isYesNo, localizeYes, localizeNo, layer, keepOnclickBg, canClose);
        return popup;
    }

    /// <summary>The same under a title.</summary>
    public ModuleUINotificationWithTitle? OpenNotificationWithTitle(
        string content, string title, bool isYesNo, string localizeYes = Keys.YES, string localizeNo = Keys.NO,
        Action? yesAction = null, Action? noAction = null, Action? closeAction = null)
    {
        var popup = MainMenuCanvas.Open<ModuleUINotificationWithTitle>(MainMenuPanelType.NotificationWithTitle);
        popup.OrNull()?.InitData(content, title, isYesNo, localizeYes, localizeNo, yesAction, noAction, closeAction);
        return popup;
    }

    /// <summary>A question that shows what there is to win.</summary>
    public ModuleUINotificationRewardPopup? OpenNotificationWithReward(
        string? title, string? description, IReadOnlyList<Resource> rewards, Action? yesAction = null, Action? noAction = null)
    {
        var popup = MainMenuCanvas.Open<ModuleUINotificationRewardPopup>(MainMenuPanelType.NotificationRewardPopup);
        popup.OrNull()?.Show(title, description, rewards, yesAction, noAction);
        return popup;
    }

    /// <summary>A line in the middle of the screen.</summary>
    public void OpenToast(string content, float timeDelayToClose) => ToastPopup.OpenToast(inMidPoint: true, content, timeDelayToClose);

    /// <summary>The same at the top.</summary>
    public void OpenToastOnTop(string content, float timeDelayToClose) => ToastPopup.OpenToast(inMidPoint: false, content, timeDelayToClose);

    /// <summary>What was won, without a popup that has to be closed.</summary>
    public void OpenToastRewards(IReadOnlyList<Resource> rewards, float timeDelayToClose) => ToastPopup.OpenToastRewards(rewards, timeDelayToClose);

    public void CloseToastImmediate() => ToastPopup.CloseToastImmediate();

    /// <summary>Tells the player how a request went.</summary>
    /// <param name="callback">Called when he has closed it.</param>
    /// <param name="again">He is asked whether he wants this instead. So it is, too, when something else is said in place of the question.</param>
    public void ShowLogicCode(LogicCode logicCode, Action? callback = null, bool isToast = false, Action? again = null, string localizeNo = "cancel")
    {
        Log.Warning($"LOGIC_CODE: {(int)logicCode}");
        var text = logicCode.Localize();
        if (isToast)
        {
            OpenToast(text, LogicCodeSeconds);
            callback?.Invoke();
        }
        else if (again is null) OpenNotification(text, keepOnclickBg: true, closingPopup: callback);
        else
        {
            ModuleUINotification? question = null;
            question = OpenNotification(
                text, isYesNo: true, keepOnclickBg: true, localizeYes: Keys.RETRY, localizeNo: localizeNo, canClose: false,
                closingPopup: () => (question!.IsDenied ? callback : again)?.Invoke());
        }
    }

    /// <summary>There is no room for more gear: says so, and leads to where some can be made.</summary>
    public void ShowFullBag() => OpenNotification(
        LogicCode.ITEM_FULL_SLOT.Localize(), () => HubReturn.Follow(TypeEventScene.OpenUpdateEquipment), isYesNo: true,
        localizeYes: "to_the_bag", localizeNo: "later");

    /// <summary>Shows what was granted; nothing when there is nothing.</summary>
    /// <param name="wrapping">The picture of what it comes out of, as a chest.</param>
    public void ShowRewardPopup(
        List<PlayerEquipment>? equipment, List<Resource>? resources, Action? onClose = null, List<Pet>? pets = null,
        List<PlayerItemMap>? playerItemMaps = null, Sprite? wrapping = null)
    {
        List<ICellViewInventoryData> entries = [.. EntriesOf(equipment, resources), .. pets ?? [], .. playerItemMaps ?? []];
        if (entries.Count == 0) return;
        var screen = entries.Count == 1 ? MainMenuPanelType.OneRewardScreen : MainMenuPanelType.RewardScreen;
        if (MainMenuCanvas.Open<ModuleUIRewardScreen>(screen) is { } panel) panel.Show(entries, onClose, wrapping);
    }

    /// <summary>Pieces of gear arrive as themselves, and heroes in a moment of their own; the resources that stand for them say nothing more.</summary>
    internal static List<ICellViewInventoryData> EntriesOf(List<PlayerEquipment>? equipment, List<Resource>? resources) =>
        [
            .. equipment ?? [],
            .. (resources ?? []).Where(resource => resource.Type is not (TypeResources.Equipment or TypeResources.Hero) && resource.Value > 0)
        ];

    /// <summary>Has a popup shown as soon as the screen is free for it.</summary>
    /// <param name="panelType">The panel that the action opens.</param>
    public void QueueShowPopup(MainMenuPanelType panelType, Action? actionShow) => Queue.ShowPopupQueue(panelType, actionShow);

    public bool HaveAnyQueuePopup() => Queue.HaveAnyQueuePopup;

    /// <summary>Calls back once all that wait have been shown; now, if none does.</summary>
    public void SetQueueEmptyCallback(Action? callback)
    {
        if (Queue.HaveAnyQueuePopup) Queue.QueueEmpty = callback;
        else callback?.Invoke();
    }

    /// <summary>Those who grow together are celebrated together.</summary>
    public void QueueLevelUp(LevelGain gain)
    {
        var known = _grown.FindIndex(one => one.HeroId == gain.HeroId);
        if (known < 0) _grown.Add(gain);
        else _grown[known] = gain with { Before = _grown[known].Before };
        QueueShowPopup(gain.HeroId is null ? MainMenuPanelType.LevelUpUser : MainMenuPanelType.LevelUpHero, CelebrateLevels);
    }

    public void OpenLevelUpHero(int heroId, int preLevel, int nextLevel) =>
        MainMenuCanvas.Open<ModuleUILevelUpHero>(MainMenuPanelType.LevelUpHero)?.Show([new LevelGain(heroId, preLevel, nextLevel)], account: null);

    public void OpenReceiveHero(int heroId) => MainMenuCanvas.Open<ModuleUIReceiveHero>(MainMenuPanelType.ReceiveHeroPopup)?.Show(heroId);

    public void OpenUserLevelUp(int preLevel, int nextLevel) =>
        MainMenuCanvas.Open<ModuleUILevelUpUser>(MainMenuPanelType.LevelUpUser)?.Show(preLevel, nextLevel);

    public void OpenModuleUnlockSkill(int heroId, int skillId) =>
        MainMenuCanvas.Open<ModuleUIUnlockSkill>(MainMenuPanelType.AutoUnlockSkill)?.Show(heroId, skillId);

    /// <param name="closeCallback">Run once it was closed.</param>
    public void OpenModuleUnlockBasicAction(int heroId, Sprite? iconAction, string actionName, Action? closeCallback = null)
    {
        if (MainMenuCanvas.Open<ModuleUIUnlockBasicAction>(MainMenuPanelType.AutoUnlockBasicAction) is not { } popup) return;
        popup.Show(heroId, iconAction, actionName);
        popup.ClosingPopUp = closeCallback;
    }

    public void OpenModuleUnlockFeature(FeatureType featureType) =>
        MainMenuCanvas.Open<ModuleUIUnlockFeature>(MainMenuPanelType.AutoUnlockFeature)?.Show(featureType);

    /// <summary>Whoever finds no room comes with the next one in the queue; it finds nobody if all had room.</summary>
    private void CelebrateLevels()
    {
        if (_grown.Count == 0) return;
        var account = _grown.Find(one => one.HeroId is null);
        var isAccount = _grown.RemoveAll(one => one.HeroId is null) > 0;
        if (_grown.Count == 0) OpenUserLevelUp(account.Before, account.Now);
        else if (MainMenuCanvas.Open<ModuleUILevelUpHero>(MainMenuPanelType.LevelUpHero) is { } popup)
        {
            var together = _grown.GetRange(0, Math.Min(_grown.Count, popup.Room));
            _grown.RemoveRange(0, together.Count);
            popup.Show(together, isAccount ? account : null);
        }
    }

    protected override void OnCreated()
    {
        Queue.MustWaitAnim.Subscribe(mustWait => LockScreenObject.ActiveSelf = mustWait).AddTo(this);
        AppSignals.NoWayIn.Listen(this, () => OpenToast("place_damaged".Localize(), LogicCodeSeconds));
    }

    protected override void OnActivated() => ToastPopup.CloseToastImmediate();
}
