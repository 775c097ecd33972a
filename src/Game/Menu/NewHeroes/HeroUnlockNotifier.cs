namespace Eightfold;

/// <summary>
/// Queues the popup that announces a new hero. It opens after the player's first victory in the stage that makes the
/// hero available.
/// </summary>
public sealed class HeroUnlockNotifier : SceneComponent
{
    private static readonly (int Hero, MainMenuPanelType Popup, FeatureType[] Features)[] Heroes =
    [
        (6, MainMenuPanelType.RudevavUnlockHeroPopup, [FeatureType.HERO_SEVEN]),
        (7, MainMenuPanelType.DeraZududedUnlockHeroPopup, [FeatureType.HERO_EIGHT, FeatureType.DERA_ZUDUDED_PASS]),
    ];

    protected override void OnCreated() => BattleSignals.StageWon.Listen(this, victory =>
    {
        if (!victory.IsFirst) return;
        foreach (var (hero, popup, features) in Heroes)
            if (HeroStages.GetUnlockingStage(hero, DataAccountPlayer.Rules) == victory.FullStageId
                && !DataAccountPlayer.Account.Heroes.IsUnlocked(hero)
                && Array.TrueForAll(features, IsOpen))
                new PendingPopup(popup).Queue();
    });

    private static bool IsOpen(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);
}
