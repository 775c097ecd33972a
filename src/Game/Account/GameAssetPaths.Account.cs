/*
 * Maps hero, costume and armour-effect assets to path patterns whose placeholders are filled, in
 * order, by the arguments of Get. Typed entries fix the asset's type here, while plain ones take
 * it at the call.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath<HeroStrengths> HeroStrengths = new("conf/player/hero/Char_{0}/status");
    public static readonly AssetPath<HeroProfile> HeroProfile = new("conf/player/hero/Char_{0}/banner_info");
    public static readonly AssetPath<HeroStatLimits> HeroStatLimits = new("conf/player/hero/Char_{0}/config");
    public static readonly AssetPath<SwitchHeroData> SwitchHero = new("conf/player/skill/common/switch_hero");
    public static readonly AssetPath<CostumeAppearance> CostumeAppearance = new("conf/player/costumes/{0}");
    public static readonly AssetPath<HeroPreset> TryoutHeroPresets = new("conf/try_costume/try_costume");
    public static readonly AssetPath CostumeSounds = new("heroes_costumes/costume_{0}/{1}");
    /// <summary>
    /// EquipmentAura passes the costume id, then the effect name: costume 7 gives
    /// heroes_costumes/costume_7/FX_Weapon_lv1, and a null result leads to a second lookup under
    /// costume_0.
    /// </summary>
    public static readonly AssetPath CostumeEffects = new("heroes_costumes/costume_{0}/{1}");
    public static readonly AssetPath ArmourSetEffects = new("others/set_equipments/{0}");
}
