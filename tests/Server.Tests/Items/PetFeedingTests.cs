/*
 * Checks how the feeding screen chooses food for a pet and what the server then takes. Open
 * prepares the pet and the food on the server, fetches the account and returns the screen; the
 * tests call Fill to select food and Feed to send it.
 */
namespace Eightfold.Server.Tests;

public sealed class PetFeedingTests : HubTestBase
{
    private const int PetUid = 1, Berries = 1, Feast = 6;

    /// <summary>
    /// Reads the account anew at each use, so a check after a fetch or a meal sees the client's
    /// current data.
    /// </summary>
    private static PlayerPets Pets => DataAccountPlayer.Account.Pets;

    /// <summary>The pet needs so little that most of the feast would be wasted.</summary>
    [Fact]
    public void FillingSlotsWastesNoFood()
    {
        var screen = Open(level: 29, exp: 7128, feasts: 1);
        screen.Fill();
        Feed(screen);
        // A berry gives 20 experience. One would bring the pet to 7148 and two to 7168, so
        // reaching level 30 with three of five berries left means that the second was needed and
        // the feast untouched.
        Assert.Equal((30, 3, 1), (Pets.UnassignedPets[0].Level, Pets.GetCount(ResourceType.FoodPet, Berries), Pets.GetCount(ResourceType.FoodPet, Feast)));
    }

    /// <summary>A restarted server may have fallen back to data from before the player got the food.</summary>
    [Fact]
    public void PetCanBeFedAfterSelectedFoodWasLost()
    {
        var screen = Open(level: 1, exp: 0, feasts: 0);
        screen.Fill();
        // Leaves one of the five berries on the server while the screen still holds the selection
        // made from five.
        ChangeAccount(account => account.Pets.Change(ResourceType.FoodPet, Berries, -4));
        FetchAccount();
        screen.Fill();
        Feed(screen);
        // Twenty is the worth of the one remaining berry, so the second Fill has replaced the
        // outdated selection.
        Assert.Equal(20, Pets.UnassignedPets[0].Exp);
    }

    private ModulePanelEnhancePet Open(int level, int exp, int feasts)
    {
        ChangeAccount(account =>
        {
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gold, 100_000));
            account.Pets.UnassignedPets = [new Pet { UId = PetUid, PetId = 3, Level = level, Exp = exp, PassiveSkillId = 1 }];
            account.Pets.PetFood = new() { [Berries] = 5, [Feast] = feasts };
        });
        FetchAccount();
        ModulePanelEnhancePet.Open(Pets.UnassignedPets[0]);
        return World.Scenes.Find<ModulePanelEnhancePet>()!;
    }

    private void Feed(ModulePanelEnhancePet screen)
    {
        screen.Object.Child("feedButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }
}
