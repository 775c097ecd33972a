/*
 * Listens to account and VIP signals from its creation on and turns them into popups. Most go
 * through a queue, as a PendingPopup or through PopupManager; only a reward may open directly. An
 * account level-up is also compared with the level requirements of features, which leads to rating
 * reports and further popups.
 */
namespace Eightfold;

/// <summary>Queues popups for rewards, new heroes, skills, levels and unlocked features.</summary>
public sealed class AccountNews : SceneComponent
{
    /// <summary>Features whose unlocking is announced, in the order of their popups.</summary>
    private static readonly FeatureType[] AnnouncedFeatures =
    [
        FeatureType.DAILY_DUNGEON, FeatureType.SURVIVAL, FeatureType.ARENA, FeatureType.TOWER, FeatureType.GUILD,
        FeatureType.SURVIVAL2, FeatureType.PET, FeatureType.PET_BINGO, FeatureType.EVENT,
    ];

    private static PopupManager Popups => PopupManager.Instance;

    protected override void OnCreated()
    {
        AccountSignals.RewardPopupRequested.ListenDespiteErrors(this, static reward =>
        {
            // While the hub is loading there is no canvas, and a popup on the title screen would be lost with it.
            if (MainMenuCanvas.Instance is null || World.Scenes.Current.Name == nameof(SceneName.loadingMenu))
                Popups.QueuePopup(PanelType.RewardScreen, () => Show(reward));
            else Show(reward);
        });
        AccountSignals.HeroAdded.ListenDespiteErrors(this, static hero => new PendingPopup(PanelType.ReceiveHeroPopup, hero).Queue());
        AccountSignals.LevelUp.ListenDespiteErrors(this, static levelUp =>
        {
            Popups.QueueLevelUp(levelUp);
            // A level gain without a hero id belongs to the account, and only the account level
            // unlocks features.
            if (levelUp.HeroId is null) AnnounceUnlockedFeatures(levelUp);
        });
        AccountSignals.HeroNewSkillsUpdated.ListenDespiteErrors(this, static hero =>
        {
            // Each skill gets its own popup, so a hero with two new skills queues two.
            foreach (var skill in hero.NewSkillIds) new PendingPopup(PanelType.SkillUnlocked, hero.HeroId, skill).Queue();
        });
        VipSignals.PurchaseVipLevelIncreased.ListenDespiteErrors(this, static () => new PendingPopup(PanelType.VipLevelUp).Queue());
        VipSignals.AdVipLevelIncreased.ListenDespiteErrors(this, static () => new PendingPopup(PanelType.AdVipLevelUp).Queue());
    }

    private static void Show(FullReward reward) =>
        Popups.ShowRewardPopup(reward.Equipment, reward.Resources, pets: reward.Pets, expeditionMaps: reward.ExpeditionMaps);

    private static void AnnounceUnlockedFeatures(LevelGain account)
    {
        // Without the requirements table, neither rating reports nor popups follow.
        if (AssetPaths.FeatureRequirements.Get() is not { } required) return;
        // Covers the whole table, including features that get no popup and those the server hasn't
        // opened.
        foreach (var row in required.Requirements)
            if (IsReached(row.RequiredLevel))
                RatingTriggers.Report(RatingConditionType.UnlockFeature, (int)row.Feature);
        // Follows the array, not the table, so popups are queued in the array's order. The server
        // must also report the feature as open.
        foreach (var feature in AnnouncedFeatures)
            if (required.GetRequirement(feature)?.RequiredLevel is { } requiredLevel && IsReached(requiredLevel)
                && DataAccountPlayer.ServerFeatureManager.GetFeature(feature)?.State == ServerFeatureState.OPEN)
                NewFeaturePopup.Queue(feature);

        // True only for levels crossed by this gain. From 4 to 7, requirements 5, 6 and 7 count,
        // but 4 doesn't, as it was reached before.
        bool IsReached(int level) => account.OldLevel < level && level <= account.NewLevel;
    }
}
