namespace Eightfold;

/// <summary>Starts a battle in which the player tries out a hero or a costume. The player doesn't have to own either.</summary>
public static class TryoutBattle
{
    /// <param name="costumeId">Id of the costume; -1 for the hero's default one.</param>
    /// <param name="isCostume">
    /// Whether the player tries out the costume rather than the hero. Leaving the battle then opens the page that sells
    /// the costume.
    /// </param>
    public static void Start(int heroId, int costumeId, bool isCostume = false)
    {
        (ModeManager.Instance.CurrentMode, ModeManager.Instance.TryoutKind) = (TypeMode.TryCostumeMode, isCostume ? 0 : 1);
        BattleParameters.Instance.PrepareCostumeTryout(heroId, costumeId);
        BattleParameters.Instance.LoadBattle(SceneName.gameplayTryCostume);
    }
}
