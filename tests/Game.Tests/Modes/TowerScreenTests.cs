/*
 * Opens the tower screen for a player with two heroes and counts the hero figures in the first
 * active room. The room starts with one hero and must show two after the formation changes,
 * without reopening the screen.
 */
namespace Eightfold.Tests;

public class TowerScreenTests
{
    /// <summary>A change of the team is visible immediately.</summary>
    [Fact]
    public void OpenRoomShowsTeam()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes
        {
            Heroes = [TestHeroes.CreateHero(0, level: 16, power: 2000), TestHeroes.CreateHero(1, level: 16, power: 2000)]
        };
        DataAccountPlayer.PlayerTower = new PlayerTower();
        var screen = MainMenuCanvas.Open<ModuleUITowerScreen>(PanelType.TowerScreen)!;
        scene.Step(2);
        Assert.Equal(1, CountHeroesInRoom());

        DataAccountPlayer.PlayerHeroes.SetFormation(TypeMode.TowerMode, [0, 1]);
        // The formation was changed in the data, not through the slots, so their callback is
        // invoked by hand to refresh the room.
        screen.Object.GetInChildren<TeamSlots>()!.Changed!();
        scene.Step(2);
        Assert.Equal(2, CountHeroesInRoom());
        Assert.Empty(scene.LoggedProblems);

        int CountHeroesInRoom() => MenuScene.FindActive<UiHeroFigure>(MenuScene.FindActive<TowerRoom>(screen.Object)[0].Object).Count;
    }
}
