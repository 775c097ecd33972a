/*
 * Tests the popups in which a player uses up or manages items: combining fragments, opening
 * chests, choosing a reward, and the actions and details of equipment.
 * RewardDetails.TryOpenConversion selects the popup by the type of the resource, and the tests
 * then work with the controls they find below it. The equipment tests set up a hero first, because
 * the actions and set bonuses depend on what is worn. Popup objects are used again for the next
 * item, so state of the previous one must be cleared on opening.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public class SpendingTests
{
    /// <summary>
    /// One combination takes 10 fragments and at most 10 are made at once: 75 gives 7, and 400
    /// gives 10 instead of 40. With 9 the selector still shows 1, but the button is disabled.
    /// 5,000,000,000 exceeds the range of int, so the count must not be narrowed before it is
    /// limited.
    /// </summary>
    [Theory]
    [InlineData(1001, 75, 7, true)]
    [InlineData(1001, 400, 10, true)]
    [InlineData(1001, 9, 1, false)]
    [InlineData(1001, 5_000_000_000, 10, true)]
    public void FragmentCountLimitsCombinations(int id, long ownedCount, int maxCount, bool canCombine)
    {
        using var scene = new MenuScene();
        RewardDetails.TryOpenConversion(new Resource(ResourceType.EquipmentFragment, id, ownedCount));
        var popup = scene.Panels.GetCurrentPanel()!;
        var count = popup.Object.GetInChildren<CountSelector>()!;
        Assert.Equal(maxCount, count.Value);
        // The selector starts at its maximum, so increasing changes nothing. Likewise, decreasing
        // stops at 1 and never reaches 0.
        count.OnClickIncrease();
        Assert.Equal(maxCount, count.Value);
        count.OnClickDecreaseMax();
        count.OnClickDecrease();
        Assert.Equal(1, count.Value);
        Assert.Equal(canCombine, popup.Object.Child("board/choice/combineButton")!.Get<Button>()!.IsUsable);
    }

    /// <summary>The pumpkin has four rarities, more than fit above the buttons.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(11)]
    public void ButtonsCoverNoRarityOfChest(int chestId)
    {
        using var scene = new MenuScene();
        RewardDetails.TryOpenConversion(new Resource(ResourceType.ChestItem, chestId, 1));
        scene.Step(2);
        var popup = scene.Panels.GetCurrentPanel()!.Object;
        var view = popup.GetInChildren<ScrollView>()!;
        // The last rarity may start outside the visible part, so the list is scrolled to its end
        // before comparing.
        view.ScrollTo(view.MaxPosition);
        var (buttons, lastRarity) = (popup.GetInChildren<CountSelector>()!.Rect, MenuScene.FindActive<ChestRarityRow>(popup)[^1].Rect);
        // Y grows upwards: the lower edge of the last row, in the coordinates of the count
        // selector, must not be below the selector's upper edge.
        Assert.True(lastRarity.ConvertTo(buttons, lastRarity.Area.Min).Y >= buttons.Area.Max.Y);
    }

    /// <summary>
    /// Item 1 allows one choice. Switching on a second one is undone and the first stays, so the
    /// claim button remains usable.
    /// </summary>
    [Fact]
    public void SelectionBeyondLimitIsReverted()
    {
        using var scene = new MenuScene();
        RewardDetails.TryOpenConversion(new Resource(ResourceType.ItemSelect, 1, 1));
        var popup = scene.Panels.GetCurrentPanel()!;
        var claim = popup.Object.Child("board/claimButton")!.Get<Button>()!;
        var choices = MenuScene.FindActive<Toggle>(popup.Object);
        Assert.False(claim.IsUsable);
        choices[2].On = true;
        choices[0].On = true;
        Assert.Equal([choices[2]], choices.Where(choice => choice.On));
        Assert.True(claim.IsUsable);

        // The previous selection must not carry over to the next item.
        popup.Close();
        RewardDetails.TryOpenConversion(new Resource(ResourceType.ItemSelect, 2, 1));
        // `popup` still refers to the first opening. The same object now shows item 2, which is
        // why its toggles have to be off again.
        Assert.DoesNotContain(MenuScene.FindActive<Toggle>(popup.Object), choice => choice.On);
        Assert.False(claim.IsUsable);
        Assert.Equal(ItemRewardChoice, scene.Panels.CurrentPanel);

        // The response for the first item must not close the popup of the second one.
        BagSignals.RewardsChosen.Post(1);
        Assert.Equal(ItemRewardChoice, scene.Panels.CurrentPanel);
        BagSignals.RewardsChosen.Post(2);
        Assert.Equal(None, scene.Panels.CurrentPanel);
    }

    /// <summary>The golden button has the most likely action. Its text is in capitals.</summary>
    [Fact]
    public void ItemOffersPossibleActions()
    {
        using var scene = new MenuScene();
        var equippedItem = new EquipmentPiece { UId = 5, Id = 2003 };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Equipment = { [2] = equippedItem } }] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        var actions = scene.Panels.OpenOver(EquipmentScreen)!.Object.GetInChildren<ItemActions>(includeInactive: true)!;
        // The actions start out in an inactive part of the screen. Without activating it,
        // FindActive would find no buttons.
        actions.Object.Transform.Parent!.Object.ActiveSelf = true;
        Assert.Equal("enhance awaken sell EQUIP", GetActions(new EquipmentPiece { UId = 1, Id = 1003 }));
        // The only difference from the item before is the lock, which takes away selling.
        Assert.Equal("enhance awaken EQUIP", GetActions(new EquipmentPiece { UId = 1, Id = 1003, LockState = 1 }));
        Assert.Equal("enhance awaken set_runes bonuses sell EQUIP",
            GetActions(new EquipmentPiece { UId = 1, Id = 1005, Level = 19, Sockets = [-1], Bonuses = [RolledBonus.Create(1, 1)] }));
        // Level 20 is the limit for this item, so enhancing is gone, while level 19 above still
        // offers it. Without sockets and bonuses, their two actions are missing as well.
        Assert.Equal("awaken sell EQUIP", GetActions(new EquipmentPiece { UId = 1, Id = 1005, Level = 20 }));
        // Hero 0 wears this item, so it can be taken off but not sold, and enhancing moves to the
        // golden button.
        Assert.Equal("awaken take_off ENHANCE", GetActions(equippedItem));
        Assert.Equal("sell FUSE", GetActions(new Resource(ResourceType.Rune, 1001, 4)));

        string GetActions(IInventoryEntry item)
        {
            actions.Show(item);
            return string.Join(' ', MenuScene.FindActive<Button>(actions.Object.Child("foot")!)
                .Select(button => button.Object.GetInChildren<Text>()!)
                .Select(label => string.IsNullOrEmpty(label.Key) ? label.Content : label.Key));
        }
    }

    /// <summary>
    /// The item has level 5, so its +5 bonus is active and the +10 one is not. Socket value -1
    /// means free. The hero wears one piece of the set, and this item would make it two: the bonus
    /// for 2 is attainable, those for 4 and 6 are not.
    /// </summary>
    [Fact]
    public void EquipmentListsActiveAndInactiveBonuses()
    {
        using var scene = new MenuScene();
        var hero = new PlayerHero(0) { Equipment = { [3] = new EquipmentPiece { UId = 1, Id = 3004 } } };
        var equipment = new EquipmentPiece
        {
            UId = 2, Id = 2004, Level = 5, Bonuses = [RolledBonus.Create(3, 80), RolledBonus.Create(6, 0.012f)], Sockets = [1001, -1]
        };
        Assert.Equal(
        [
            (ItemLineKind.Bonus, "+5", "Health", "+80"), (ItemLineKind.Inactive, "+10", "Critical chance", "+1.2%"), (ItemLineKind.Rune, "", "Attack", "+2"),
            (ItemLineKind.FreeSocket, "", "Free for a rune", ""),
            (ItemLineKind.SetName, "", "Moonlit set", "1 <color=#FFD06A>→ 2</color> of 6"), (ItemLineKind.AttainableSetBonus, "2", "+8% Health", ""),
            (ItemLineKind.IncompleteSetBonus, "4", "+12% Armour", ""),
                (ItemLineKind.IncompleteSetBonus, "6", "10% of all damage comes back to whoever deals it", ""),
        ], ItemLines.Of(equipment, hero).Select(line => (line.Kind, line.Prefix, line.Text, line.Value)));
    }

    /// <summary>A rarity without a chance is left out, instead of repeating the previous line.</summary>
    [Fact]
    public void ChestChancesAreListedByRarity()
    {
        using var scene = new MenuScene();
        var popup = (ModuleUIGachaRate)scene.Panels.OpenOver(ChestChances)!;
        popup.Init(105);
        var lines = MenuScene.FindActive<Text>(popup.Object.Child("board/view/room/rates")!).Select(text => text.Content);
        // The two chances add up to 100%, so the missing rarities have none and must not produce a
        // line.
        Assert.Equal(["<color=#FF8C0D>Legendary</color> 66.67%", "<color=#FF6215>Ultimate</color> 33.33%"], lines);
        Assert.Equal(ResourceType.RandomItem, MenuScene.FindActive<ModuleItemReward>(popup.Object)[0].Entry.Type);
    }
}
