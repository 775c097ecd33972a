/*
 * Drives the game's client against real servers through logins, lost connections, restarts, moved
 * accounts and purchases, then compares what both sides hold. The client's state hangs on static
 * members such as NetworkController.Instance and DataAccountPlayer, so a restart of the game is
 * imitated within the process: Disconnect, DataAccountPlayer.Reset, LogsInAutomatically set to
 * false, then LogIn. After a request, a test steps the game with Game.StepUntil until the effect
 * shows, and only then asserts. Where a test needs equal changes on both sides, it makes them
 * separately, on the server through RunAndSave or Cheat and on the client through ResourcesUtil. A
 * ConnectionProxy placed before the login lets a test stall, break or read the traffic.
 */
using R3;

namespace Eightfold.Server.Tests;

/// <summary>Sessions of the game's client on a real server.</summary>
public sealed class SessionTests : ClientServerTestBase
{
    /// <summary>
    /// Text of each message logged during the test, without its level.
    /// SecretsAreNeitherLoggedNorSaved searches it.
    /// </summary>
    private readonly List<string> _log = [];

    /// <summary>
    /// Log.MessageLogged is static and outlives the test, so Dispose has to remove this handler
    /// again. Otherwise later tests would still write into this list and keep this object alive.
    /// </summary>
    public SessionTests() => Log.MessageLogged += OnMessageLogged;

