using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>The land of a hero, from the world map to the result and on, against a real server.</summary>
public sealed class HeroLandTests : RealClient
{
    private const int Duel = 110105;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    /// <summary>Whoever beats him needn't beat his people, and is paid for that land alone.</summary>
    [Fact]
    public void WhoBeatsTheHeroHasWonHisStage()
    {
        using var server = Serve();
        Begin();
        var (land, player) = (Land.OfHeroes[0], NetworkController.ConnectionHandler!.PlayerId);
        Change(account =>
        {
            account.Info.Money[MoneyType.Stamina] = 100;
            for (var stage = CampaignConfig.FirstStage; stage < Duel; stage++) SeasonFeature.LandOf(account, land).AddCompleteCampaign(stage, questMask: 7);
        });
        Fetch();
        EnterHub();

        var worlds = MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.WorldMapScreen)!.Object;
        worlds.Child("tabs/btnHeroBoost")!.Get<Toggle>()!.On = true;
        Game.Step();
        worlds.Child("heroBoost/videvu")!.Get<Button>()!.Click();
        ((ModuleUIStageMap)Panels.GetCurrentPanel()!).NodeHighest!.Open();
        ((ModuleItemStageInfo)Panels.GetCurrentPanel()!).OnClickFight();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerHeroBoostMode { IsFinishGame: false });
        Assert.Equal(100 - land.StageOf(Duel, Buyer.Player)!.StaminaCost, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));

        var (battle, gold) = ((ManagerHeroBoostMode)ManagerModeBase.Instance!, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        battle.HeroAI!.Stat.Health.SetPercent(0);
        battle.HeroAI.OnDead(default);
        Game.StepUntil(() => Panels.CurrentWindow == MainMenuPanelType.BattleResultPopup);
        Fetch();
        var pay = land.StageOf(Duel, Buyer.Player)!;
        Assert.Equal(gold + pay.RepeatReward[0].Value + pay.FirstClearReward[0].Value, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        Assert.Equal((true, false), (land.Player!.CampaignProcess.IsPassed(Duel), DataAccountPlayer.PlayerCampaign!.IsPassStage(Duel)));

        battle.NextToMap();
        Game.StepUntil(() => MainMenuCanvas.Instance?.ControllerPanel.GetCurrentPanel() is ModuleItemStageInfo);
        Assert.EndsWith("1–6", Panels.GetCurrentPanel()!.Object.Child("heading/titleName")!.Get<Text>()!.Content);
        Assert.True(Panels.GetPanelPopup(MainMenuPanelType.HeroBoostLandScreenVidevu)!.IsOpened);

        void Change(Action<Account> change) => server.Accounts.Change(() => change(server.Accounts.Open(player)!));
    }
}
