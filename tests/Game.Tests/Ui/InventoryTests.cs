namespace Eightfold.Tests;

public class InventoryTests
{
    [Fact]
    public void TheBagShowsItsRowsAndRemembersWhereItStood()
    {
        using var scene = new MenuScene();
        var bag = World.Assets.Template("ui/menu/inventory")!.Create(MainMenuCanvas.Instance!.Transform);
        var inventory = bag.Get<ModuleShowInventory>()!;
        var items = Enumerable.Range(0, 503).Select(ICellViewInventoryData (i) => new Resource(TypeResources.Rune, i, i)).ToList();
        var local = PlayerLocalData.Instance;
        local.ListRuneNew.Add(502);
        var clicked = new List<int>();
        inventory.FillItem(items, cell => clicked.Add(cell.DataOfView!.GetId()));
        scene.Step();
        Assert.Equal(503 / 5 + 1, bag.GetInChildren<ListView>()!.Count);
        Assert.InRange(MenuScene.Seen<ModuleItemAccessory>(bag).Count, 20, 30);

        var view = bag.GetInChildren<ListView>()!;
        view.ScrollToRow(100);
        scene.Step();
        var last = MenuScene.Seen<ModuleItemAccessory>(bag).MaxBy(cell => cell.DataOfView?.GetId() ?? -1)!;
        Assert.Equal(502, last.DataOfView!.GetId());
        Assert.True(last.Object.Child("new")!.ActiveSelf);
        last.Object.Get<Button>()!.Click();
        Assert.Equal([502], clicked);
        Assert.False(last.Object.Child("new")!.ActiveSelf);
        Assert.Empty(local.ListRuneNew);

        var place = view.Scroll.Position;
        inventory.FillItem(items, null);
        Assert.Equal(place, view.Scroll.Position);
        inventory.FillItem(items, null, scrollsToTop: true);
        Assert.Equal(0, view.Scroll.Position.Y);

        // A reused cell must not keep the badge of its previous item.
        scene.Step();
        Assert.DoesNotContain(MenuScene.Seen<ModuleItemAccessory>(bag), cell => cell.Object.Child("new")!.ActiveSelf);
    }

