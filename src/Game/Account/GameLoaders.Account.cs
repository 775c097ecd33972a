/*
 * Declares shared loaders for hero, costume and armour-effect assets, each bound to a path pattern
 * with numbered placeholders. The patterns repeat those in GameAssetPaths as separate literals, so
 * moving an asset means changing both.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<HeroStrengths> HeroStrengths = new("conf/player/hero/Char_{0}/status");
    public static readonly Loader<HeroProfile> HeroProfile = new("conf/player/hero/Char_{0}/banner_info");
    public static readonly Loader<HeroStatLimits> HeroStatLimits = new("conf/player/hero/Char_{0}/config");
    public static readonly Loader<SwitchHeroData> SwitchHero = new("conf/player/skill/common/switch_hero");
    public static readonly Loader<CostumeAppearance> CostumeAppearance = new("conf/player/costumes/{0}");
    /// <summary>
    /// Has no placeholder, so the path is the same for every hero.
    /// </summary>
    public static readonly Loader<HeroPreset> TryoutHero = new("conf/try_costume/try_costume");
    public static readonly Loader HeroCostumeSound = new("heroes_costumes/costume_{0}/{1}");
    /// <summary>
    /// Shares its pattern with HeroCostumeSound, so only the name in {1} tells a costume's effect
    /// from its sound.
    /// </summary>
    public static readonly Loader HeroCostumeVfx = new("heroes_costumes/costume_{0}/{1}");
    public static readonly Loader ArmourSetVfx = new("others/set_equipments/{0}");
}
