namespace Eightfold.Server.Tests;

/// <summary>Forge operations on the server: results, prices, and protection of equipped and locked gear.</summary>
public sealed class ForgeTests : PlayerOnServer
{
    private const int Epic = 2003, Target = 1, Kept = 2;

    public ForgeTests() => Change(account =>
    {
        account.Info.Money[MoneyType.Gold] = account.Info.Money[MoneyType.AwakenStone] = 1_000_000;
        account.Bag.Equipments.Add(new PlayerEquipment { UId = Target, Id = Epic, ListSocket = [-1] });
    });

    /// <summary>An epic piece needs 180 experience per level, and an epic crystal gives 90. Each star raises the maximum level by two.</summary>
    [Theory]
    [InlineData(0, 0, 0, 1, 0, LogicCode.SUCCESS, 0, 90)]
    [InlineData(0, 100, 0, 1, 0, LogicCode.SUCCESS, 1, 10)]
    [InlineData(3, 0, 0, 10, 2, LogicCode.SUCCESS, 10, 0)]
    [InlineData(19, 0, 0, 19, 0, LogicCode.SUCCESS, 20, 90)]
    [InlineData(20, 0, 0, 1, 0, LogicCode.ITEM_LEVEL_LIMIT_REACHED, 20, 0)]
    [InlineData(20, 0, 2, 20, 0, LogicCode.SUCCESS, 24, 0)]
    [InlineData(0, 0, 0, 21, 0, LogicCode.INVALID_INPUT_DATA, 0, 0)]
    [InlineData(0, 0, 0, 0, 0, LogicCode.INVALID_INPUT_DATA, 0, 0)]
    public void GearGrowsByWhatItIsFed(int level, int exp, int stars, int crystals, int pieces, LogicCode expected, int levelAfter, int expAfter)
    {
        Change(account =>
        {
            var piece = account.FindGear(Target)!;
            (piece.Level, piece.Exp, piece.AwakenStar) = (level, exp, stars);
            account.Bag.Change(TypeResources.EnhanceCrystal, 3, 50);
            for (var i = 0; i < pieces; i++) account.Bag.Equipments.Add(new PlayerEquipment { UId = 10 + i, Id = Epic, ListSocket = [1001] });
        });
        var request = new ItemUpgradeMessage { ItemUId = Target, ListItemsUIds = [.. Enumerable.Range(10, pieces)] };
        if (crystals > 0) request.ListCrystalsIds[3] = crystals;
        Assert.Equal(expected, Ask(OpCode.ITEM_UPGRADE, request));
        Change(account =>
        {
            var piece = account.FindGear(Target)!;
            Assert.Equal((levelAfter, expAfter), (piece.Level, piece.Exp));
            var usedMaterials = expected == LogicCode.SUCCESS ? crystals + pieces : 0;
            Assert.Equal(1_000_000 - 500 * usedMaterials, account.Info.GetMoney(MoneyType.Gold));
            // Runes in used-up gear return to the bag.
            Assert.Equal(pieces, account.Bag.GetCount(TypeResources.Rune, 1001));
        });
    }

