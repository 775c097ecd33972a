/*
 * Sends item requests to the server as a client would and checks both the answer and the account
 * that results. Most tests follow one path: ChangeBag prepares the inventory, Ask sends the
 * request and returns the response, and a second ChangeBag reads what the server has kept. Refused
 * requests matter as much as accepted ones, since they must leave the items as they were. Tests
 * that send several requests build on the state left by the earlier ones, so their order counts.
 */
namespace Eightfold.Server.Tests;

/// <summary>Bag operations on the server: combining, opening, selling and equipping items.</summary>
public sealed class BagTests : ServerTestBase
{
    /// <summary>
    /// Two pieces from 65 fragments leave 5, so this item costs 30 each, and three would need 90.
    /// Random fragments cost 20 each: ten use up 200, while eleven are refused even with 900, as
    /// ten is the most per request. Zero, negative counts, unknown ids and types that don't combine
    /// are invalid and cost nothing.
    /// </summary>
    [Theory]
    [InlineData(ResourceType.EquipmentFragment, 1003, 65, 2, LogicCode.SUCCESS, 5)]
    [InlineData(ResourceType.EquipmentFragment, 1003, 65, 3, LogicCode.NOT_ENOUGH_RESOURCES, 65)]
    [InlineData(ResourceType.EquipmentFragment, 1003, 65, 0, LogicCode.INVALID_INPUT_DATA, 65)]
    [InlineData(ResourceType.EquipmentFragment, 1003, 65, -1, LogicCode.INVALID_INPUT_DATA, 65)]
    [InlineData(ResourceType.EquipmentFragment, 999, 65, 1, LogicCode.INVALID_INPUT_DATA, 65)]
    [InlineData(ResourceType.RandomFragment, 2, 200, 10, LogicCode.SUCCESS, 0)]
    [InlineData(ResourceType.RandomFragment, 2, 900, 11, LogicCode.INVALID_INPUT_DATA, 900)]
    [InlineData(ResourceType.CostumeFragment, 3, 99, 2, LogicCode.INVALID_INPUT_DATA, 99)]
    [InlineData(ResourceType.Rune, 1001, 99, 1, LogicCode.INVALID_INPUT_DATA, 99)]
    public void FragmentsCombineIntoGear(ResourceType type, int id, int owned, int count, LogicCode expected, int remaining)
    {
        ChangeBag(inventory => inventory.Change(type, id, owned));
        var response = Ask<FullRewardInbound>(OpCode.ITEM_COMBINE_FRAGMENT, new OutboundBuilder().PutByte((int)type).PutInt(id).PutInt(count));
        Assert.Equal(expected, response.LogicCode);
        ChangeBag(inventory =>
        {
            Assert.Equal(remaining, inventory.GetCount(type, id));
            // One piece per combination on success, none after a refusal.
            Assert.Equal(expected == LogicCode.SUCCESS ? count : 0, inventory.Equipments.Count);
            if (expected != LogicCode.SUCCESS) return;
            // The response must name the same pieces, in the same order, that were stored, or the
            // client would show items with ids the server doesn't know.
            Assert.Equal(inventory.Equipments.Select(piece => piece.UId), response.FullReward.Equipment.Select(piece => piece.UId).Distinct());
            Assert.All(inventory.Equipments, piece => Assert.True(piece.MainStatValue > 0));
        });
    }

