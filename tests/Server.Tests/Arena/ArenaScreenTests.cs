/*
 * Changes the arena team through the popup and checks that the player's own leaderboard row
 * follows. The account owns two heroes, but the row shows one face at first and two after the
 * second hero is chosen and confirmed.
 */
namespace Eightfold.Server.Tests;

/// <summary>The arena screen with its tabs.</summary>
public sealed class ArenaScreenTests : HubTestBase
{
    /// <summary>The leaderboard was loaded before the change.</summary>
    [Fact]
    public void LeaderboardShowsChangedTeam()
    {
        ChangeAccount(account =>
        {
            FeatureUnlocker.UnlockAll(Server, account);
            account.Heroes.Heroes = [new PlayerHero(0), new PlayerHero(1)];
        });
        FetchAccount();
        var arena = MainMenuCanvas.Open<ModuleUIMainArena>(PanelType.ArenaScreen)!;
        Game.StepUntil(() => FindOwnRow() != null);
        Assert.Equal(1, CountFaces());

        FindIn<TeamSlots>(arena.Object)[0].ChooseTeam();
        Game.Step(60);
        var popup = MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object;
        FindIn<HeroSelectionCard>(popup).Find(card => card.Hero.HeroId == 1)!.Object.GetInChildren<Button>()!.Click();
        popup.GetInChildren<ModuleUISwitchHero>()!.Object.Child("agreeButton")!.Get<Button>()!.Click();
        Game.Step(60);
        Assert.Equal(2, CountFaces());

        // Searches anew at each call, so CountFaces doesn't depend on a row that an update may
        // have replaced.
        RankElement? FindOwnRow() => FindIn<RankElement>(arena.Object).Find(row => row.Object.Child("ownRow")!.IsActive);

        // Counts the images named "edge" in the own row, one for each hero shown.
        int CountFaces() => FindIn<Image>(FindOwnRow()!.Object.Child("heroes")!).Count(image => image.Name == "edge");
    }
}
