namespace Eightfold.Tests;

public class StageMapTests
{
    /// <summary>Also when he was chosen a moment ago, at that stage.</summary>
    [Fact]
    public void WhoGoesFirstStandsAtTheNextStage()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(2);
        Assert.Equal(HeroBannerInfo.Of(0).Icon, Pinned());

        map.NodeHighest!.Open();
        scene.Step(60);
        DataAccountPlayer.PlayerHeroes.AddOrReplaceFormation(TypeMode.PVEMode, [1]);
        ((ModuleItemStageInfo)scene.Panels.GetPanelPopupActive(MainMenuPanelType.StageInfoPopup)!).OnSwitchBTClick();
        scene.Step(60);
        scene.Press(Key.Enter);
        Assert.Equal(HeroBannerInfo.Of(1).Icon, Pinned());

        Sprite? Pinned() => map.NodeHighest!.Object.Child("pin/hero")!.Get<Image>()!.Sprite;
    }
}