    [Fact]
    public void FullBagRefusesToCombineFragments()
    {
        ChangeBag(inventory =>
        {
            inventory.Change(ResourceType.EquipmentFragment, 1001, 20);
            // With 59 pieces, one place is left of 60: two more would make 61 and are refused as a
            // whole, while one still fits.
            for (var i = 0; i < 59; i++) inventory.Equipments.Add(new EquipmentPiece());
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Combine(2));
        // The refusal for lack of space must come before any fragments are taken.
        ChangeBag(inventory => Assert.Equal(20, inventory.GetCount(ResourceType.EquipmentFragment, 1001)));
        Assert.Equal(LogicCode.SUCCESS, Combine(1));

        LogicCode Combine(int count) => Ask(
            OpCode.ITEM_COMBINE_FRAGMENT, new OutboundBuilder().PutByte((int)ResourceType.EquipmentFragment).PutInt(1001).PutInt(count));
    }

    /// <summary>
    /// Ten of twelve chests leave two. Eleven are refused although they are owned, because ten is
    /// the limit per request; four of three fail for lack of chests.
    /// </summary>
    [Theory]
    [InlineData(12, 10, LogicCode.SUCCESS)]
    [InlineData(12, 11, LogicCode.INVALID_INPUT_DATA)]
    [InlineData(3, 4, LogicCode.NOT_ENOUGH_RESOURCES)]
    [InlineData(3, 0, LogicCode.INVALID_INPUT_DATA)]
    public void SeveralChestsAreOpenedAtOnce(int owned, int count, LogicCode expected)
    {
        ChangeBag(inventory => inventory.Change(ResourceType.ChestItem, 6, owned));
        var response = Ask<ItemChestOpenInbound>(OpCode.OPEN_INVENTORY_CHEST_ITEM, new OutboundBuilder().PutInt(6).PutInt(count));
        Assert.Equal(expected, response.LogicCode);
        ChangeBag(inventory => Assert.Equal(response.IsSuccess ? owned - count : owned, inventory.GetCount(ResourceType.ChestItem, 6)));
        if (!response.IsSuccess) return;
        Assert.Equal((6, count), (response.ChestItemId, response.ChestCount));
        Assert.True(response.FullReward.HasEquipmentOrResources());
        // Random items must have been turned into concrete rewards before they reach the client,
        // and none may be empty.
        Assert.DoesNotContain(response.FullReward.Resources, reward => reward.Value < 1 || reward.Type == ResourceType.RandomItem);
    }

    /// <summary>A server group's folder contains only the tables that differ from the common ones.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(8, false)]
    public void ServerGroupCanOverrideChests(int server, bool isOverridden)
    {
        // Supplies two tables for group 7 and null for all other paths, so a player of server 8
        // gets no override.
        Server.RuleBook.Content.TextOverride = path => path switch
        {
            "conf/item/cluster_7/rate_pack.csv" => "id,rarity,rate_rarity,group,rate_group,res_type,res_id,res_value,rate_item\n102,2,1,1,1,Money,60,777,1",
            "conf/item/cluster_7/item_select.csv" => "id,rarity,max_item,name,description,icon,res_type,res_id,res_value\n1,1,1,gift,gift,gift,Money,60,888",
            _ => null,
        };
        // The server id of the account decides which folder applies, so it is set before the
        // requests.
        ChangeAccount(account => account.Info.ServerId = server);
        ChangeBag(bag =>
        {
            bag.Change(ResourceType.ChestItem, 2, 1);
            bag.Change(ResourceType.ItemSelect, 1, 1);
        });
        var chestResult = Ask<FullRewardInbound>(OpCode.OPEN_INVENTORY_CHEST_ITEM, new OutboundBuilder().PutInt(2).PutInt(1));
        // The pattern needs exactly one resource with the value 777, which the override makes the
        // chest's sole reward.
        Assert.Equal(isOverridden, chestResult.FullReward.Resources is [{ Value: 777 }]);
        // The client names the reward it picks. 888 is in the list of group 7 alone, so the same
        // request must fail for server 8.
        var selectionResult = Ask(OpCode.SELECT_ITEM,
            new OutboundBuilder().PutInt(1).PutLongString(Json.Write(new List<Resource> { new(ResourceType.Money, 60, 888) })));
        Assert.Equal(isOverridden, selectionResult == LogicCode.SUCCESS);
    }

    [Fact]
    public void SelectionGiftGrantsOnlyListedItems()
    {
        var selectionGift = Server.RuleBook.Find(ResourceType.ItemSelect, 1)!;
        ChangeBag(inventory => inventory.Change(ResourceType.ItemSelect, 1, 1));
        var offered = selectionGift.Rewards[0];
        // Five refusals: a reward that isn't on the list, a listed one with a raised amount, two
        // picks instead of one, no pick, and broken JSON.
        Assert.NotEqual(LogicCode.SUCCESS, Select(new Resource(ResourceType.Money, (int)MoneyType.Gem, 1_000_000)));
        Assert.NotEqual(LogicCode.SUCCESS, Select(new Resource(offered.Type, offered.Id, offered.Value + 5)));
        Assert.NotEqual(LogicCode.SUCCESS, Select(offered, offered));
        Assert.NotEqual(LogicCode.SUCCESS, Select());
        Assert.NotEqual(LogicCode.SUCCESS, Ask(OpCode.SELECT_ITEM, new OutboundBuilder().PutInt(1).PutLongString("[{")));
        // Success here also shows that none of the refused requests used up the single gift.
        Assert.Equal(offered.Id, Assert.Single(Ask<FullRewardInbound>(OpCode.SELECT_ITEM, CreateRequest(offered)).FullReward.Equipment).Id);
        // The gift is spent now, so the same valid choice finds no item.
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Select(offered));
        // Bad input, including the broken JSON, must be refused as a normal answer and leave no
        // complaint.
        Assert.Empty(Complaints);

        LogicCode Select(params Resource[] items) => Ask(OpCode.SELECT_ITEM, CreateRequest(items));
        OutboundBuilder CreateRequest(params Resource[] items) => new OutboundBuilder().PutInt(1).PutLongString(Json.Write(items));
    }

