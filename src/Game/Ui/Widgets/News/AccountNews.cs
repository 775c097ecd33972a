namespace Eightfold;

/// <summary>Celebrates what has come into the account: a popup for each thing that is new.</summary>
public sealed class AccountNews : SceneComponent
{
    /// <summary>The features that have a popup, in the order in which they are shown.</summary>
    private static readonly FeatureType[] Announced =
    [
        FeatureType.DAILY_DUNGEON, FeatureType.SURVIVAL, FeatureType.ARENA, FeatureType.TOWER, FeatureType.GUILD,
        FeatureType.SURVIVAL2, FeatureType.PET, FeatureType.PET_BINGO, FeatureType.EVENT,
    ];

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    protected override void OnCreated()
    {
        AccountSignals.ShowReward.ListenAlways(this, static reward =>
        {
            // On the way home there is nothing to show it on, or it would go with the title.
            if (MainMenuCanvas.Instance is null || World.Scenes.Current.Name == nameof(NameScene.loadingMenu))
                Popups.QueueShowPopup(MainMenuPanelType.RewardScreen, () => Show(reward));
            else Show(reward);
        });
        // As soon as the screen is free for him, he comes in.
        AccountSignals.AddHero.ListenAlways(this, static hero => new PendingPopup(MainMenuPanelType.ReceiveHeroPopup, hero).Queue());
        AccountSignals.LevelUp.ListenAlways(this, static gain =>
        {
            Popups.QueueLevelUp(gain);
            if (gain.HeroId is null) TellWhatOpens(gain);
        });
        AccountSignals.UnlockSkillAuto.ListenAlways(this, static hero =>
        {
            foreach (var skill in hero.SkillUnlockNew) new PendingPopup(MainMenuPanelType.AutoUnlockSkill, hero.HeroId, skill).Queue();
        });
        VipSignals.VipIncreaseLevel.ListenAlways(this, static () => new PendingPopup(MainMenuPanelType.VipLevelUp).Queue());
        VipSignals.VipIaaIncreaseLevel.ListenAlways(this, static () => new PendingPopup(MainMenuPanelType.VipLevelIaaUp).Queue());
    }

    private static void Show(FullReward reward) =>
        Popups.ShowRewardPopup(reward.Items, reward.Rewards, pets: reward.Pets, playerItemMaps: reward.PlayerItemMaps);

    private static void TellWhatOpens(LevelGain account)
    {
        if (Loaders.FeatureRequiredConfigAsset.Get() is not { } required) return;
        foreach (var row in required.FeatureRequireds)
            if (IsReached(row.LevelRequired))
                RatingMoments.Note(RatingConditionType.UnlockFeature, (int)row.Feature);
        foreach (var feature in Announced)
            if (required.GetFeatureConfig(feature)?.LevelRequired is { } opens && IsReached(opens)
                && DataAccountPlayer.ServerFeatureManager.GetStateFeature(feature)?.State == ServerFeatureState.OPEN)
                ModuleUIUnlockFeature.Queue(feature);

        bool IsReached(int level) => account.Before < level && level <= account.Now;
    }
}
