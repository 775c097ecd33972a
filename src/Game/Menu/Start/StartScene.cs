namespace Eightfold;

/// <summary>
/// First scene: connects to the server, lets the player sign in, loads the account and opens the hub. Each step is
/// started by the response to the previous one.
/// </summary>
public sealed class StartScene : BaseSceneBehaviour
{
    private const float BattleDelaySeconds = 0.2f;

    /// <summary>Timeout for a response of the server, after which the player is asked whether to retry.</summary>
    private const float ResponseTimeoutSeconds = 15;

    /// <summary>Parts of the account that the hub needs.</summary>
    internal static readonly PlayerDataType[] RequiredData =
    [
        PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY, PlayerDataType.CAMPAIGN, PlayerDataType.QUEST,
        PlayerDataType.ACHIEVEMENT, PlayerDataType.MAIL, PlayerDataType.STATISTICS, PlayerDataType.FRIEND, PlayerDataType.SHOP,
        PlayerDataType.DAILY_LOGIN, PlayerDataType.EVENT_TIME, PlayerDataType.DAILY_DUNGEON, PlayerDataType.SURVIVAL,
        PlayerDataType.SERVER_FEATURE, PlayerDataType.ARENA, PlayerDataType.STARTER_PACK, PlayerDataType.CHAT_PUBLIC,
        PlayerDataType.CHAT_PRIVATE, PlayerDataType.ADS_MAIN, PlayerDataType.TOWER, PlayerDataType.SURVIVAL2,
        PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.PET_COLLECTION, PlayerDataType.ZEZOZIR_BOOST, PlayerDataType.RUZIRO_BOOST,
        PlayerDataType.VIDEVU_BOOST, PlayerDataType.RAREDU_BOOST, PlayerDataType.WEEKLY_SHOP, PlayerDataType.PET_BINGO,
        PlayerDataType.RUDEVAV_BOOST, PlayerDataType.DERA_ZUDUDED_BOOST, PlayerDataType.LIFETIME_PACK, PlayerDataType.STARTER_PACK_2,
        PlayerDataType.FULL_SET_OFFER, PlayerDataType.DERA_ZUDUDED_PASS, PlayerDataType.STARTER_PACK_SKIN, PlayerDataType.STARTER_WEAPON,
        PlayerDataType.SKIP_AD, PlayerDataType.FLASH_SALE, PlayerDataType.HERO_WEAPON_OFFER, PlayerDataType.DAILY_ENHANCE_PACK,
        PlayerDataType.SPECIAL_OFFER, PlayerDataType.FLASH_SALE_3,
    ];

    private Routine? _responseTimeout;
    private bool _isLoginSent;

    /// <summary>Whether the player wanted to start before the server list was known. If so, the login begins as soon as it arrives.</summary>
    private bool _startsWhenReady;
    private bool _isGameStarting;

    [FromTemplate] private ServerConnector ServerConnector { get; set; } = null!;

    [FromTemplate] private ModuleUILogin LoginScreen { get; set; } = null!;

    [FromTemplate] private Text StateText { get; set; } = null!;

    /// <summary>Progress of the content download. Only shown if the player has to wait for it.</summary>
    [FromTemplate] private ProgressBar DownloadProgress { get; set; } = null!;

    /// <summary>Invisible button over the whole screen. A press anywhere starts the game.</summary>
    [FromTemplate] private Button TapToPlayButton { get; set; } = null!;

    /// <summary>Whether the parts of the account that the game needs to start have been loaded.</summary>
    private static bool IsAccountLoaded =>
        DataAccountPlayer.PlayerBasicInfo is not null && DataAccountPlayer.PlayerHeroes is not null && DataAccountPlayer.PlayerInventory is not null;

    /// <summary>Whether the account is new. The game then starts with the first battle, which needs no downloaded content.</summary>
    private static bool IsNewPlayer => TutorialManagerNew.CurrentStep == TutorialManagerNew.FirstStageStep;

