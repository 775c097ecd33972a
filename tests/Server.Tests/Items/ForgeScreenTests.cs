/*
 * Drives the client's forge screen against a server started for the test, and compares what the
 * screen announces with what both accounts hold afterwards. A test usually fills the server
 * account with GiveGearAndMaterials, which also reloads the client's copy, then opens a forge
 * mode, selects items and clicks the action button. ClickActionButton steps the game until no
 * request is pending, so results can be read right after it. Client state comes from
 * DataAccountPlayer.Account and server state from ReadServerAccount. Changing the server account
 * without FetchAccount leaves the client outdated, which some tests do on purpose.
 */
namespace Eightfold.Server.Tests;

/// <summary>The forge screen against a real server: previews, material selection, and delayed or refused requests.</summary>
public sealed class ForgeScreenTests : ClientServerTestBase
{
    private const int EpicHelmId = 2003, CommonArmourId = 3001, EpicCrystalId = 3;
    /// <summary>
    /// Material pieces are numbered upwards from 503, directly after the two main pieces, so a loop
    /// from PieceUid can run over all of them.
    /// </summary>
    private const int PieceUid = 501, OtherPieceUid = 502, FirstMaterialUid = 503, InitialGold = 1_000_000;

    private readonly GameServer _server;
    private readonly ConnectionProxy _connection;

    /// <summary>
    /// The proxy needs the port of the running server, so the server starts first. xUnit creates a
    /// new instance for each test case, so no case sees the account changes of another.
    /// </summary>
    public ForgeScreenTests()
    {
        _server = StartServer();
        _connection = new ConnectionProxy(_server.GamePort);
        LogIn();
        CreateMenuCanvas();
    }

    /// <summary>
    /// Looked up on each use, because tests close the screen, reopen it or cover it with another
    /// one.
    /// </summary>
    private static ForgeScreen Forge => World.Scenes.Find<ForgeScreen>()!;

    private static Button ActionButton => Forge.Object.Child("foot/doButton")!.Get<Button>()!;

    public override void Dispose()
    {
        _connection.Dispose();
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
    public void EnhancementPreviewMatchesResult(int level, int exp, int stars, int crystals, int materialPieces, int usedMaterials)
    {
        // An epic piece needs 180 experience per level. An epic crystal gives 90 and an unenhanced
        // epic helm 180. In the second case 100 + 90 + 180 = 370 makes level 2. In the fourth,
        // level 20 is the maximum and 160 are missing, so 2 of 20 crystals are taken. In the last,
        // the crystal alone reaches level 24, and both helms are turned down.
        GiveGearAndMaterials(piece => (piece.Level, piece.Exp, piece.AwakeningStars) = (level, exp, stars), materialPieces);
        SelectMaterials(PieceUid, crystals, materialPieces);
        // Has to be read before the click, since enhancing changes the text.
        var preview = ReadText("enhanceWork/levelText");
        ClickActionButton();
        var (clientPiece, serverPiece) = (DataAccountPlayer.Account.FindGear(PieceUid)!, ReadServerAccount(account => account.FindGear(PieceUid)!));
        Assert.Equal((serverPiece.Level, serverPiece.Exp), (clientPiece.Level, clientPiece.Exp));
        // The space or arrow before the number and the "<" after it delimit it, so that level 2
        // isn't found in "20". Without a level gained, no arrow is expected.
        Assert.Contains(serverPiece.Level == level ? $" {level}<" : $"→ {serverPiece.Level}<", preview);
        // The price counts accepted materials, not those the test tried to select.
        Assert.Equal(InitialGold - 500 * usedMaterials, ReadServerAccount(account => account.Info.GetMoney(MoneyType.Gold)));
    }

    /// <summary>The bag is reloaded after a reconnect.</summary>
    [Fact]
    public void SelectedMaterialIsNotListedInBagAfterReload()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 1);
        SelectMaterials(PieceUid, crystals: 0, materialPieces: 1);
        // Loads the account anew while the material is selected in the open forge.
        FetchAccount();
        Assert.DoesNotContain(Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.SelectableItems,
            thing => thing is EquipmentPiece { UId: FirstMaterialUid });

