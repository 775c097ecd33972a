/*
 * Runs a game server and a game client together and disturbs the requests between them with broken
 * or stalled connections, a full disk, or forged responses. Where a proxy is used, it is created
 * before the login, so that the client's traffic already passes through it. The usual path is to
 * log in, change the account on the server, fetch it into the client, cause the disturbance, and
 * send a request. The tests then step the game until the request queue is idle, because the client
 * advances through these steps, and check the account on one side or both. Checks and changes of
 * server accounts run inside RunAndSave.
 */
namespace Eightfold.Server.Tests;

/// <summary>Client and server have to agree after each request, whatever happens to the connection.</summary>
public sealed class RequestTests : ClientServerTestBase
{
    /// <summary>The connection breaks before the server has received the request, or before the client has received the response.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RequestsAreProcessedOnceDespiteALostConnection(bool isProcessed)
    {
        // On this Friday, many events are running.
        using var server = StartServer(clock: new ManualClock("2026-01-09"));
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        UnlockEverything(server);
        var panels = CreateMenuCanvas();
        var problems = new List<string>();
        foreach (var request in RequestTestCase.All)
        {
            // The preparation changes the account only on the server. Without the fetch that
            // follows, the client would send the request based on outdated data, and the
            // comparison below would report differences that the request didn't cause.
            server.Accounts.RunAndSave(() => request.Prepare(server, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
            FetchAccount();
            // If the connection breaks at the response, the server has already processed the
            // request and must not process it again when the client repeats it. If it breaks at
            // the request, the repetition is the first one that the server sees.
            if (isProcessed) proxy.BreakAtResponse = request.OpCode;
            else proxy.BreakAtRequest = request.OpCode;
            Game.LoggedProblems.Clear();
            request.Ask();
            Game.StepUntil(() =>
            {
                // Expensive requests need a confirmation.
                if (panels.GetCurrentPanel().OrNull() is ModuleUINotification question) question.ClickBtnYes();
                // Reconnects without the usual delay.
                if (proxy.IsBreakDone) NetworkController.Instance.Connect();
                // An idle queue alone isn't enough, because it may also be idle before the request
                // has reached the proxy. The break has to have happened as well.
                return proxy.IsBreakDone && NetworkController.Instance.Requests.IsIdle;
            });
            // Problems are collected instead of asserted here, so that one run reports the
            // failures of all test cases. The log was cleared before the request, so these entries
            // belong to it.
            problems.AddRange(Game.LoggedProblems.Where(complaint => complaint.StartsWith("LOGIC_CODE")).Select(complaint => $"{request}: {complaint}"));
            problems.AddRange(proxy.Responses.Select(ResponseFormats.Check).OfType<string>());
            proxy.Responses = [];
            // The snapshot has to be taken before the fetch. It holds what the client worked out
            // from the response alone, while the fetch loads the server's state to compare it
            // with.
            var clientAccount = DataAccountPlayer.Snapshot;
            FetchAccount();
            problems.AddRange(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules)
                .Select(difference => $"{request}: {difference}"));
            // Closes panels that the request left open, such as rewards, so that they don't cover
            // the next test case. With fewer than five open panels, the remaining rounds do
            // nothing.
            for (var i = 0; i < 5; i++) panels.GetCurrentPanel()?.Close();
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    /// <summary>The server's disk is full at first. After a retry, the player still gets the victory or the purchase.</summary>
    [Fact]
    public void FailedRequestsCanBeRetried()
    {
        using var server = StartServer(clock: new ManualClock("2026-01-09"));
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        UnlockEverything(server);
        var panels = CreateMenuCanvas();
        // Only the purchase of currency packs and the requests that report a victory in one of the
        // battle modes are tested here.
        foreach (var request in RequestTestCase.All
            .Where(request => request.OpCode == OpCode.SHOP_PURCHASE_CURRENCY_PACK || BattleModes.All.Any(mode => mode.WinRequest == request.OpCode)))
        {
            server.Accounts.RunAndSave(() => request.Prepare(server, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
            FetchAccount();
            // Requests numbered above the limit can't be saved, so a limit of 0 makes the next
            // request fail. It is set after the preparation and the fetch, which still need a
            // working server.
            SimulateFullDisk(server, lastRequest: 0);
            Game.LoggedProblems.Clear();
            request.Ask();
            Game.StepUntil(() =>
            {
                // The wait can end only when no panel is open and the queue is idle. As long as
                // there is a panel, each step answers or closes it and continues, so a question
                // that is still open is never mistaken for the end.
                if (panels.GetCurrentPanel().OrNull() is not { } panel) return NetworkController.Instance.Requests.IsIdle;
                if (panel.OrNull() is ModuleUINotification question)
                {
                    // Makes room for this request, but not for the next one.
                    SimulateFullDisk(server, lastRequest: proxy.Requests.Last(message => message.OpCode == (int)OpCode.REQUEST_NUMBER).ReadLong() + 1);
                    question.ClickBtnYes();
                }
                // A popup with rewards may cover a question.
                else panel.Close();
                return false;
            });
            // Lifts the limit, since the next test case begins with a preparation that has to be
            // saved.
            SimulateFullDisk(server, lastRequest: long.MaxValue);
            // Proves that the request really failed at first. Otherwise the test would also pass
            // if the disk had never been full.
            Assert.Contains(Game.LoggedProblems, complaint => complaint.StartsWith($"{request}: "));
            // A final refusal would fail in the response handler, which is logged like this.
            Assert.DoesNotContain(Game.LoggedProblems, complaint => complaint.StartsWith("answer "));
        }
    }

    /// <summary>Otherwise the player would have to repeat a tutorial step after the next start.</summary>
    [Fact]
    public void FailedUpdatesAreSentAgain()
    {
        using var server = StartServer();
        LogIn();
        SimulateFullDisk(server, lastRequest: 0);
        foreach (var step in (int[])[1001, 1002]) AccountDataHandler.ReportTutorialStep(step, isSkip: false, 0);
        foreach (var mode in (TypeMode[])[TypeMode.PVPMode, TypeMode.TowerMode]) AccountDataHandler.SetFormation(mode, [0]);
        // The queue becomes idle even though the updates failed. Only then is the limit lifted, so
        // that none of them succeeds at the first attempt.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        SimulateFullDisk(server, lastRequest: long.MaxValue);
        // Reloads the formations without the changes.
        FetchAccount(PlayerDataType.HERO_COLLECTION);
        // These 660 steps give the client time to send the failed updates again by itself. No
        // question is answered here.
        Game.Step(11 * 60);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            // Of the two reported steps, 1001 and 1002, the later one has to remain.
            Assert.Equal(1002, account.Info.TutorialStep);
            // Checks the server's heroes and the client's. A missing formation counts as an empty
            // list, so it fails the comparison instead of throwing an exception.
            foreach (var heroes in (PlayerHeroes[])[account.Heroes, DataAccountPlayer.PlayerHeroes!])
                Assert.Equal([[0], [0]], new[] { TypeMode.PVPMode, TypeMode.TowerMode }.Select(mode => heroes.Formations.GetValueOrDefault(mode, [])));
        });
    }

    /// <summary>The server also fails when the client reloads the hero.</summary>
    [Fact]
    public void FailedUpgradesAreRolledBack()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() =>
        {
            foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.SoulUpgrade])
                server.Treasury.Give(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!,
                    new Resource(ResourceType.Money, (int)money, 100_000));
        });
        FetchAccount();
        SimulateFullDisk(server, lastRequest: 0);
        // The client accepts the upgrade at once, before the server has answered. This is the
        // change that has to be undone later.
        Assert.True(HeroRequests.UpgradeStatHero(0, StatType.Health));
        // Sends the upgrade while the disk is still full. If it were left deferred until the limit
        // is lifted, it could succeed, and there would be nothing to roll back.
        NetworkController.Instance.Requests.RunDeferred();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        SimulateFullDisk(server, lastRequest: long.MaxValue);
        Game.Step(11 * 60);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(0, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(0)!.GetStatUpgradeLevel(StatType.Health));
    }

    /// <summary>If the request were sent again after a session on another device, the upgrade would be made and paid twice.</summary>
    [Fact]
    public void UpgradesSentOnExitAreNotRepeated()
    {
        using var server = StartServer();
        LogIn();
        var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
        server.Accounts.RunAndSave(() => (account.Info.Money[MoneyType.Gold], account.Info.Money[MoneyType.SoulUpgrade]) = (100_000, 100_000));
        FetchAccount();
        Assert.True(HeroRequests.UpgradeStatHero(0, StatType.Health));
        NetworkController.Instance.DisconnectGracefully();
        // Requests that remain in this list could be sent again in a later session, so it has to
        // be empty right after the disconnection.
        Assert.Empty(PlayerLocalData.Instance.UnconfirmedRequests);
        // The client doesn't wait for a response when it disconnects, so the server may process
        // the upgrade later. The level is therefore polled until it rises from 0 to 1.
        Game.StepUntil(() =>
        {
            var level = 0;
            server.Accounts.RunAndSave(() => level = account.Heroes.GetPlayerHero(0)!.GetStatUpgradeLevel(StatType.Health));
            return level == 1;
        });
    }

    /// <summary>Repeating the request would buy the pack twice. The client reloads the account instead.</summary>
    [Fact]
    public void UnreadableResponseDoesntRepeatThePurchase()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var panels = CreateMenuCanvas();
        var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
        server.Accounts.RunAndSave(() => server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gem, 100)));
        FetchAccount();
        var pack = PackFamily.Currency.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.GameCurrency);
        // The proxy holds the real response back but still records it. The test can thus wait
        // until the server has made the purchase while the client knows nothing of it.
        proxy.IsStalled = true;
        ShopHandler.Buy(PackFamily.Currency, pack);
        Game.StepUntil(() => proxy.Responses.Exists(message => message.OpCode == (int)OpCode.SHOP_BUY_CURRENCY_BY_MONEY));
        var unreadable = new ByteBuf();
        unreadable.PutShort((short)LogicCode.SUCCESS);
        // The code reports success, but the text after it is a lone opening brace, which is
        // incomplete as JSON.
        unreadable.PutString("{", isShortString: false);
        unreadable.Rewind();
        Assert.True(NetworkController.Instance.Requests.HandleResponse(NetworkController.Instance.Connector!, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, unreadable));
        proxy.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle && panels.CurrentPanel == PanelType.Dialog);
        // In other error messages, this button repeats the request.
        ((ModuleUINotification)panels.GetCurrentPanel()!).ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The price may be taken only once, on the server and in the client. For a pack that costs
        // 30 gems, 70 have to remain, whereas a repeated purchase would leave 40.
        server.Accounts.RunAndSave(() => Assert.Equal(100 - pack.Cost.Value, account.Info.GetMoney(MoneyType.Gem)));
        Assert.Equal(100 - pack.Cost.Value, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));
    }

    /// <summary>New requests need a test case in <see cref="RequestTestCase"/>.</summary>
    [Fact]
    public void EveryRequestHasATestCase()
    {
        using var server = StartServer();
        // The check works in one direction: it finds operations of the server that are neither
        // tested nor listed as exceptions. A failure shows their codes.
        Assert.Empty(server.LoginOperations.Except(RequestTestCase.All.Select(request => request.OpCode))
            .Except(RequestTestCase.ExcludedRequests).Except(RequestTestCase.UnusedRequests));
    }

    /// <summary>
    /// The server deletes the account, but its response gets lost. The client still has to return
    /// to the loading menu instead of waiting for an account that no longer exists.
    /// </summary>
    [Fact]
    public void AccountDeletionSurvivesALostConnection()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        CreateMenuCanvas();
        // The ID is read before the deletion, so that the final check doesn't depend on the
        // client's session.
        var player = NetworkController.ConnectionHandler!.PlayerId;
        proxy.BreakAtResponse = OpCode.DELETE_ACCOUNT;
        AccountDataHandler.DeleteAccount();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu));
        server.Accounts.RunAndSave(() => Assert.Null(server.Accounts.Open(player)));
    }

    [Fact]
    public void RefusedAccountDeletionIsExplained()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var panels = CreateMenuCanvas();
        var secret = PlayerLocalData.Instance.AuthToken;
        // Holds back the server's own response, so that the simulated refusal is the one that the
        // client sees.
        proxy.IsStalled = true;
        AccountDataHandler.DeleteAccount();
        SimulateRefusal(OpCode.DELETE_ACCOUNT, LogicCode.SERVER_ERROR);
        Game.Step(30);
        Assert.Equal(PanelType.Dialog, panels.CurrentPanel);
        Assert.Contains(FindIn<Text>(panels.GetCurrentPanel()!.Object), text => text.Content == LogicCode.SERVER_ERROR.Localize());
        // After a refusal the player keeps the account, so the client must not discard the token
        // needed to log in to it.
        Assert.Equal(secret, PlayerLocalData.Instance.AuthToken);
    }

    /// <summary>
    /// After a timeout, the player is asked whether to retry. A late response still counts and closes the question.
    /// Repeated requests are processed once.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SlowConnectionLosesNoRequests(bool isRetried)
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var panels = CreateMenuCanvas();
        server.Accounts.RunAndSave(() =>
            server.Treasury.Give(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, new Resource(ResourceType.Rune, 1001, 205)));
        FetchAccount();
        proxy.IsStalled = true;
        var responseCount = 0;
        // 100 sales of 2 runes take 200 of the 205, so 5 have to remain. A lost sale would leave
        // more, and a lost or repeated callback would change the response count.
        for (var i = 0; i < 100; i++) BagItemRequests.SellItem(new ItemSellMessage { RuneCounts = { [1001] = 2 } }, () => responseCount++);
        Assert.True(panels.RequestBlocker.IsOpened);
        Game.Step(11 * 60);
        var question = (ModuleUINotification)panels.GetCurrentPanel()!;
        if (isRetried) question.ClickBtnYes();
        proxy.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(100, responseCount);
        // Without a click, the question is still open when the late responses arrive, and they
        // have to close it.
        Assert.False(question.IsOpened || panels.RequestBlocker.IsOpened);
        // This is the client's own count, worked out from the responses. The same check after the
        // fetch covers the server's count.
        Assert.Equal(5, DataAccountPlayer.PlayerInventory!.GetCount(ResourceType.Rune, 1001));
        FetchAccount();
        Assert.Equal(5, DataAccountPlayer.PlayerInventory!.GetCount(ResourceType.Rune, 1001));
    }

    /// <summary>Account data requested before a sale doesn't include it, even if both responses have to be sent again.</summary>
    [Fact]
    public void OutdatedAccountDataDoesntUndoASale()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
        server.Accounts.RunAndSave(() => server.Treasury.Give(account, new Resource(ResourceType.Rune, 1001, 9)));
        FetchAccount();
        proxy.IsStalled = true;
        AccountDataHandler.RequestParts(PlayerDataType.INVENTORY);
        BagItemRequests.SellItem(new ItemSellMessage { RuneCounts = { [1001] = 2 } });
        // Waits until the server has made the sale, which leaves 7 of 9 runes. The inventory
        // requested before it may still show 9.
        Game.StepUntil(() =>
        {
            var remaining = 0;
            server.Accounts.RunAndSave(() => remaining = account.Bag.GetCount(ResourceType.Rune, 1001));
            return remaining == 7;
        });
        // Disconnecting before the proxy continues keeps the held responses from arriving over the
        // old connection, so the client has to ask for them again.
        NetworkController.Instance.Connector!.Disconnect();
        proxy.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(7, DataAccountPlayer.PlayerInventory!.GetCount(ResourceType.Rune, 1001));
    }

    /// <summary>Changes that the client makes without waiting for the server are newer than account data requested before them.</summary>
    [Fact]
    public void OutdatedAccountDataDoesntUndoLocalChanges()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        proxy.IsStalled = true;
        AccountDataHandler.RequestParts(PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION);
        // The formation changes in the client while the response with the older hero data is still
        // held back. That response arrives afterwards and must not restore the previous formation.
        AccountDataHandler.SetFormation(TypeMode.PVPMode, [0]);
        proxy.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal([0], DataAccountPlayer.PlayerHeroes!.Formations.GetValueOrDefault(TypeMode.PVPMode, []));
    }

    /// <summary>The player is waiting for a response. A question about a retry would be pointless after this message.</summary>
    [Fact]
    public void DisconnectReasonStaysVisible()
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort);
        LogIn();
        var panels = CreateMenuCanvas();
        proxy.BreakAtRequest = OpCode.DAILY_REWARD_CLAIM;
        server.Accounts.RunAndSave(() => server.Push(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, OpCode.SERVER_DISCONNECT,
            push => push.PutByte((byte)DisconnectReason.ANOTHER_DEVICE_LOGIN)));
        // The message has to be visible before the claim is made, because the test is about a
        // later question replacing it.
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        DailyLoginHandler.ClaimDailyReward(withAdBonus: false);
        // Long enough for the claim, whose request is cut off by the proxy, to time out.
        Game.Step(11 * 60);
        Assert.Contains(FindIn<Text>(panels.GetCurrentPanel()!.Object), text => text.Content == "another_device_login".Localize());
    }

    /// <summary>Unlocks all features, and gives the player the money for purchases in the store.</summary>
    private static void UnlockEverything(GameServer server) => server.Accounts.RunAndSave(() =>
    {
        // Needs a logged-in client, because the player's ID comes from its connection. The client
        // sees the changes only after the next fetch.
        var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
        // The balance is in cents, so this is 10,000.00 in the store's currency.
        account.Get<PlayerShop>().PocketMoney.BalanceCents = 1_000_000;
        FeatureUnlocker.UnlockAll(server, account);
    });
}
