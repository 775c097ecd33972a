namespace Eightfold.Server.Tests;

/// <summary>The forge screen against a real server: previews, material selection, and delayed or refused requests.</summary>
public sealed class ForgeScreenTests : RealClient
{
    private const int Epic = 2003, Crystal = 3, Piece = 501, Other = 502, Copy = 503, Gold = 1_000_000;

    private readonly GameServer _server;
    private readonly Line _line;

    public ForgeScreenTests()
    {
        _server = Serve();
        _line = new Line(_server.Port);
        Begin();
        OpenCanvas();
    }

    private static ForgeScreen Forge => World.Scenes.Find<ForgeScreen>()!;

    private static Button DoButton => Forge.Object.Child("foot/doButton")!.Get<Button>()!;

    public override void Dispose()
    {
        _line.Dispose();
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>Materials that would exceed the maximum level aren't accepted.</summary>
    [Theory]
    [InlineData(0, 0, 0, 1, 0, 1)]
    [InlineData(0, 100, 0, 1, 1, 2)]
    [InlineData(7, 179, 0, 12, 3, 15)]
    [InlineData(19, 20, 0, 20, 0, 2)]
    [InlineData(20, 0, 1, 6, 0, 4)]
    [InlineData(23, 170, 2, 1, 2, 1)]
    public void WhatIsShownBeforeEnhancingComesTrue(int level, int exp, int stars, int crystals, int pieces, int usedMaterials)
    {
        Give(piece => (piece.Level, piece.Exp, piece.AwakenStar) = (level, exp, stars), pieces);
        Feed(Piece, crystals, pieces);
        var preview = Read("enhanceWork/levelText");
        Press();
        var (clientPiece, serverPiece) = (DataAccountPlayer.Account.FindGear(Piece)!, OnServer(account => account.FindGear(Piece)!));
        Assert.Equal((serverPiece.Level, serverPiece.Exp), (clientPiece.Level, clientPiece.Exp));
        Assert.Contains(serverPiece.Level == level ? $" {level}<" : $"→ {serverPiece.Level}<", preview);
        Assert.Equal(Gold - 500 * usedMaterials, OnServer(account => account.Info.GetMoney(MoneyType.Gold)));
    }

    /// <summary>The bag is reloaded after a reconnect.</summary>
    [Fact]
    public void WhatLiesInTheFireIsntInTheBagAsWell()
    {
        Give(_ => { }, copies: 1);
        Feed(Piece, crystals: 0, copies: 1);
        Fetch();
        Assert.DoesNotContain(Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.SelectableItems, thing => thing is PlayerEquipment { UId: Copy });

        // The reload may also finish during the enhancement, which uses up the selected material.
        AccountDataHandler.GetPlayerData(PlayerDataType.INVENTORY);
        Press();
        Assert.StartsWith("0<", Forge.Object.Child("panel/panelCount")!.Get<Text>()!.Content);
    }

    /// <summary>
    /// Every crystal costs the same amount of gold. So few strong crystals are used, but none stronger than needed, and
    /// no more than the player can pay for.
    /// </summary>
    [Theory]
    [InlineData(Gold, 5, 0, 3)]
    [InlineData(1200, 4, 170, 2)]
    public void FillingLeadsToTheNextBonusForLittleGold(int gold, int level, int exp, int usedCrystals)
    {
        Give(_ =>
        {
            foreach (var crystal in (int[])[1, 5, 6]) Own.Bag.Change(TypeResources.EnhanceCrystal, crystal, 50);
        }, copies: 0);
        _server.Accounts.Change(() => Own.Info.Money[MoneyType.Gold] = gold);
        Fetch();
        Feed(Piece, crystals: 0, copies: 0);
        Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.Fill();
        Press();
        Assert.Equal((level, exp, gold - 500 * usedCrystals),
            OnServer(account => (account.FindGear(Piece)!.Level, account.FindGear(Piece)!.Exp, account.Info.GetMoney(MoneyType.Gold))));
    }

    /// <summary>Of two pairs of boots for a hero without any, the weaker pair is used up.</summary>
    [Fact]
    public void FillingSparesWhatAHeroWouldWear()
    {
        const int bootsId = 4001;
        Give(_ => Own.Bag.Equipments.AddRange(
            [new PlayerEquipment { UId = Copy, Id = bootsId }, new PlayerEquipment { UId = Copy + 1, Id = bootsId, Level = 1 }]), copies: 0);
        _server.Accounts.Change(() => Own.Bag.Change(TypeResources.EnhanceCrystal, Crystal, -50));
        Fetch();
        Feed(Piece, crystals: 0, copies: 0);
        Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.Fill();
        Press();
        Assert.Equal([Copy + 1], OnServer(account => account.Bag.Equipments.Where(piece => piece.Id == bootsId).Select(piece => piece.UId).ToArray()));
    }

    [Theory]
    [InlineData(0, 0, 20)]
    [InlineData(1, 0, 5)]
    [InlineData(1, 1, 5)]
    [InlineData(1, 2, 22)]
    public void WhatIsShownBeforeAwakeningComesTrue(int stars, int steps, int level)
    {
        Give(piece =>
        {
            (piece.Level, piece.AwakenStar, piece.AwakenPreUpLevel) = (level, stars, steps);
            if (stars > 0) piece.AwakenOpt = _server.Rewards.DrawAwakening(piece, _server.Random);
        }, copies: 0);
        ForgeScreen.Open(ForgeMode.Awaken, DataAccountPlayer.Account.FindGear(Piece));
        var (capPreview, bonusPreview) = (Read("awakenWork/cap/capText"), Read("awakenWork/option/optionValue"));
        Press();
        var piece = OnServer(account => account.FindGear(Piece)!);
        Assert.NotEqual((stars, steps), (piece.AwakenStar, piece.AwakenPreUpLevel));
        Assert.Contains(Loaders.AwakenData.Get()!.GetMaxLevel(piece, RarityType.Epic).ToString(Text.Culture), capPreview);
        if (stars > 0)
            Assert.Contains(
                "→ " + OptHelper.GetValueBonus(GameLoaders.AwakenOpts.Get()![piece.AwakenOpt!.Id]!.GetModifier(piece.AwakenOpt).ListStat[0]), bonusPreview);
        Assert.Equal(piece.AwakenOpt!.Value, DataAccountPlayer.Account.FindGear(Piece)!.AwakenOpt!.Value);
    }

    /// <summary>If the player has selected another piece meanwhile, the materials chosen for it stay selected.</summary>
    [Fact]
    public void ALateAnswerConcernsThePieceThatWasMeant()
    {
        Give(_ => { }, copies: 0);
        Feed(Piece, crystals: 4, copies: 0);
        _line.IsStalled = true;
        DoButton.Click();
        Forge.Close();
        Game.Step(60);
        Feed(Other, crystals: 3, copies: 0);
        _line.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((2, 0), (DataAccountPlayer.Account.FindGear(Piece)!.Level, DataAccountPlayer.Account.FindGear(Other)!.Level));
        Assert.StartsWith("3<", Forge.Object.Child("panel/panelCount")!.Get<Text>()!.Content);
        Press();
        Assert.Equal((2, 1), OnServer(account => (account.FindGear(Piece)!.Level, account.FindGear(Other)!.Level)));
        Assert.Equal(Gold - 500 * 7, OnServer(account => account.Info.GetMoney(MoneyType.Gold)));
    }

    [Fact]
    public void ARefusalCostsNothing()
    {
        Give(_ => { }, copies: 0);
        Feed(Piece, crystals: 4, copies: 0);
        _server.Accounts.Change(() => Own.FindGear(Piece)!.Level = 20);
        Press();
        Assert.Equal((Gold, 50, 0), (DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gold),
            DataAccountPlayer.Account.Bag.GetCount(TypeResources.EnhanceCrystal, Crystal), DataAccountPlayer.Account.FindGear(Piece)!.Level));
        Assert.Equal(Gold, OnServer(account => account.Info.GetMoney(MoneyType.Gold)));
        Assert.True(DoButton.IsUsable);
    }

