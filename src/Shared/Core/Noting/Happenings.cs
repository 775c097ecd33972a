/*
 * Declares a fixed catalogue of event descriptions, each pairing an event name with the names of
 * the values that go with it, if it has any. The entries are built once, by the static
 * initializers in the order they are written, and are then shared through read-only fields. The C#
 * field name and the string are independent: renaming a field leaves the event name alone, while
 * editing a string changes what the event is called. Several actions have two entries whose
 * strings are close but distinct, so picking the right field matters.
 */
namespace Eightfold;

/// <summary>All that is noted of what players do. A new kind is a line here.</summary>
public static class Happenings
{
    /// <summary>
    /// Value names shared by the arena's start and end, kept once so that the two can't drift
    /// apart. It must stay above ArenaStart and ArenaEnd: static initializers run from top to
    /// bottom, and spreading a list that is still null would throw and make the whole class
    /// unusable. The order is not the same in both halves: hero2 precedes cp2, but e_cp2 precedes
    /// e_hero2.
    /// </summary>
    private static readonly string[] Meeting =
        ["hero1", "cp1", "hero2", "cp2", "elo", "e_hero1", "e_cp1", "e_cp2", "e_hero2", "e_elo"];

    // Coming and going
    public static readonly Happening TabToPlay = new("tab_to_play");
    public static readonly Happening Session = new("af_session", "count");
    public static readonly Happening FacebookLogin = new("af_fb_login");
    public static readonly Happening TutorialCompletion = new("af_tutorial_completion", "success");
    public static readonly Happening LevelAchieved = new("af_level_achieved", "level");
    public static readonly Happening DailyReward = new("af_daily_reward");
    public static readonly Happening DownloadStart = new("download_start", "size");
    public static readonly Happening Downloading = new("downloading", "size", "second", "total");
    public static readonly Happening DownloadEnd = new("download_end", "size");

    /// <summary>The category is the screen that the button belongs to; "all" for what every screen has.</summary>
    public static readonly Happening ButtonClick = new("button_click", "category", "name", "id");

    // Battles
    public static readonly Happening StageStart = new("Start_stage_");
    public static readonly Happening StageComplete = new("complete_stage_");
    /// <summary>
    /// Differs from StageComplete by the prefix in its name, so the two count as separate events.
    /// </summary>
    public static readonly Happening NormalStageComplete = new("af_complete_stage_");
    public static readonly Happening StageFail = new("Fail_stage_");
    public static readonly Happening StageRestart = new("Restart_stage_");
    public static readonly Happening StageUnlock = new("af_stage_unlock", "stage");
    public static readonly Happening HiddenAchieve = new("hidden_achieve");
    /// <summary>
    /// Unlike HiddenAchieve, this one names the stage as a value, under its own event name.
    /// </summary>
    public static readonly Happening HiddenAchieveAt = new("af_hidden_achieve", "stage");
    public static readonly Happening BattleEnd = new("battle_end", "battle_type", "battle_id", "stage", "win", "hero_id", "hero_level",
        "attack_count", "jump_count", "dash_count", "skill1_count", "skill2_count", "skill3_count", "skill4_count", "hp_start", "hp_end", "revive_time", "cp");
    public static readonly Happening ArenaStart = new("arena_start", [.. Meeting, "play_time_msec"]);
    /// <summary>
    /// The ten shared names come first, then "win", which pushes "play_time_msec" from the eleventh
    /// place in ArenaStart to the twelfth here.
    /// </summary>
    public static readonly Happening ArenaEnd = new("arena_end", [.. Meeting, "win", "play_time_msec"]);
    public static readonly Happening TowerStart = new("tower_start", "dificulty", "floor");
    public static readonly Happening TowerEnd = new("tower_end", "dificulty", "floor", "win");

    // Videos
    public static readonly Happening AdsRequest = new("ads_request");
    public static readonly Happening AdImpression = new("ad_impression", "revenue", "value", "currency", "placement");
    public static readonly Happening AdsReward = new("ads_reward", "ads_location");
    public static readonly Happening RewardVideo = new("af_complete_reward_video");
    public static readonly Happening RewardedCompletion = new("af_rewarded_completion", "count", "stage");

    // Shops
    public static readonly Happening MonthlyPack = new("monthly_pack");
    public static readonly Happening MonthlyPackSeen = new("af_monthly_pack");
    public static readonly Happening AddGem = new("add_gem");
    public static readonly Happening GemsWanted = new("af_add_gem");
    public static readonly Happening ClickBuyResource = new("click_buy_resource");
    /// <summary>
    /// Carries the bundle as a value, which ClickBuyResource does not.
    /// </summary>
    public static readonly Happening ProductWanted = new("af_click_buy_resource", "bundle_id");
    public static readonly Happening Purchase = new("af_purchase", "af_order_id", "af_receipt_id", "af_quantity", "af_content_id", "af_revenue",
        "af_currency", "server");
    public static readonly Happening ViewFlashSale = new("view_flashsale", "group_id");
    public static readonly Happening PurchaseFlashSale = new("purchase_flashsale", "pack_id", "store_pack_id");
    /// <summary>
    /// Has the same value names as PurchaseFlashSale, so only the event name tells a free pack from
    /// a bought one.
    /// </summary>
    public static readonly Happening FreeFlashSale = new("free_flashsale", "pack_id", "store_pack_id");
    public static readonly Happening ViewFullSet = new("view_full_set_offer", "group_id");
    public static readonly Happening PurchaseFullSet = new("purchase_full_set_offer", "pack_id", "store_pack_id");
    public static readonly Happening StarterPackEnd = new("end_starter_pack", "group_id");
}