        // The reload may also finish during the enhancement, which uses up the selected material.
        AccountDataHandler.RequestParts(PlayerDataType.INVENTORY);
        // The reload is still under way at this click. Waiting for idle covers both requests,
        // whichever ends first.
        ClickActionButton();
        // The consumed material must not linger in the selection, whose count has to be back at
        // zero.
        Assert.StartsWith("0<", Forge.Object.Child("panel/panelCount")!.Get<Text>()!.Content);
    }

    /// <summary>
    /// Every crystal costs the same amount of gold. So few strong crystals are used, but none stronger than needed, and
    /// no more than the player can pay for.
    /// </summary>
    [Theory]
    [InlineData(InitialGold, 5, 0, 3)]
    [InlineData(1200, 4, 170, 2)]
    public void AutoFillReachesNextBonusCheaply(int gold, int level, int exp, int usedCrystals)
    {
        GiveGearAndMaterials(_ =>
        {
            // These come on top of the 50 epic crystals that every test gets, so the fill can
            // choose between four strengths.
            foreach (var crystal in (int[])[1, 5, 6]) ServerAccount.Bag.Change(ResourceType.EnhanceCrystal, crystal, 50);
        }, materialPieces: 0);
        // Set separately because GiveGearAndMaterials assigns the initial gold after running the
        // callback, and would overwrite the amount. With 1200 gold, two crystals at 500 each are
        // affordable. They bring 4 × 180 + 170 = 890 experience, just short of the 900 for level
        // 5, and 200 gold remain.
        _server.Accounts.RunAndSave(() => ServerAccount.Info.Money[MoneyType.Gold] = gold);
        FetchAccount();
        // With no materials to select, this just opens the forge for the piece.
        SelectMaterials(PieceUid, crystals: 0, materialPieces: 0);
        Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.Fill();
        ClickActionButton();
        Assert.Equal((level, exp, gold - 500 * usedCrystals),
            ReadServerAccount(account => (account.FindGear(PieceUid)!.Level, account.FindGear(PieceUid)!.Exp, account.Info.GetMoney(MoneyType.Gold))));
    }

    /// <summary>Each level adds less than one to the armour of a common piece.</summary>
    [Fact]
    public void EnhancedStatIsTheAnnouncedOne()
    {
        // The fractional start value matters: with steps below one, a preview that rounds
        // differently from the result would show up.
        GiveGearAndMaterials(piece => (piece.Id, piece.MainStatValue) = (CommonArmourId, 4.2f), materialPieces: 0);
        for (var levelUps = 0; levelUps < 3; levelUps++)
        {
            SelectMaterials(PieceUid, crystals: levelUps + 1, materialPieces: 0);
            // Cuts out the number between the arrow and the next tag. Without an arrow the index
            // fails, and so does the test.
            var announced = ReadText("enhanceWork/main/mainValue").Split("→ ")[1].Split('<')[0];
            ClickActionButton();
            // With nothing selected any more, the text must be the bare number that was announced.
            Assert.Equal(announced, ReadText("enhanceWork/main/mainValue"));
        }
    }

    /// <summary>
    /// Fills the bag with 50 pieces for the first mode and one of each rune for the second, so that
    /// there is something to scroll. The piece gets an empty socket for the runes.
    /// </summary>
    [Fact]
    public void ItemsOfAnotherOperationStartAtTop()
    {
        GiveGearAndMaterials(piece =>
        {
            piece.Sockets = [Runes.EmptySocket];
            foreach (var rune in _server.GetTable(AssetPaths.Runes).All) ServerAccount.Bag.Change(ResourceType.Rune, rune.Id, 1);
        }, materialPieces: 50);
        ForgeScreen.Open(ForgeMode.Enhance, DataAccountPlayer.Account.FindGear(PieceUid));
        Game.Step(60);
        var list = FindIn<ScrollView>(Forge.Object.Child("panel/inventory")!)[0];
        list.ScrollTo(list.MaxPosition);
        // Makes sure the list really was scrolled. Otherwise a position of 0 after the switch
        // would prove nothing.
        Assert.True(list.Position.Y > 0);
        Forge.SwitchMode(ForgeMode.ChangeRunes);
        Game.Step(1);
        Assert.Equal(0, list.Position.Y);
    }

    /// <summary>Of two pairs of boots for a hero without any, the weaker pair is used up.</summary>
    [Fact]
    public void AutoFillSparesBestGearForEmptySlot()
    {
        const int bootsId = 4001;
        GiveGearAndMaterials(_ => ServerAccount.Bag.Equipments.AddRange(
            [new EquipmentPiece { UId = FirstMaterialUid, Id = bootsId }, new EquipmentPiece { UId = FirstMaterialUid + 1, Id = bootsId, Level = 1 }]),
                materialPieces: 0);
        // Takes away the crystals so that the fill has to resort to gear. This can't happen in the
        // callback above, which runs before the crystals are handed out.
        _server.Accounts.RunAndSave(() => ServerAccount.Bag.Change(ResourceType.EnhanceCrystal, EpicCrystalId, -50));
        FetchAccount();
        SelectMaterials(PieceUid, crystals: 0, materialPieces: 0);
        Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!.Fill();
        ClickActionButton();
        // The pair with level 1 remains, and the one with level 0 is gone.
        Assert.Equal([FirstMaterialUid + 1],
            ReadServerAccount(account => account.Bag.Equipments.Where(piece => piece.Id == bootsId).Select(piece => piece.UId).ToArray()));
    }

    /// <summary>
    /// Levels 20 and 22 are the maximum for no star and for one star.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 20)]
    [InlineData(1, 0, 5)]
    [InlineData(1, 1, 5)]
    [InlineData(1, 2, 22)]
    public void AwakeningPreviewMatchesResult(int stars, int steps, int level)
    {
        GiveGearAndMaterials(piece =>
        {
            (piece.Level, piece.AwakeningStars, piece.AwakeningSteps) = (level, stars, steps);
            // Drawn after the stars and steps are set, since the draw receives the piece. A piece
            // without stars starts without a bonus.
            if (stars > 0) piece.AwakeningBonus = _server.Rewards.DrawAwakeningBonus(piece, _server.Random);
        }, materialPieces: 0);
        ForgeScreen.Open(ForgeMode.Awaken, DataAccountPlayer.Account.FindGear(PieceUid));
        // Both texts describe the coming state, so they are read before the click changes the
        // piece.
        var (capPreview, bonusPreview) = (ReadText("awakenWork/cap/capText"), ReadText("awakenWork/option/optionValue"));
        ClickActionButton();
        var piece = ReadServerAccount(account => account.FindGear(PieceUid)!);
        // Proves that the awakening took place. A refused one would leave the old state, against
        // which the later checks could pass by accident.
        Assert.NotEqual((stars, steps), (piece.AwakeningStars, piece.AwakeningSteps));
        Assert.Contains(AssetPaths.AwakenData.Get()!.GetMaxLevel(piece, RarityType.Epic).ToString(Text.Culture), capPreview);
        // A first awakening has no earlier bonus to preview, so the text is checked for the others
        // only.
        if (stars > 0)
            Assert.Contains(
                "→ " + StatFormatter.FormatBonus(GameAssetPaths.AwakenBonuses.Get()![piece.AwakeningBonus!.Id]!.GetModifier(piece.AwakeningBonus).Stats[0]),
                    bonusPreview);
        // Covers the first awakening as well: client and server must agree on the value of the
        // bonus.
        Assert.Equal(piece.AwakeningBonus!.Value, DataAccountPlayer.Account.FindGear(PieceUid)!.AwakeningBonus!.Value);
    }

    /// <summary>If the player has selected another piece meanwhile, the materials chosen for it stay selected.</summary>
    [Fact]
    public void LateResponseAppliesToOriginalPiece()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 0);
        SelectMaterials(PieceUid, crystals: 4, materialPieces: 0);
        // Holds back the traffic so that the response arrives after the player has moved on. The
        // button is clicked directly, because ClickActionButton would wait for that response.
        _connection.IsStalled = true;
        ActionButton.Click();
        Forge.Close();
        Game.Step(60);
        SelectMaterials(OtherPieceUid, crystals: 3, materialPieces: 0);
        _connection.IsStalled = false;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Four crystals give 360 experience, which is two levels for the first piece. The second
        // piece must not receive them.
        Assert.Equal((2, 0), (DataAccountPlayer.Account.FindGear(PieceUid)!.Level, DataAccountPlayer.Account.FindGear(OtherPieceUid)!.Level));
        Assert.StartsWith("3<", Forge.Object.Child("panel/panelCount")!.Get<Text>()!.Content);
        // The kept selection must also work: three crystals give 270 experience, one level for the
        // second piece. Together seven crystals are paid for.
        ClickActionButton();
        Assert.Equal((2, 1), ReadServerAccount(account => (account.FindGear(PieceUid)!.Level, account.FindGear(OtherPieceUid)!.Level)));
        Assert.Equal(InitialGold - 500 * 7, ReadServerAccount(account => account.Info.GetMoney(MoneyType.Gold)));
    }

    /// <summary>
    /// The server raises the piece to its maximum level behind the client's back. The client still
    /// sees level 0, offers the enhancement, and has to cope with the refusal.
    /// </summary>
    [Fact]
    public void RefusedEnhancementCostsNothing()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 0);
        SelectMaterials(PieceUid, crystals: 4, materialPieces: 0);
        _server.Accounts.RunAndSave(() => ServerAccount.FindGear(PieceUid)!.Level = 20);
        ClickActionButton();
        // Gold, crystals and level on the client must be what they were before the click.
        Assert.Equal((InitialGold, 50, 0), (DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gold),
            DataAccountPlayer.Account.Bag.GetCount(ResourceType.EnhanceCrystal, EpicCrystalId), DataAccountPlayer.Account.FindGear(PieceUid)!.Level));
        Assert.Equal(InitialGold, ReadServerAccount(account => account.Info.GetMoney(MoneyType.Gold)));
        // A refusal has to release the button too, or the player couldn't try again.
        Assert.True(ActionButton.IsUsable);
    }

    /// <summary>One of the shops replaces the forge screen, the other opens over it.</summary>
    [Theory]
    [InlineData(PanelType.ShopScreen)]
    [InlineData(PanelType.WeeklyShop)]
    public void ButtonIsEnabledAfterBuyingGold(PanelType shop)
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 0);
        // Only the client's gold is emptied. That is enough, as no enhancement is sent here and
        // the button judges by the client's account.
        DataAccountPlayer.Account.Info.Money[MoneyType.Gold] = 0;
        SelectMaterials(PieceUid, crystals: 4, materialPieces: 0);
        Assert.False(ActionButton.Interactable);
        MainMenuCanvas.Open(shop);
        // Arrives while the shop is open, so the forge has to notice the new balance by the time
        // the shop is closed.
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Gold, InitialGold));
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        Assert.True(ActionButton.Interactable);
    }

    /// <summary>The button ignores pointers and keys until the server responds.</summary>
    [Fact]
    public void RepeatedKeyPressEnhancesOnce()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 0);
        SelectMaterials(PieceUid, crystals: 4, materialPieces: 0);
        Game.Step(60);
        // Each press lasts one frame with one frame after it, and nothing waits for the server in
        // between.
        for (var i = 0; i < 3; i++) Game.Press(Key.E, 1, framesAfterRelease: 1);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The other 46 crystals and the gold would allow further enhancements, so a repeated one
        // would show in the price or level.
        Assert.Equal((2, InitialGold - 500 * 4), ReadServerAccount(account => (account.FindGear(PieceUid)!.Level, account.Info.GetMoney(MoneyType.Gold))));
    }

    /// <summary>The player has to confirm the total price first.</summary>
    [Fact]
    public void SeveralRunesAreRemovedAtOnce()
    {
        // The empty socket in the middle is selected along with the others, and must neither cost
        // anything nor block the removal.
        GiveGearAndMaterials(piece => piece.Sockets = [1001, Runes.EmptySocket, 2001], materialPieces: 0);
        ForgeScreen.Open(ForgeMode.ChangeRunes, DataAccountPlayer.Account.FindGear(PieceUid));
        string[] sockets = ["first", "second", "third"];
        foreach (var socket in sockets) GetSocket(socket).Get<Button>()!.Click();
        ClickActionButton();
        // The click has merely opened the question, so the server still has all runes in place.
        Assert.Equal([1001, Runes.EmptySocket, 2001], ReadServerAccount(account => account.FindGear(PieceUid)!.Sockets));
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal([Runes.EmptySocket, Runes.EmptySocket, Runes.EmptySocket], ReadServerAccount(account => account.FindGear(PieceUid)!.Sockets));
        Assert.Equal((1, 1), ReadServerAccount(account => (account.Bag.GetCount(ResourceType.Rune, 1001), account.Bag.GetCount(ResourceType.Rune, 2001))));
        var prices = AssetPaths.RuneCosts.Get()!;
        // One price per removed rune, by its rarity: 1001 is common and 2001 rare.
        Assert.Equal(InitialGold - prices.GetRemoveCost(RarityType.Common).Value - prices.GetRemoveCost(RarityType.Rare).Value,
            ReadServerAccount(account => account.Info.GetMoney(MoneyType.Gold)));
        Game.Step(60);
        Assert.DoesNotContain(sockets, socket => GetSocket(socket).Child("rune")!.ActiveSelf);

        static SceneObject GetSocket(string socket) => Forge.Object.Child($"works/runeWork/sockets/{socket}/place")!;
    }

    /// <summary>The card in the bag opens the forge, with the rune selected.</summary>
    [Fact]
    public void RuneCanBeFusedFromItsCard()
    {
        const int runeId = 1001;
        GiveGearAndMaterials(_ => ServerAccount.Bag.Change(ResourceType.Rune, runeId, 3), materialPieces: 0);
        // The card may be inactive until an item is shown, so inactive children are searched too.
        var card = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!.Object.GetInChildren<ItemActions>(includeInactive: true)!;
        card.Show(new Resource(ResourceType.Rune, runeId, 3));
        card.PerformMainAction();
        // Nothing is selected by the test itself. The fusion succeeds only if the card has passed
        // on its rune.
        ClickActionButton();
        Assert.Equal(
            (0, 1), ReadServerAccount(account =>
                (account.Bag.GetCount(ResourceType.Rune, runeId), account.Bag.GetCount(ResourceType.Rune, runeId + Runes.NextRarityIdOffset))));
    }

    /// <summary>
    /// Opened anew on each access, by the id of the logged-in client, so it needs a login. The
    /// tests use it inside RunAndSave, which also saves their changes.
    /// </summary>
    private Account ServerAccount => _server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;

    /// <summary>
    /// Four pieces are in the bag and three are chosen, so the spare one must not get in the way.
    /// They are raised to level 1 because fusing three refuses level 0.
    /// </summary>
    [Fact]
    public void ThreeOfSeveralPiecesCanBeFused()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 2);
        _server.Accounts.RunAndSave(() => ServerAccount.Bag.Equipments.ForEach(piece => piece.Level = 1));
        FetchAccount();
        ForgeScreen.Open(ForgeMode.FuseGear);
        var modeView = Forge.Object.Child("works/fuseWork")!.Get<TripleFusionView>()!;
        foreach (var piece in (int[])[PieceUid, OtherPieceUid, FirstMaterialUid]) modeView.Select(DataAccountPlayer.Account.FindGear(piece)!);
        Forge.Refresh();
        Assert.True(ActionButton.Interactable);
    }

    /// <summary>
    /// Fusing in pairs is tested with pieces of the maximum level. The four epic helms have
    /// consecutive ids, 501 to 504, and must end up as two unique pieces.
    /// </summary>
    [Fact]
    public void TwoPairsFuseIntoTwoPieces()
    {
        GiveGearAndMaterials(_ => { }, materialPieces: 2);
        _server.Accounts.RunAndSave(() => ServerAccount.Bag.Equipments.ForEach(piece => piece.Level = UtilityGame.MAX_EQUIPMENT_LEVEL));
        FetchAccount();
        ForgeScreen.Open(ForgeMode.FuseEnhancedPairs);
        var modeView = Forge.Object.Child("works/pairWork")!.Get<PairFusionView>()!;
        for (var piece = PieceUid; piece < PieceUid + 4; piece++) modeView.Select(DataAccountPlayer.Account.FindGear(piece)!);
        Forge.Refresh();
        ActionButton.Click();
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(2, DataAccountPlayer.Account.Bag.Equipments.Count(piece => piece.Rarity == RarityType.Unique));
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>The player left the forge or closed the game before choosing between the old and new bonuses.</summary>
    [Theory]
    [InlineData(RerollKind.Options)]
    [InlineData(RerollKind.Values)]
    public void PendingRerollCanBeAcceptedLater(RerollKind kind)
    {
        GiveGearAndMaterials(piece => (piece.Level, piece.Bonuses) = (UtilityGame.MAX_EQUIPMENT_LEVEL, [RolledBonus.Create(1, 1)]), materialPieces: 0);
        _server.Accounts.RunAndSave(() =>
            ServerAccount.Info.Money[Rerolling.CostsOf(ServerAccount.FindGear(PieceUid)!, kind, _server.RuleBook)[0].MoneyType] = InitialGold);
        FetchAccount();
        // Sent without the forge being open. The response is left unanswered, as if the player had
        // gone away before choosing.
        ForgeRequests.Reroll(PieceUid, kind, () => { });
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Stored as text, which stays as it is when the account changes later and can be compared
        // by content.
        var rerolledBonuses = ReadServerAccount(account => Json.Write(account.Bag.PendingRerolls[kind].Bonuses));
        FetchAccount();
        ForgeScreen.Open(ForgeMode.RerollBonuses, DataAccountPlayer.Account.FindGear(PieceUid));
        ClickActionButton();
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The accepted bonuses are on the piece, and the choice is no longer pending.
        Assert.Equal((rerolledBonuses, 0), ReadServerAccount(account => (Json.Write(account.FindGear(PieceUid)!.Bonuses), account.Bag.PendingRerolls.Count)));
        Assert.Equal(rerolledBonuses, Json.Write(DataAccountPlayer.Account.FindGear(PieceUid)!.Bonuses));
    }

    /// <summary>The player draws again while the first value is still blinking, and then draws another awakening bonus.</summary>
    [Fact]
    public void RerolledBonusReplacesPreviousOneCompletely()
    {
        GiveGearAndMaterials(piece => (piece.Level, piece.Bonuses, piece.AwakeningStars, piece.AwakeningBonus) =
            (UtilityGame.MAX_EQUIPMENT_LEVEL, [RolledBonus.Create(3, 50)], 1, RolledBonus.Create(1, 0.02f)), materialPieces: 0);
        ForgeScreen.Open(ForgeMode.RerollBonuses, DataAccountPlayer.Account.FindGear(PieceUid));
        // Five frames end this step while the value still blinks, so the next bonus has to take
        // over from a running animation.
        Assert.Equal(("+45", TextColors.Bad), ShowReroll(RerollKind.Values, RolledBonus.Create(3, 45), frames: 5));
        Assert.Equal(("+50", TextColors.Good), ShowReroll(RerollKind.Values, RolledBonus.Create(3, 50), frames: 120));
        Assert.Equal(("+45", TextColors.Bad), ShowReroll(RerollKind.Values, RolledBonus.Create(3, 45), frames: 120));
        // Another kind of reroll must not inherit the colour of the last comparison.
        Assert.Equal(("+2%", Color.White), ShowReroll(RerollKind.Awakening, RolledBonus.Create(2, 0.02f), frames: 120));

        (string, Color) ShowReroll(RerollKind kind, RolledBonus bonus, int frames)
        {
            var pendingRerolls = DataAccountPlayer.Account.Bag.PendingRerolls;
            // Puts the reroll straight into the client's account without asking the server.
            // Clearing first leaves one pending kind, so the screen can't pick an older one.
            pendingRerolls.Clear();
            pendingRerolls[kind] = new PendingReroll { ItemUId = PieceUid, Bonuses = [bonus] };
            Forge.SwitchMode(ForgeMode.RerollBonuses);
            Game.Step(frames);
            var value = FindIn<BonusRow>(Forge.Object.Child("works/bonusWork/right/new")!)[0].Object.Child("head/value")!.Get<Text>()!;
            return (value.Content, value.Color);
        }
    }

    /// <summary>
    /// Carries a value out of RunAndSave through a captured variable. If the value is an object,
    /// the caller gets the reference that the callback returned, so contents to be kept for later
    /// should be converted inside the callback.
    /// </summary>
    private T ReadServerAccount<T>(Func<Account, T> read)
    {
        T result = default!;
        _server.Accounts.RunAndSave(() => result = read(ServerAccount));
        return result;
    }

    /// <summary>Gives the player two pieces of gear, materials and money.</summary>
    private void GiveGearAndMaterials(Action<EquipmentPiece> configurePiece, int materialPieces)
    {
        _server.Accounts.RunAndSave(() =>
        {
            var piece = new EquipmentPiece { UId = PieceUid, Id = EpicHelmId, MainStatValue = 170 };
            // Runs after the defaults, so it can override them, but before the crystals and money
            // are added. Amounts of those have to be changed in a separate step afterwards.
            configurePiece(piece);
            ServerAccount.Bag.Equipments.AddRange([piece, new EquipmentPiece { UId = OtherPieceUid, Id = EpicHelmId, MainStatValue = 170 }]);
            for (var i = 0; i < materialPieces; i++) ServerAccount.Bag.Equipments.Add(new EquipmentPiece { UId = FirstMaterialUid + i, Id = EpicHelmId });
            ServerAccount.Bag.Change(ResourceType.EnhanceCrystal, EpicCrystalId, 50);
            foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.AwakenStone, MoneyType.BasicMaterial]) ServerAccount.Info.Money[money] = InitialGold;
        });
        // Without this the client wouldn't know the new items, and the tests couldn't select them.
        FetchAccount();
    }

    /// <summary>
    /// Opens the forge for the piece and selects materials one at a time, crystals before gear. The
    /// order counts near the maximum level, where the first ones are accepted and the rest turned
    /// down.
    /// </summary>
    private static void SelectMaterials(int piece, int crystals, int materialPieces)
    {
        ForgeScreen.Open(ForgeMode.Enhance, DataAccountPlayer.Account.FindGear(piece));
        var modeView = Forge.Object.Child("works/enhanceWork")!.Get<EnhanceView>()!;
        for (var i = 0; i < crystals; i++) modeView.Select(new Resource(ResourceType.EnhanceCrystal, EpicCrystalId, 1));
        for (var i = 0; i < materialPieces; i++) modeView.Select(DataAccountPlayer.Account.FindGear(FirstMaterialUid + i)!);
        Forge.Refresh();
    }

    private static string ReadText(string path) => Forge.Object.Child("works/" + path)!.Get<Text>()!.Content;

    /// <summary>
    /// Suits actions that send a request as well as those that first ask for confirmation. After
    /// the latter, the test has to click the yes button and wait again.
    /// </summary>
    private void ClickActionButton()
    {
        ActionButton.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }
}
