/*
 * Opens the daily dungeon screen in a simulated menu and checks its cards. Each test fills the
 * player's data first, because the screen shows what it finds there, then opens the screen, steps
 * the scene and inspects the buttons or the message that a click produces.
 */
namespace Eightfold.Tests;

public class DungeonScreenTests
{
    /// <summary>The golden button belongs to the hardest difficulty that the hero can beat, not to the hardest one that is unlocked.</summary>
    [Theory]
    [InlineData(1500, 2, 1)]
    [InlineData(2600, 2, 2)]
    [InlineData(2600, 4, 2)]
    [InlineData(6000, 1, 1)]
    [InlineData(6000, 4, 3)]
    [InlineData(800, 1, 1)]
    public void GoldenButtonMarksHardestWinnableDifficulty(int power, int unlockedDifficulty, int expectedDifficulty)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TestHeroes.CreateHero(0, level: 5, power)] };
        // Only dungeon 0 gets unlocked difficulties, and the hero's power decides which of them
        // counts as winnable. With power 6000, four unlocked give 3, but a single one gives 1.
        DataAccountPlayer.PlayerDailyDungeon = new PlayerDailyDungeon { UnlockedDifficulties = { [0] = unlockedDifficulty } };
        var screen = MainMenuCanvas.Open<ModuleUIDailyDungeonScreen>(PanelType.DailyDungeonScreen)!;
        scene.Step(2);

        var cards = MenuScene.FindActive<DungeonCard>(screen.Object);
        // The index starts at 0 and difficulties at 1. If no button were golden, FindIndex would
        // return -1 and the result 0, which matches no expected value.
        Assert.Equal(expectedDifficulty, 1 + cards.FindIndex(card => card.Object.Child("fightButton")!.Get<Button>()!.IsDefault));
        Assert.Empty(scene.LoggedProblems);
    }

    /// <summary>Skipping costs a dungeon ticket and a skip ticket. With both, no message appears.</summary>
    [Theory]
    [InlineData(0, "Not enough: Skip tickets")]
    [InlineData(1, null)]
    public void SkippingRequiresBothTickets(int skipTickets, string? expectedMessage)
    {
        using var scene = new MenuScene();
        // The dungeon ticket is there in both cases, so only the skip ticket decides.
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Money = { [MoneyType.DungeonGoldTicket] = 1, [MoneyType.SkipTicket] = skipTickets } };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TestHeroes.CreateHero(0, level: 5, power: 1500)] };
        DataAccountPlayer.PlayerDailyDungeon = new PlayerDailyDungeon { UnlockedDifficulties = { [0] = 2 } };
        var screen = MainMenuCanvas.Open<ModuleUIDailyDungeonScreen>(PanelType.DailyDungeonScreen)!;
        scene.Step(2);

        MenuScene.FindActive<DungeonCard>(screen.Object)[0].Object.Child("skipButton")!.Get<Button>()!.Click();
        scene.Step(2);

        // Without a message the whole chain yields null, which is what the second case expects.
        Assert.Equal(expectedMessage, scene.Popups.Object.GetInChildren<ToastPopup>().OrNull()?.Object.GetInChildren<Text>()?.Content);
        Assert.Empty(scene.LoggedProblems);
    }
}
