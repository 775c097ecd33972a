/*
 * Drives the sale mode of the equipment screen with a client that talks to a test server. Each
 * test starts a server, logs in and creates the menu canvas before it opens the screen. Tests that
 * need particular gear write it to the server's account first and then fetch it, because the
 * screen shows the client's copy. Sales go through the sale panel, and the tests wait for the
 * request queue to become idle before they compare what is left.
 */
namespace Eightfold.Server.Tests;

public sealed class GearSaleScreenTests : ClientServerTestBase
{
    private const int CommonHelmId = 2001, EpicHelmId = 2003, LegendaryHelmId = 2005, CommonBootsId = 4001;

    /// <summary>
    /// Sells only the selected rarities, and only the equipment slot that the player is looking at. Spares locked and
    /// equipped gear, and boots for a hero who has none.
    /// </summary>
    [Theory]
    [InlineData(new[] { "common", "rare", "epic" }, new[] { 901, 903 })]
    [InlineData(new[] { "epic" }, new[] { 903 })]
    [InlineData(new[] { "ultimate" }, new int[0])]
    [InlineData(new[] { "common", "rare", "epic" }, new int[0], "armor")]
    [InlineData(new[] { "common" }, new[] { 901 }, "helm")]
    public void AutomaticSelectionRespectsFilters(string[] rarities, int[] expectedSold, string? slot = null)
    {
        // With common, rare and epic selected, 901 and 903 are sold. 902 is locked, 904 is
        // legendary, 905 is worn and 906 is boots for an empty slot. The armor case sells nothing
        // because the bag holds only helms and boots.
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(player)!;
            account.Bag.Equipments =
            [
                new EquipmentPiece { UId = 901, Id = CommonHelmId }, new EquipmentPiece { UId = 902, Id = CommonHelmId, IsLocked = true },
                new EquipmentPiece { UId = 903, Id = EpicHelmId }, new EquipmentPiece { UId = 904, Id = LegendaryHelmId },
                new EquipmentPiece { UId = 906, Id = CommonBootsId },
            ];
            // The worn helm makes the helms in the bag candidates for the sale, since gear for an
            // empty slot is spared. Its own id, 905, must be among the remaining ones in every
            // case.
            account.Heroes.Heroes[0].SetEquipment((int)EquipmentType.Helm, new EquipmentPiece { UId = 905, Id = CommonHelmId });
        });
        FetchAccount();

        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!;
        // The slot is chosen before the sale begins. Without a slot, the screen keeps the view it
        // opened with.
        if (slot is not null) screen.Object.Child($"stand/slots/{slot}")!.GetInChildren<Button>()!.Click();
        screen.BeginSale();
        // Sets all six toggles, off as well as on, so the result doesn't depend on their initial
        // state. This has to happen before AddWeakest, which selects by them.
        foreach (var rarity in (string[])["common", "rare", "epic", "unique", "legendary", "ultimate"])
            screen.Object.Child($"bagPanel/selling/grades/{rarity}")!.Get<Toggle>()!.On = rarities.Contains(rarity);
        screen.AddWeakest();
        screen.Object.Child("sale/saleBoard")!.Get<SalePanel>()!.Sell();
        // The sale is a request to the server, so the client's account is only compared once no
        // request is pending.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);

        // Except keeps the ascending order, so both sides can be compared as sorted lists: without
        // 901 and 903, the list is 902, 904, 905, 906.
        int[] remaining = [.. new[] { 901, 902, 903, 904, 905, 906 }.Except(expectedSold)];
        Assert.Equal(remaining, DataAccountPlayer.Account.AllGear().Select(piece => piece.UId).Order());
        // Checks the server's account too, since the client could show a sale that the server did
        // not carry out.
        server.Accounts.RunAndSave(() => Assert.Equal(remaining, server.Accounts.Open(player)!.AllGear().Select(piece => piece.UId).Order()));
    }

    /// <summary>Other buttons replace the one that starts the sale. The focus has to move to them, not to the back button.</summary>
    [Fact]
    public void KeyboardFocusMovesToSaleButtons()
    {
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen);
        Game.Step(60);
        FindButton("saleButton")!.Focus();
        // Each key gets 20 frames after its release, so that the screen has reacted before the
        // next one is pressed.
        foreach (var key in (Key[])[Key.Up, Key.Enter, Key.Right]) Game.Press(key, 1, framesAfterRelease: 20);
        Assert.Equal("weakestButton", World.Pointers.Focus.Control.OrNull()?.Name);
    }

    /// <summary>Costumes can only be sold one by one. Automatic selection is only offered for gear, which is all it adds.</summary>
    [Fact]
    public void SaleEndsOnCostumeTab()
    {
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!;
        screen.BeginSale();
        // No frame passes between BeginSale and this check, so both parts have to be active at
        // once.
        Assert.Equal((true, true), VisibleParts());
        OpenTab("runes");
        Assert.Equal((true, false), VisibleParts());
        OpenTab("gear");
        Assert.Equal((true, true), VisibleParts());
        OpenTab("costumes");
        Assert.Equal((false, false), VisibleParts());

        // Switches tabs through the toggle, as the player would, and runs 60 frames so that
        // VisibleParts reads the state after the change.
        void OpenTab(string tab)
        {
            screen.Object.Child($"bagPanel/tabs/{tab}")!.Get<Toggle>()!.On = true;
            Game.Step(60);
        }

        (bool Sale, bool AutomaticSelection) VisibleParts() =>
            (screen.Object.Child("sale")!.ActiveSelf, screen.Object.Child("bagPanel/selling")!.ActiveSelf);
    }

    /// <summary>Automatic selection skips items that the player has removed from the sale.</summary>
    [Fact]
    public void DeselectedItemStaysInBag()
    {
        const int SlotCount = 20, KeptUid = 901;
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(player)!;
            // Creates 40 equal helms, 901 to 940, twice SlotCount, so one round of selling can't
            // empty the bag.
            account.Bag.Equipments = [.. Enumerable.Range(KeptUid, 2 * SlotCount).Select(uid => new EquipmentPiece { UId = uid, Id = CommonHelmId })];
            account.Heroes.Heroes[0].SetEquipment((int)EquipmentType.Helm, new EquipmentPiece { UId = KeptUid - 1, Id = CommonHelmId });
        });
        FetchAccount();

        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!;
        screen.BeginSale();
        screen.AddWeakest();
        var salePanel = screen.Object.Child("sale/saleBoard")!;
        // The cell must exist, so the first automatic selection has to include KeptUid. Clicking
        // it in the sale panel takes the piece out again.
        FindIn<InventoryCell>(salePanel).Find(slot => slot.EquipmentPiece?.UId == KeptUid)!.Object.GetInChildren<Button>()!.Click();
        // With 20 pieces to a sale, the other 39 helms need two rounds, 20 and then 19. In the
        // third, KeptUid is the only piece left to pick and must still be skipped.
        for (var i = 0; i < 3; i++)
        {
            screen.AddWeakest();
            salePanel.Get<SalePanel>()!.Sell();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
        // Only the bag is listed here, so the worn helm 899 + 1 = 900 doesn't appear.
        Assert.Equal([KeptUid], DataAccountPlayer.PlayerInventory!.Equipments.Select(piece => piece.UId));
    }
}