    /// <summary>One of the shops replaces the forge screen, the other opens over it.</summary>
    [Theory]
    [InlineData(MainMenuPanelType.ShopScreen)]
    [InlineData(MainMenuPanelType.WeeklyShop)]
    public void WhoGotWhatHeLackedGoesOn(MainMenuPanelType shop)
    {
        Give(_ => { }, copies: 0);
        DataAccountPlayer.Account.Info.Money[MoneyType.Gold] = 0;
        Feed(Piece, crystals: 4, copies: 0);
        Assert.False(DoButton.Interactable);
        MainMenuCanvas.Open(shop);
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Gold, Gold));
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        Assert.True(DoButton.Interactable);
    }

    /// <summary>The button ignores pointers and keys until the server responds.</summary>
    [Fact]
    public void PressingTwicePaysOnce()
    {
        Give(_ => { }, copies: 0);
        Feed(Piece, crystals: 4, copies: 0);
        Game.Step(60);
        for (var i = 0; i < 3; i++) Game.Press(Key.E, 1, then: 1);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((2, Gold - 500 * 4), OnServer(account => (account.FindGear(Piece)!.Level, account.Info.GetMoney(MoneyType.Gold))));
    }

    /// <summary>The player has to confirm the total price first.</summary>
    [Fact]
    public void SeveralRunesAreTakenOutAtOnce()
    {
        Give(piece => piece.ListSocket = [1001, Runes.EmptySocket, 2001], copies: 0);
        ForgeScreen.Open(ForgeMode.Runes, DataAccountPlayer.Account.FindGear(Piece));
        string[] sockets = ["first", "second", "third"];
        foreach (var socket in sockets) GetSocket(socket).Get<Button>()!.Click();
        Press();
        Assert.Equal([1001, Runes.EmptySocket, 2001], OnServer(account => account.FindGear(Piece)!.ListSocket));
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal([Runes.EmptySocket, Runes.EmptySocket, Runes.EmptySocket], OnServer(account => account.FindGear(Piece)!.ListSocket));
        Assert.Equal((1, 1), OnServer(account => (account.Bag.GetCount(TypeResources.Rune, 1001), account.Bag.GetCount(TypeResources.Rune, 2001))));
        var prices = Loaders.RunePrices.Get()!;
        Assert.Equal(Gold - prices.GetRemoveCost(RarityType.Common).Value - prices.GetRemoveCost(RarityType.Rare).Value,
            OnServer(account => account.Info.GetMoney(MoneyType.Gold)));
        Game.Step(60);
        Assert.DoesNotContain(sockets, socket => GetSocket(socket).Child("rune")!.ActiveSelf);

        static SceneObject GetSocket(string socket) => Forge.Object.Child($"works/runeWork/sockets/{socket}/place")!;
    }

    /// <summary>The card in the bag opens the forge, with the rune selected.</summary>
    [Fact]
    public void ARuneIsFusedFromItsCard()
    {
        const int runeId = 1001;
        Give(_ => Own.Bag.Change(TypeResources.Rune, runeId, 3), copies: 0);
        var card = MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EquipmentScreen)!.Object.GetInChildren<ItemActions>(includeInactive: true)!;
        card.Show(new Resource(TypeResources.Rune, runeId, 3));
        card.PerformMainAction();
        Press();
        Assert.Equal(
            (0, 1), OnServer(account =>
                (account.Bag.GetCount(TypeResources.Rune, runeId), account.Bag.GetCount(TypeResources.Rune, runeId + Runes.NextRarityOffset))));
    }

    private Account Own => _server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;

    [Fact]
    public void OfManyPiecesThreeAreFused()
    {
        Give(_ => { }, copies: 2);
        _server.Accounts.Change(() => Own.Bag.Equipments.ForEach(piece => piece.Level = 1));
        Fetch();
        ForgeScreen.Open(ForgeMode.FuseGear);
        var work = Forge.Object.Child("works/fuseWork")!.Get<TripleFusionView>()!;
        foreach (var piece in (int[])[Piece, Other, Copy]) work.Select(DataAccountPlayer.Account.FindGear(piece)!);
        Forge.Refresh();
        Assert.True(DoButton.Interactable);
    }

    [Fact]
    public void TwoPairsBecomeTwoPieces()
    {
        Give(_ => { }, copies: 2);
        _server.Accounts.Change(() => Own.Bag.Equipments.ForEach(piece => piece.Level = UtilityGame.MAX_EQUIPMENT_LEVEL));
        Fetch();
        ForgeScreen.Open(ForgeMode.FusePairs);
        var work = Forge.Object.Child("works/pairWork")!.Get<PairFusionView>()!;
        for (var piece = Piece; piece < Piece + 4; piece++) work.Select(DataAccountPlayer.Account.FindGear(piece)!);
        Forge.Refresh();
        DoButton.Click();
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(2, DataAccountPlayer.Account.Bag.Equipments.Count(piece => piece.Rarity == RarityType.Unique));
        Assert.Empty(Game.Complaints);
    }

    /// <summary>The player left the forge or closed the game before choosing between the old and new bonuses.</summary>
    [Theory]
    [InlineData(RollKind.Options)]
    [InlineData(RollKind.Values)]
    public void WhatWasDrawnWaitsForItsAnswer(RollKind kind)
    {
        Give(piece => (piece.Level, piece.ListOpt) = (UtilityGame.MAX_EQUIPMENT_LEVEL, [PlayerItemOpt.Create(1, 1)]), copies: 0);
        _server.Accounts.Change(() => Own.Info.Money[Rerolling.CostsOf(Own.FindGear(Piece)!, kind, _server.RuleBook)[0].MoneyType] = Gold);
        Fetch();
        ForgeRequests.Reroll(Piece, kind, () => { });
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var rerolledBonuses = OnServer(account => Json.Write(account.Bag.PendingRerolls[kind].Options));
        Fetch();
        ForgeScreen.Open(ForgeMode.Bonuses, DataAccountPlayer.Account.FindGear(Piece));
        Press();
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((rerolledBonuses, 0), OnServer(account => (Json.Write(account.FindGear(Piece)!.ListOpt), account.Bag.PendingRerolls.Count)));
        Assert.Equal(rerolledBonuses, Json.Write(DataAccountPlayer.Account.FindGear(Piece)!.ListOpt));
    }

    private T OnServer<T>(Func<Account, T> read)
    {
        T result = default!;
        _server.Accounts.Change(() => result = read(Own));
        return result;
    }

    /// <summary>Gives the player two pieces of gear, materials and money.</summary>
    private void Give(Action<PlayerEquipment> configurePiece, int copies)
    {
        _server.Accounts.Change(() =>
        {
            var piece = new PlayerEquipment { UId = Piece, Id = Epic, MainValue = 170 };
            configurePiece(piece);
            Own.Bag.Equipments.AddRange([piece, new PlayerEquipment { UId = Other, Id = Epic, MainValue = 170 }]);
            for (var i = 0; i < copies; i++) Own.Bag.Equipments.Add(new PlayerEquipment { UId = Copy + i, Id = Epic });
            Own.Bag.Change(TypeResources.EnhanceCrystal, Crystal, 50);
            foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.AwakenStone, MoneyType.BasicMaterial]) Own.Info.Money[money] = Gold;
        });
        Fetch();
    }

    private static void Feed(int piece, int crystals, int copies)
    {
        ForgeScreen.Open(ForgeMode.Enhance, DataAccountPlayer.Account.FindGear(piece));
        var work = Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!;
        for (var i = 0; i < crystals; i++) work.Select(new Resource(TypeResources.EnhanceCrystal, Crystal, 1));
        for (var i = 0; i < copies; i++) work.Select(DataAccountPlayer.Account.FindGear(Copy + i)!);
        Forge.Refresh();
    }

    private static string Read(string text) => Forge.Object.Child("works/" + text)!.Get<Text>()!.Content;

    private void Press()
    {
        DoButton.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }
}
