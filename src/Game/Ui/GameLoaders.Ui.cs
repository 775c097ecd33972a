/*
 * Loaders for UI assets, one for each folder or single asset. Those with {0} in the path need an
 * asset name to fill the slot.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader PanelUI = new("ui/main_panel/{0}");

    /// <summary>Overlays that <see cref="PanelManager"/> doesn't manage.</summary>
    public static readonly Loader IgnoreSystemPanel = new("ui/ignore_panel/{0}");
    /// <summary>
    /// The path is complete, so no name has to be filled in.
    /// </summary>
    public static readonly Loader ItemInventory = new("ui/ui_item/ItemInventory");
    public static readonly Loader UIArena = new("ui/ui_arena/{0}");
    public static readonly Loader UIShop = new("ui/ui_shop/{0}");
    public static readonly Loader UIGacha = new("ui/ui_gacha/{0}");
    public static readonly Loader UISurvival = new("ui/ui_survival/{0}");
    public static readonly Loader UISurvival2 = new("ui/ui_survival2/{0}");
    public static readonly Loader TabEvent = new("ui/ui_event/{0}");
}
