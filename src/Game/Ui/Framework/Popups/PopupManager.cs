using R3;

namespace Eightfold;

/// <summary>
/// Shows the popups that all features share, over the open panels. Popups are skipped in scenes without a
/// <see cref="MainMenuCanvas"/>.
/// </summary>
public sealed class PopupManager : PersistentSingleton<PopupManager>
{
    /// <summary>Sorting layer of popups.</summary>
    public const string LAYER_POPUP = "Popup";

    private const float LogicCodeSeconds = 2;

    /// <summary>Level-ups that haven't been shown yet.</summary>
    private readonly List<LevelGain> _pendingLevelUps = [];

    /// <summary>Whether a scene couldn't be loaded, and the player is returning to the hub.</summary>
    private bool _hasSceneLoadFailed;

    /// <summary>Whether an animation is playing during which the screen ignores input and queued popups wait.</summary>
    public bool IsInputLocked { get => Queue.IsInputLocked.Value; set => Queue.IsInputLocked.Value = value; }

    /// <summary>Shows which stats have increased or decreased.</summary>
    public StatChangeTexts StatChangeTexts { get; set; } = null!;

    [FromTemplate] private PopupQueue Queue { get; set; } = null!;
    [FromTemplate] private ToastPopup ToastPopup { get; set; } = null!;

    /// <summary>Covers the screen while input is locked.</summary>
    [FromTemplate] private SceneObject LockScreenObject { get; set; } = null!;

    /// <summary>Shows a message with one button, or a question with two, in place of any previous one.</summary>
    /// <param name="content">Rich text. The caller has to escape names that were typed by players.</param>
    /// <param name="onNo">Called if the answer is no.</param>
    /// <param name="ignoresBackgroundPress">
    /// Whether a press beside the popup does nothing. Otherwise, it answers no, or confirms a message with one button.
    /// </param>
    /// <param name="canClose">Whether the player can close the popup without answering.</param>
    public ModuleUINotification? OpenNotification(
        string content, Action? onYes = null, bool isYesNo = false, Action? onNo = null, bool ignoresBackgroundPress = false,
        string yesKey = TextKeys.YES, string noKey = TextKeys.NO, string layer = LAYER_POPUP, bool canClose = true,
        Action? onClosing = null)
    {
        if (MainMenuCanvas.Open<ModuleUINotification>(PanelType.Dialog) is not { } popup) return null;
        popup.SetCallbacks(onYes, onNo);
        // If the popup replaces an open message, the callback of that message still has to run.
        popup.OnClosing += onClosing;
        popup.Init(content, isYesNo, yesKey, noKey, layer, ignoresBackgroundPress, canClose);
        return popup;
    }

    /// <summary>Shows a message or question with a title.</summary>
    public ModuleUINotificationWithTitle? OpenNotificationWithTitle(
        string content, string title, bool isYesNo, string yesKey = TextKeys.YES, string noKey = TextKeys.NO,
        Action? onYes = null, Action? onNo = null, Action? onClosing = null)
    {
        var popup = MainMenuCanvas.Open<ModuleUINotificationWithTitle>(PanelType.DialogWithTitle);
        popup.OrNull()?.InitData(content, title, isYesNo, yesKey, noKey, onYes, onNo, onClosing);
        return popup;
    }

    /// <summary>Asks a question that shows the possible rewards.</summary>
    public ModuleUINotificationRewardPopup? OpenNotificationWithReward(
        string? title, string? description, IReadOnlyList<Resource> rewards, Action? onYes = null, Action? onNo = null)
    {
        var popup = MainMenuCanvas.Open<ModuleUINotificationRewardPopup>(PanelType.QuestionWithRewards);
        popup.OrNull()?.Show(title, description, rewards, onYes, onNo);
        return popup;
    }

    /// <summary>Shows a short text in the middle of the screen.</summary>
    public void OpenToast(string content, float seconds) => ToastPopup.OpenToast(isCentered: true, content, seconds);

