/*
 * Tests the bag, its cells, the equipment slots and the equipment screen, mainly for state that
 * could be left over when something is reused or reopened. Cells are recycled while scrolling and
 * refreshing, so badges, clicks and levels must follow the item and not the cell. Player data is
 * static: the tests fill DataAccountPlayer or PlayerLocalData first, then show a template or open
 * the screen, and step frames where the list has to build its cells.
 */
namespace Eightfold.Tests;

public class InventoryTests
{
    [Fact]
    public void BagListsItemsAndKeepsScrollPosition()
    {
        using var scene = new MenuScene();
        var bag = World.Assets.Template("ui/menu/inventory")!.Create(MainMenuCanvas.Instance!.Transform);
        var inventory = bag.Get<ModuleShowInventory>()!;
        // The ids run from 0 to 502 and equal the position in the list. 503 isn't a multiple of 5,
        // so the last row is only partly filled.
        var items = Enumerable.Range(0, 503).Select(IInventoryEntry (i) => new Resource(ResourceType.Rune, i, i)).ToList();
        var local = PlayerLocalData.Instance;
        // Only the last item is new, far below the visible part of the list.
        local.NewRunes.Add(502);
        var clicked = new List<int>();
        inventory.Show(items, cell => clicked.Add(cell.Entry!.GetId()));
        scene.Step();
        // A row has 5 cells: 503 / 5 gives 100 full rows, and one more holds the remaining 3
        // items.
        Assert.Equal(503 / 5 + 1, bag.GetInChildren<ListView>()!.Count);
        // The list only creates cells for the rows near the visible area, not for all 503 items.
        Assert.InRange(MenuScene.FindActive<InventoryCell>(bag).Count, 20, 30);

        var view = bag.GetInChildren<ListView>()!;
        view.ScrollToRow(100);
        scene.Step();
        // Cells behind the end of the list have no entry. They count as -1, below the lowest id,
        // so they are never chosen.
        var last = MenuScene.FindActive<InventoryCell>(bag).MaxBy(cell => cell.Entry?.GetId() ?? -1)!;
        Assert.Equal(502, last.Entry!.GetId());
        Assert.True(last.Object.Child("new")!.ActiveSelf);
        // One click does two things: it calls the handler and marks the item as seen, which also
        // removes it from the stored list of new runes.
        last.Object.Get<Button>()!.Click();
        Assert.Equal([502], clicked);
        Assert.False(last.Object.Child("new")!.ActiveSelf);
        Assert.Empty(local.NewRunes);

        var previousPosition = view.ScrollComponent.Position;
        // Showing the list again keeps the position unless scrollsToTop is set, so the player
        // doesn't lose the place after each change.
        inventory.Show(items, null);
        Assert.Equal(previousPosition, view.ScrollComponent.Position);
        inventory.Show(items, null, scrollsToTop: true);
        Assert.Equal(0, view.ScrollComponent.Position.Y);

        // A reused cell must not keep the badge of its previous item.
        scene.Step();
        Assert.DoesNotContain(MenuScene.FindActive<InventoryCell>(bag), cell => cell.Object.Child("new")!.ActiveSelf);

        // When an item is used up, the next one moves into its cell, and stays new.
        foreach (var rune in (int[])[0, 1]) local.NewRunes.Add(rune);
        // The handler changes the same list that the bag shows, and refreshes the bag while the
        // click is still being handled.
        inventory.Show(items, cell =>
        {
            items.Remove(cell.Entry!);
            inventory.Refresh();
        });
        MenuScene.FindActive<InventoryCell>(bag).Find(cell => cell.Entry?.GetId() == 0)!.Object.Get<Button>()!.Click();
        // Rune 0 was clicked and is no longer new. If the cell marked its entry as seen only after
        // the handler, it would already hold rune 1 and clear the wrong one.
        Assert.Equal(1, Assert.Single(local.NewRunes));
    }