    /// <summary>
    /// The base goes first, so that messages logged while it cleans up still reach the handler.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        Log.MessageLogged -= OnMessageLogged;
    }

    [Fact]
    public void NewPlayerKeepsTheAccountAfterARestart()
    {
        // The same server runs through both logins, so what restarts here is the client.
        using var server = StartServer();
        LogIn();
        var firstPlayer = NetworkController.ConnectionHandler!.PlayerId;
        Assert.True(firstPlayer > 0);
        Assert.NotEmpty(DataAccountPlayer.PlayerBasicInfo!.Name);
        Assert.Equal([0], DataAccountPlayer.PlayerHeroes!.GetOwnedHeroIds());

        // The next start only knows what was saved to disk.
        NetworkController.Instance.Disconnect();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        LogIn();
        // If the saved login had been lost, the client would register again and the next check
        // would see another player.
        Assert.False(PlayerLocalData.Instance.NeedsRegistration);
        Assert.Equal(firstPlayer, NetworkController.ConnectionHandler!.PlayerId);
    }

    /// <summary>
    /// The token has 300 characters of two UTF-8 bytes each, 600 bytes in all, so a length stored
    /// in a single byte could not describe it. The test follows the binding through a restart with
    /// the provider's login and then through a logout with the guest login.
    /// </summary>
    [Fact]
    public void BoundAccountIsFoundAtTheNextLogin()
    {
        // Some providers use long tokens.
        var name = new string('ß', 300);
        using var server = StartServer();
        LogIn();
        // The old handler is kept because its PlayerId is the reference for both later logins,
        // after NetworkController has moved on to new handlers.
        var connection = NetworkController.ConnectionHandler!;
        var panels = CreateMenuCanvas();
        var bindingCount = 0;
        // The same link is requested twice before the game takes a step. Just one request may call
        // back; the dialog that follows marks the point at which the count is checked.
        for (var i = 0; i < 2; i++) ConnectionHandler.LinkProvider(AuthProvider.APPLE, name, () => bindingCount++);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        Assert.Equal(1, bindingCount);
        Assert.Single(connection.LinkedProviders, AuthProvider.APPLE);

        NetworkController.Instance.Disconnect();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        var local = PlayerLocalData.Instance;
        // The binding must have replaced the login that is stored on the device, since the next
        // LogIn has nothing else to go by after the reset.
        Assert.Equal((AuthProvider.APPLE, name), (local.AuthProvider, local.AuthToken));
        LogIn();
        Assert.Equal(connection.PlayerId, NetworkController.ConnectionHandler!.PlayerId);
        Assert.True(NetworkController.ConnectionHandler.IsLinkedTo(AuthProvider.APPLE));

        // After a logout, the guest login leads to the same account.
        NetworkController.Instance.Disconnect();
        DataAccountPlayer.SignOut();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        // Makes the client go through registration again instead of using a stored login. The
        // server must then recognise the guest and return the existing account, still linked to
        // the provider.
        PlayerLocalData.Instance.NeedsRegistration = true;
        LogIn();
        Assert.Equal(connection.PlayerId, NetworkController.ConnectionHandler!.PlayerId);
        Assert.True(NetworkController.ConnectionHandler.IsLinkedTo(AuthProvider.APPLE));
    }

    /// <summary>
    /// Subscriptions and values taken from the old PlayerBasicInfo must go on working after a
    /// reload has replaced that object.
    /// </summary>
    [Fact]
    public void SubscribersSeeRewardsAndReloadedData()
    {
        using var server = StartServer();
        LogIn();
        var levels = new List<int>();
        var info = DataAccountPlayer.PlayerBasicInfo!;
        // Subscribing delivers the current level at once, which is the 1 at the start of the
        // expected list.
        using var subscription = info.ReactivePlayerInfo!.Level.Subscribe(levels.Add);
        var gold = info.ReactivePlayerInfo!.Gold;
        // These gains exist on the server alone until BASIC_INFO is requested, so the client
        // learns of them through the reload.
        Cheat(MoneyType.Gold, 70);
        Cheat(MoneyType.AccountExp, 110);
        AccountDataHandler.RequestParts(PlayerDataType.BASIC_INFO);
        // This waits on the property taken before the reload. It would never become 70 if the new
        // data came with properties of its own.
        Game.StepUntil(() => gold.Value == 70);
        Assert.NotSame(info, DataAccountPlayer.PlayerBasicInfo);
        // The 110 points of experience lift the account from level 1 to 3 in one reload, so
        // subscribers are told the final level and not the 2 in between.
        Assert.Equal([1, 3], levels);

        // Later rewards are added to the reloaded data.
        ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)MoneyType.Gold, 30);
        // 70 from the server and 30 added locally. The old reference must see the sum.
        Assert.Equal(100, gold.Value);
    }

    /// <summary>
    /// Client and server each work out the effects of the same actions. The client's result is
    /// serialized, thrown away and loaded again from the server, so any difference in their rules
    /// makes the two texts differ.
    /// </summary>
    [Fact]
    public void ClientAndServerAgreeAfterTheNextLogin()
    {
        using var server = StartServer();
        LogIn();
        NetworkController.Instance.Connector!.Send(
            OpCode.FAKE_DATA, new OutboundBuilder().PutLong(1L << (int)CheatDataType.ADD_HERO).PutByte(3).PutShort(1));
        CreateMenuCanvas();
        FetchAccount(PlayerDataType.HERO_COLLECTION, PlayerDataType.QUEST, PlayerDataType.MAIL);

        // Quest 1 has to be claimable on a new account, and the mailbox has to hold a mail with an
        // attachment, or the waits below don't end well.
        QuestAchievementHandler.ClaimQuest(1);
        Game.StepUntil(() => DataAccountPlayer.PlayerQuest!.QuestProgress[1].State == QuestState.Claimed);
        DataAccountPlayer.PlayerMailbox!.GeneralMails.Find(mail => mail.HasAttachment)!.PerformAction();
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox.GeneralMails.Exists(mail => mail.State == MailState.Claimed));
        AccountDataHandler.SetMainHero(3);
        var levels = HeroLevelConfig.Of(3).Levels;
        // Exactly enough for the first two level-ups, plus 7. From level 1, the hero reaches level
        // 3 and has 7 points left, which the check below expects.
        var gain = new Resource(ResourceType.HeroExp, PlayerHeroes.SelectedHeroAlias, levels[0].ExpToNextLevel + levels[1].ExpToNextLevel + 7);
        // The selection must have arrived before the gain is applied, because the gain goes to
        // SelectedHeroAlias, whichever hero that is at the time.
        Game.StepUntil(() => DataAccountPlayer.PlayerHeroes!.SelectedHeroId == 3);
        Cheat(gain);
        // The server got the same gain in the line before. Leaving out either call would make the
        // accounts differ after the next login.
        ResourcesUtil.Instance.AddResource(gain);
        Assert.Equal((3, 7), (DataAccountPlayer.PlayerHeroes!.GetSelectedHero()!.Level, DataAccountPlayer.PlayerHeroes.GetSelectedHero()!.Exp));
        // The steps above may have moved quest progress on the server, so the quests are loaded
        // again before the snapshot that includes them.
        FetchAccount(PlayerDataType.QUEST);
        var previousAccount = SerializeAccount();

        NetworkController.Instance.Disconnect();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        LogIn();
        FetchAccount(PlayerDataType.QUEST, PlayerDataType.MAIL);
        Assert.Equal(previousAccount, SerializeAccount());

        // Balances of zero are left out and the rest is sorted by key, so a missing entry equals a
        // zero and the order of insertion doesn't matter. Mails are reduced to id and state, the
        // parts that the comparison is about.
        static string SerializeAccount() => Json.Write(new object[]
        {
            DataAccountPlayer.PlayerBasicInfo!.Money.Where(balance => balance.Value != 0).OrderBy(balance => balance.Key), DataAccountPlayer.PlayerHeroes!,
            DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerQuest!,
            DataAccountPlayer.PlayerMailbox!.GeneralMails.ConvertAll(mail => (mail.Id, mail.State)),
        });
    }

    [Fact]
    public void CampaignUnlocksFeatures()
    {
        using var server = StartServer();
        LogIn();
        AccountDataHandler.RequestParts(PlayerDataType.SERVER_FEATURE, PlayerDataType.CAMPAIGN);
        // Both parts are needed before the rules are asked, and they may arrive in different
        // frames.
        Game.StepUntil(() => DataAccountPlayer.ServerFeatureManager.ServerFeatures.Count > 0 && DataAccountPlayer.PlayerCampaign is not null);
        var rules = AssetPaths.FeatureRequirements.Get()!;
        Assert.Equal((true, false), (rules.IsActivated(FeatureType.CHAT), rules.IsActivated(FeatureType.ARENA)));
        // Changes the client's copy alone; nothing is sent. The arena must open from the campaign
        // data at hand, without another request.
        DataAccountPlayer.PlayerCampaign!.QuestMasks[rules.GetRequirement(FeatureType.ARENA)!.RequiredStageId] = 7;
        Assert.True(rules.IsActivated(FeatureType.ARENA));
    }

    [Fact]
    public void ReconnectLogsInAutomatically()
    {
        // Not a using declaration, because the test disposes of this server halfway. The port is
        // noted first, so that the second server can take its place at the address the client
        // knows.
        var server = StartServer();
        LogIn();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        var port = server.GamePort;
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        // No server listens at this moment. The attempt must neither lose the player's id nor stop
        // the client from logging in once the server is back.
        NetworkController.Instance.Connect();
        // Screens may use the player's id before the client has logged in again.
        Assert.Equal(player, NetworkController.ConnectionHandler!.PlayerId);
        using var restartedServer = StartServer(port);
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLoggedIn);
        Assert.Equal(player, NetworkController.ConnectionHandler.PlayerId);
    }

    /// <summary>The server's machine has gone to sleep, for example. No network error reports the lost connection.</summary>
    [Fact]
    public void SilentConnectionIsReplaced()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var silentConnector = NetworkController.Instance.Connector;
        // Data stops flowing while the connection stays open, so the client has to notice the
        // silence itself and create another connector.
        proxy.IsStalled = true;
        Game.StepUntil(() => NetworkController.Instance.Connector != silentConnector);
        // The stall has to end before the new connection can log in.
        proxy.IsStalled = false;
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLoggedIn);
    }

    /// <summary>The connection was restored just after a search for the server had failed.</summary>
    [Fact]
    public void FailedServerSearchKeepsTheSession()
    {
        using var server = StartServer();
        LogIn();
        var (session, frames) = (NetworkController.Instance.Connector, 0);
        // Makes the search fail while the session itself stays intact, because the open connection
        // doesn't use this setting.
        NetworkController.Instance.NetworkConfig.Environment.LoadBalancerPort = "1";
        new SceneObject("search").Add<ServerConnector>().FindHostAndConnect();
        // The condition counts its own checks and turns true at the 241st. This leaves the failed
        // search time to do harm before the connector is compared.
        Game.StepUntil(() => ++frames > 4 * 60);
        Assert.Same(session, NetworkController.Instance.Connector);
    }

    /// <summary>After a restart, the game gives up an unfinished Survival 2 run, even if the connection breaks during the first login.</summary>
    [Fact]
    public void RestartEndsAnUnfinishedRun()
    {
        using var server = StartServer();
        LogIn();
        var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
        // Recorded directly on the server while the client is connected, so the client learns of
        // the run at its next login.
        server.Accounts.RunAndSave(() => account.Get<PlayerSurvival2>().RecordVictory(wave: 1, health: 1, seconds: 1));
        NetworkController.Instance.Disconnect();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        // Cuts the connection at the login request of the returning player. LogIn then has to
        // succeed through a second attempt.
        using var proxy = new ConnectionProxy(server.GamePort) { BreakAtRequest = OpCode.PLAYER_LOGIN_ENCRYPTED };
        LogIn();
        // Without this check, the test would also pass if the break never happened.
        Assert.True(proxy.IsBreakDone);
        // The account is opened again inside the transaction and must no longer show the victory
        // in wave 1.
        server.Accounts.RunAndSave(() =>
            Assert.Equal(0, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Get<PlayerSurvival2>().LastWonWave));
    }

    /// <summary>
    /// After the reconnect, the client has to load missed mails and subscribe to the chat again. The new server may
    /// also have restored an older backup of the account.
    /// </summary>
    [Fact]
    public void ReconnectLoadsMissedChanges()
    {
        var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var (player, port) = (NetworkController.ConnectionHandler!.PlayerId, server.GamePort);
        server.Accounts.RunAndSave(() => FeatureUnlocker.UnlockAll(server, server.Accounts.Open(player)!));
        FetchAccount();
        // Given to the client alone. The server never hears of this gold, so the client is ahead
        // of it, as it would be after an older backup was restored.
        ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)MoneyType.Gold, 30);
        MainMenuCanvas.Open(PanelType.ChatScreen);
        // Lets the requests of the chat screen finish, so that the shutdown doesn't cut them off.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        using var restartedServer = StartServer(port);
        // Sent before the game takes another step, so the client finds the mail by loading the
        // mailbox after its reconnect.
        restartedServer.Accounts.RunAndSave(() =>
            restartedServer.Mails.Send(restartedServer.Accounts.Open(player)!, new PlayerMail { SubjectKey = "meanwhile" }));
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox!.GeneralMails.Exists(mail => mail.SubjectKey == "meanwhile"));
        // The 30 gold must be gone: after a reconnect, the server's balance replaces the client's.
        Assert.Equal(0, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));

        using var otherClient = new TestClient(port, Folder.Path, "other");
        otherClient.Connect();
        Game.StepUntil(() => otherClient.Login.PlayerId > 0);
        // The second player needs an id before the account can be opened, and the unlocked
        // features before sending to the chat.
        restartedServer.Accounts.RunAndSave(() => FeatureUnlocker.UnlockAll(restartedServer, restartedServer.Accounts.Open(otherClient.Login.PlayerId)!));
        otherClient.Send(OpCode.CHAT_PUBLIC_SEND, new OutboundBuilder().PutLongString("hello"));
        // The first client never reopens its chat screen. The message arrives only if it
        // subscribed again by itself.
        Game.StepUntil(() => DataAccountPlayer.PlayerChatPublic!.Messages.Exists(message => message.Message == "hello"));
    }

    /// <summary>Pressing other buttons during the request doesn't change its amount.</summary>
    [Fact]
    public void CombinedFragmentsMatchTheRequest()
    {
        using var server = StartServer();
        LogIn();
        var panels = CreateMenuCanvas();
        // 75 fragments make 7 pieces of equipment at 10 each, with 5 left over, so the popup
        // starts at 7.
        var fragments = new Resource(ResourceType.EquipmentFragment, 1001, 75);
        ResourcesUtil.Instance.AddResource(fragments);
        server.Accounts.RunAndSave(() => server.Treasury.Give(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, fragments));
        var callbackCount = 0;
        var popup = (ModuleUICombineFragment)panels.OpenOver(PanelType.FragmentCombinePopup)!;
        popup.InitData(fragments, () => callbackCount++);
        var count = popup.Object.GetInChildren<CountSelector>()!;
        Assert.Equal(7, count.Value);
        // Lowers the count to 6, the amount that is then requested.
        count.OnClickDecrease();
        popup.OnClickCombine();
        // This and the detail view come while the request is under way. The result must still be
        // for 6 pieces: 6 × 10 fragments are used and 75 - 60 = 15 remain.
        count.OnClickDecreaseMax();
        RewardDetails.ShowDetail(fragments);
        Game.StepUntil(() => callbackCount > 0);
        var inventory = DataAccountPlayer.PlayerInventory!;
        Assert.Equal((6, 15), (inventory.Equipments.Count, inventory.GetCount(fragments.Type, fragments.Id)));
        Assert.False(popup.IsOpened);
        Assert.Equal(PanelType.RewardScreen, panels.CurrentPanel);

        // Loads the inventory from the server to show that it arrived at the same numbers as the
        // client. A new object marks the arrival, and the reload must not call back again.
        AccountDataHandler.RequestParts(PlayerDataType.INVENTORY);
        Game.StepUntil(() => DataAccountPlayer.PlayerInventory != inventory);
        Assert.Equal((6, 15), (DataAccountPlayer.PlayerInventory!.Equipments.Count, DataAccountPlayer.PlayerInventory.GetCount(fragments.Type, fragments.Id)));
        Assert.Equal(1, callbackCount);
    }

    /// <summary>
    /// Follows a purchase through three cases: a normal sale, the same transaction reported twice,
    /// and a sale made while the client is offline. Each must end in a confirmation to the store,
    /// even if it grants nothing.
    /// </summary>
    [Fact]
    public void PurchasesAreDeliveredOnceDespiteALostConnection()
    {
        using var server = StartServer();
        LogIn();
        var store = new TestStore();
        // The store has to be in place before Init, and Init before the first sale, since
        // TestStore drops sales that nobody listens to.
        World.Device.Services.Store = store;
        IAPManager.Instance.Init();
        var pack = AssetPaths.ShopCurrencyData.Get()!.Packs.First(pack => pack.StoreProductId.Length > 0);
        // The first purchase of a pack grants its rewards and its bonus, the second its rewards
        // alone. With 60 and 60 gems, for example, the balance would be 120 and then 180.
        var gems = pack.Rewards.Concat(pack.Bonus).Sum(reward => reward.Value);
        var info = DataAccountPlayer.PlayerBasicInfo!;
        IAPManager.Instance.StartPurchase(pack.StoreProductId);
        Game.StepUntil(() => store.Confirmed.Count == 1);
        Assert.Equal((gems, pack.VipPoints), (info.GetMoney(MoneyType.Gem), info.GetMoney(MoneyType.VipPoint)));

        // The store reports the same transaction again, and the server ignores it.
        store.Sell(pack.StoreProductId, "1");
        Game.StepUntil(() => store.Confirmed.Count == 2);
        // The repeated transaction was confirmed, yet the gems stay the same.
        Assert.Equal(gems, info.GetMoney(MoneyType.Gem));

        NetworkController.Instance.Disconnect();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        // Sold between the reset and the login, so the purchase has to wait until a player is
        // logged in.
        store.Sell(pack.StoreProductId, "2");
        LogIn();
        Game.StepUntil(() => store.Confirmed.Count == 3);
        Assert.Equal(gems + pack.Rewards.Sum(reward => reward.Value), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));
    }

    [Fact]
    public void HubAdsArePaidOnceAndInOrder()
    {
        using var server = StartServer();
        LogIn();
        var panels = CreateMenuCanvas();
        AccountDataHandler.RequestParts(PlayerDataType.ADS_MAIN);
        Game.StepUntil(() => DataAccountPlayer.PlayerAds is not null);
        var (ads, info) = (DataAccountPlayer.PlayerAds!, DataAccountPlayer.PlayerBasicInfo!);
        var adOffers = FindIn<HomeAdsElement>(panels.OpenOver(PanelType.AdRewardSeries)!.Object);
        // Asks for a later reward before the first ones. The server must refuse, which shows as a
        // dialog, and the number of claimed rewards stays 0.
        HomeAdsHandler.ClaimReward(2, isAdSkipped: false);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        Assert.Equal(0, ads.ClaimedRewardCount);
        // The last ad raises the ad VIP level, which restarts the list once.
        foreach (var (index, adOffer) in adOffers.Concat(adOffers).Index())
        {
            // The count starts again at 0 after the first pass. With 5 offers, for example, index
            // 4 expects 4 and index 5 expects 0.
            Assert.Equal(index % adOffers.Count, ads.ClaimedRewardCount);
            var previousAdPoints = info.GetMoney(MoneyType.VipIaaPoint);
            adOffer.Watch();
            // The ad points rise with each paid ad, so they tell when it is safe to start the next
            // one.
            Game.StepUntil(() => info.GetMoney(MoneyType.VipIaaPoint) > previousAdPoints);
        }
        Assert.False(ads.HasAdsLeft());
        var (gold, coins) = (info.GetMoney(MoneyType.Gold), info.GetMoney(MoneyType.HeroCoin));
        Assert.True(gold > 0 && coins > 0);
        AccountDataHandler.RequestParts(PlayerDataType.BASIC_INFO, PlayerDataType.ADS_MAIN);
        Game.StepUntil(() => DataAccountPlayer.PlayerAds != ads);
        Assert.Equal((gold, coins, 1),
            (DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold), DataAccountPlayer.PlayerBasicInfo.GetMoney(MoneyType.HeroCoin),
                DataAccountPlayer.PlayerBasicInfo.VipIaaLevel));
        // The second pass doesn't restart the list, so the server reports all offers as claimed.
        Assert.Equal(adOffers.Count, DataAccountPlayer.PlayerAds!.ClaimedRewardCount);
    }

    [Fact]
    public void AdIncreasesTheDailyReward()
    {
        using var server = StartServer();
        LogIn();
        var panels = CreateMenuCanvas();
        // Six rewards count as claimed, so the claim below is for the one after them. The change
        // is made on the server and reaches the client with the request that follows.
        server.Accounts.RunAndSave(() => server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Get<PlayerDailyLogin>().ClaimedCount = 6);
        AccountDataHandler.RequestParts(PlayerDataType.DAILY_LOGIN);
        Game.StepUntil(() => DataAccountPlayer.PlayerDailyLogin is not null);
        ((ModuleUIDailyReward)panels.OpenOver(PanelType.DailyReward)!).Claim();
        ((ModuleUIWatchAdPopUp)panels.GetCurrentPanel()!).OnClickWatchAds();
        Game.StepUntil(() => !DataAccountPlayer.PlayerDailyLogin!.HasUnclaimedReward);
        Assert.Equal(2, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.KeyPremium));
        // Either reward screen will do, as this test is about the amount and not its display.
        Game.StepUntil(() => panels.CurrentPanel is PanelType.OneRewardScreen or PanelType.RewardScreen);
    }

    [Fact]
    public void BossTrialQuestsDependOnlyOnTheSeason()
    {
        using var server = StartServer();
        LogIn();
        var (table, questLists) = (AssetPaths.BossTrialQuestPool.Get()!, new List<string>());
        // Season 4 is asked for twice and must give the same quests; season 5 must give others.
        foreach (var season in (int[])[4, 4, 5])
        {
            // Emptied before each request. Otherwise the quests of the previous round would
            // satisfy the wait at once and be compared with themselves.
            EventTrialBossQuestValue.Instance.Quests = new BossTrialQuests();
            EventBossTrialHandler.RequestQuests(season);
            Game.StepUntil(() => EventTrialBossQuestValue.Instance.Quests.QuestIds.Count == 3);
            foreach (var (difficulty, ids) in EventTrialBossQuestValue.Instance.Quests.QuestIds)
                Assert.All(ids, id => Assert.NotNull(table.Find(1, difficulty, id)));
            questLists.Add(Json.Write(EventTrialBossQuestValue.Instance.Quests));
        }
        Assert.Equal(questLists[0], questLists[1]);
        Assert.NotEqual(questLists[1], questLists[2]);
    }

    [Fact]
    public void FailingLoadBalancerIsRetriedBeforeThePlayerIsAsked()
    {
        using var listener = new System.Net.HttpListener();
        var port = PortAllocator.Next();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();
        var requestCount = 0;
        // Answers HTTP requests in the background while the test steps the game. The loop has no
        // end of its own; it stops when the disposed listener makes GetContextAsync throw.
        _ = Task.Run(async () =>
        {
            while (true)
            {
                var context = await listener.GetContextAsync();
                // One listener plays both roles. The path tells them apart: the configuration is
                // served with 200 and names this same port as the load balancer, which then
                // answers 503.
                var isBalancer = context.Request.Url!.AbsolutePath.StartsWith("/balancer");
                // Counted on a thread of the pool while the test reads the number.
                if (isBalancer) Interlocked.Increment(ref requestCount);
                var environment = new ServerEnvironment { LoadBalancerHost = "127.0.0.1", LoadBalancerPort = port.ToString() };
                context.Response.StatusCode = isBalancer ? 503 : 200;
                context.Response.Close(System.Text.Encoding.UTF8.GetBytes(Json.Write(new ServerEnvironmentList { Environments = [environment] })),
                    willBlock: false);
            }
        });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{port}";
        var panels = CreateMenuCanvas();
        new SceneObject("start").Add<ServerConnector>().LoadEnvironmentsAndConnect();
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        // Gives the client time for a fourth attempt, which it must not make before the player has
        // answered.
        Game.Step(600);
        Assert.Equal(3, requestCount);
        ((ModuleUINotification)panels.GetCurrentPanel()!).ClickBtnOk();
        // Confirming the dialog starts a new attempt, the fourth request.
        Game.StepUntil(() => requestCount == 4);
    }

    [Fact]
    public void LoginFollowsAMovedAccount()
    {
        using var otherFolder = new TemporaryFolder();
        // Both servers need the same secrets, since one client logs in to both with a single set.
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(otherFolder.Path, "secrets.json"));
        using var previousHost = StartServer(redirectHost: "127.0.0.2");
        // Has the same port as the previous host, because the redirect names only a host. The
        // different loopback address lets both listen on that port at once.
        using var newHost = new GameServer(otherFolder.Options() with { Address = System.Net.IPAddress.Parse("127.0.0.2"), GamePort = previousHost.GamePort });
        LogIn();
        Assert.Equal($"127.0.0.2:{previousHost.GamePort}", NetworkController.Instance.Connector!.Address);
    }

    [Fact]
    public void ReconnectFollowsAMovedAccount()
    {
        using var otherFolder = new TemporaryFolder();
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(otherFolder.Path, "secrets.json"));
        var firstServer = StartServer();
        LogIn();
        var port = firstServer.GamePort;
        // Stopped before its account files are copied, so that it no longer writes to them.
        firstServer.Dispose();
        foreach (var file in Directory.GetFiles(Folder.Path, "accounts.*")) File.Copy(file, Path.Combine(otherFolder.Path, Path.GetFileName(file)));
        using var previousHost = StartServer(port, redirectHost: "127.0.0.2");
        using var newHost = new GameServer(otherFolder.Options() with { Address = System.Net.IPAddress.Parse("127.0.0.2"), GamePort = port });
        // The login alone wouldn't tell which of the two servers the client has ended up on, so
        // the address is part of the condition.
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLoggedIn && NetworkController.Instance.Connector!.Address == $"127.0.0.2:{port}");
    }

    [Fact]
    public void SecretsAreNeitherLoggedNorSaved()
    {
        using var server = StartServer();
        LogIn();
        // Writes the local data now, so that the search below covers its saved form.
        PlayerLocalData.Instance.Save();
        var secrets = SharedSecrets.LoadOrCreate(Folder.Path);
        string[] secretTexts = [PlayerLocalData.Instance.AuthToken, secrets.Salt, .. secrets.Secrets.Values];
        foreach (var secret in secretTexts)
        {
            Assert.DoesNotContain(_log, entry => entry.Contains(secret));
            // Covers the client's settings and the server's account files. The file secrets.json
            // is left out, because holding the secrets is its purpose.
            foreach (var file in Directory.EnumerateFiles(World.Device.Folders.Settings, "*", SearchOption.AllDirectories)
                         .Concat(Directory.EnumerateFiles(Folder.Path, "accounts*"))
                         .Where(file => !file.EndsWith("secrets.json")))
                Assert.DoesNotContain(secret, Read(file));
        }
    }

    /// <summary>An eavesdropper knows the secrets that all clients share, and reads all messages.</summary>
    [Fact]
    public void DeviceIdIsNeverSent()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var (requests, responses) = (proxy.Requests, proxy.Responses);

        var handshake = new HandshakeInbound();
        handshake.Deserialize(ReadBody(responses.FindLast(message => message.OpCode == (int)OpCode.SERVER_HANDSHAKE)));
        // Uses just what an eavesdropper would have: the session secret from the recorded
        // handshake and the shared salt.
        var cipher = new DataEncryption(handshake.SessionSecret, SharedSecrets.LoadOrCreate(Folder.Path).Salt);
        var login = cipher.Decrypt(ReadBody(requests.Find(message => message.OpCode == (int)OpCode.PLAYER_REGISTER_ENCRYPTED)).GetString(isShortString: false));
        // Proves that the decryption worked. With a wrong key, the next check would pass without
        // saying anything.
        Assert.Contains(new LoginKey(World.Device.Id).SecretHash, login);
        Assert.DoesNotContain(World.Device.Id, login);
        // Latin-1 turns each byte into one character, so the id would be found as plain text
        // anywhere in a binary message.
        Assert.All(requests.Concat(responses),
            message => Assert.DoesNotContain(World.Device.Id, System.Text.Encoding.Latin1.GetString(ReadBody(message).Data)));

        static ByteBuf ReadBody(Message message)
        {
            var body = new ByteBuf(0);
            message.ReadBody(body);
            return body;
        }
    }

    private static string Read(string file)
    {
        // The server may still have the file open for writing, which a reader that shares only
        // read access would be refused.
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    [Fact]
    public void ErrorsAreReportedOnceWithThePlayer()
    {
        using var server = StartServer();
        LogIn();
        // Three equal failures must give one report. Guard catches the exceptions, so the loop
        // goes on.
        for (var i = 0; i < 3; i++) Log.Guard(Fail, "a trial");
        Log.Error("elsewhere é");
        var file = Path.Combine(Folder.Path, "errors.jsonl");
        // Two reports, each ended by a line break, split into three pieces, the last of them
        // empty.
        Game.StepUntil(() => File.Exists(file) && Read(file).Split('\n').Length == 3);
        var reports = Read(file)
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(entry => Json.Read<GameLog>(entry)!)
            .OrderBy(report => report.Type).ToList();
        // The reports are sorted by type, so the order in which they reached the file doesn't
        // matter.
        Assert.Equal([GameLogType.Error, GameLogType.Exception], reports.Select(report => report.Type));
        Assert.Equal("elsewhere é", reports[0].Content);
        Assert.StartsWith("a trial: System.InvalidOperationException: as planned at ", reports[1].Content);
        Assert.All(reports, report =>
            Assert.Equal((NetworkController.ConnectionHandler!.PlayerId, DataAccountPlayer.PlayerBasicInfo!.Name), (report.PlayerId, report.UserName)));
        Assert.Contains("\"1\":null,", Read(file));
        // Looks at the raw text, because the parsed report would be the same if the é had been
        // written as an escape sequence.
        Assert.Contains("\"Content\":\"elsewhere é\"", Read(file));

        static void Fail() => throw new InvalidOperationException("as planned");
    }

    private static void Cheat(MoneyType money, int amount) => Cheat(new Resource(ResourceType.Money, (int)money, amount));

    /// <summary>
    /// Tells the server to grant a resource; the client's own data doesn't change, and nothing
    /// waits for the result. The amount is sent in four bytes, so it has to fit an int.
    /// </summary>
    private static void Cheat(Resource gain) => NetworkController.Instance.Connector!.Send(OpCode.FAKE_DATA, new OutboundBuilder()
        .PutLong(1L << (int)CheatDataType.ADD_RESOURCE).PutByte((int)gain.Type).PutInt(gain.Id).PutInt((int)gain.Value).PutInt(0));

    private void OnMessageLogged(LogLevel level, string text) => _log.Add(text);

    /// <summary>
    /// Store under the test's control. It reports sales at once and with transaction ids chosen by
    /// the caller, so that a test can repeat one or make one while offline.
    /// </summary>
    private sealed class TestStore : IStore
    {
        public event Action<Purchase>? Purchased;

        /// <summary>
        /// Grows with each confirmation, repeated transactions included, so tests can wait for its
        /// count.
        /// </summary>
        public List<Purchase> Confirmed { get; } = [];

        public void RegisterProducts(IEnumerable<string> products, Action<bool> done) => done(true);

        public string? GetPrice(string product) => null;

        /// <summary>
        /// Uses transaction "1" each time and never reports a failure. A later Sell with "1" is
        /// therefore a repetition of this purchase.
        /// </summary>
        public void Buy(string product, Action<string>? failed = null) => Sell(product, "1");

        public void Sell(string product, string transaction) => Purchased?.Invoke(new Purchase(product, transaction, "", DateTime.UtcNow, IsTest: false));

        public void ConfirmPurchase(Purchase purchase) => Confirmed.Add(purchase);

        public void RestorePurchases() { }
    }
}