    [Fact]
    public void APlaceForGearIsFilledAndEmptiedWithTheSameCell()
    {
        using var scene = new MenuScene();
        var slot = World.Assets.Template("ui/menu/equipment_slot")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleItemSlotEquipment>()!;
        var dot = slot.Object.Child("notificationObject")!;
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new PlayerEquipment { Id = 1011 }, new PlayerEquipment { Id = 2001 }] };
        var cells = new List<ModuleItemAccessory>();
        for (var i = 0; i < 50; i++)
        {
            slot.UpdateData(new PlayerEquipment { Id = 1001 });
            slot.LoadDefaultSlot(heroId: 0, isPreview: false);
        }
        slot.Object.GetAllInChildren(cells, includeInactive: true);
        Assert.Single(cells);
        // Only Rezidu can wear the weapon in the bag.
        Assert.False(dot.ActiveSelf);
        slot.LoadDefaultSlot(heroId: 1, isPreview: false);
        Assert.True(dot.ActiveSelf);
        slot.LoadDefaultSlot(heroId: 1, isPreview: true);
        Assert.False(dot.ActiveSelf);
    }

    /// <summary>Neither the last tab nor the last filter is kept.</summary>
    [Fact]
    public void WhoComesToTheBagSeesAllGearAndWhatIsNew()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new PlayerEquipment { UId = 1, Id = 2003 }] };
        var won = new Resource(TypeResources.Costume, 100, 1);
        var screen = scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen)!;
        var bag = screen.Object.GetInChildren<BagView>()!;
        bag.Open(InventoryTab.Costume);
        screen.Close();
        ResourcesUtil.Instance.AddResource(won);
        scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen);
        Assert.Equal((InventoryTab.Equipment, true), (bag.Tab, NewItemBadges.IsNew(won)));
        bag.FilterBySlot(EquipmentType.Boots);
        screen.Close();
        scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen);
        Assert.Equal(EquipmentType.None, bag.SlotFilter);
    }

    /// <summary>Players go to the shop or the forge to improve the selected hero's gear.</summary>
    [Fact]
    public void WhoComesBackToTheBagGoesOnWithTheHeroWhoseGearHeLookedAt()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        var screen = (ModuleUIEquipment)scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen)!;
        screen.SetCurrentHero(1);
        scene.Prepare(MainMenuPanelType.ShopScreen);
        scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.ShopScreen);
        Assert.Equal(0, ModuleUIEquipment.CurrentHero!.HeroId);
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.Equal(1, ModuleUIEquipment.CurrentHero!.HeroId);
        screen.Close();
        scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.EquipmentScreen);
        Assert.Equal(0, ModuleUIEquipment.CurrentHero!.HeroId);
    }

    /// <summary>Item ids are only unique per player, so another player's item can have the same one.</summary>
    [Fact]
    public void WhatOthersWearIsNoNews()
    {
        using var scene = new MenuScene();
        var slot = World.Assets.Template("ui/menu/equipment_slot")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleItemSlotEquipment>()!;
        var own = new PlayerEquipment { Id = 1001, UId = 2 };
        NewItemBadges.Add(own);
        slot.UpdateData(new PlayerEquipment { Id = 1001, UId = 2 }, isPreview: true);
        Assert.False(slot.Object.Child("itemAccessory/new")!.ActiveSelf);
        Assert.True(NewItemBadges.IsNew(own));
    }

    /// <summary>The bag is refreshed after each item. When the stack is gone, the next one moves into its cell, but must not be used.</summary>
    [Fact]
    public void AHeldStackIsTakenFromUntilItIsGone()
    {
        using var scene = new MenuScene();
        var bag = World.Assets.Template("ui/menu/inventory")!.Create(MainMenuCanvas.Instance!.Transform);
        var (inventory, host, left) = (bag.Get<ModuleShowInventory>()!, new Buyers(), new Dictionary<int, int> { [1] = 3, [2] = 9 });
        Fill();
        scene.Step();
        var button = MenuScene.Seen<ModuleItemAccessory>(bag)[0].Object.Get<Button>()!;
        button.Pressed.Notify(button);
        scene.Step(600);
        Assert.Equal(9, Assert.Single(left).Value);

        void Fill() => inventory.FillItem(
            [.. left.Select(ICellViewInventoryData (stack) => new Resource(TypeResources.EnhanceCrystal, stack.Key, stack.Value))], cell =>
            {
                left.ChangeCount(cell.DataOfView!.GetId(), -1);
                Fill();
            }, host);
    }

    private sealed class Buyers : IControlShowInventory
    {
        public bool TakesStacks => true;

        public bool IsLockItem(ModuleItemAccessory moduleItemAccessory) => false;
    }

    [Fact]
    public void AHeldCellCountsFasterAfterAWhile()
    {
        using var scene = new MenuScene();
        var cell = World.Assets.Template("ui/ui_item/ItemInventory")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleItemAccessory>()!;
        cell.LoadItem(new Resource(TypeResources.Rune, 1, 99));
        var count = 0;
        cell.SetOnClick(_ => count++, repeatsWhileHeld: true);
        var button = cell.Object.Get<Button>()!;
        button.Pressed.Notify(button);
        scene.Step(118);
        Assert.Equal(4, count);
        scene.Step(62);
        Assert.InRange(count, 15, 50);
        button.Released.Notify(button);
        var held = count;
        button.Clicked.Notify(button);
        scene.Step(60);
        Assert.Equal(held, count);

        button.Pressed.Notify(button);
        button.Released.Notify(button);
        button.Clicked.Notify(button);
        Assert.Equal(held + 1, count);
    }
}