    protected override void OnCreated()
    {
        DataAccountPlayer.ClearAccount();
        // Listens before the first step, because a response may come immediately.
        SessionSignals.SearchingHost.Listen(this, () => ShowState(TextKeys.FIND_SERVER));
        SessionSignals.Connecting.Listen(this, () => ShowStateWithTimeout(TextKeys.CONNECT_TO_SERVER));
        SessionSignals.EnvironmentChanging.Listen(this, () => SetStartButtonVisible(DownloadProgress.Object.ActiveSelf = false));
        SessionSignals.Reconnected.Listen(this, () => SetStartButtonVisible(true));
        SessionSignals.HandshakeAnswered.Listen(this, OnHandshakeResult);
        SessionSignals.ServerListReceived.Listen(this, OnServerListReceived);
        SessionSignals.LoginAnswered.Listen(this, OnLoginResult);
        SessionSignals.RegistrationAnswered.Listen(this, OnLoginResult);
        AccountSignals.PartsRequestAnswered.Listen(this, OnAccountDataReceived);
        SessionSignals.LoginRequired.Listen(this, ShowLogin);
        // A timeout would replace the message with the server's reason.
        SessionSignals.DisconnectedByServer.Listen(this, () => ShowState(""));
        AppSignals.BackKeyPressed.Listen(this, () => QuitQuestion.AskQuit());
        // The download may have replaced assets that were loaded before.
        AppSignals.ContentDownloaded.Listen(this, PreloadNextScene);
        TapToPlayButton.Clicked.Add(_ => OnTapToPlay());
        SetStartButtonVisible(false);
        Log.Info($"support code {Edition.SupportCode}");
        // Requested early, because the device may take a while, and the login sends the id.
        GameApp.GetAdvertisingId();
    }

    protected override void OnFirstFrame()
    {
        // Creates the popup manager, which also draws the frame around the focused control.
        _ = PopupManager.Instance;
        Log.Guard(RemoteConfig.Instance.Fetch, "remote configuration");
        Log.Guard(() => World.Device.Services.SignIn.SignInByDevice(OnSignedInByDevice), "sign-in with this device");
        HandleDamagedFiles();
        PreloadNextScene();
    }

    /// <summary>Asks what to do about damaged files, one by one, before anything overwrites them. Then connects to the server.</summary>
    private void HandleDamagedFiles()
    {
        if (World.Device.DamagedFiles is not [var damaged, ..])
        {
            ServerConnector.LoadEnvironmentsAndConnect();
            return;
        }
        var (messageKey, isContinueDefault) = damaged switch
        {
            { AccessError: not null, StartOver: null } => ("file_closed", false),
            { AccessError: not null } => ("folder_unusable", true),
            { BackupTime: not null } => ("file_restored", true),
            _ => ("file_damaged", false),
        };
        (string Name, Action Do) quitOption = (TextKeys.QUIT, GameApp.QuitGame),
            continueOption = (isContinueDefault ? TextKeys.RETRY : "begin_anew", ContinueAnyway);
        // The default button is the harmless one. The question appears unexpectedly, and the player may be pressing Enter to start the game.
        var (defaultOption, otherOption) = isContinueDefault ? (continueOption, quitOption) : (quitOption, continueOption);
        PopupManager.Instance.OpenNotification(
            UtilityGame.Format(messageKey.Localize(), damaged.Path, damaged.BackupTime, damaged.AccessError),
            defaultOption.Do, isYesNo: damaged.StartOver is not null, onNo: otherOption.Do, ignoresBackgroundPress: true,
            yesKey: defaultOption.Name, noKey: otherOption.Name, canClose: false);

        void ContinueAnyway()
        {
            World.Device.DamagedFiles.Remove(damaged);
            damaged.StartOver?.Invoke();
            HandleDamagedFiles();
        }
    }

    /// <summary>Uses the account that the device is signed in to for a new player, instead of creating another guest account.</summary>
    private void OnSignedInByDevice(SignedInUser? user)
    {
        var local = PlayerLocalData.Instance;
        if (user is null || !local.NeedsRegistration || _isLoginSent) return;
        (local.AuthProvider, local.AuthToken, local.NeedsRegistration) = (AuthProvider.GOOGLE_PLAY_GAME, user.Id, false);
    }

