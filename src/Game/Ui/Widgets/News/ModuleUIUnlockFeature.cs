namespace Eightfold;

/// <summary>Something new is open to the player.</summary>
public sealed class ModuleUIUnlockFeature : NewsPopup
{
    /// <summary>What they are called on the home screen; the others have the name that they have in code.</summary>
    private static readonly Dictionary<FeatureType, string> Names = new()
    {
        [FeatureType.FRIEND] = "friends_title", [FeatureType.DAILY_DUNGEON] = "dungeon", [FeatureType.SURVIVAL2] = "gauntlet",
        [FeatureType.PET] = "pets", [FeatureType.EVENT] = "events",
    };

    /// <summary>Where they are entered, as far as that is yet to be built.</summary>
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

    /// <summary>As on the home screen.</summary>
    public static string NameOf(FeatureType feature) => Names.GetValueOrDefault(feature, feature.ToString().ToLowerInvariant()).Localize();

    /// <summary>Tells of it when its turn comes. Nobody hears of what leads nowhere.</summary>
    public static void Queue(FeatureType feature)
    {
        if (Screens.TryGetValue(feature, out var screen) && !PanelUGUIControl.IsBuilt(screen)) return;
        new PendingPopup(MainMenuPanelType.AutoUnlockFeature, (int)feature).Queue();
    }

    public void Show(FeatureType featureType)
    {
        var description = $"{featureType.ToString().ToLowerInvariant()}_description";
        Tell(TypeSoundSE.Unlock, IconHelper.GetFeatureIcon(featureType), "feature_unlocked", NameOf(featureType),
            Localize.Has(description) ? description.Localize() : "");
    }
}
