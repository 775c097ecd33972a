namespace Eightfold;

/// <summary>
/// Queues the popup that announces a new hero. It opens after the player's first victory in the stage that makes the
/// hero available.
/// </summary>
public sealed class HeroUnlockNotifier : SceneComponent
{
    private static readonly (int HeroId, PanelType Popup, FeatureType[] Features)[] Heroes =
    [
        (6, PanelType.RudevavUnlockHeroPopup, [FeatureType.HERO_SEVEN]),
        (7, PanelType.DeraZududedUnlockHeroPopup, [FeatureType.HERO_EIGHT, FeatureType.DERA_ZUDUDED_PASS]),
    ];

    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, victory =>
    {
        if (!victory.IsFirst) return;
        foreach (var (heroId, popup, features) in Heroes)
            if (HeroStages.GetUnlockingStage(heroId, DataAccountPlayer.Rules) == victory.FullStageId
                && !DataAccountPlayer.Account.Heroes.IsUnlocked(heroId)
                && Array.TrueForAll(features, IsOpen))
                new PendingPopup(popup).Queue();
    });

    private static bool IsOpen(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);
}
