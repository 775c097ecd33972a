namespace Eightfold;

/// <summary>What follows when the account has grown: a popup for each thing that is new.</summary>
internal static class AccountLevelUp
{
    /// <summary>The features that have a popup, in the order in which they are shown.</summary>
    private static readonly FeatureType[] Announced =
    [
        FeatureType.DAILY_DUNGEON, FeatureType.SURVIVAL, FeatureType.ARENA, FeatureType.TOWER, FeatureType.GUILD,
        FeatureType.SURVIVAL2, FeatureType.PET, FeatureType.PET_BINGO, FeatureType.EVENT,
    ];

    public static void Celebrate(PlayerBasicInfo account, int levelBefore)
    {
        var level = account.Level;
        Trait.Level.Tell(level);
        Happenings.LevelAchieved.Note(level);
        PopupManager_uGUI.Instance.QueueLevelUp(new LevelGain(HeroId: null, levelBefore, level));

        var required = Loaders.FeatureRequiredConfigAsset.Get();
        if (required is null) return;
        foreach (var row in required.FeatureRequireds)
            if (row.LevelRequired > levelBefore && row.LevelRequired <= level)
                RatingMoments.Note(RatingConditionType.UnlockFeature, (int)row.Feature);
        foreach (var feature in Announced)
            if (required.GetFeatureConfig(feature)?.LevelRequired is { } opens && opens > levelBefore && opens <= level
                && DataAccountPlayer.ServerFeatureManager.GetStateFeature(feature)?.State == ServerFeatureState.OPEN)
                ModuleUIUnlockFeature.Queue(feature);
    }
}
