/*
 * Plays one boss trial battle from the client's event screen and checks that the chosen difficulty
 * survives the trip to the battle and back. The account gets the running event, stamina and level
 * on the server first, and the client fetches them before it enters the hub. The selection is read
 * from the toggles, not from stored data.
 */
namespace Eightfold.Server.Tests;

/// <summary>The boss trial's screen against a real server.</summary>
public sealed class BossTrialScreenTests : ClientServerTestBase
{
    /// <summary>A player who tries the same difficulty again doesn't have to select it each time.</summary>
    [Fact]
    public void DifficultyStaysSelectedAfterBattle()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.BossTrial, day: 0);
            (account.Info.Money[MoneyType.Stamina], account.Info.Level) = (100, 20);
        });
        FetchAccount();
        EnterHub();
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.EventBossTrialMenuScreen);
        Game.Step(2);
        Assert.Equal(DifficultyLevel.Normal, FindSelected());
        Screen.Child("trialPage/forms/hard")!.Get<Toggle>()!.On = true;
        Screen.GetInChildren<ModuleTabEventBossTrial>()!.OnClickFight();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerBossTrial { IsFightInactive: false });

        ManagerModeBase.Instance!.ReturnToHub();
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.EventBossTrialMenuScreen);
        Game.Step(2);
        Assert.Equal(DifficultyLevel.Hard, FindSelected());
        Assert.Equal("12", Screen.Child("trialPage/panel/fightButton/stamina")!.Get<Text>()!.Content);
    }

    /// <summary>
    /// Looked up on each use, so after the battle it yields the panel that is current then, not one
    /// kept from before.
    /// </summary>
    private static SceneObject Screen => MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object;

    /// <summary>
    /// Fails unless exactly one tab is on, so two selected difficulties are caught as well as none.
    /// </summary>
    private static DifficultyLevel FindSelected() => Assert.Single(FindIn<BossTrialDifficultyTab>(Screen), tab => tab.Toggle.On).Difficulty;
}