    /// <summary>Covers selling, enhancing, fusing and awakening.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatIsWornOrLockedIsNeverUsedUp(bool isEquipped)
    {
        Change(account =>
        {
            var protectedPiece = new PlayerEquipment { UId = Kept, Id = Epic, Level = 20, IsLock = !isEquipped };
            if (isEquipped) account.Heroes.Heroes[0].ReplaceEquip((int)EquipmentType.Helm, protectedPiece);
            else account.Bag.Equipments.Add(protectedPiece);
            account.Bag.Equipments.Add(new PlayerEquipment { UId = 3, Id = Epic, Level = 20 });
        });
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_DISMANTLE, new ItemSellMessage { ListItemsUIds = [Kept] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_UPGRADE, new ItemUpgradeMessage { ItemUId = Target, ListItemsUIds = [Kept] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_FUSE, new OutboundBuilder().PutByte(1).PutInt(3).PutInt(Kept)));
        Change(account => (account.FindGear(Target)!.Level, account.FindGear(Target)!.Id, account.FindGear(Kept)!.Id) = (26, 2004, 2004));
        Change(account => (account.FindGear(Target)!.AwakenStar, account.FindGear(Target)!.AwakenPreUpLevel) = (3, 2));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.AWAKEN_ITEM, new ItemAwakenMessage { ItemUId = Target, CopyItemUIds = [Kept] }));
        Change(account => Assert.NotNull(account.FindGear(Kept)));
    }

    [Fact]
    public void RunesGoInAndOutForTheirPrice()
    {
        Change(account => account.Bag.Change(TypeResources.Rune, 2001, 4));
        Assert.Equal(LogicCode.SUCCESS, Insert());
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_SOCKET, Insert());
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.ITEM_COMBINE_RUNE, new OutboundBuilder().PutShort(2001)));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Ask(OpCode.ITEM_COMBINE_RUNE, new OutboundBuilder().PutShort(3001)));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Remove(0, 0));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Remove(1));
        Assert.Equal(LogicCode.SUCCESS, Remove(0));
        Change(account =>
        {
            Assert.Equal((1, 1), (account.Bag.GetCount(TypeResources.Rune, 2001), account.Bag.GetCount(TypeResources.Rune, 3001)));
            Assert.Equal(1_000_000 - 900 - 300, account.Info.GetMoney(MoneyType.Gold));
        });

        LogicCode Insert() => Ask(OpCode.ITEM_EQUIP_RUNE, new OutboundBuilder().PutInt(Target).PutShort(2001));
        LogicCode Remove(params int[] sockets) => Ask(OpCode.ITEM_REMOVE_RUNE, new OutboundBuilder().PutInt(Target).PutByteList(sockets));
    }

    [Fact]
    public void ThreeOfOneRarityBecomeOneOfTheNext()
    {
        Change(account =>
        {
            foreach (var (uid, id, level) in ((int, int, int)[])[(5, 2003, 1), (6, 3003, 1), (7, 4003, 1), (8, 4002, 1), (9, 4003, 0)])
                account.Bag.Equipments.Add(new PlayerEquipment { UId = uid, Id = id, Level = level });
        });
        Assert.Equal(LogicCode.ITEM_MISMATCH, Fuse(5, 6, 8));
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_LEVEL, Fuse(5, 6, 9));
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_LEVEL, Fuse(5, 6));
        Assert.Equal(LogicCode.SUCCESS, Fuse(5, 6, 7));
        Change(account =>
        {
            Assert.Single(account.Bag.Equipments, piece => piece.Id is 2004 or 3004 or 4004);
            Assert.Equal([29], account.Get<PlayerAchievement>().AchievementProgress.GetIds(QuestState.Done));
        });

        LogicCode Fuse(params int[] pieces) =>
            Ask(OpCode.ITEM_FUSE, pieces.Aggregate(new OutboundBuilder().PutByte(pieces.Length / 2), (body, piece) => body.PutInt(piece)));
    }

    /// <summary>The rerolled values belong to bonuses that the piece no longer has.</summary>
    [Fact]
    public void ADrawEndsWithTheBonusesItWasFor()
    {
        GiveBonuses();
        Assert.Equal(LogicCode.SUCCESS, Draw(RollKind.Values));
        Assert.Equal(LogicCode.SUCCESS, Draw(RollKind.Options));
        Assert.Equal(LogicCode.SUCCESS, Take(RollKind.Options));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Take(RollKind.Values));
    }

    [Fact]
    public void APowerThatWaitsToBeTakenGrowsWithItsPiece()
    {
        GiveBonuses();
        Assert.Equal(LogicCode.SUCCESS, Draw(RollKind.Awakening));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.AWAKEN_ITEM, new ItemAwakenMessage { ItemUId = Target }));
        Assert.Equal(LogicCode.SUCCESS, Take(RollKind.Awakening));
        Change(account =>
        {
            var (piece, data) = (account.FindGear(Target)!, Server.RuleBook.Get(Loaders.AwakenData));
            Assert.Equal((1, 1), (piece.AwakenStar, piece.AwakenPreUpLevel));
            Assert.Equal(data.GetValue(piece.AwakenOpt!.Id, RarityType.Epic, 1, 1), piece.AwakenOpt.Value);
        });
    }

    private void GiveBonuses() => Change(account =>
    {
        var piece = account.FindGear(Target)!;
        foreach (var money in Enum.GetValues<MoneyType>()) account.Info.Money[money] = 1_000_000;
        (piece.Level, piece.AwakenStar, piece.ListOpt) = (UtilityGame.MAX_EQUIPMENT_LEVEL, 1, [PlayerItemOpt.Create(1, 1)]);
        piece.AwakenOpt = Server.Rewards.DrawAwakening(piece, Server.Random);
    });

    private LogicCode Draw(RollKind kind) => Ask(Rerolling.RerollRequestOf(kind), new OutboundBuilder().PutInt(Target));

    private LogicCode Take(RollKind kind) => Ask(Rerolling.ChoiceRequestOf(kind), new OutboundBuilder().PutBool(true));
}
