namespace Eightfold;

/// <summary>Announces an unlocked feature.</summary>
public sealed class NewFeaturePopup : NewsPopup
{
    /// <summary>Text keys of feature names. By default, the key is the feature's name in lower case.</summary>
    private static readonly Dictionary<FeatureType, string> Names = new()
    {
        [FeatureType.FRIEND] = "friends_title", [FeatureType.DAILY_DUNGEON] = "dungeon", [FeatureType.SURVIVAL2] = "gauntlet",
        [FeatureType.PET] = "pets", [FeatureType.EVENT] = "events",
    };

    /// <summary>Screens of features that are only announced if the screen isn't a placeholder.</summary>
    private static readonly Dictionary<FeatureType, MainMenuPanelType> Screens = new()
    {
        [FeatureType.CHAT] = MainMenuPanelType.ChatScreen,
        [FeatureType.FRIEND] = MainMenuPanelType.FriendScreen,
        [FeatureType.EVENT] = MainMenuPanelType.EventScreen,
        [FeatureType.DAILY_DUNGEON] = MainMenuPanelType.DailyDungeonScreen,
        [FeatureType.PET_BINGO] = MainMenuPanelType.EventPetScreen,
        [FeatureType.SURVIVAL] = MainMenuPanelType.SurvivalScreen,
        [FeatureType.SURVIVAL2] = MainMenuPanelType.Survival2Screen,
        [FeatureType.GUILD] = MainMenuPanelType.GuildScene,
    };

    protected override bool PausesGame => true;

    /// <summary>Returns the name of a feature as on the home screen.</summary>
    public static string NameOf(FeatureType feature) => Names.GetValueOrDefault(feature, feature.ToString().ToLowerInvariant()).Localize();

    /// <summary>Queues the announcement, unless the feature's screen is only a placeholder.</summary>
    public static void Queue(FeatureType feature)
    {
        if (Screens.TryGetValue(feature, out var screen) && !PanelManager.HasTemplate(screen)) return;
        new PendingPopup(MainMenuPanelType.AutoUnlockFeature, (int)feature).Queue();
    }

    public void Show(FeatureType featureType)
    {
        var description = $"{featureType.ToString().ToLowerInvariant()}_description";
        Announce(SoundType.Unlock, IconHelper.GetFeatureIcon(featureType), "feature_unlocked", NameOf(featureType),
            Localize.Has(description) ? description.Localize() : "");
    }
}