    /// <summary>Shows a short text at the top of the screen.</summary>
    public void OpenToastOnTop(string content, float seconds) => ToastPopup.OpenToast(isCentered: false, content, seconds);

    /// <summary>Shows rewards for some seconds, without a popup that has to be closed.</summary>
    public void OpenToastRewards(IReadOnlyList<Resource> rewards, float seconds) => ToastPopup.OpenToastRewards(rewards, seconds);

    public void CloseToast() => ToastPopup.CloseToast();

    /// <summary>Shows the message for the result code of a request.</summary>
    /// <param name="callback">Called when the message is closed, or when the player declines to retry. For a toast, it is called immediately.</param>
    /// <param name="retry">
    /// Called if the player chooses to retry. If another message has replaced this one, any answer to it except no has
    /// the same effect. If it is null, the popup offers no retry.
    /// </param>
    public void ShowLogicCode(LogicCode logicCode, Action? callback = null, bool isToast = false, Action? retry = null, string noKey = "cancel")
    {
        Log.Warning($"LOGIC_CODE: {(int)logicCode}");
        var text = logicCode.Localize();
        if (isToast)
        {
            OpenToast(text, LogicCodeSeconds);
            callback?.Invoke();
        }
        else if (retry is null) OpenNotification(text, ignoresBackgroundPress: true, onClosing: callback);
        else
        {
            ModuleUINotification? question = null;
            question = OpenNotification(
                text, isYesNo: true, ignoresBackgroundPress: true, yesKey: TextKeys.RETRY, noKey: noKey, canClose: false,
                onClosing: () => (question!.HasAnsweredNo ? callback : retry)?.Invoke());
        }
    }

    /// <summary>Tells the player that the bag is full, and offers to open the equipment screen to make room.</summary>
    public void ShowFullBag() => OpenNotification(
        LogicCode.ITEM_FULL_SLOT.Localize(), () => HubNavigation.Navigate(HubRequest.OpenEquipment), isYesNo: true,
        yesKey: "to_the_bag", noKey: "later");

    /// <summary>Shows rewards that were added to the account. Does nothing if there are none.</summary>
    /// <param name="container">Image of the container that the rewards come out of, for example a chest.</param>
    public void ShowRewardPopup(
        List<EquipmentPiece>? equipment, List<Resource>? resources, Action? onClose = null, List<Pet>? pets = null,
        List<ExpeditionMap>? expeditionMaps = null, Sprite? container = null)
    {
        List<IInventoryEntry> entries = [.. ToInventoryEntries(equipment, resources), .. pets ?? [], .. expeditionMaps ?? []];
        if (entries.Count == 0) return;
        var screen = entries.Count == 1 ? PanelType.OneRewardScreen : PanelType.RewardScreen;
        if (MainMenuCanvas.Open<ModuleUIRewardScreen>(screen) is { } panel) panel.Show(entries, onClose, container);
    }

    /// <summary>
    /// Returns the rewards as entries for inventory cells. Leaves out resources that only represent gear or heroes:
    /// gear is in the first list, and new heroes are announced by another popup.
    /// </summary>
    internal static List<IInventoryEntry> ToInventoryEntries(List<EquipmentPiece>? equipment, List<Resource>? resources) =>
        [
            .. equipment ?? [],
            .. (resources ?? []).Where(resource => resource.Type is not (ResourceType.Equipment or ResourceType.Hero) && resource.Value > 0)
        ];

    /// <summary>Queues a popup, which is shown as soon as the screen is free.</summary>
    /// <param name="panelType">Panel that the action opens.</param>
    public void QueuePopup(PanelType panelType, Action? show) => Queue.Add(panelType, show);

    public bool HasQueuedPopups() => Queue.HasQueuedPopups;

    /// <summary>Calls back when all queued popups have been shown, or immediately if there are none.</summary>
    public void SetQueueEmptyCallback(Action? callback)
    {
        if (Queue.HasQueuedPopups) Queue.OnEmpty = callback;
        else callback?.Invoke();
    }

