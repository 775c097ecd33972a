namespace Eightfold;

/// <summary>
/// The first scene: finds the server, lets the player sign in, fetches the account and leads on to the hub. Each step is
/// begun by the answer to the one before.
/// </summary>
public sealed class SceneLoadData : BaseSceneBehaviour
{
    private const float SecondsToBattle = 0.2f;

    /// <summary>So long the player waits for a server without being told that it doesn't answer.</summary>
    private const float SecondsToAnswer = 15;

    /// <summary>All that the hub needs.</summary>
    internal static readonly PlayerDataType[] Account =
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

    private Routine? _patience;
    private bool _isLoginSent;

    /// <summary>He has pressed before the servers were known: then he plays as soon as they are.</summary>
    private bool _wantsToPlay;
    private bool _isOnTheWay;

    [FromTemplate] private ServerConnector ServerConnector { get; set; } = null!;

    [FromTemplate] private ModuleUILogin LoginScreen { get; set; } = null!;

    [FromTemplate] private Text LabelState { get; set; } = null!;

    /// <summary>How much of the newer content is here, for those who are faster than it.</summary>
    [FromTemplate] private ProgressBar LoadingPanel { get; set; } = null!;

    /// <summary>While it is seen, a press anywhere begins the game.</summary>
    [FromTemplate] private Button TabToPlayButton { get; set; } = null!;

    /// <summary>Without these nobody can play.</summary>
    private static bool IsAccountHere =>
        DataAccountPlayer.PlayerBasicInfo is not null && DataAccountPlayer.PlayerHeroes is not null && DataAccountPlayer.PlayerInventory is not null;

    /// <summary>He sees a fight before he sees a menu, and needn't wait for what is newer than it.</summary>
    private static bool IsBeginner => TutorialManagerNew.Step == TutorialManagerNew.STEP_CAMPAIGN11;

    protected override void OnCreated()
    {
        DataAccountPlayer.ForgetAccount();
        // All before the first step: the answer may be there at once.
        SessionSignals.FindServer.Listen(this, () => ShowState(Keys.FIND_SERVER));
        SessionSignals.ConnectToServer.Listen(this, () => Await(Keys.CONNECT_TO_SERVER));
        SessionSignals.ChangeServer.Listen(this, () => ShowPrompt(LoadingPanel.Object.ActiveSelf = false));
        SessionSignals.ConnectedSuccess.Listen(this, () => ShowPrompt(true));
        SessionSignals.OnHandshakeResult.Listen(this, OnConnectResult);
        SessionSignals.GetServerList.Listen(this, OnGetServerList);
        SessionSignals.Login.Listen(this, ResultLogin);
        SessionSignals.Register.Listen(this, ResultLogin);
        AccountSignals.GetDataPlayer.Listen(this, GetDataPlayerResult);
        SessionSignals.LogOut.Listen(this, ShowLogin);
        AppSignals.EscapeButton.Listen(this, () => QuitQuestion.AskQuit());
        // What was read before may be another now.
        AppSignals.DownloadAssetBundleComplete.Listen(this, PrepareNext);
        TabToPlayButton.Clicked.Add(_ => OnTapToPlay());
        ShowPrompt(false);
        Log.Info($"support code {Edition.SupportCode}");
        // The device may need a while for it, and the login tells it.
        GameApp.GetAdvertisingId();
    }

    protected override void OnFirstFrame()
    {
        // It frames what the arrow keys have come to, here too.
        _ = PopupManager_uGUI.Instance;
        Log.Guard(FirebaseRemoteConfigManager.Instance.InitData, "remote configuration");
        Log.Guard(() => World.Device.Services.SignIn.SignInByDevice(OnSignedInByDevice), "the account of this device");
        AskAboutDamage();
        PrepareNext();
    }

