namespace Eightfold.Server.Tests;

/// <summary>Claiming a hero's training rewards, against a real server.</summary>
public sealed class TrainingScreenTests : ClientServerTestBase
{
    /// <summary>Client and server count whole seconds, but these begin at different moments.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(200)]
    [InlineData(400)]
    [InlineData(600)]
    [InlineData(800)]
    public void EnabledClaimButtonIsNeverRefused(int milliseconds)
    {
        using var server = StartServer(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, milliseconds, TimeSpan.Zero)));
        LogIn();
        server.Accounts.RunAndSave(() => server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Get<PlayerCampaign>().RecordVictory(
            CampaignConfig.FirstStageId, questMask: 1));
        FetchAccount();
        EnterHub();
        TrainingHandler.StartTraining(heroId: 0, CampaignConfig.FirstStageId);
        Game.StepUntil(() => DataAccountPlayer.PlayerCampaign!.PlayerTraining.HeroId == 0);
        var screen = MainMenuCanvas.Open<ModuleUITraining>(PanelType.TrainingPopup)!;
        screen.ShowStage(CampaignConfig.FirstStageId);
        var claim = FindIn<Button>(screen.Object).Find(button => button.Name == "claimButton")!;
        // First some frames after the button is enabled, then immediately.
        foreach (var frames in (ReadOnlySpan<int>)[15, 0])
        {
            Game.StepUntil(() => claim.Interactable);
            Game.Step(frames);
            claim.Click();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
        Assert.DoesNotContain(Game.LoggedProblems, complaint => complaint.StartsWith("LOGIC_CODE"));
    }

    /// <summary>The sale ends the training. The rewards so far are paid, except for the hero's own experience.</summary>
    [Fact]
    public void SoldHeroLeavesTrainingRewards()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            account.Heroes.AddHero(new PlayerHero(3));
            account.Get<PlayerCampaign>().PlayerTraining.Begin(heroId: 3, CampaignConfig.FirstStageId, server.RuleBook);
            account.Get<PlayerCampaign>().PlayerTraining.StartTime -= 3600;
        });
        FetchAccount();
        var gold = ResourcesUtil.Instance.GetGold();
        HeroRequests.SellHero(3);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // One coin for every five seconds.
        Assert.InRange(ResourcesUtil.Instance.GetGold() - gold, 720, 740);
    }
}