    [Fact]
    public void OnlyOwnedAndUnlockedItemsCanBeSold()
    {
        ChangeBag(inventory =>
        {
            inventory.Equipments.AddRange([new EquipmentPiece { UId = 1, Id = 1001 }, new EquipmentPiece { UId = 2, Id = 1003 }]);
            inventory.Change(ResourceType.Rune, 1001, 3);
        });
        SetLock(2, true);
        // Each request has one fault: a locked piece, the same piece twice, more runes than owned,
        // a negative count next to a valid piece, and stones that were not given to the account.
        Assert.NotEqual(LogicCode.SUCCESS, Sell(new ItemSellMessage { EquipmentUIds = [1, 2] }));
        Assert.NotEqual(LogicCode.SUCCESS, Sell(new ItemSellMessage { EquipmentUIds = [1, 1] }));
        Assert.NotEqual(LogicCode.SUCCESS, Sell(new ItemSellMessage { RuneCounts = { [1001] = 4 } }));
        Assert.NotEqual(LogicCode.SUCCESS, Sell(new ItemSellMessage { EquipmentUIds = [1], RuneCounts = { [1001] = -5 } }));
        Assert.NotEqual(LogicCode.SUCCESS, Sell(new ItemSellMessage { AwakenStonesAmount = 1 }));
        // Sales are all or nothing: piece 1 was valid in several of the requests, yet both pieces
        // and all three runes are still there.
        ChangeBag(inventory => Assert.Equal((2, 3), (inventory.Equipments.Count, inventory.GetCount(ResourceType.Rune, 1001))));

        var result = Ask<FullRewardInbound>(OpCode.ITEM_DISMANTLE, new ItemSellMessage { EquipmentUIds = [1], RuneCounts = { [1001] = 2 } });
        // 50 for the piece and 100 for each rune.
        Assert.Equal(250, result.FullReward.Resources.Find(reward => reward.Id == (int)MoneyType.Gold)!.Value);
        SetLock(2, false);
        // The same piece that blocked the first sale can be sold once it is unlocked, so the lock
        // was the reason.
        Assert.Equal(LogicCode.SUCCESS, Sell(new ItemSellMessage { EquipmentUIds = [2] }));
        // Both pieces are gone, and one of three runes remains after two were sold.
        ChangeBag(inventory => Assert.Equal((0, 1), (inventory.Equipments.Count, inventory.GetCount(ResourceType.Rune, 1001))));

        LogicCode Sell(ItemSellMessage items) => Ask(OpCode.ITEM_DISMANTLE, items);

        void SetLock(int uid, bool isLock)
        {
            var locked = Ask<ItemLockInbound>(OpCode.ITEM_LOCK, new OutboundBuilder().PutInt(uid).PutBool(isLock));
            Assert.Equal((uid, isLock), (locked.ItemUid, locked.IsLocked));
        }
    }

