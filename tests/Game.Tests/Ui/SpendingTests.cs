using static Eightfold.MainMenuPanelType;

namespace Eightfold.Tests;

public class SpendingTests
{
    [Theory]
    [InlineData(1001, 75, 7, true)]
    [InlineData(1001, 400, 10, true)]
    [InlineData(1001, 9, 1, false)]
    [InlineData(1001, 5_000_000_000, 10, true)]
    public void FragmentsAllowSoMany(int id, long held, int most, bool canCombine)
    {
        using var scene = new MenuScene();
        UtilityGame.TryUse(new Resource(TypeResources.EquipmentFragment, id, held));
        var popup = scene.Panels.GetCurrentPanel()!;
        var count = popup.Object.GetInChildren<ItemCount>()!;
        Assert.Equal(most, count.Value);
        count.OnClickIncrease();
        Assert.Equal(most, count.Value);
        count.OnClickDecreaseMax();
        count.OnClickDecrease();
        Assert.Equal(1, count.Value);
        Assert.Equal(canCombine, popup.Object.Child("board/choice/combineButton")!.Get<Button>()!.Reacts);
    }

    [Fact]
    public void OneTooManyIsPutBack()
    {
        using var scene = new MenuScene();
        UtilityGame.TryUse(new Resource(TypeResources.ItemSelect, 1, 1));
        var popup = scene.Panels.GetCurrentPanel()!;
        var claim = popup.Object.Child("board/claimButton")!.Get<Button>()!;
        var choices = MenuScene.Seen<Toggle>(popup.Object);
        Assert.False(claim.Reacts);
        choices[2].On = true;
        choices[0].On = true;
        Assert.Equal([choices[2]], choices.Where(choice => choice.On));
        Assert.True(claim.Reacts);

        // What was chosen before says nothing about the next gift.
        popup.Close();
        UtilityGame.TryUse(new Resource(TypeResources.ItemSelect, 2, 1));
        Assert.DoesNotContain(MenuScene.Seen<Toggle>(popup.Object), choice => choice.On);
        Assert.False(claim.Reacts);
        Assert.Equal(ConsumableItemSelect, scene.Panels.CurrentWindow);

        // The answer about the first gift leaves the second one open.
        BagSignals.ChangeConsumableItem.Post(1);
        Assert.Equal(ConsumableItemSelect, scene.Panels.CurrentWindow);
        BagSignals.ChangeConsumableItem.Post(2);
        Assert.Equal(None, scene.Panels.CurrentWindow);
    }

    [Fact]
    public void AThingOffersWhatCanBeDoneWithIt()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes();
        Assert.Equal("enhance set_runes dismantle equip", OfferedFor(new PlayerEquipment { Id = 1003 }, isOwn: true));
        Assert.Equal("enhance set_runes equip", OfferedFor(new PlayerEquipment { Id = 1003, LockState = 1 }, isOwn: true));
        Assert.Equal("set_runes awaken dismantle equip", OfferedFor(new PlayerEquipment { Id = 1005, Level = 20 }, isOwn: true));
        Assert.Equal("dismantle fuse", OfferedFor(new Resource(TypeResources.Rune, 1001, 4), isOwn: true));
        Assert.Equal("", OfferedFor(new PlayerEquipment { Id = 1003 }, isOwn: false));

        string OfferedFor(ICellViewInventoryData thing, bool isOwn)
        {
            UtilityGame.ShowDetail(thing, isOwn);
            return string.Join(' ', MenuScene.Seen<Button>(scene.Panels.GetCurrentPanel()!.Object.Child("board/actions")!).Select(button => button.Object.GetInChildren<Text>()!.Key));
        }
    }

    [Fact]
    public void GearSaysWhatItDoesAndWhatStillSleeps()
    {
        using var scene = new MenuScene();
        var life = new PlayerItemOpt { Id = 3, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = 50 } }] };
        var luck = new PlayerItemOpt { Id = 6, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = 0.015f } }] };
        UtilityGame.ShowDetail(new PlayerEquipment { Id = 1003, Level = 5, MainValue = 30.2f, ListOpt = [life, luck], ListSocket = [-1] });
        var lines = scene.Panels.GetCurrentPanel()!.Object.Child("board/stats")!.Get<Text>()!.Content.Split('\n');
        // Each level has added something to the 30 that were drawn.
        Assert.True(int.Parse(lines[0]["<color=#FFD06A>Attack +".Length..^"</color>".Length]) > 30);
        Assert.Equal(["Health +50", "<color=#6A7289>Critical chance +1.5% (Level 10)</color>", "Sockets: 1"], lines[1..]);
    }

    /// <summary>A rarity that can't be had says nothing, not what the one before it said.</summary>
    [Fact]
    public void TheChancesOfAChestAddUp()
    {
        using var scene = new MenuScene();
        var popup = (ModuleUIGachaRate)scene.Panels.OpenPopupAndKeepParent(GachaRate)!;
        popup.Init(105);
        var lines = MenuScene.Seen<Text>(popup.Object.Child("board/view/room/rates")!).Select(text => text.Content);
        Assert.Equal(["<color=#FF8C0D>Legendary</color> 66.67%", "<color=#FF6215>Ultimate</color> 33.33%"], lines);
        Assert.Equal(TypeResources.RandomItem, MenuScene.Seen<ModuleItemReward>(popup.Object)[0].ItemData.Type);
    }
}
