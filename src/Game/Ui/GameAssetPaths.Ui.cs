/*
 * Asset paths of the UI prefabs, grouped by folder. A path with {0} is a template, whose slot has
 * to be filled with an asset name before it points to an asset.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath PanelTemplate = new("ui/main_panel/{0}");

    /// <summary>Overlays that <see cref="PanelManager"/> doesn't manage.</summary>
    public static readonly AssetPath IgnoreSystemPanel = new("ui/ignore_panel/{0}");
    /// <summary>
    /// Has no slot, so it is already the complete path of one asset.
    /// </summary>
    public static readonly AssetPath ItemInventory = new("ui/ui_item/ItemInventory");
    public static readonly AssetPath ArenaTemplate = new("ui/ui_arena/{0}");
    public static readonly AssetPath ShopTemplate = new("ui/ui_shop/{0}");
    public static readonly AssetPath ChestTemplate = new("ui/ui_gacha/{0}");
    public static readonly AssetPath SurvivalTemplate = new("ui/ui_survival/{0}");
    public static readonly AssetPath Survival2Template = new("ui/ui_survival2/{0}");
    public static readonly AssetPath EventPageTemplate = new("ui/ui_event/{0}");
}
