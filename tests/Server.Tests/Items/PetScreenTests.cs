/*
 * Checks the pet inventory, its sale panel, the feeding panel and the pet slot of the equipment
 * screen as the player would use them. The constructor gives the account two heroes and two pets
 * and fetches it, and each test then opens a tab or presses a slot through the helpers at the end.
 * Those helpers run a few frames after each action so that the screens can react. Tests that
 * change the account later have to fetch it again before the client can know.
 */
namespace Eightfold.Server.Tests;

/// <summary>Pet screens against a real server.</summary>
public sealed class PetScreenTests : HubTestBase
{
    private const int StagPetId = 3, YoungPetUid = 1, MaxLevelPetUid = 2;

    /// <summary>
    /// xUnit creates a new instance for each test, so each one starts from this state. The young
    /// pet belongs to no hero and is the only one that can still use food.
    /// </summary>
    public PetScreenTests()
    {
        ChangeAccount(account =>
        {
            account.Heroes.AddNewHero(1, Server.RuleBook);
            account.Heroes.Heroes[0].Pets = [new Pet { UId = MaxLevelPetUid, PetId = StagPetId, Level = 30, Exp = 10_000, PassiveSkillId = 1 }];
            account.Pets.UnassignedPets = [new Pet { UId = YoungPetUid, PetId = StagPetId, Level = 1, PassiveSkillId = 1 }];
            account.Pets.Change(ResourceType.FoodPet, 1, 5);
        });
        FetchAccount();
    }

    /// <summary>The hero's own pet is at the maximum level already.</summary>
    [Fact]
    public void FoodIsOfferedToPetBelowMaxLevel()
    {
        Open(PetInventoryTab.Consumable);
        ClickButtonIn(World.Scenes.Find<PetItemPanel>()!.Object.Child("useButton")!);
        // The "full" part would be active if the panel had opened for the hero's level 30 pet
        // instead of the young one.
        Assert.False(World.Scenes.Find<ModulePanelEnhancePet>()!.Object.Child("full")!.ActiveSelf);
    }

    [Fact]
    public void SelectedGalleryPetIsHighlighted()
    {
        Open(PetInventoryTab.Gallery);
        ClickButtonIn(Cells<ModuleUIPetInventoryScreen>()[3].Object);
        // The cells are looked up again after the click. FindIndex returns the first selected
        // cell, so the test also fails if an earlier one is highlighted.
        Assert.Equal(3, Cells<ModuleUIPetInventoryScreen>().FindIndex(cell => cell.IsSelected));
    }

    [Fact]
    public void SelectedHeroIsKeptDuringShopVisit()
    {
        Open(PetInventoryTab.Pet);
        var heroSelector = World.Scenes.Find<ModuleUIPetInventoryScreen>()!.Object.Child("who")!;
        ClickButtonIn(heroSelector.Child("nextHero")!);
        var heroName = heroSelector.Child("heroName")!.Get<Text>()!;
        // Taken after the switch to the next hero, so falling back to the first hero on return
        // from the shop would change the name.
        var selectedName = heroName.Content;
        MainMenuCanvas.Open(PanelType.ShopScreen);
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        Assert.Equal(selectedName, heroName.Content);
    }

    /// <summary>The equipment screen shows another hero than the main one.</summary>
    [Fact]
    public void PetSlotOpensPetsOfItsHero()
    {
        // The pet slot doesn't open anything before pets are unlocked, and the client only learns
        // of the unlocking through the fetch.
        ChangeAccount(account => FeatureUnlocker.UnlockAll(Server, account));
        FetchAccount();
        PressPetSlotOf(1);
        Assert.Equal(HeroProfile.Of(1).GetLocalizedName(),
            World.Scenes.Find<ModuleUIPetInventoryScreen>()!.Object.Child("who")!.Child("heroName")!.Get<Text>()!.Content, ignoreCase: true);
    }

    [Fact]
    public void PetSlotIsClosedUntilPetsAreUnlocked()
    {
        // The constructor unlocks no features, so pressing the slot must leave the equipment
        // screen in place.
        PressPetSlotOf(1);
        Assert.Equal(PanelType.EquipmentScreen, MainMenuCanvas.Instance!.Panels.CurrentPanel);
    }

    /// <summary>The sale would cover half of the pet and of its details.</summary>
    [Fact]
    public void PetIsHiddenDuringSale()
    {
        Open(PetInventoryTab.Pet);
        var screen = World.Scenes.Find<ModuleUIPetInventoryScreen>()!;
        var (pet, card) = (screen.Object.Child("stage")!.Child("pet")!, screen.Object.Child("card")!);
        screen.BeginSale();
        // No frame runs after BeginSale or EndSale, so the parts have to be hidden and shown again
        // immediately.
        Assert.Equal((false, false), (pet.ActiveSelf, card.ActiveSelf));
        screen.EndSale();
        Assert.Equal((true, true), (pet.ActiveSelf, card.ActiveSelf));
    }

    [Fact]
    public void SaleCanBeginWhilePreviousOneFadesOut()
    {
        Open(PetInventoryTab.Pet);
        var screen = World.Scenes.Find<ModuleUIPetInventoryScreen>()!;
        screen.BeginSale();
        Game.Step(30);
        screen.EndSale();
        // Two frames are enough for the fade to start but not to finish. The 60 frames after the
        // new sale begins give the old fade time to end, and it must not take the new panel with
        // it.
        Game.Step(2);
        screen.BeginSale();
        Game.Step(60);
        Assert.NotNull(World.Scenes.Find<PetSalePanel>());
    }

    /// <summary>A restarted server may have fallen back to data from before the player got the pet.</summary>
    [Fact]
    public void LostPetLeavesSale()
    {
        Open(PetInventoryTab.Pet);
        World.Scenes.Find<ModuleUIPetInventoryScreen>()!.BeginSale();
        var (sale, pet) = (World.Scenes.Find<PetSalePanel>()!, DataAccountPlayer.Account.Pets.UnassignedPets[0]);
        sale.Add(pet);
        FetchAccount();
        // A fetch that changes nothing must keep the selection. Only the next one, which no longer
        // contains the pet, may remove it.
        Assert.Equal(1, sale.AmountOf(pet));
        ChangeAccount(account => account.Pets.UnassignedPets.Clear());
        FetchAccount();
        Assert.Equal(0, sale.AmountOf(pet));
    }

    /// <summary>
    /// Selects the hero on the equipment screen first, because the slot opens the pets of the hero
    /// shown there.
    /// </summary>
    private void PressPetSlotOf(int heroId)
    {
        MainMenuCanvas.Open<ModuleUIEquipment>(PanelType.EquipmentScreen)!.SetCurrentHero(heroId);
        Game.Step(5);
        ClickButtonIn(World.Scenes.Find<HeroEquipmentView>()!.Object.Child("pets")!);
    }

    private void Open(PetInventoryTab tab)
    {
        MainMenuCanvas.Open(PanelType.PetInventoryScreen);
        World.Scenes.Find<PetCollectionView>()!.OpenTab(tab);
        Game.Step(5);
    }

    /// <summary>
    /// Looks only below the inventory list of the given screen, so cells elsewhere in the scene are
    /// not counted in the indices.
    /// </summary>
    private static List<InventoryCell> Cells<T>() where T : SceneComponent =>
        FindIn<InventoryCell>(World.Scenes.Find<T>()!.Object.GetInChildren<ModuleShowInventory>()!.Object);

    private void ClickButtonIn(SceneObject parent)
    {
        parent.GetInChildren<Button>()!.Click();
        Game.Step(5);
    }
}
