/*
 * Sends forge requests to the server and checks the returned code as well as the account
 * afterwards. The constructor gives every test money and an epic helm with one free socket. Tests
 * add what else they need through ChangeAccount, send requests with Ask, and read the result
 * inside another ChangeAccount. Several tests send a chain of requests, where each depends on the
 * state left by the previous one, so their order matters.
 */
namespace Eightfold.Server.Tests;

/// <summary>Forge operations on the server: results, prices, and protection of equipped and locked gear.</summary>
public sealed class ForgeTests : ServerTestBase
{
    private const int EpicHelmId = 2003, TargetUid = 1, ProtectedUid = 2;

    public ForgeTests() => ChangeAccount(account =>
    {
        account.Info.Money[MoneyType.Gold] = account.Info.Money[MoneyType.AwakenStone] = 1_000_000;
        account.Bag.Equipments.Add(new EquipmentPiece { UId = TargetUid, Id = EpicHelmId, Sockets = [-1] });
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
    public void EnhancingAddsExperienceOfMaterials(int level, int exp, int stars, int crystals, int materialPieces, LogicCode expected, int levelAfter,
        int expAfter)
    {
        ChangeAccount(account =>
        {
            var piece = account.FindGear(TargetUid)!;
            (piece.Level, piece.Exp, piece.AwakeningStars) = (level, exp, stars);
            // More than any case uses, so the refusal of 21 crystals comes from the number in the
            // request and not from the stock.
            account.Bag.Change(ResourceType.EnhanceCrystal, 3, 50);
            // Numbered from 10 to stay clear of the target. Each piece carries a rune, whose
            // return is checked at the end.
            for (var i = 0; i < materialPieces; i++) account.Bag.Equipments.Add(new EquipmentPiece { UId = 10 + i, Id = EpicHelmId, Sockets = [1001] });
        });
        var request = new ItemUpgradeMessage { ItemUId = TargetUid, ConsumedItemUIds = [.. Enumerable.Range(10, materialPieces)] };
        // Without crystals no entry is added, so the last case sends a request with no materials
        // at all.
        if (crystals > 0) request.CrystalCounts[3] = crystals;
        Assert.Equal(expected, Ask(OpCode.ITEM_UPGRADE, request));
        ChangeAccount(account =>
        {
            var piece = account.FindGear(TargetUid)!;
            // Ten crystals and two helms give 900 + 360 = 1260 experience, exactly seven levels
            // from 3 to 10. Beyond the maximum, full levels are lost: 19 crystals give 1710, or
            // nine levels and 90, but level 19 rises to 20 and keeps the 90.
            Assert.Equal((levelAfter, expAfter), (piece.Level, piece.Exp));
            var usedMaterials = expected == LogicCode.SUCCESS ? crystals + materialPieces : 0;
            // Surplus materials are paid for too, while a refused request costs nothing.
            Assert.Equal(1_000_000 - 500 * usedMaterials, account.Info.GetMoney(MoneyType.Gold));
            // Runes in used-up gear return to the bag.
            Assert.Equal(materialPieces, account.Bag.GetCount(ResourceType.Rune, 1001));
        });
    }

    /// <summary>Covers selling, enhancing, fusing and awakening.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EquippedOrLockedGearIsNeverConsumed(bool isEquipped)
    {
        ChangeAccount(account =>
        {
            // Either worn by a hero or locked in the bag, so each case tests one kind of
            // protection by itself.
            var protectedPiece = new EquipmentPiece { UId = ProtectedUid, Id = EpicHelmId, Level = 20, IsLocked = !isEquipped };
            if (isEquipped) account.Heroes.Heroes[0].SetEquipment((int)EquipmentType.Helm, protectedPiece);
            else account.Bag.Equipments.Add(protectedPiece);
            // A free partner for the fusion below, so that the protected piece is the one that
            // can't be found.
            account.Bag.Equipments.Add(new EquipmentPiece { UId = 3, Id = EpicHelmId, Level = 20 });
        });
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_DISMANTLE, new ItemSellMessage { EquipmentUIds = [ProtectedUid] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_UPGRADE, new ItemUpgradeMessage { ItemUId = TargetUid, ConsumedItemUIds = [ProtectedUid] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.ITEM_FUSE, new OutboundBuilder().PutByte(1).PutInt(3).PutInt(ProtectedUid)));
        // Makes both pieces the same kind and brings the target to level 26, the maximum with
        // three stars (20 + 3 × 2). Together with the next line this prepares an awakening that is
        // offered a copy.
        ChangeAccount(account => (account.FindGear(TargetUid)!.Level, account.FindGear(TargetUid)!.Id, account.FindGear(ProtectedUid)!.Id) = (26, 2004, 2004));
        ChangeAccount(account => (account.FindGear(TargetUid)!.AwakeningStars, account.FindGear(TargetUid)!.AwakeningSteps) = (3, 2));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.AWAKEN_ITEM, new ItemAwakenMessage { ItemUId = TargetUid, CopyItemUIds = [ProtectedUid] }));
        // Last of all, the piece must still exist after the four refused requests.
        ChangeAccount(account => Assert.NotNull(account.FindGear(ProtectedUid)));
    }