    private void OnHandshakeResult(LogicCode code)
    {
        if (code == LogicCode.SUCCESS)
        {
            RequestServerList();
            return;
        }
        ShowState("");
        if (code == LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE)
            SessionNotices.AskToRetryOrQuit("update_to_new".Localize(), Reconnect, OpenStoreAndQuit);
        else AskToRetry(code);
    }

    private static void OpenStoreAndQuit()
    {
        Edition.OpenStorePage();
        GameApp.QuitGame();
    }

    private void Reconnect()
    {
        SetStartButtonVisible(false);
        NetworkController.Instance.Disconnect();
        ServerConnector.FindHostAndConnect();
    }

    private void RequestServerList()
    {
        ShowStateWithTimeout(TextKeys.GET_SERVER_DATA);
        NetworkController.ConnectionHandler!.RequestServerList();
    }

    private void OnServerListReceived(LogicCode code)
    {
        if (code != LogicCode.SUCCESS)
        {
            // If the player declines the retry, the start button tries again later.
            ShowLogin();
            AskToRetry(code, canRefuse: true);
        }
        else if (!_isLoginSent)
        {
            ShowState(TextKeys.CHECK_DATA_VERSION);
            AssetBundleController.Instance.FindNewContent(OnContentVersionReceived);
        }
    }

    /// <summary>Downloads missing content while the player signs in. The scene may have been reloaded meanwhile, by choosing a language.</summary>
    private void OnContentVersionReceived()
    {
        if (this != null && !_isLoginSent) ShowLogin();
        AssetBundleController.Instance.StartDownload();
    }

    private void ShowLogin()
    {
        ShowState("");
        DownloadProgress.Object.ActiveSelf = false;
        var isAccountKnown = PlayerLocalData.Instance.CanAutoLogin();
        SetStartButtonVisible(isAccountKnown);
        if (isAccountKnown) LoginScreen.HideSignInMethods();
        else LoginScreen.ShowSignInMethods(() => SetStartButtonVisible(true));
        if (!_startsWhenReady) return;
        _startsWhenReady = false;
        if (isAccountKnown && NetworkController.ConnectionHandler is { IsHandshakeDone: true, Servers.Count: > 0 }) OnTapToPlay();
    }

    private void OnTapToPlay()
    {
        if (_isLoginSent) return;
        if (NetworkController.ConnectionHandler is not { IsHandshakeDone: true } connection)
        {
            _startsWhenReady = true;
            Toasts.Show(TextKeys.TRY_RECONNECTING.Localize());
            return;
        }
        if (connection.Servers.Count == 0)
        {
            _startsWhenReady = true;
            SetStartButtonVisible(false);
            RequestServerList();
            return;
        }
        AnalyticsEvents.TapToPlay.LogEvent();
        _isLoginSent = true;
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        PlayerLocalData.Instance.ClearRatingReasons();
        SetStartButtonVisible(false);
        LoginScreen.HideAll();
        ShowStateWithTimeout(TextKeys.LOGGING_IN);
        connection.LogInOrRegister();
    }

    private void OnLoginResult(LogicCode code)
    {
        if (code == LogicCode.SUCCESS)
        {
            PlayerLocalData.Instance.OnLoginSucceeded();
            ShowStateWithTimeout(TextKeys.SYNC_USER_DATA);
            AccountDataHandler.RequestParts(RequiredData);
        }
        else if (code == LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED)
        {
            // The account is on another host. The new connection logs in there automatically.
            NetworkController.Instance.Disconnect();
            NetworkController.Instance.Connect();
        }
        else AllowNewLogin();
    }

    private void OnAccountDataReceived(PlayerDataInbound answer)
    {
        // Data that is loaded later, such as a new offer, must not start the game again.
        if (_isGameStarting) return;
        if (!answer.IsSuccess)
        {
            PopupManager.Instance.ShowLogicCode(answer.LogicCode);
            AllowNewLogin();
        }
        else if (IsAccountLoaded)
        {
            IAPManager.Instance.Init();
            PlayerTracking.Instance.ReportAll();
            ShowState(TextKeys.LOADING);
            StopRoutines();
            TutorialManagerNew.Instance.SkipImpossibleSteps();
            After(Wait.For(() => IsNewPlayer || IsContentReady()), StartGame);
        }
    }

