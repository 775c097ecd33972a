/*
 * Drives the equipment screen through its buttons and checks which cells, scroll position and
 * order the player sees. Each test starts a server, logs in, puts items into the account on the
 * server and fetches it before opening the screen, because the client shows what it last fetched.
 * Local functions click and then step the game, so that the display has caught up before it is
 * read.
 */
namespace Eightfold.Server.Tests;

public sealed class BagScreenTests : ClientServerTestBase
{
    [Fact]
    public void CardOfAnotherItemStartsAtTop()
    {
        const int ultimateHelm = 2006;
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        // Two copies give two cells, so the second press selects another item with a card of the
        // same length.
        server.Accounts.RunAndSave(() => server.Rewards.Grant(server.Accounts.Open(player)!, [new Resource(ResourceType.Equipment, ultimateHelm, 2)]));
        FetchAccount();
        var screen = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!.Object;
        PressItem(0);
        var card = FindIn<ScrollView>(screen.Child("detail")!)[0];
        card.ScrollTo(card.MaxPosition);
        // Proves that the card is long enough to scroll; without this, the final check would pass
        // on a card that never moved.
        Assert.True(card.Position.Y > 0);
        PressItem(1);
        Assert.Equal(0, card.Position.Y);

        void PressItem(int index)
        {
            // Frames are stepped before the click so that the cells exist, and after it so that
            // the card is filled.
            Game.Step(60);
            FindIn<InventoryCell>(screen.Child("bagPanel/inventory")!)[index].Object.GetInChildren<Button>()!.Click();
            Game.Step(60);
        }
    }

    /// <summary>After an item was taken off, the bag still shows what fits into the empty slot.</summary>
    [Fact]
    public void BagShowsAllGearAgainAfterEquipping()
    {
        const int helmId = 2003, bootsId = 4003;
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
            server.Accounts.Open(player)!.Bag.Equipments = [new EquipmentPiece { UId = 901, Id = helmId }, new EquipmentPiece { UId = 902, Id = bootsId }]);
        FetchAccount();
        var screen = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!.Object;
        Press("stand/slots/helm");
        // Pressing the empty helm slot narrows the bag to helms, so the boots are hidden.
        Assert.Equal([helmId], ShownGear());
        Press("bagPanel/inventory");
        Press("detail/actions/foot/row/mainButton");
        // The helm has moved to the hero and the filter is gone, so the boots appear again.
        Assert.Equal([bootsId], ShownGear());
        Press("stand/slots/helm");
        Press("detail/actions/foot/row/takeOffButton");
        // The helm is back in the bag, but the boots stay hidden because the emptied slot is still
        // selected.
        Assert.Equal([helmId], ShownGear());

        void Press(string path)
        {
            // The path may name a container, such as the inventory; the first usable button in it
            // is clicked, which is the first item there.
            FindIn<Button>(screen.Child(path)!).First(button => button.IsUsable).Click();
            // Equipping sends a request, so the bag is read only after the client has no request
            // left and the screen was redrawn.
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            Game.Step(60);
        }

        int[] ShownGear() => [.. FindIn<InventoryCell>(screen.Child("bagPanel/inventory")!).Where(cell => !cell.IsEmpty).Select(cell => cell.Entry!.GetId())];
    }

    /// <summary>Runes have no third order, by age, as gear has.</summary>
    [Fact]
    public void RunesAreSortedByRarity()
    {
        const int commonAttackRune = 1001, ultimateAttackRune = 6001, uniqueMagicRune = 4002;
        using var server = StartServer();
        LogIn();
        CreateMenuCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
        {
            // Added in an order that is neither ascending nor descending, so an unsorted bag would
            // fail both checks.
            foreach (var rune in (int[])[commonAttackRune, ultimateAttackRune, uniqueMagicRune])
                server.Accounts.Open(player)!.Bag.Change(ResourceType.Rune, rune, 1);
        });
        FetchAccount();
        var bag = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EquipmentScreen)!.Object.Child("bagPanel")!;
        bag.Child("tabs/runes")!.Get<Toggle>()!.On = true;
        int[] bestFirst = [ultimateAttackRune, uniqueMagicRune, commonAttackRune];
        Assert.Equal(bestFirst, ShownRunes());
        SwitchOrder();
        Assert.Equal(bestFirst.Reverse(), ShownRunes());
        // The second press returns to the start, which shows that runes have just two orders; a
        // third would appear here.
        SwitchOrder();
        Assert.Equal(bestFirst, ShownRunes());
        Assert.Equal(BagSortOrder.Best.GetName(), bag.Child("roomRow/orderButton/label")!.Get<Text>()!.Content);

        void SwitchOrder() => bag.Child("roomRow/orderButton")!.Get<Button>()!.Click();

        int[] ShownRunes()
        {
            // The cells are updated in the next frame, so one step has to pass after a change of
            // tab or order.
            Game.Step(1);
            return [.. FindIn<InventoryCell>(bag.Child("inventory")!).Where(cell => !cell.IsEmpty).Select(cell => cell.Entry!.GetId())];
        }
    }
}