    [Fact]
    public void RunesAreInsertedAndRemovedForGold()
    {
        // Four runes suffice for one insertion and one fusion of three. The second insertion fails
        // for lack of a socket and must not use up a rune, or the fusion would fail.
        ChangeAccount(account => account.Bag.Change(ResourceType.Rune, 2001, 4));
        Assert.Equal(LogicCode.SUCCESS, Insert());
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_SOCKET, Insert());
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.ITEM_COMBINE_RUNE, new OutboundBuilder().PutShort(2001)));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Ask(OpCode.ITEM_COMBINE_RUNE, new OutboundBuilder().PutShort(3001)));
        // The same socket twice is refused, or one rune could be returned two times. Socket 1
        // doesn't exist on a piece with one socket.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Remove(0, 0));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Remove(1));
        Assert.Equal(LogicCode.SUCCESS, Remove(0));
        ChangeAccount(account =>
        {
            // The rune 2001 is the one taken out of the socket, and 3001 comes from the fusion.
            Assert.Equal((1, 1), (account.Bag.GetCount(ResourceType.Rune, 2001), account.Bag.GetCount(ResourceType.Rune, 3001)));
            // The three successful requests cost 1200 in total, the four refused ones nothing.
            Assert.Equal(1_000_000 - 900 - 300, account.Info.GetMoney(MoneyType.Gold));
        });

        LogicCode Insert() => Ask(OpCode.ITEM_EQUIP_RUNE, new OutboundBuilder().PutInt(TargetUid).PutShort(2001));
        LogicCode Remove(params int[] sockets) => Ask(OpCode.ITEM_REMOVE_RUNE, new OutboundBuilder().PutInt(TargetUid).PutByteList(sockets));
    }

    [Fact]
    public void ThreePiecesFuseIntoNextRarity()
    {
        ChangeAccount(account =>
        {
            // Pieces 5 to 7 fit together. Piece 8 has a lower rarity, and piece 9 lacks the
            // required level.
            foreach (var (uid, id, level) in ((int, int, int)[])[(5, 2003, 1), (6, 3003, 1), (7, 4003, 1), (8, 4002, 1), (9, 4003, 0)])
                account.Bag.Equipments.Add(new EquipmentPiece { UId = uid, Id = id, Level = level });
        });
        Assert.Equal(LogicCode.ITEM_MISMATCH, Fuse(5, 6, 8));
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_LEVEL, Fuse(5, 6, 9));
        // Two pieces of level 1 aren't enough, though three are: a pair needs a higher level.
        Assert.Equal(LogicCode.ITEM_NOT_ENOUGH_LEVEL, Fuse(5, 6));
        // Uses pieces 5 and 6 again, so it also shows that the refused attempts consumed nothing.
        Assert.Equal(LogicCode.SUCCESS, Fuse(5, 6, 7));
        ChangeAccount(account =>
        {
            // The result may be of any of the three kinds put in, but there must be exactly one.
            Assert.Single(account.Bag.Equipments, piece => piece.Id is 2004 or 3004 or 4004);
            Assert.DoesNotContain(account.Bag.Equipments, piece => piece.UId is 5 or 6 or 7);
            Assert.Equal([29], account.Get<PlayerAchievement>().AchievementProgress.GetIds(QuestState.Done));
        });

        // The leading number is 1 for two pieces as well as for three, by integer division. The
        // ids follow it.
        LogicCode Fuse(params int[] materialPieces) =>
            Ask(OpCode.ITEM_FUSE, materialPieces.Aggregate(new OutboundBuilder().PutByte(materialPieces.Length / 2), (body, piece) => body.PutInt(piece)));
    }

    /// <summary>The rerolled values belong to bonuses that the piece no longer has.</summary>
    [Fact]
    public void AcceptingNewBonusesDiscardsPendingValues()
    {
        AddBonuses();
        // Rerolls of different kinds can be pending side by side, so the second request doesn't
        // replace the first.
        Assert.Equal(LogicCode.SUCCESS, Reroll(RerollKind.Values));
        Assert.Equal(LogicCode.SUCCESS, Reroll(RerollKind.Options));
        Assert.Equal(LogicCode.SUCCESS, AcceptReroll(RerollKind.Options));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, AcceptReroll(RerollKind.Values));
    }

    [Fact]
    public void PendingAwakeningBonusGrowsWithPiece()
    {
        AddBonuses();
        Assert.Equal(LogicCode.SUCCESS, Reroll(RerollKind.Awakening));
        // The piece moves from step 0 to step 1 while the new bonus awaits the player's choice.
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.AWAKEN_ITEM, new ItemAwakenMessage { ItemUId = TargetUid }));
        Assert.Equal(LogicCode.SUCCESS, AcceptReroll(RerollKind.Awakening));
        ChangeAccount(account =>
        {
            var (piece, data) = (account.FindGear(TargetUid)!, Server.RuleBook.Get(AssetPaths.AwakenData));
            Assert.Equal((1, 1), (piece.AwakeningStars, piece.AwakeningSteps));
            // The accepted bonus must have the value for the step reached meanwhile, not the one
            // for the step at which it was drawn.
            Assert.Equal(data.GetValue(piece.AwakeningBonus!.Id, RarityType.Epic, 1, 1), piece.AwakeningBonus.Value);
        });
    }

    /// <summary>
    /// Prepares the target for every kind of reroll: all currencies, the maximum level, one bonus,
    /// and one star with its awakening bonus. The star is set before the draw, which receives the
    /// piece.
    /// </summary>
    private void AddBonuses() => ChangeAccount(account =>
    {
        var piece = account.FindGear(TargetUid)!;
        foreach (var money in Enum.GetValues<MoneyType>()) account.Info.Money[money] = 1_000_000;
        (piece.Level, piece.AwakeningStars, piece.Bonuses) = (UtilityGame.MAX_EQUIPMENT_LEVEL, 1, [RolledBonus.Create(1, 1)]);
        piece.AwakeningBonus = Server.Rewards.DrawAwakeningBonus(piece, Server.Random);
    });

    private LogicCode Reroll(RerollKind kind) => Ask(Rerolling.RerollOpCodeOf(kind), new OutboundBuilder().PutInt(TargetUid));

    /// <summary>
    /// The body names no piece. The operation code tells the kind, and the pending reroll of that
    /// kind determines the rest, so Reroll has to come first.
    /// </summary>
    private LogicCode AcceptReroll(RerollKind kind) => Ask(Rerolling.ChoiceOpCodeOf(kind), new OutboundBuilder().PutBool(true));
}
