namespace Eightfold;

/// <summary>A stage to try a costume or a hero in whom one doesn't have: it costs nothing, brings nothing, and can't be lost.</summary>
public sealed class ManagerTryCostumeMode : ManagerModeBase
{
    private const int OfCostume = 0;
    private const float SecondsToRevival = 0.6f;

    private static SerializePlayerHero Trial => GameLoaders.TryCostumeData.Get()!;

    protected override StageSpawn? Waves => MapLevelManager.GetStageSpawn(HandOver.FullStageId);

    protected override Modifier? Buff => Trial.BuffOpt.GetModifier();

    /// <summary>Back to where such a thing is to be had.</summary>
    public override void BackMenu()
    {
        var hero = HandOver.UserPlayData!.ListPlayerHero[0];
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = ModeManager.Instance.ModeId == OfCostume
            ? (TypeEventScene.OpenCostumeShop, hero.Skin) : (TypeEventScene.OpenHeroFunction, hero.HeroId);
        base.BackMenu();
    }

    /// <summary>Where all the rest is to be had.</summary>
    public void GoToShop()
    {
        SceneManager.Instance.EventChangeScene = TypeEventScene.OpenShop;
        base.BackMenu();
    }

    public override void ReplayGame() => Leave(NameScene.gameplayTryCostume);

    protected override void OnCreated()
    {
        // The scene can also be tried by itself.
        if (HandOver.Map is null) HandOver.SaveDataTestCostume(heroId: 0, skinId: -1);
        base.OnCreated();
    }

    protected override void WinGame() => Start(Show());

    /// <summary>Nobody stays down.</summary>
    protected override void LoseGame() => After(Wait.RealSeconds(SecondsToRevival), () => RevivePlayer(1));

    private IEnumerator<Wait> Show()
    {
        yield return Wait.RealSeconds(SecondsToResult);
        ShowAids(false);
        MainMenuCanvas.Open<ModuleUITryCostumeResult>(MainMenuPanelType.TryCostumeResult)!.ShowWin(this);
    }
}
