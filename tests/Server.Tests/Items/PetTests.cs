/*
 * Sends pet requests straight to the server, without any screen, and compares the stored account
 * afterwards. The constructor sets up gold, food, eggs, one unassigned pet and one worn by the
 * first hero, and tests add what they need on top. Requests that are refused must leave pets, gold
 * and eggs as they were.
 */
namespace Eightfold.Server.Tests;

/// <summary>Feeding, selling and equipping pets on the server.</summary>
public sealed class PetTests : ServerTestBase
{
    private const int StagPetId = 3, TargetUid = 1, EquippedUid = 2, StormEggId = 4;

    /// <summary>
    /// The expected totals in the tests build on these amounts: 9,000 gold, 100 pieces of food 1
    /// and five eggs.
    /// </summary>
    public PetTests() => ChangeAccount(account =>
    {
        account.Info.Money[MoneyType.Gold] = 9000;
        account.Pets.UnassignedPets = [new Pet { UId = TargetUid, PetId = StagPetId, Level = 1 }];
        account.Heroes.Heroes[0].Pets = [new Pet { UId = EquippedUid, PetId = StagPetId, Level = 4 }];
        account.Pets.Change(ResourceType.FoodPet, 1, 100);
        account.Pets.Change(ResourceType.PetEgg, StormEggId, 5);
    });

    /// <summary>Each meal costs 2,000 gold, so the player can pay for four of ten.</summary>
    [Fact]
    public void FeedingStopsWhenGoldIsSpent()
    {
        // All ten requests are sent, and only the successful ones are counted, so a meal that went
        // through after a refusal would show.
        var mealCount = Enumerable.Range(0, 10).Count(_ =>
            Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = TargetUid, FoodCounts = { [1] = 1 } }) == LogicCode.SUCCESS);
        Assert.Equal(4, mealCount);
        // Four meals take 8,000 of 9,000 gold and four of 100 pieces, and give 4 × 20 = 80
        // experience, enough for level 2. The six refused requests took nothing.
        ChangeAccount(account => Assert.Equal((1000, 96, 80, 2),
            (account.Info.GetMoney(MoneyType.Gold), account.Pets.PetFood[1], account.FindPet(TargetUid)!.Exp, account.FindPet(TargetUid)!.Level)));
    }

    /// <summary>Level and sale price match the experience, even after several levels at once.</summary>
    [Fact]
    public void SalePriceMatchesExperience()
    {
        ChangeAccount(account =>
        {
            account.Info.Money[MoneyType.Gold] = 1_000_000;
            account.Pets.Change(ResourceType.FoodPet, 4, 2);
        });
        // Both pieces go into one request. It costs 2 × 2,000 gold, leaving 996,000, and gives 2 ×
        // 500 experience, which lifts the pet from level 1 straight to 9.
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = TargetUid, FoodCounts = { [4] = 2 } }));
        ChangeAccount(account => Assert.Equal((1000, 9, 996_000),
            (account.FindPet(TargetUid)!.Exp, account.FindPet(TargetUid)!.Level, account.Info.GetMoney(MoneyType.Gold))));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.PET_THINGS_SELL, new PetSellMessage { PetUIds = [TargetUid] }));
        // The 8,800 gold is the price of a pet with 1,000 experience at level 9, added to what was
        // left after feeding.
        ChangeAccount(account => Assert.Equal(996_000 + 8_800, account.Info.GetMoney(MoneyType.Gold)));
    }

    [Fact]
    public void EquippedPetIsNeitherSoldNorConsumed()
    {
        // One pet that can't be sold makes the whole request fail, so TargetUid stays unsold as
        // well.
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_THINGS_SELL, new PetSellMessage { PetUIds = [TargetUid, EquippedUid] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = TargetUid, ConsumedPetUIds = [EquippedUid] }));
        // A pet can't be consumed by its own upgrade either, although it is unassigned.
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = TargetUid, ConsumedPetUIds = [TargetUid] }));
        ChangeAccount(account =>
            Assert.Equal((9000, 1, 1), (account.Info.GetMoney(MoneyType.Gold), account.Pets.UnassignedPets.Count, account.Heroes.Heroes[0].Pets.Count)));
    }

    /// <summary>With a full collection, equipped pets can still be swapped.</summary>
    [Fact]
    public void FullPetCollectionAcceptsNoMorePets()
    {
        ChangeAccount(account =>
        {
            // The list already holds one pet, so the new ids start at 101 and rise with the count.
            // They stay unique and don't meet TargetUid or EquippedUid.
            while (!account.Pets.IsFull(Server.RuleBook)) account.Pets.UnassignedPets.Add(new Pet { UId = 100 + account.Pets.UnassignedPets.Count,
                PetId = StagPetId,
                Level = 1 });
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Ask(OpCode.OPEN_PET_EGG, new OutboundBuilder().PutInt(StormEggId).PutInt(1)));
        // Taking the pet off would put it into the full collection, so it is refused. The swap
        // below frees a place as it fills one, so it succeeds.
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Ask(OpCode.UNEQUIP_PET, new OutboundBuilder().PutByte(0)));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EQUIP_PET, new OutboundBuilder().PutByte(0).PutByte(1).PutInt(TargetUid)));
        ChangeAccount(account =>
        {
            // Five eggs are left, so the refused opening did not use one up.
            Assert.Equal((5, TargetUid), (account.Pets.PetEggs[StormEggId], account.Heroes.Heroes[0].GetFirstPet()!.UId));
            Assert.Contains(account.Pets.UnassignedPets, pet => pet.UId == EquippedUid);
        });
    }
}
