namespace Eightfold;

/// <summary>Announces an unlocked feature.</summary>
public sealed class NewFeaturePopup : NewsPopup
{
    /// <summary>Text keys of feature names. By default, the key is the feature's name in lower case.</summary>
    private static readonly Dictionary<FeatureType, string> NameKeys = new()
    {
        [FeatureType.FRIEND] = "friends_title", [FeatureType.DAILY_DUNGEON] = "dungeon", [FeatureType.SURVIVAL2] = "gauntlet",
        [FeatureType.PET] = "pets", [FeatureType.EVENT] = "events",
    };

    /// <summary>Screens of features that are only announced if the screen isn't a placeholder.</summary>
    private static readonly Dictionary<FeatureType, PanelType> Screens = new()
    {
        [FeatureType.CHAT] = PanelType.ChatScreen,
        [FeatureType.FRIEND] = PanelType.FriendScreen,
        [FeatureType.EVENT] = PanelType.EventScreen,
        [FeatureType.DAILY_DUNGEON] = PanelType.DailyDungeonScreen,
        [FeatureType.PET_BINGO] = PanelType.EventPetScreen,
        [FeatureType.SURVIVAL] = PanelType.SurvivalScreen,
        [FeatureType.SURVIVAL2] = PanelType.Survival2Screen,
        [FeatureType.GUILD] = PanelType.GuildScreen,
    };

    protected override bool PausesGame => true;

    /// <summary>Returns the name of a feature as on the home screen.</summary>
    public static string NameOf(FeatureType feature) => NameKeys.GetValueOrDefault(feature, feature.ToString().ToLowerInvariant()).Localize();

    /// <summary>Queues the announcement, unless the feature's screen is only a placeholder.</summary>
    public static void Queue(FeatureType feature)
    {
        if (Screens.TryGetValue(feature, out var screen) && !PanelManager.HasTemplate(screen)) return;
        new PendingPopup(PanelType.FeatureUnlocked, (int)feature).Queue();
    }

    public void Show(FeatureType featureType)
    {
        var description = $"{featureType.ToString().ToLowerInvariant()}_description";
        Announce(SoundType.Unlock, IconHelper.GetFeatureIcon(featureType), "feature_unlocked", NameOf(featureType),
            Localize.Has(description) ? description.Localize() : "");
    }
}