    /// <summary>Queues the popup for a level-up. Simultaneous level-ups share one popup.</summary>
    public void QueueLevelUp(LevelGain levelUp)
    {
        var index = _pendingLevelUps.FindIndex(pending => pending.HeroId == levelUp.HeroId);
        if (index < 0) _pendingLevelUps.Add(levelUp);
        else _pendingLevelUps[index] = levelUp with { OldLevel = _pendingLevelUps[index].OldLevel };
        QueuePopup(levelUp.HeroId is null ? PanelType.AccountLevelUp : PanelType.HeroLevelUp, ShowLevelUps);
    }

    public void OpenHeroLevelUp(int heroId, int oldLevel, int newLevel) =>
        MainMenuCanvas.Open<ModuleUILevelUpHero>(PanelType.HeroLevelUp)?.Show([new LevelGain(heroId, oldLevel, newLevel)], accountLevelUp: null);

    public void OpenNewHero(int heroId) => MainMenuCanvas.Open<NewHeroPopup>(PanelType.ReceiveHeroPopup)?.Show(heroId);

    public void OpenAccountLevelUp(int oldLevel, int newLevel) =>
        MainMenuCanvas.Open<ModuleUILevelUpUser>(PanelType.AccountLevelUp)?.Show(oldLevel, newLevel);

    public void OpenNewSkill(int heroId, int skillId) =>
        MainMenuCanvas.Open<NewSkillPopup>(PanelType.SkillUnlocked)?.Show(heroId, skillId);

    /// <param name="closeCallback">Called after the popup was closed.</param>
    public void OpenNewMove(int heroId, Sprite? actionIcon, string actionName, Action? closeCallback = null)
    {
        if (MainMenuCanvas.Open<NewMovePopup>(PanelType.BasicActionUnlocked) is not { } popup) return;
        popup.Show(heroId, actionIcon, actionName);
        popup.OnClosed = closeCallback;
    }

    public void OpenNewFeature(FeatureType featureType) =>
        MainMenuCanvas.Open<NewFeaturePopup>(PanelType.FeatureUnlocked)?.Show(featureType);

    /// <summary>Shows as many level-ups as fit into one popup. The next queued popup shows the rest, or does nothing if none are left.</summary>
    private void ShowLevelUps()
    {
        if (_pendingLevelUps.Count == 0) return;
        var accountLevelUp = _pendingLevelUps.Find(pending => pending.HeroId is null);
        var hasAccountLevelUp = _pendingLevelUps.RemoveAll(pending => pending.HeroId is null) > 0;
        if (_pendingLevelUps.Count == 0) OpenAccountLevelUp(accountLevelUp.OldLevel, accountLevelUp.NewLevel);
        else if (MainMenuCanvas.Open<ModuleUILevelUpHero>(PanelType.HeroLevelUp) is { } popup)
        {
            var batch = _pendingLevelUps.GetRange(0, Math.Min(_pendingLevelUps.Count, popup.MaxHeroes));
            _pendingLevelUps.RemoveRange(0, batch.Count);
            popup.Show(batch, hasAccountLevelUp ? accountLevelUp : null);
        }
    }

    protected override void OnCreated()
    {
        Queue.IsInputLocked.Subscribe(isLocked => LockScreenObject.ActiveSelf = isLocked).AddTo(this);
        AppSignals.SceneLoadFailed.Listen(this, () =>
        {
            _hasSceneLoadFailed = true;
            ShowSceneLoadError();
        });
    }

    /// <summary>Called when the hub was entered. Closes the toasts of the previous scene, except for the reason why the player is back.</summary>
    protected override void OnActivated()
    {
        ToastPopup.CloseToast();
        if (!_hasSceneLoadFailed) return;
        _hasSceneLoadFailed = false;
        // The toast itself is activated after this object.
        After(Wait.NextFrame, ShowSceneLoadError);
    }

    private void ShowSceneLoadError() => OpenToast("place_damaged".Localize(), LogicCodeSeconds);
}
