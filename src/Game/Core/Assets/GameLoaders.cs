namespace Eightfold;

/// <summary>
/// Loaders for assets that only the client needs, as in <c>GameLoaders.HeroColors.Get()</c>. Those that the server
/// needs too are in <see cref="Loaders"/>. Each feature folder declares its own in a partial class.
/// </summary>
public static partial class GameLoaders
{
    public static readonly Loader<AbTestMagicHeroes> AbTestMagicHeroes = new("conf/item/hero_id_magic_damage");
    public static readonly Loader<QualityThresholds> QualityThresholds = new("conf/setting/graphic_device_suggest");
    public static readonly Loader<EditionConfig> EditionConfig = new("version/version");
}
