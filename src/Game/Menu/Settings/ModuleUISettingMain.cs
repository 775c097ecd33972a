namespace Eightfold;

/// <summary>Settings, with tabs for system, keys, account and help. Changes apply at once.</summary>
public sealed class ModuleUISettingMain : AnimatedPanel
{
    private Action? _onBound;

    [FromTemplate] private Toggle SystemTab { get; set; } = null!;
    [FromTemplate] private Toggle KeysTab { get; set; } = null!;
    [FromTemplate] private Toggle AccountTab { get; set; } = null!;
    [FromTemplate] private Toggle HelpTab { get; set; } = null!;
    [FromTemplate] private SceneObject SystemContainer { get; set; } = null!;
    [FromTemplate] private SceneObject KeysContainer { get; set; } = null!;
    [FromTemplate] private SceneObject AccountContainer { get; set; } = null!;
    [FromTemplate] private SceneObject HelpContainer { get; set; } = null!;

    /// <summary>Toggles for the graphics quality, in the order of <see cref="QualityLevel"/>.</summary>
    public List<Toggle> QualityToggles { get; } = [];

    [FromTemplate] private Text LanguageText { get; set; } = null!;
    [FromTemplate] private Text VersionText { get; set; } = null!;
    [FromTemplate] private SceneObject PrivacyPolicyButton { get; set; } = null!;

    [FromTemplate] private Text IdText { get; set; } = null!;
    [FromTemplate] private Text ServerText { get; set; } = null!;
    [FromTemplate] private Text BindingStatus { get; set; } = null!;
    [FromTemplate] private Button BindButton { get; set; } = null!;
    [FromTemplate] private SceneObject CouponButton { get; set; } = null!;

    /// <summary>Buttons that open web pages. Each has the name that its page has in <see cref="WebPages"/>.</summary>
    public List<SceneObject> PageButtons { get; } = [];

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    private static bool IsBound => NetworkController.ConnectionHandler?.IsLinkedTo(SocialManager.Provider) == true;

    /// <summary>
    /// Text key of the question before logging out. It tells how the player gets back to this account: as a guest on
    /// this device, or by signing in to the game account.
    /// </summary>
    private static string LogOutWarningKey =>
        !IsBound ? "warning_log_out_guest" : SocialManager.Instance.IsSignedIn ? "warning_log_out" : "warning_log_out_bound_guest";

    /// <summary>Opens the account tab, for a player who has to bind the account first.</summary>
    /// <param name="onBound">Called after the account was bound.</param>
    public void OpenAccountTab(Action? onBound = null) => (AccountTab.On, _onBound) = (true, onBound);

    public void OpenLanguages() => MainMenuCanvas.Open(PanelType.SelectLanguage);

    public void OpenCoupons() => MainMenuCanvas.Open(PanelType.GiftCodePopup);

    /// <summary>Opens the settings for visual details in battles.</summary>
    public void OpenDetails() => MainMenuCanvas.Open(PanelType.QualitySetting);

    public void OpenFeedback() => MainMenuCanvas.Open(PanelType.FeedbackPopup);

    public void OpenContact() => MainMenuCanvas.Open(PanelType.ContactUsPopup);

    public void OpenCredits() => MainMenuCanvas.Open(PanelType.CreditsPopup);

    public void OpenPolicy() => WebPages.Open("policy");

    public void OpenAgreement() => Toasts.Show(UtilityGame.ComingSoonText);

    /// <summary>Binds the account to a sign-in provider, so that the player can use it on other devices.</summary>
    public void Bind() => SocialManager.Instance.SignIn(
        id => ConnectionHandler.LinkProvider(SocialManager.Provider, id, FinishBinding),
        onError: reason => PopupManager.Instance.OpenNotification(reason));

    public void LogOut() => PopupManager.Instance.OpenNotification(
        LogOutWarningKey.Localize(), isYesNo: true, onYes: () =>
        {
            DataAccountPlayer.SignOut();
            SceneHelper.ReturnToTitle();
        });

    public void DeleteAccount() => PopupManager.Instance.OpenNotification(
        "are_you_sure_to_delete_acc".Localize(), isYesNo: true, onYes: () => MainMenuCanvas.Open(PanelType.DeleteAccountPopup));

    protected override void OnCreated()
    {
        ConnectTab(SystemTab, SystemContainer);
        ConnectTab(KeysTab, KeysContainer);
        ConnectTab(AccountTab, AccountContainer);
        ConnectTab(HelpTab, HelpContainer);
        for (var level = 0; level < QualityToggles.Count; level++)
        {
            var quality = (QualityLevel)level;
            QualityToggles[level].Changed.Add(isOn =>
            {
                if (isOn) QualityHelper.SetQuality(quality);
            });
        }
        foreach (var button in PageButtons)
        {
            button.ActiveSelf = WebPages.Has(button.Name);
            button.Get<Button>()!.Clicked.Add(pressed => WebPages.Open(pressed.Name));
        }
        PrivacyPolicyButton.ActiveSelf = WebPages.Has("policy");
        VersionText.Content = $"{TextKeys.VERSION.Localize()} {UtilityGame.GetVersion()}";
    }

    protected override void OnShow()
    {
        (SystemTab.On, _onBound) = (true, null);
        for (var level = 0; level < QualityToggles.Count; level++) QualityToggles[level].SetSilently(level == (int)QualityHelper.Current);
        IdText.Content = $"{NetworkController.ConnectionHandler?.PlayerId}";
        ServerText.Content = Localize.GetLocalizedString($"cluster_{DataAccountPlayer.PlayerBasicInfo?.ServerId ?? Local.ServerId}");
        LanguageText.Content = LanguageManager.Instance.GetLanguageName(LanguageManager.Instance.SelectedLanguage);
        CouponButton.ActiveSelf = DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_GIFT_CODE);
        ShowStatus();
    }

    private void FinishBinding()
    {
        ShowStatus();
        if (_onBound is not { } onBound) return;
        Close();
        onBound();
    }

    private void ShowStatus()
    {
        BindingStatus.Key = IsBound ? "bound" : "not_binding";
        BindButton.Object.ActiveSelf = !IsBound;
    }

    private static void ConnectTab(Toggle tab, SceneObject page)
    {
        page.ActiveSelf = tab.On;
        tab.Changed.Add(isOn => page.ActiveSelf = isOn);
    }
}
