/*
 * Opens the hero selection with hero 0 in the team, focuses the card of hero 1 and confirms twice
 * by keyboard. The card must still be marked as chosen, so the second Enter may not act as a
 * toggle.
 */
namespace Eightfold.Tests;

public class TeamSelectionTests
{
    /// <summary>The second press must not deselect the hero.</summary>
    [Fact]
    public void DoublePressSelectsHero()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerHeroes.SetFormation(TypeMode.PVEMode, [0]);
        ModuleUISwitchHero.Open(TypeMode.PVEMode);
        scene.Step(60);
        var card = MenuScene.FindActive<HeroSelectionCard>(scene.Panels.GetCurrentPanel()!.Object).Find(card => card.Hero.HeroId == 1)!;
        card.Object.GetInChildren<Button>()!.Focus();
        // Up moves the focus from the card's button before the two confirmations.
        foreach (var key in (ReadOnlySpan<Key>)[Key.Up, Key.Enter, Key.Enter]) scene.Press(key);
        Assert.True(card.Object.Child("body/chosen")!.ActiveSelf);
    }
}
