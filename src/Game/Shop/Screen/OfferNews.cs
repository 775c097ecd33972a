namespace Eightfold;

/// <summary>Shows after a battle what the victory has put on offer.</summary>
public sealed class OfferNews : SceneComponent
{
    /// <summary>The result is read first.</summary>
    private const float SecondsToPacks = 3;

    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, won =>
    {
        if (won.IsFirst && won.FullStageId == Loaders.StarterPackData.Get()!.Packs[0].Condition.ConditionValue)
            After(Wait.RealSeconds(SecondsToPacks), OfferStarterPacks);
    });

    /// <summary>The server has begun the offer with this victory.</summary>
    private static void OfferStarterPacks()
    {
        if (PurchaseFamily.StarterPacks.IsOffered(PlayerContext.Local))
            PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.StarterPack, () => MainMenuCanvas.Open<ModuleUIOffers>(MainMenuPanelType.StarterPack));
    }
}