    /// <summary>Nothing is written over what the player may still save.</summary>
    private void AskAboutDamage()
    {
        if (World.Device.Damaged is not [var damaged, ..])
        {
            ServerConnector.LoadRemoteConfig();
            return;
        }
        var (text, goesOn) = damaged switch
        {
            { AccessError: not null, StartOver: null } => ("file_closed", false),
            { AccessError: not null } => ("folder_unusable", true),
            { BackupTime: not null } => ("file_restored", true),
            _ => ("file_damaged", false),
        };
        (string Name, Action Do) leave = (Keys.QUIT, GameApp.QuitGame), goOn = (goesOn ? Keys.RETRY : "begin_anew", GoOn);
        // It comes up by itself: whoever presses Enter to play doesn't give up his account by that.
        var (golden, other) = goesOn ? (goOn, leave) : (leave, goOn);
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format(text.Localize(), damaged.Path, damaged.BackupTime, damaged.AccessError),
            golden.Do, isYesNo: damaged.StartOver is not null, actionClose: other.Do, keepOnclickBg: true,
            localizeYes: golden.Name, localizeNo: other.Name, canClose: false);

        void GoOn()
        {
            World.Device.Damaged.Remove(damaged);
            damaged.StartOver?.Invoke();
            AskAboutDamage();
        }
    }

    /// <summary>Who is new plays under that account, not as one more guest.</summary>
    private void OnSignedInByDevice(SignedInUser? user)
    {
        var local = PlayerLocalData.Instance;
        if (user is null || !local.IsNewAccount || _isLoginSent) return;
        (local.AuthProvider, local.AuthToken, local.IsNewAccount) = (AuthProvider.GOOGLE_PLAY_GAME, user.Id, false);
    }

    private void OnConnectResult(LogicCode code)
    {
        if (code == LogicCode.SUCCESS)
        {
            AskForServers();
            return;
        }
        ShowState("");
        if (code == LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE)
            SessionNotices.RetryOrQuit("update_to_new".Localize(), SearchAnew, LeaveForStore);
        else AskToRetry(code);
    }

    private static void LeaveForStore()
    {
        Edition.GotoStore();
        GameApp.QuitGame();
    }

    private void SearchAnew()
    {
        NetworkController.Instance.Disconnect();
        ServerConnector.LoadBalance();
    }

    private void AskForServers()
    {
        Await(Keys.GET_SERVER_DATA);
        NetworkController.ConnectionHandler!.GetServerList();
    }

    private void OnGetServerList(LogicCode code)
    {
        if (code != LogicCode.SUCCESS)
        {
            // Who doesn't want to retry now can do so later, by pressing to play.
            ShowLogin();
            AskToRetry(code, canRefuse: true);
        }
        else if (!_isLoginSent)
        {
            ShowState(Keys.CHECK_DATA_VERSION);
            AssetBundleController.Instance.GetVersionLink(OnGetAssetBundleConfigSuccess);
        }
    }

    /// <summary>What is missing comes while the player signs in, or chooses a language, which begins the title anew.</summary>
    private void OnGetAssetBundleConfigSuccess()
    {
        if (this != null && !_isLoginSent) ShowLogin();
        AssetBundleController.Instance.DownLoadAsset();
    }

    private void ShowLogin()
    {
        ShowState("");
        LoadingPanel.Object.ActiveSelf = false;
        var isKnown = PlayerLocalData.Instance.IsAutoLogin();
        ShowPrompt(isKnown);
        if (isKnown) LoginScreen.Hide();
        else LoginScreen.Show(() => ShowPrompt(true));
        if (!_wantsToPlay) return;
        _wantsToPlay = false;
        if (isKnown && NetworkController.ConnectionHandler is { WasHandshake: true, ServerDict.Count: > 0 }) OnTapToPlay();
    }

    private void OnTapToPlay()
    {
        if (_isLoginSent) return;
        if (NetworkController.ConnectionHandler is not { WasHandshake: true } connection)
        {
            _wantsToPlay = true;
            AndroidUtils.ShowToast(Keys.TRY_RECONNECTING.Localize());
            return;
        }
        if (connection.ServerDict.Count == 0)
        {
            _wantsToPlay = true;
            ShowPrompt(false);
            AskForServers();
            return;
        }
        AnalyticsEvents.TabToPlay.Note();
        _isLoginSent = true;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
        PlayerLocalData.Instance.RefreshRatingDailyWhenOpenApp();
        ShowPrompt(false);
        LoginScreen.HideAll();
        Await(Keys.LOGGING);
        connection.LoginWithEncrypted();
    }

    private void ResultLogin(LogicCode code)
    {
        if (code == LogicCode.SUCCESS)
        {
            PlayerLocalData.Instance.LoginSuccess();
            Await(Keys.SYNC_USER_DATA);
            AccountDataHandler.GetPlayerData(Account);
        }
        else if (code == LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED)
        {
            // The account lives on another host, where the new connection logs in by itself.
            NetworkController.Instance.Disconnect();
            NetworkController.Instance.Connect();
        }
        else LetTryAgain();
    }

    private void GetDataPlayerResult(PlayerDataInbound answer)
    {
        // A new offer, for example, comes after the account.
        if (_isOnTheWay) return;
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            LetTryAgain();
        }
        else if (IsAccountHere)
        {
            IAPManager.Instance.Init();
            PlayerTracking.Instance.Introduce();
            ShowState(Keys.LOADING);
            StopRoutines();
            TutorialManagerNew.Instance.Validate();
            After(Wait.For(() => IsBeginner || IsContentHere()), GoToGame);
        }
    }

    private bool IsContentHere()
    {
        var content = AssetBundleController.Instance;
        LoadingPanel.Object.ActiveSelf = !content.IsReady;
        if (content.IsReady) return true;
        LoadingPanel.Fill = content.Progress;
        ShowState("");
        LabelState.Object.ActiveSelf = true;
        LabelState.Content = UtilityGame.Format(Keys.DOWNLOADING.Localize(), DownloadHelper.GetProgressPercent(content.Progress));
        return false;
    }

    private void GoToGame()
    {
        _isOnTheWay = true;
        ShowState(Keys.LOADING);
        Log.Guard(() => QualityHelper.SetQuality((QualityLevel)PlayerLocalData.Instance.LevelGraphic), "graphics quality");
        if (IsBeginner) CampaignHandler.StartCampaign(CampaignConfig.FirstStage, isWatchAds: false, StartCampaignTutorial, refused: EnterHub);
        else EnterHub();
    }

    private void StartCampaignTutorial(long battleId) => After(Wait.Seconds(SecondsToBattle), () =>
    {
        MapLevelManager.Instance.StartStage(CampaignConfig.FirstStage, battleId);
        StageNotes.Begin(CampaignConfig.FirstStage);
    });

    private static void EnterHub() => SceneManager.Instance.LoadScene(NameScene.SceneDemo);

    /// <summary>The login was refused: the player may choose another way in.</summary>
    private void LetTryAgain()
    {
        _isLoginSent = ConnectionHandler.IsAutoReLogin = false;
        ShowLogin();
    }

    private void AskToRetry(LogicCode code, bool canRefuse = false)
    {
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format(code.Localize(), World.Device.Folders.Settings), SearchAnew, isYesNo: canRefuse, keepOnclickBg: !canRefuse);
    }

    private void ShowPrompt(bool isShown) => TabToPlayButton.Object.ActiveSelf = isShown;

    /// <summary>Has what comes next read while he looks at the title, and not before he sees it.</summary>
    private void PrepareNext() => After(Wait.Drawn, () => After(Wait.For(() => World.Assets.Atlas.IsComplete), () =>
    {
        if (PlayerLocalData.Instance.IsNewAccount) MapLevelManager.Prepare(CampaignConfig.FirstStage);
        else Loading.Prepare(Loading.Reading($"scenes/{NameScene.SceneDemo}"));
        IAPManager.Prepare();
    }));

    /// <summary>The server has to answer now.</summary>
    private void Await(string key)
    {
        ShowState(key);
        _patience = After(Wait.RealSeconds(SecondsToAnswer), () =>
            SessionNotices.RetryOrQuit(WhyNobodyAnswers(key), SearchAnew, GameApp.QuitGame));
    }

    /// <summary>The server has just told where to go on. Who doesn't even get in there has to know which port it is.</summary>
    private static string WhyNobodyAnswers(string awaited)
    {
        var session = NetworkController.Instance;
        return awaited != Keys.CONNECT_TO_SERVER || session.Connector is { IsConnected: true }
            ? Keys.CANT_CONNECT_TO_SERVER.Localize()
            : UtilityGame.Format("port_closed".Localize(), $"{session.NetworkConfig.Server.GamePort}");
    }

    /// <summary>It goes on: nobody waits any more for what came before.</summary>
    private void ShowState(string key)
    {
        _patience?.Stop();
        SessionNotices.Withdraw(SearchAnew);
        LabelState.Key = key;
        LabelState.Object.ActiveSelf = key.Length > 0;
    }
}
