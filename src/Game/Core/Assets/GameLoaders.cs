namespace Eightfold;

/// <summary>
/// Where the assets lie that only the game itself needs: <c>GameLoaders.HeroColors.Get()</c>. What the server reads, too,
/// stands in <see cref="Loaders"/>. Each folder names those of its own features in a part of this class.
/// </summary>
public static partial class GameLoaders
{
    public static readonly Loader<HeroMagicData> HeroIdMagicData = new("conf/item/hero_id_magic_damage");
    public static readonly Loader<GraphicDeviceSuggestData> GraphicDeviceSuggestData = new("conf/setting/graphic_device_suggest");
    public static readonly Loader<VersionConfig> VersionConfig = new("version/version");
}
