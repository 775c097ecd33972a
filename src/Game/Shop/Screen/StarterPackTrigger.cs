namespace Eightfold;

/// <summary>Opens the starter pack offer after the victory that unlocks it.</summary>
public sealed class StarterPackTrigger : SceneComponent
{
    /// <summary>Delay before the offer opens, so that the player sees the battle's result first.</summary>
    private const float DelaySeconds = 3;

    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, victory =>
    {
        if (victory.IsFirst && victory.FullStageId == AssetPaths.StarterPackData.Get()!.Packs[0].Condition.ConditionValue)
            After(Wait.RealSeconds(DelaySeconds), OfferStarterPacks);
    });

    /// <summary>Opens the offer, which the server has started in response to the victory.</summary>
    private static void OfferStarterPacks()
    {
        if (PackFamily.StarterPacks.IsOffered(PlayerContext.Local))
            PopupManager.Instance.QueuePopup(PanelType.StarterPack, () => MainMenuCanvas.Open<ModuleUIOffers>(PanelType.StarterPack));
    }
}
