/*
 * Tests selling from the equipment screen, from the choice of pieces to the accounts on both
 * sides. Every test serves a server, begins a session and opens the canvas, in that order. Where
 * gear matters, it is set on the server and fetched before the screen opens. The sale itself runs
 * through AddWeakest, which fills the sale panel, and Sell, which sends it.
 */
namespace Eightfold.Server.Tests;

public sealed class SaleScreenTests : RealClient
{
    private const int Common = 2001, Epic = 2003, Legendary = 2005, Boots = 4001;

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
    public void ARuleSellsWhatItSays(string[] grades, int[] sold, string? place = null)
    {
        // The epic case shows that rarities are matched exactly: 903 goes, while the common 901
        // and the legendary 904 stay. The ultimate case sells an empty selection, which must leave
        // all six pieces.
        using var server = Serve();
        Begin();
        OpenCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(player)!;
            account.Bag.Equipments =
            [
                new PlayerEquipment { UId = 901, Id = Common }, new PlayerEquipment { UId = 902, Id = Common, IsLock = true },
                new PlayerEquipment { UId = 903, Id = Epic }, new PlayerEquipment { UId = 904, Id = Legendary },
                new PlayerEquipment { UId = 906, Id = Boots },
            ];
            // Wearing a helm is what lets the helms in the bag be sold. No boots are worn, so 906
            // is spared in each case.
            account.Heroes.Heroes[0].ReplaceEquip((int)EquipmentType.Helm, new PlayerEquipment { UId = 905, Id = Common });
        });
        Fetch();

        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EquipmentScreen)!;
        if (place is not null) screen.Object.Child($"stand/slots/{place}")!.GetInChildren<Button>()!.Click();
        screen.BeginSale();
        // Every grade is switched explicitly, because a toggle left on from the start would add
        // pieces that the case doesn't expect.
        foreach (var grade in (string[])["common", "rare", "epic", "unique", "legendary", "ultimate"])
            screen.Object.Child($"bagPanel/selling/grades/{grade}")!.Get<Toggle>()!.On = grades.Contains(grade);
        screen.AddWeakest();
        screen.Object.Child("sale/saleBoard")!.Get<SalePanel>()!.Sell();
        // Runs the game until the reply to the sale has been handled. Comparing earlier could
        // still find the old gear on the client.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);

        int[] left = [.. new[] { 901, 902, 903, 904, 905, 906 }.Except(sold)];
        // AllGear covers worn and carried pieces, so it is sorted by id before the comparison with
        // the ascending list.
        Assert.Equal(left, DataAccountPlayer.Account.AllGear().Select(piece => piece.UId).Order());
        server.Accounts.Change(() => Assert.Equal(left, server.Accounts.Open(player)!.AllGear().Select(piece => piece.UId).Order()));
    }

    /// <summary>Other buttons replace the one that starts the sale. The focus has to move to them, not to the back button.</summary>
    [Fact]
    public void WhoBeginsASaleByKeysGoesOnFromThere()
    {
        using var server = Serve();
        Begin();
        OpenCanvas();
        MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EquipmentScreen);
        // Gives the screen 60 frames to open before the button gets the focus.
        Game.Step(60);
        Find("saleButton")!.Focus();
        foreach (var key in (Key[])[Key.Up, Key.Enter, Key.Right]) Game.Press(key, 1, then: 20);
        Assert.Equal("weakestButton", World.Pointers.Focus.Control.OrNull()?.Name);
    }

    /// <summary>Costumes can only be sold one by one.</summary>
    [Fact]
    public void ASaleEndsWhereCostumesLie()
    {
        using var server = Serve();
        Begin();
        OpenCanvas();
        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EquipmentScreen)!;
        screen.BeginSale();
        // Looked up once and kept, so both checks look at the same object. They run right after
        // the toggle changes, without a frame in between.
        var selling = screen.Object.Child("bagPanel/selling")!;
        screen.Object.Child("bagPanel/tabs/runes")!.Get<Toggle>()!.On = true;
        // The runes tab keeps the controls, which shows that it is the costumes tab and not just
        // any change of tab that removes them.
        Assert.True(selling.ActiveSelf);
        screen.Object.Child("bagPanel/tabs/costumes")!.Get<Toggle>()!.On = true;
        Assert.False(selling.ActiveSelf);
    }

    /// <summary>Automatic selection skips items that the player has removed from the sale.</summary>
    [Fact]
    public void WhatIsTakenBackFromASaleStaysInTheBag()
    {
        // The bag gets 2 × 20 helms with the ids 901 to 940, and the hero wears 900.
        const int Places = 20, Kept = 901;
        using var server = Serve();
        Begin();
        OpenCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(player)!;
            account.Bag.Equipments = [.. Enumerable.Range(Kept, 2 * Places).Select(uid => new PlayerEquipment { UId = uid, Id = Common })];
            account.Heroes.Heroes[0].ReplaceEquip((int)EquipmentType.Helm, new PlayerEquipment { UId = Kept - 1, Id = Common });
        });
        Fetch();

        var screen = (ModuleUIEquipment)MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EquipmentScreen)!;
        screen.BeginSale();
        screen.AddWeakest();
        var sale = screen.Object.Child("sale/saleBoard")!;
        // Takes the first helm out of the sale by its cell in the sale panel. If AddWeakest had
        // not chosen it, there would be no cell to click.
        In<ModuleItemAccessory>(sale).Find(place => place.PlayerEquipment?.UId == Kept)!.Object.GetInChildren<Button>()!.Click();
        // The first round fills the freed place and sells 20, and the second sells the last 19.
        // The third would sell Kept if the player's choice were forgotten after a sale.
        for (var times = 0; times < 3; times++)
        {
            screen.AddWeakest();
            sale.Get<SalePanel>()!.Sell();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
        Assert.Equal([Kept], DataAccountPlayer.PlayerInventory!.Equipments.Select(piece => piece.UId));
    }
}
