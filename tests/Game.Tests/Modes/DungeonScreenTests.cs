namespace Eightfold.Tests;

public class DungeonScreenTests
{
    /// <summary>The golden button leads to the most that a hero can win, not to the hardest that a victory has opened.</summary>
    [Theory]
    [InlineData(1500, 2, 1)]
    [InlineData(2600, 2, 2)]
    [InlineData(2600, 4, 2)]
    [InlineData(6000, 1, 1)]
    [InlineData(6000, 4, 3)]
    [InlineData(800, 1, 1)]
    public void GoldLeadsWhereOneCanWin(int power, int open, int golden)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TrainingAccount.Hero(0, level: 5, power)] };
        DataAccountPlayer.PlayerDailyDungeon = new PlayerDailyDungeon { CurrentUnlock = { [0] = open } };
        var screen = MainMenuCanvas.Open<ModuleUIDailyDungeonScreen>(MainMenuPanelType.DailyDungeonScreen)!;
        scene.Step(2);

        var cards = MenuScene.Seen<ModuleUIMapDungeon>(screen.Object);
        Assert.Equal(golden, 1 + cards.FindIndex(card => card.Object.Child("fightButton")!.Get<Button>()!.IsFirst));
        Assert.Empty(scene.Complaints);
    }
}
