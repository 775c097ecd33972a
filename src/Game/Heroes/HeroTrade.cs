namespace Eightfold;

/// <summary>Wins heroes over, and lets them show before what they can do.</summary>
public static class HeroTrade
{
    /// <summary>A fight with somebody whom the player needn't have, in a costume that he needn't have.</summary>
    /// <param name="skinId">-1 for his own look.</param>
    public static void Try(int heroId, int skinId)
    {
        (ModeManager.Instance.CurrentModePlay, ModeManager.Instance.ModeId) = (TypeMode.TryCostumeMode, 1);
        DataSceneManager.Instance.SaveDataTestCostume(heroId, skinId);
        SceneManager.Instance.LoadScene(NameScene.gameplayTryCostume);
    }

    public static void BuyHero(int heroId) => Requests.Ask(OpCode.HERO_BUY, new UnknownOutbound().PutByte(heroId), () =>
    {
        ResourcesUtil.Instance.Settle(HeroPacks.Buy(DataAccountPlayer.Own, heroId, DataAccountPlayer.Rules));
        HeroLevelUp.Meet(heroId);
    });
}
