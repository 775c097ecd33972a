namespace Eightfold;

/// <summary>Battle to try out a hero or costume, whether the player owns it or not. It's free, has no rewards and can't be lost.</summary>
public sealed class ManagerTryCostumeMode : ManagerModeBase
{
    private const int CostumeTryoutKind = 0;
    private const float ReviveDelaySeconds = 0.6f;

    private static HeroPreset TryoutHero => GameAssetPaths.TryoutHeroPresets.Get()!;

    protected override StageSpawn? Waves => MapLevelManager.GetStageSpawn(BattleParameters.FullStageId);

    protected override Modifier? Buff => TryoutHero.Bonuses.GetModifier();

    /// <summary>Returns to the page where the hero or costume can be bought.</summary>
    public override void ReturnToHub()
    {
        var hero = BattleParameters.PlayerTeam!.Heroes[0];
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = ModeManager.Instance.TryoutKind == CostumeTryoutKind
            ? (HubRequest.OpenCostumeShop, hero.CostumeId) : (HubRequest.OpenHeroes, hero.HeroId);
        base.ReturnToHub();
    }

    /// <summary>Opens the shop.</summary>
    public void GoToShop()
    {
        SceneManager.Instance.PendingHubScreen = HubRequest.OpenShop;
        base.ReturnToHub();
    }

    public override void Restart() => Leave(SceneName.gameplayTryCostume);

    protected override void OnCreated()
    {
        // Default battle for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.PrepareCostumeTryout(heroId: 0, costumeId: -1);
        base.OnCreated();
    }

    protected override void OnWon() => Start(ShowTryoutResult());

    /// <summary>Revives the hero instead of ending the battle.</summary>
    protected override void OnLost() => After(Wait.RealSeconds(ReviveDelaySeconds), () => ReviveHeroes(1));

    private IEnumerator<Wait> ShowTryoutResult()
    {
        yield return Wait.RealSeconds(ResultDelaySeconds);
        ShowHud(false);
        MainMenuCanvas.Open<ModuleUITryCostumeResult>(PanelType.TryCostumeResult)!.ShowWin(this);
    }
}
