namespace Eightfold;

/// <summary>
/// Paths of the assets that only the client needs, as in <c>GameAssetPaths.HeroColors.Get()</c>. Those that the server
/// needs too are in <see cref="AssetPaths"/>. Each feature folder declares its own in a partial class.
/// </summary>
public static partial class GameAssetPaths
{
    public static readonly AssetPath<AbTestMagicHeroes> AbTestMagicHeroes = new("conf/item/hero_id_magic_damage");
    public static readonly AssetPath<QualityThresholds> QualityThresholds = new("conf/setting/graphic_device_suggest");
    public static readonly AssetPath<EditionConfig> EditionConfig = new("version/version");
}
