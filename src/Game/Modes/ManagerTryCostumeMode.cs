namespace Eightfold;

/// <summary>Battle to try out a hero or costume that the player doesn't own. It's free, has no rewards and can't be lost.</summary>
public sealed class ManagerTryCostumeMode : ManagerModeBase
{
    private const int OfCostume = 0;
    private const float SecondsToRevival = 0.6f;

    private static SerializePlayerHero Trial => GameLoaders.TryCostumeData.Get()!;

    protected override StageSpawn? Waves => MapLevelManager.GetStageSpawn(HandOver.FullStageId);

    protected override Modifier? Buff => Trial.BuffOpt.GetModifier();

    /// <summary>Returns to the page where the hero or costume can be bought.</summary>
    public override void BackMenu()
    {
        var hero = HandOver.UserPlayData!.ListPlayerHero[0];
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = ModeManager.Instance.ModeId == OfCostume
            ? (TypeEventScene.OpenCostumeShop, hero.Skin) : (TypeEventScene.OpenHeroFunction, hero.HeroId);
        base.BackMenu();
    }

    /// <summary>Opens the shop.</summary>
    public void GoToShop()
    {
        SceneManager.Instance.EventChangeScene = TypeEventScene.OpenShop;
        base.BackMenu();
    }

    public override void ReplayGame() => Leave(NameScene.gameplayTryCostume);

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (HandOver.Map is null) HandOver.SaveDataTestCostume(heroId: 0, skinId: -1);
        base.OnCreated();
    }

    protected override void WinGame() => Start(Show());

    /// <summary>Revives the hero.</summary>
    protected override void LoseGame() => After(Wait.RealSeconds(SecondsToRevival), () => RevivePlayer(1));

    private IEnumerator<Wait> Show()
    {
        yield return Wait.RealSeconds(SecondsToResult);
        ShowAids(false);
        MainMenuCanvas.Open<ModuleUITryCostumeResult>(MainMenuPanelType.TryCostumeResult)!.ShowWin(this);
    }
}
