/*
 * Maps a quest to the menu screen where the player can make progress on it. The quest's currency
 * decides first for two kinds of SPEND_MONEY; otherwise the quest's type is looked up in a table
 * of screens, and a screen that PanelUGUIControl doesn't report as built is dropped. The table is
 * filled once and only read afterwards.
 */
using static Eightfold.MainMenuPanelType;
using static Eightfold.QuestType;

namespace Eightfold;

/// <summary>Where one does what a quest asks for.</summary>
internal static class QuestPlaces
{
    /// <summary>
    /// Lookup runs from value to key, so a type belongs in one list only: with two, the
    /// dictionary's enumeration order, which isn't guaranteed, would pick the screen.
    /// </summary>
    private static readonly Dictionary<MainMenuPanelType, QuestType[]> All = new()
    {
        [CampaignScreen] =
        [
            ACCOUNT_REACH_LEVEL, HERO_USE_CAMPAIGN, CAMPAIGN_PASS_STAGE, ENEMY_KILLER, CAMPAIGN_REACH_STAR_DIFFICULT, CAMPAIGN_FIND_HIDDEN_REWARD, CAMPAIGN_WIN,
            BOSS_KILLER, COLLECT_RUNE_RARITY, EARN_MONEY, USE_ANY_SKILL, USE_DASH_ATTACK, KILL_ENEMY_WITH_DASH_ATTACK, KILL_ENEMY_WITH_SKILL,
            SWITCH_HERO, CAMPAIGN_KILL_ENEMY, DERA_ZUDUDED_KILL_BOSS, DERA_ZUDUDED_MAKE_COMBO_CAMPAIGN,
        ],
        [CharacterSelectScreen] = [HERO_REACH_LEVEL, HERO_ENHANCE_STAT, HERO_SKILL_LEVEL_REACH, COMBAT_POWER_REACH, CLAIM_TRAINING_COUNT, CLAIM_TRAINING_TIME,
            DERA_ZUDUDED_REACH_LEVEL, DERA_ZUDUDED_ENHANCE_STAT, DERA_ZUDUDED_SKILL_LEVEL_REACH],
        [EquipmentScreen] =
        [
            ITEM_LEVEL_REACH, ITEM_FUSE, ITEM_AWAKEN, ITEM_ENHANCE_COUNT, ITEM_RUNE_EQUIP, ITEM_ENHANCE_WEAPON_UNIQUE, ITEM_ENHANCE_WEAPON_LEGENDARY,
            ITEM_AWAKEN_WEAPON_LEGENDARY, ITEM_ENHANCE_UNIQUE, SELL_GEAR_QUEST, DERA_ZUDUDED_WEAPON_REACH_LEVEL,
        ],
        [GachaPanel] = [OPEN_GACHA, OPEN_GACHA_BASIC, OPEN_GACHA_PREMIUM, ITEM_OWN_RARITY],
        [ShopScreen] = [BUY_STAMINA_COUNT, SPEND_MONEY],
        [HomeAds] = [WATCH_ADS],
        [QuestScreen] = [ACCOUNT_COMPLETE_DAILY_QUEST, COMPLETE_DAILY_QUEST],
        [FriendScreen] = [FRIEND_POINT_SEND],
        [WorldMapScreen] = [HERO_CAPAIGN_WIN, DERA_ZUDUDED_BOOST_LAND_TOTAL_STAR_REACH],
        [EventBossTrialMenuScreen] = [TRIAL_BOSS_TOTAL_STAR_REACH, TRIAL_BOSS_DIFFICULT_CLEAR],
        [DailyDungeonScreen] = [DAILY_DUNGEON_WIN, DERA_ZUDUDED_WIN_DAILY_DUNGEON],
        [SurvivalScreen] = [PLAY_SURVIVAL, SURVIVAL_WAVE_REACH],
        [Survival2Screen] = [PLAY_SURVIVAL_RANDOM],
        [ArenaScreen] = [COMPLETE_PLAY_ARENA, ARENA_WIN, DERA_ZUDUDED_WIN_ARENA, KILL_HERO, ARENA_WIN_BELOW_TIME, ARENA_WIN_GREATER_HP],
        [TowerScreen] = [PLAY_HELL_TOWER],
    };

    /// <summary>None for what comes by itself, and where nothing is built yet.</summary>
    public static MainMenuPanelType Of(BaseQuestData quest)
    {
        // Fights cost stamina, and heroes grow on gold.
        if (quest is { Type: SPEND_MONEY, IdTarget: (int)MoneyType.Stamina }) return CampaignScreen;
        // Must precede the lookup, which would send every SPEND_MONEY quest to ShopScreen. Both
        // early returns skip the IsBuilt check.
        if (quest is { Type: SPEND_MONEY, IdTarget: (int)MoneyType.Gold }) return CharacterSelectScreen;
        // ITEM_FUSE, for example, gives EquipmentScreen. A type in no list gives a default pair,
        // whose key is the enum's zero value; the next line relies on that being None.
        var place = All.FirstOrDefault(entry => entry.Value.Contains(quest.Type)).Key;
        return place != None && PanelUGUIControl.IsBuilt(place) ? place : None;
    }
}
