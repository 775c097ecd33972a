namespace Eightfold.Server.Tests;

public sealed class QuestScreenTests : PlayerInHub
{
    /// <summary>What is claimed shines for a moment first.</summary>
    [Fact]
    public void WhoClaimsOneAndThenAllIsNotRefused()
    {
        Change(account =>
        {
            foreach (var quest in account.Get<PlayerQuest>().QuestProgress.Values.Take(2)) quest.State = QuestState.Done;
        });
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(MainMenuPanelType.QuestScreen)!;
        Find("claimButton")!.Click();
        screen.ClaimAll();
        Game.Step(60);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsQuiet);
        Assert.Equal(2, DataAccountPlayer.PlayerQuest!.QuestProgress.Ids(QuestState.Claimed).Count());
        Assert.Empty(Game.Complaints);
    }
}
