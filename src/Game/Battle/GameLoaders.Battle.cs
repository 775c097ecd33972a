/*
 * Gives battle code one shared loader for each kind of table, map, unit and effect, created when
 * the class is initialized. The generic loaders state the class of the loaded data, the plain ones
 * don't. A loader whose path has placeholders serves a whole family of assets and needs one value
 * for each placeholder, in the order of the numbers. The paths are the same as in GameAssetPaths,
 * though some fields have different names there, so a moved asset must be changed in both classes.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    // Tables
    public static readonly Loader<HeroColorTable> HeroColors = new("conf/player/hero/colors");
    public static readonly Loader<WeaponSkins> WeaponSkins = new("conf/player/hero/weapons");
    public static readonly Loader<CharacterSkills> CharacterSkills = new("conf/player/skill/Char_{0}/config");
    public static readonly Loader<SkillData> HeroSkillData = new("conf/player/skill/Char_{0}/{1}");
    /// <summary>
    /// Has no placeholder, because the dash is shared by all heroes, but it is read as the same
    /// type as a hero's own skills.
    /// </summary>
    public static readonly Loader<SkillData> DashSkillData = new("conf/player/skill/common/dash");
    public static readonly Loader<DefaultStats> DefaultStat = new("conf/item/default_stat");
    public static readonly Loader<TalentSkillData> SurvivalTalentSkill = new("conf/survival/talent_tree/skills/talent_skill_{0}");
    /// <summary>
    /// Two values select the table: 4 and 2 give conf/enemy_stat/4_2. The A/B test is attached to
    /// the loader, so callers don't have to name it.
    /// </summary>
    public static readonly Loader<EnemyStatTable> EnemyStats = new("conf/enemy_stat/{0}_{1}") { AbTest = AbTest.MagicalDamage };
    /// <summary>
    /// HeroSkillData can form the same path, with "part_7" as its second value, but would read it
    /// as SkillData. Parts have their own type and so need this loader.
    /// </summary>
    public static readonly Loader<SkillPartData> HeroSkillPartData = new("conf/player/skill/Char_{0}/part_{1}");
    public static readonly Loader<ItemSets> ItemSets = new("conf/item/item_set");
    /// <summary>
    /// Reuses the path of the loader in Loaders, so the two can't drift apart. The same holds for
    /// the costumes below. Loaders must not depend on this class during its own initialization, as
    /// the fields here could still be null then.
    /// </summary>
    public static readonly Loader<BonusTable> RuneBonuses = new(Loaders.Runes.Path);
    public static readonly Loader<BonusTable> CostumeBonuses = new(Loaders.Costumes.Path);
    public static readonly Loader<BonusTable> SpecialBonuses = new("conf/item/special_opt");
    public static readonly Loader<BonusTable> AwakenBonuses = new("conf/item/awaken_opt");
    public static readonly Loader<EnemySkillTable> EnemySkills = new("conf/enemy_skill/skill_enemy_data");
    public static readonly Loader<TrapTable> Traps = new("conf/campaign/common/traps");
    public static readonly Loader<PetActiveSkillData> PetActiveSkillData = new("conf/pet/pet_{0}/pet_active_skill_{1}");
    public static readonly Loader<PetActiveSkillDescription> PetActiveSkillDescription = new("conf/pet/pet_{0}/pet_active_skill_description");
    public static readonly Loader<DefaultControlPositions> DefaultControlLayout = new("conf/setting/control_configuration");

    // Maps and backgrounds
    public static readonly Loader NamedMap = new("campaign/map/{0}");
    public static readonly Loader MapCampaign = new("campaign/map/Map_{0}_{1}_{2}");
    public static readonly Loader MapGuild = new("guild/map/map");
    public static readonly Loader TowerHazard = new("tower/effect_environment/{0}");
    public static readonly Loader MapDailyDungeon = new("daily_dungeon/map/Map_{0}");
    public static readonly Loader MapSurvival = new("survival/map/map_{0}");
    public static readonly Loader MapSurvival2 = new("survival2/map/map");
    public static readonly Loader MapArena = new("pvp_mode/map/Map_PVP");
    public static readonly Loader MapTutorial = new("tutorial/templates/MapTutorial");
    /// <summary>
    /// The first value completes the folder's name and the second is the file: 1 and 5 give
    /// conf/pvp/heroes_ai_1/5. Unlike the map loaders around it, this one reads a typed table.
    /// </summary>
    public static readonly Loader<BotDecisionTable> HeroAIData = new("conf/pvp/heroes_ai_{0}/{1}") { FallbackId = 0 };
    public static readonly Loader MapEventExpedition = new("event/event_expedition/map/Expedition_{0}");

    // Units and effects
    public static readonly Loader HeroTemplate = new("Player/controller/{0}");
    public static readonly Loader VipBadge = new("Player/vip/{0}");
    public static readonly Loader AdVipBadge = new("Player/vipIAA/{0}");
    /// <summary>
    /// The second value is the full name of the template, whereas HeroSkillTemplate adds the prefix
    /// SkillActive_ itself. Passing a name that already has the prefix to that loader would double
    /// it.
    /// </summary>
    public static readonly Loader HeroActionTemplate = new("Player/skill/Char_{0}/{1}") { HeroesWithMagicalVariant = MagicalHeroSet.ListedInAbTest };
    public static readonly Loader HeroSkillTemplate = new("Player/skill/Char_{0}/SkillActive_{1}") { HeroesWithMagicalVariant = MagicalHeroSet.ListedInAbTest };
    public static readonly Loader CostumeAnimationEffects = new("heroes_costumes/costume_{0}/NewVfxHeroAnimation");
    public static readonly Loader EnemyTemplate = new("enemy/{0}");
    public static readonly Loader PetTemplate = new("pet/controller/pet_{0}");
    public static readonly Loader EffectGfx = new("effectgfx/{0}");
}
