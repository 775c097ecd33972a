/*
 * Names the resource paths of battle tables, maps, units and effects once, as shared static
 * fields, so that callers refer to a field instead of repeating a string. The generic form also
 * ties a path to the class that its content is read as; the plain form states no type. Numbered
 * placeholders such as {0} stand for the parts that vary, so such a path names an asset only once
 * each placeholder has a value, in the order of the numbers. Options in braces belong to the path
 * itself and therefore apply wherever the field is used.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    // Tables
    public static readonly AssetPath<HeroColorTable> HeroColors = new("conf/player/hero/colors");
    public static readonly AssetPath<WeaponSkins> WeaponSkins = new("conf/player/hero/weapons");
    public static readonly AssetPath<CharacterSkills> CharacterSkills = new("conf/player/skill/Char_{0}/config");
    /// <summary>
    /// The second placeholder takes a whole file name, so this pattern overlaps with others in the
    /// folder: 3 and "config" give conf/player/skill/Char_3/config, which CharacterSkills reads as
    /// a different type. Only names of files that hold SkillData fit here.
    /// </summary>
    public static readonly AssetPath<SkillData> HeroSkillData = new("conf/player/skill/Char_{0}/{1}");
    public static readonly AssetPath<SkillData> DashSkillData = new("conf/player/skill/common/dash");
    public static readonly AssetPath<DefaultStats> DefaultStat = new("conf/item/default_stat");
    public static readonly AssetPath<TalentSkillData> SurvivalTalentSkills = new("conf/survival/talent_tree/skills/talent_skill_{0}");
    public static readonly AssetPath<EnemyStatTable> EnemyStats = new("conf/enemy_stat/{0}_{1}") { AbTest = AbTest.MagicalDamage };
    public static readonly AssetPath<SkillPartData> HeroSkillPartData = new("conf/player/skill/Char_{0}/part_{1}");
    public static readonly AssetPath<ItemSets> ItemSets = new("conf/item/item_set");
    /// <summary>
    /// Takes the path from AssetPaths, so a moved asset needs only one change. This makes
    /// AssetPaths initialize first; if its initializers read fields of this class in turn, they
    /// could still find null.
    /// </summary>
    public static readonly AssetPath<BonusTable> RuneBonuses = new(AssetPaths.Runes.Path);
    public static readonly AssetPath<BonusTable> CostumeBonuses = new(AssetPaths.Costumes.Path);
    public static readonly AssetPath<BonusTable> SpecialBonuses = new("conf/item/special_opt");
    public static readonly AssetPath<BonusTable> AwakenBonuses = new("conf/item/awaken_opt");
    public static readonly AssetPath<EnemySkillTable> EnemySkills = new("conf/enemy_skill/skill_enemy_data");
    public static readonly AssetPath<TrapTable> Traps = new("conf/campaign/common/traps");
    public static readonly AssetPath<PetActiveSkillData> PetActiveSkillData = new("conf/pet/pet_{0}/pet_active_skill_{1}");
    /// <summary>
    /// Needs only the pet's value, unlike the skill data above, because one file describes the
    /// whole pet folder.
    /// </summary>
    public static readonly AssetPath<PetActiveSkillDescription> PetActiveSkillDescription = new("conf/pet/pet_{0}/pet_active_skill_description");
    public static readonly AssetPath<DefaultControlPositions> DefaultControlLayout = new("conf/setting/control_configuration");

    // Maps and backgrounds
    public static readonly AssetPath NamedMap = new("campaign/map/{0}");
    /// <summary>
    /// The values 1, 2 and 3 give campaign/map/Map_1_2_3. NamedMap reaches the same asset if it
    /// gets the complete name.
    /// </summary>
    public static readonly AssetPath CampaignMap = new("campaign/map/Map_{0}_{1}_{2}");
    public static readonly AssetPath GuildWarMap = new("guild/map/map");
    public static readonly AssetPath TowerHazard = new("tower/effect_environment/{0}");
    public static readonly AssetPath DungeonMap = new("daily_dungeon/map/Map_{0}");
    public static readonly AssetPath SurvivalMap = new("survival/map/map_{0}");
    public static readonly AssetPath Survival2Map = new("survival2/map/map");
    public static readonly AssetPath ArenaMap = new("pvp_mode/map/Map_PVP");
    public static readonly AssetPath MapTutorial = new("tutorial/templates/MapTutorial");
    public static readonly AssetPath<BotDecisionTable> HeroAIData = new("conf/pvp/heroes_ai_{0}/{1}") { FallbackId = 0 };
    public static readonly AssetPath ExpeditionMap = new("event/event_expedition/map/Expedition_{0}");

    // Units and effects
    public static readonly AssetPath HeroTemplate = new("Player/controller/{0}");
    public static readonly AssetPath VipBadge = new("Player/vip/{0}");
    public static readonly AssetPath AdVipBadge = new("Player/vipIAA/{0}");
    public static readonly AssetPath HeroActionTemplate = new("Player/skill/Char_{0}/{1}") { HeroesWithMagicalVariant = MagicalHeroSet.ListedInAbTest };
    /// <summary>
    /// Lies in the same folder as HeroActionTemplate and has the same hero set. Both need the same
    /// set, or a hero's skills and other actions would disagree on whether there is a magical
    /// variant.
    /// </summary>
    public static readonly AssetPath HeroSkillTemplate = new("Player/skill/Char_{0}/SkillActive_{1}")
        { HeroesWithMagicalVariant = MagicalHeroSet.ListedInAbTest };
    public static readonly AssetPath CostumeAnimationEffects = new("heroes_costumes/costume_{0}/NewVfxHeroAnimation");
    public static readonly AssetPath EnemyTemplate = new("enemy/{0}");
    public static readonly AssetPath PetTemplate = new("pet/controller/pet_{0}");
    public static readonly AssetPath VisualEffect = new("effectgfx/{0}");
}