    [Fact]
    public void EquipmentSlotReusesItsCell()
    {
        using var scene = new MenuScene();
        var slot = World.Assets.Template("ui/menu/equipment_slot")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleItemSlotEquipment>()!;
        var badge = slot.Object.Child("notificationObject")!;
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new EquipmentPiece { Id = 1011 }, new EquipmentPiece { Id = 2001 }] };
        var cells = new List<InventoryCell>();
        // Switching between an item and an empty slot must not create a new cell each time, or 50
        // of them would pile up.
        for (var i = 0; i < 50; i++)
        {
            slot.ShowItem(new EquipmentPiece { Id = 1001 });
            slot.ShowEmpty(heroId: 0, isPreview: false);
        }
        // Inactive cells are counted too, as leftover ones would be hidden.
        slot.Object.GetAllInChildren(cells, includeInactive: true);
        Assert.Single(cells);
        // Only Rezidu can wear the weapon in the bag.
        Assert.False(badge.ActiveSelf);
        // The badge tells that the bag has something this hero can wear in the empty slot.
        slot.ShowEmpty(heroId: 1, isPreview: false);
        Assert.True(badge.ActiveSelf);
        // A preview shows a hero without offering changes, so it has no badge even if an item
        // would fit.
        slot.ShowEmpty(heroId: 1, isPreview: true);
        Assert.False(badge.ActiveSelf);
        // The same for the costume slot.
        (slot.SlotType, DataAccountPlayer.PlayerInventory.Costumes) = (EquipmentType.Skin, [101]);
        slot.ShowEmpty(heroId: 0, isPreview: false);
        Assert.False(badge.ActiveSelf);
        slot.ShowEmpty(heroId: 1, isPreview: false);
        Assert.True(badge.ActiveSelf);
    }

    /// <summary>Neither the last tab nor the last filter is kept.</summary>
    [Fact]
    public void ReopenedBagShowsAllEquipment()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new EquipmentPiece { UId = 1, Id = 2003 }] };
        var newCostume = new Resource(ResourceType.Costume, 100, 1);
        var screen = scene.Panels.OpenOver(PanelType.EquipmentScreen)!;
        var bag = screen.Object.GetInChildren<BagView>()!;
        bag.OpenTab(InventoryTab.Costume);
        screen.Close();
        // Added while the screen is closed, after its costume tab was the last one open. On
        // reopening, the equipment tab is shown instead and the costume keeps its red dot.
        ResourcesUtil.Instance.AddResource(newCostume);
        scene.Panels.OpenOver(PanelType.EquipmentScreen);
        Assert.Equal((InventoryTab.Equipment, true), (bag.Tab, NewItemBadges.NeedsRedDot(newCostume)));
        bag.FilterBySlot(EquipmentType.Boots);
        screen.Close();
        scene.Panels.OpenOver(PanelType.EquipmentScreen);
        Assert.Equal(EquipmentType.None, bag.SlotFilter);
    }

    /// <summary>The filter would hide other gear after the player has closed the equipped weapon, or looked at the costumes.</summary>
    [Fact]
    public void EquipmentSlotFiltersBagOnlyWhileItIsOpen()
    {
        using var scene = new MenuScene();
        var weapon = new EquipmentPiece { UId = 1, Id = 1002 };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Equipment = { [(int)EquipmentType.Weapon] = weapon } }] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new EquipmentPiece { UId = 2, Id = 2003 }] };
        var screen = scene.Panels.OpenOver(PanelType.EquipmentScreen)!;
        var (bag, hero) = (screen.Object.GetInChildren<BagView>()!, screen.Object.GetInChildren<HeroEquipmentView>()!);
        // Calls the handler directly, as a press on the weapon slot would.
        hero.SlotPressed!(EquipmentType.Weapon, weapon);
        Assert.Equal(EquipmentType.Weapon, bag.SlotFilter);
        // The first Close only closes the weapon's details and removes the filter. The screen
        // itself stays open.
        screen.Close();
        Assert.Equal((true, EquipmentType.None), (screen.IsOpened, bag.SlotFilter));

        bag.OpenTab(InventoryTab.Costume);
        // The costume slot is pressed while the costumes are listed. Its filter must not carry
        // over to the equipment tab, where it would hide all gear.
        hero.SlotPressed(EquipmentType.Skin, null);
        bag.OpenTab(InventoryTab.Equipment);
        Assert.Equal(EquipmentType.None, bag.SlotFilter);
    }

    /// <summary>Players go to the shop or the forge to improve the selected hero's gear.</summary>
    [Fact]
    public void ReturningPlayerSeesEquipmentOfSelectedHero()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        var screen = (ModuleUIEquipment)scene.Panels.OpenOver(PanelType.EquipmentScreen)!;
        screen.SetCurrentHero(1);
        scene.AddTestPanel(PanelType.ShopScreen);
        // Opening in place hides the equipment screen but keeps it in the history, so CloseCurrent
        // can return to it.
        scene.Panels.OpenInPlace(PanelType.ShopScreen);
        // While the shop is shown, the current hero is hero 0 again. The selection is only
        // restored on return.
        Assert.Equal(0, ModuleUIEquipment.CurrentHero!.HeroId);
        scene.Panels.CloseCurrent();
        Assert.Equal(1, ModuleUIEquipment.CurrentHero!.HeroId);
        // Closing the screen itself, unlike leaving it for the shop, forgets the selection, so it
        // starts with hero 0 again.
        screen.Close();
        scene.Panels.OpenOver(PanelType.EquipmentScreen);
        Assert.Equal(0, ModuleUIEquipment.CurrentHero!.HeroId);
    }

    /// <summary>The hero has 10.4 of a stat and would have 20.6, which is displayed as 21.</summary>
    [Fact]
    public void StatChangeIsDifferenceOfDisplayedNumbers()
    {
        using var scene = new MenuScene();
        var line = Template.FromText("<object><StatComparison label='name' value='amount' /><object name='name'><Text /></object><object name='amount'><Text /></object></object>")
            .Create(MainMenuCanvas.Instance!.Transform);
        // The displayed numbers are 10 and 21, so the change must be 11. The rounded difference of
        // the exact values, 10.2, would show 10.
        line.Get<StatComparison>()!.Show(StatType.Health, 10.4f, 20.6f);
        Assert.Equal($"10 <color={TextColors.Good}>+11</color>", line.Child("amount")!.Get<Text>()!.Content);
        // Halves are rounded as on all other screens.
        line.Get<StatComparison>()!.Show(StatType.Health, 10.5f, 11.5f);
        // The change of 2 comes from rounding halves to the even number: 10.5 becomes 10 and 11.5
        // becomes 12. Rounding them up would give 11 and 12, a change of only 1.
        Assert.Equal($"{StatFormatter.FormatStat(StatType.Health, 10.5f)} <color={TextColors.Good}>+2</color>", line.Child("amount")!.Get<Text>()!.Content);
        // Percentages follow the same rule: 150.4 becomes 150 and 175.6 becomes 176, so the change
        // is 26, although the exact difference is 25.2.
        line.Get<StatComparison>()!.Show(StatType.CriticalDamage, 1.504f, 1.756f);
        Assert.Equal($"150% <color={TextColors.Good}>+26%</color>", line.Child("amount")!.Get<Text>()!.Content);
    }

    /// <summary>Item ids are only unique per player, so another player's item can have the same one.</summary>
    [Fact]
    public void EquipmentOfOtherPlayersHasNoBadge()
    {
        using var scene = new MenuScene();
        var slot = World.Assets.Template("ui/menu/equipment_slot")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleItemSlotEquipment>()!;
        var ownItem = new EquipmentPiece { Id = 1001, UId = 2 };
        NewItemBadges.Add(ownItem);
        // Both ids equal those of the player's own new item, so only isPreview tells the slot that
        // this one belongs to somebody else.
        slot.ShowItem(new EquipmentPiece { Id = 1001, UId = 2 }, isPreview: true);
        Assert.False(slot.Object.Child("itemAccessory/new")!.ActiveSelf);
        // Looking at the other player's item must not mark the own one as seen either.
        Assert.True(NewItemBadges.NeedsRedDot(ownItem));
    }

    /// <summary>The mark of new gear and its level have the same corner, and would be unreadable together.</summary>
    [Fact]
    public void NewGearShowsItsLevelOnceSeen()
    {
        using var scene = new MenuScene();
        var cell = World.Assets.Template("ui/ui_item/ItemInventory")!.Create(MainMenuCanvas.Instance!.Transform).Get<InventoryCell>()!;
        var piece = new EquipmentPiece { Id = 1001, UId = 2, Level = 9 };
        NewItemBadges.Add(piece);
        cell.MarksNewItems = true;
        cell.LoadItem(piece);
        Assert.Equal((true, ""), (cell.Object.Child("new")!.ActiveSelf, cell.Object.Child("levelLabel")!.Get<Text>()!.Content));
        // The cell has to update both labels by itself here, as the item isn't loaded again.
        cell.MarkSeen();
        Assert.Equal((false, "+9"), (cell.Object.Child("new")!.ActiveSelf, cell.Object.Child("levelLabel")!.Get<Text>()!.Content));
    }

    [Fact]
    public void LargeRewardShowsNoLevel()
    {
        using var scene = new MenuScene();
        var cell = World.Assets.Template("ui/ui_item/reward_alone")!.Create(MainMenuCanvas.Instance!.Transform).Get<InventoryCell>()!;
        cell.LoadItem(new Pet { PetId = 1, Level = 1 });
        // The label object itself must be inactive. An empty text, as in the cell of a new item,
        // isn't enough.
        Assert.False(cell.Object.Child("levelLabel")!.ActiveSelf);
    }

    /// <summary>The bag is refreshed after each item. When the stack is gone, the next one moves into its cell, but must not be used.</summary>
    [Fact]
    public void HeldClickUsesUpOneStackOnly()
    {
        using var scene = new MenuScene();
        var bag = World.Assets.Template("ui/menu/inventory")!.Create(MainMenuCanvas.Instance!.Transform);
        // Stack 1 has 3 items and is shown in the first cell. Stack 2 has 9 and moves there when
        // the first is gone.
        var (inventory, host, remaining) = (bag.Get<ModuleShowInventory>()!, new StackConsumer(), new Dictionary<int, int> { [1] = 3, [2] = 9 });
        Fill();
        scene.Step();
        scene.PressAt(MenuScene.FindActive<InventoryCell>(bag)[0]);
        // Ten seconds are far more than 3 repeated clicks need, so a hold that went on with the
        // next stack would reduce the 9.
        scene.Step(600);
        Assert.Equal(9, Assert.Single(remaining).Value);

        // The handler calls Fill again, so the list and the handler of the pressed cell are
        // replaced during the hold. ChangeCount removes a stack that reaches 0, which is why a
        // single one is left at the end.
        void Fill() => inventory.Show(
            [.. remaining.Select(IInventoryEntry (stack) => new Resource(ResourceType.EnhanceCrystal, stack.Key, stack.Value))], cell =>
            {
                remaining.ChangeCount(cell.Entry!.GetId(), -1);
                Fill();
            }, host);
    }

    private sealed class StackConsumer : IInventoryScreen
    {
        public bool TakesStacks => true;

        public bool IsLockItem(InventoryCell cell) => false;
    }

    [Fact]
    public void HeldClickRepeatsFasterAfterAWhile()
    {
        using var scene = new MenuScene();
        var cell = World.Assets.Template("ui/ui_item/ItemInventory")!.Create(MainMenuCanvas.Instance!.Transform).Get<InventoryCell>()!;
        cell.LoadItem(new Resource(ResourceType.Rune, 1, 99));
        var count = 0;
        cell.SetOnClick(_ => count++, repeatsWhileHeld: true);
        scene.Step();
        scene.PressAt(cell);
        // With the frame that PressAt steps, the cell has now been held for about 2 seconds, which
        // gave only 4 clicks.
        scene.Step(118);
        Assert.Equal(4, count);
        scene.Step(62);
        // At least 11 more clicks in the third second show that the repetition got faster. The
        // range is wide because the exact number doesn't matter.
        Assert.InRange(count, 15, 50);
        var countWhileHeld = count;
        // Pauses while the pointer is beside the cell.
        scene.Input.MoveTo(1, 1);
        scene.Step(60);
        Assert.Equal(countWhileHeld, count);
        // The button was never released, so this only moves the pointer back onto the cell.
        // Letting go after a hold that has already repeated must not count as one more click.
        scene.PressAt(cell);
        scene.Input.Lift();
        scene.Step(60);
        Assert.Equal(countWhileHeld, count);

        // A new short press is a normal click again and counts once.
        scene.PressAt(cell);
        scene.Input.Lift();
        scene.Step();
        Assert.Equal(countWhileHeld + 1, count);
    }
}
