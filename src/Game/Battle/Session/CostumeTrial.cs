namespace Eightfold;

/// <summary>A fight with somebody whom the player needn't have, in a costume that he needn't have.</summary>
public static class CostumeTrial
{
    /// <param name="skinId">-1 for his own look.</param>
    /// <param name="isCostume">It is about the costume: the way back leads to where it is sold.</param>
    public static void Begin(int heroId, int skinId, bool isCostume = false)
    {
        (ModeManager.Instance.CurrentModePlay, ModeManager.Instance.ModeId) = (TypeMode.TryCostumeMode, isCostume ? 0 : 1);
        DataSceneManager.Instance.SaveDataTestCostume(heroId, skinId);
        SceneManager.Instance.LoadScene(NameScene.gameplayTryCostume);
    }
}
