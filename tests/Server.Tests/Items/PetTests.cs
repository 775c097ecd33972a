namespace Eightfold.Server.Tests;

/// <summary>Feeding, selling and equipping pets on the server.</summary>
public sealed class PetTests : PlayerOnServer
{
    private const int Stag = 3, Target = 1, Worn = 2, StormEgg = 4;

    public PetTests() => Change(account =>
    {
        account.Info.Money[MoneyType.Gold] = 9000;
        account.Pets.AllPets = [new Pet { UId = Target, PetId = Stag, Level = 1 }];
        account.Heroes.Heroes[0].Pets = [new Pet { UId = Worn, PetId = Stag, Level = 4 }];
        account.Pets.Change(TypeResources.FoodPet, 1, 100);
        account.Pets.Change(TypeResources.PetEgg, StormEgg, 5);
    });

    /// <summary>Each meal costs 2,000 gold, so the player can pay for four of ten.</summary>
    [Fact]
    public void QuickMealsStopAtTheLastCoin()
    {
        var mealCount = Enumerable.Range(0, 10).Count(_ =>
            Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = Target, ListFoodPetIds = { [1] = 1 } }) == LogicCode.SUCCESS);
        Assert.Equal(4, mealCount);
        Change(account => Assert.Equal((1000, 96, 80, 2),
            (account.Info.GetMoney(MoneyType.Gold), account.Pets.FoodPets[1], account.FindPet(Target)!.Exp, account.FindPet(Target)!.Level)));
    }

    /// <summary>Level and sale price match the experience, even after several levels at once.</summary>
    [Fact]
    public void APetIsWorthWhatItHasGrown()
    {
        Change(account =>
        {
            account.Info.Money[MoneyType.Gold] = 1_000_000;
            account.Pets.Change(TypeResources.FoodPet, 4, 2);
        });
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = Target, ListFoodPetIds = { [4] = 2 } }));
        Change(account => Assert.Equal((1000, 9, 996_000),
            (account.FindPet(Target)!.Exp, account.FindPet(Target)!.Level, account.Info.GetMoney(MoneyType.Gold))));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.PET_THINGS_SELL, new PetThingSellMessage { ListPetUIds = [Target] }));
        Change(account => Assert.Equal(996_000 + 8_800, account.Info.GetMoney(MoneyType.Gold)));
    }

    [Fact]
    public void WhoFollowsAHeroIsNeitherSoldNorEaten()
    {
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_THINGS_SELL, new PetThingSellMessage { ListPetUIds = [Target, Worn] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = Target, ListPetUIds = [Worn] }));
        Assert.Equal(LogicCode.ITEM_NOT_FOUND, Ask(OpCode.PET_UPGRADE, new PetUpgradeMessage { PetUId = Target, ListPetUIds = [Target] }));
        Change(account => Assert.Equal((9000, 1, 1), (account.Info.GetMoney(MoneyType.Gold), account.Pets.AllPets.Count, account.Heroes.Heroes[0].Pets.Count)));
    }

    /// <summary>With a full collection, equipped pets can still be swapped.</summary>
    [Fact]
    public void AFullHomeIsFull()
    {
        Change(account =>
        {
            while (!account.Pets.IsFull(Server.RuleBook)) account.Pets.AllPets.Add(new Pet { UId = 100 + account.Pets.AllPets.Count, PetId = Stag, Level = 1 });
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Ask(OpCode.OPEN_PET_EGG, new OutboundBuilder().PutInt(StormEgg).PutInt(1)));
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Ask(OpCode.UNEQUIP_PET, new OutboundBuilder().PutByte(0)));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EQUIP_PET, new OutboundBuilder().PutByte(0).PutByte(1).PutInt(Target)));
        Change(account =>
        {
            Assert.Equal((5, Target), (account.Pets.PetEggs[StormEgg], account.Heroes.Heroes[0].GetFirstPet()!.UId));
            Assert.Contains(account.Pets.AllPets, pet => pet.UId == Worn);
        });
    }
}
