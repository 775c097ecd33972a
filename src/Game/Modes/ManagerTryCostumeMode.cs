namespace Eightfold;

/// <summary>Battle to try out a hero or costume that the player doesn't own. It's free, has no rewards and can't be lost.</summary>
public sealed class ManagerTryCostumeMode : ManagerModeBase
{
    private const int CostumeTryoutId = 0;
    private const float ReviveDelaySeconds = 0.6f;

    private static SerializePlayerHero TryoutHero => GameLoaders.TryCostumeData.Get()!;

    protected override StageSpawn? Waves => MapLevelManager.GetStageSpawn(BattleParameters.FullStageId);

    protected override Modifier? Buff => TryoutHero.BuffOpt.GetModifier();

    /// <summary>Returns to the page where the hero or costume can be bought.</summary>
    public override void BackMenu()
    {
        var hero = BattleParameters.UserPlayData!.ListPlayerHero[0];
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = ModeManager.Instance.ModeId == CostumeTryoutId
            ? (HubRequest.OpenCostumeShop, hero.Skin) : (HubRequest.OpenHeroFunction, hero.HeroId);
        base.BackMenu();
    }

    /// <summary>Opens the shop.</summary>
    public void GoToShop()
    {
        SceneManager.Instance.EventChangeScene = HubRequest.OpenShop;
        base.BackMenu();
    }

    public override void ReplayGame() => Leave(SceneName.gameplayTryCostume);

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.SaveDataTestCostume(heroId: 0, skinId: -1);
        base.OnCreated();
    }

    protected override void WinGame() => Start(ShowTryoutResult());

    /// <summary>Revives the hero.</summary>
    protected override void LoseGame() => After(Wait.RealSeconds(ReviveDelaySeconds), () => RevivePlayer(1));

    private IEnumerator<Wait> ShowTryoutResult()
    {
        yield return Wait.RealSeconds(ResultDelaySeconds);
        ShowHud(false);
        MainMenuCanvas.Open<ModuleUITryCostumeResult>(MainMenuPanelType.TryCostumeResult)!.ShowWin(this);
    }
}