    private bool IsContentReady()
    {
        var content = AssetBundleController.Instance;
        DownloadProgress.Object.ActiveSelf = !content.IsReady;
        if (content.IsReady) return true;
        DownloadProgress.Fill = content.Progress;
        ShowState("");
        StateText.Object.ActiveSelf = true;
        StateText.Content = UtilityGame.Format(TextKeys.DOWNLOADING.Localize(), DownloadHelper.FormatPercent(content.Progress));
        return false;
    }

    private void StartGame()
    {
        _isGameStarting = true;
        ShowState(TextKeys.LOADING);
        Log.Guard(() => QualityHelper.SetQuality((QualityLevel)PlayerLocalData.Instance.SavedQuality), "graphics quality");
        if (IsNewPlayer) CampaignHandler.StartStage(CampaignConfig.FirstStageId, hasWatchedAd: false, StartFirstBattle, refused: EnterHub);
        else EnterHub();
    }

    private void StartFirstBattle(long battleId) => After(Wait.Seconds(BattleDelaySeconds), () =>
    {
        MapLevelManager.Instance.StartStage(CampaignConfig.FirstStageId, battleId);
        StageAnalytics.TrackStart(CampaignConfig.FirstStageId);
    });

    private static void EnterHub() => SceneManager.Instance.LoadScene(SceneName.SceneDemo);

    /// <summary>Lets the player choose another sign-in method after a refused login.</summary>
    private void AllowNewLogin()
    {
        _isLoginSent = ConnectionHandler.LogsInAutomatically = false;
        ShowLogin();
    }

    private void AskToRetry(LogicCode code, bool canRefuse = false)
    {
        PopupManager.Instance.OpenNotification(
            UtilityGame.Format(code.Localize(), World.Device.Folders.Settings), Reconnect, isYesNo: canRefuse, ignoresBackgroundPress: !canRefuse);
    }

    private void SetStartButtonVisible(bool isVisible) => TapToPlayButton.Object.ActiveSelf = isVisible;

    /// <summary>Preloads the next scene while the player looks at the title screen. Waits until the title has been drawn.</summary>
    private void PreloadNextScene() => After(Wait.Drawn, () => After(Wait.For(() => World.Assets.Atlas.IsComplete), () =>
    {
        if (PlayerLocalData.Instance.NeedsRegistration) MapLevelManager.Preload(CampaignConfig.FirstStageId);
        else LoadingScreen.RunInBackground(LoadingScreen.GetLoadActions($"scenes/{SceneName.SceneDemo}"));
        IAPManager.PreloadPacks();
    }));

    /// <summary>Shows the current step and starts the timeout for the server's response.</summary>
    private void ShowStateWithTimeout(string key)
    {
        ShowState(key);
        _responseTimeout = After(Wait.RealSeconds(ResponseTimeoutSeconds), () =>
            SessionNotices.AskToRetryOrQuit(GetTimeoutMessage(key), Reconnect, GameApp.QuitGame));
    }

    /// <summary>
    /// Returns the message for a timeout. If the server was found but its game port can't be reached, the message names
    /// the port, which may be blocked.
    /// </summary>
    private static string GetTimeoutMessage(string stateKey)
    {
        var session = NetworkController.Instance;
        return stateKey != TextKeys.CONNECT_TO_SERVER || session.Connector is { IsConnected: true }
            ? TextKeys.CANT_CONNECT_TO_SERVER.Localize()
            : UtilityGame.Format("port_closed".Localize(), $"{session.NetworkConfig.Environment.GamePort}");
    }

    /// <summary>
    /// Shows the current step, and ends the timeout and the retry question of the previous one. While the start button
    /// is visible, which has the same position, a lost connection is restored without a text.
    /// </summary>
    private void ShowState(string key)
    {
        _responseTimeout?.Stop();
        SessionNotices.CloseRetryQuestion(Reconnect);
        StateText.Key = key;
        StateText.Object.ActiveSelf = key.Length > 0 && !TapToPlayButton.Object.ActiveSelf;
    }
}