    [Fact]
    public void HeroEquipsOnlyOwnedAndSuitableGear()
    {
        const int heroId = 0;
        ChangeBag(inventory => inventory.Equipments.AddRange(
            [new EquipmentPiece { UId = 1, Id = 1001 }, new EquipmentPiece { UId = 2, Id = 1003 }, new EquipmentPiece { UId = 3, Id = 1011 }]));
        Assert.Equal(LogicCode.SUCCESS, Equip(EquipmentType.Weapon, 1));
        // An equipped piece leaves the bag, so it can't be found there a second time.
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Equip(EquipmentType.Weapon, 1));
        // Piece 2 is a weapon and doesn't fit the helm slot; piece 3 is refused in the weapon slot
        // for this hero.
        Assert.Equal(LogicCode.ITEM_HERO_FORBIDDEN, Equip(EquipmentType.Helm, 2));
        Assert.Equal(LogicCode.ITEM_HERO_FORBIDDEN, Equip(EquipmentType.Weapon, 3));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Equip(EquipmentType.Skin, 5));
        Assert.Equal(LogicCode.SUCCESS, Equip(EquipmentType.Weapon, 2));
        // Piece 2 has taken the place of piece 1, which returned to the bag instead of being lost.
        ChangeBag(inventory => Assert.Equal([1, 3], inventory.Equipments.Select(piece => piece.UId).Order()));
        Assert.Equal(LogicCode.SUCCESS, Equip(EquipmentType.Weapon, Equipping.NoItem));
        // Unequipping brought back all three pieces. The loop then fills the bag to 61, one above
        // its room, so that equipping one leaves exactly 60.
        ChangeBag(inventory =>
        {
            Assert.Equal(3, inventory.Equipments.Count);
            while (inventory.Equipments.Count <= 60) inventory.Equipments.Add(new EquipmentPiece { UId = 100 + inventory.Equipments.Count, Id = 1001 });
        });
        // Equipping a piece frees a place in the full bag. Unequipping needs one.
        Assert.Equal(LogicCode.SUCCESS, Equip(EquipmentType.Weapon, 1));
        // The bag holds 60 pieces, so the weapon has no place to return to and stays on the hero.
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Equip(EquipmentType.Weapon, Equipping.NoItem));

        LogicCode Equip(EquipmentType slot, int uid) =>
            Ask(OpCode.HERO_ITEM_EQUIP, new OutboundBuilder().PutByte(heroId).PutByte(1).PutByte((int)slot).PutInt(uid));
    }

    /// <summary>
    /// 101 is owned and not worn, so it can be sold. 100 is worn by hero 0, 1 is a default costume,
    /// and 102 isn't owned.
    /// </summary>
    [Theory]
    [InlineData(101, LogicCode.SUCCESS)]
    [InlineData(100, LogicCode.INVALID_INPUT_DATA)]
    [InlineData(1, LogicCode.INVALID_INPUT_DATA)]
    [InlineData(102, LogicCode.ITEM_NOT_FOUND)]
    public void EquippedAndDefaultCostumesCannotBeSold(int id, LogicCode expected)
    {
        ChangeBag(inventory => inventory.Costumes = [1, 100, 101]);
        ChangeAccount(account => account.Get<PlayerHeroes>().GetPlayerHero(0)!.CostumeId = 100);
        var response = Ask<FullRewardInbound>(OpCode.COSTUME_SELL, new OutboundBuilder().PutShort(id));
        Assert.Equal(expected, response.LogicCode);
        var isSold = expected == LogicCode.SUCCESS;
        // A sale pays exactly one positive resource; a refusal must pay nothing of the kind.
        Assert.Equal(isSold, response.FullReward.Resources is [{ Value: > 0 }]);
        ChangeBag(inventory => Assert.Equal(isSold ? [1, 100] : [1, 100, 101], inventory.Costumes));
    }

    /// <summary>
    /// Also used for checks: the assertions then run on the server's own account rather than on
    /// what a response claims.
    /// </summary>
    private void ChangeBag(Action<PlayerInventory> change) => ChangeAccount(account => change(account.Get<PlayerInventory>()));
}
