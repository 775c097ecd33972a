namespace Eightfold.Server.Tests;

/// <summary>Pet screens against a real server.</summary>
public sealed class PetScreenTests : PlayerInHub
{
    private const int Stag = 3, Young = 1, FullGrown = 2;

    public PetScreenTests()
    {
        Change(account =>
        {
            account.Heroes.AddNewHero(1, Server.RuleBook);
            account.Heroes.Heroes[0].Pets = [new Pet { UId = FullGrown, PetId = Stag, Level = 30, Exp = 10_000, PassiveSkillId = 1 }];
            account.Pets.AllPets = [new Pet { UId = Young, PetId = Stag, Level = 1, PassiveSkillId = 1 }];
            account.Pets.Change(TypeResources.FoodPet, 1, 5);
        });
        Fetch();
    }

    /// <summary>The hero's own pet is at the maximum level already.</summary>
    [Fact]
    public void FoodIsForWhoCanGrow()
    {
        Open(PetInventoryTab.Consumable);
        Press(World.Scenes.Find<PetItemPanel>()!.Object.Child("useButton")!);
        Assert.False(World.Scenes.Find<ModulePanelEnhancePet>()!.Object.Child("full")!.ActiveSelf);
    }

    [Fact]
    public void WhoIsReadAboutIsMarked()
    {
        Open(PetInventoryTab.Gallery);
        Press(Cells<ModuleUIPetInventoryScreen>()[3].Object);
        Assert.Equal(3, Cells<ModuleUIPetInventoryScreen>().FindIndex(cell => cell.IsSelected));
    }

    [Fact]
    public void WhoComesBackFromTheShopFindsTheHeroWhomHeLookedAt()
    {
        Open(PetInventoryTab.Pet);
        var heroSelector = World.Scenes.Find<ModuleUIPetInventoryScreen>()!.Object.Child("who")!;
        Press(heroSelector.Child("nextHero")!);
        var heroName = heroSelector.Child("heroName")!.Get<Text>()!;
        var selectedName = heroName.Content;
        MainMenuCanvas.Open(MainMenuPanelType.ShopScreen);
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        Assert.Equal(selectedName, heroName.Content);
    }

    private void Open(PetInventoryTab tab)
    {
        MainMenuCanvas.Open(MainMenuPanelType.PetInventoryScreen);
        World.Scenes.Find<PetCollectionView>()!.Open(tab);
        Game.Step(5);
    }

    private static List<ModuleItemAccessory> Cells<T>() where T : SceneComponent =>
        In<ModuleItemAccessory>(World.Scenes.Find<T>()!.Object.GetInChildren<ModuleShowInventory>()!.Object);

    private void Press(SceneObject parent)
    {
        parent.GetInChildren<Button>()!.Click();
        Game.Step(5);
    }
}
