/*
 * Declares the analytics events as shared, immutable records that pair an event name with the
 * names of its parameters. The parameter names carry no values, so whoever logs an event has to
 * pass the values in exactly the declared order. Reordering, adding or removing a name therefore
 * means changing the code that logs the event as well. Fields are initialised from top to bottom,
 * so anything that an event is built from must be declared above it.
 */
namespace Eightfold;

/// <summary>
/// All analytics events. A new event only needs a line here. Some actions log two events: a general one, and one whose
/// name begins with "af_".
/// </summary>
public static class AnalyticsEvents
{
    /// <summary>
    /// Must stay above the arena events: static fields are initialised in textual order, and
    /// spreading an array that is still null would throw and make the whole class unusable. The
    /// order also matters for the values: in the "e_" half, both "cp" names stand between the two
    /// heroes.
    /// </summary>
    private static readonly string[] ArenaParameters =
        ["hero1", "cp1", "hero2", "cp2", "elo", "e_hero1", "e_cp1", "e_cp2", "e_hero2", "e_elo"];

    // Sessions
    public static readonly AnalyticsEvent TapToPlay = new("tab_to_play");
    public static readonly AnalyticsEvent Session = new("af_session", "count");
    public static readonly AnalyticsEvent FacebookLogin = new("af_fb_login");
    public static readonly AnalyticsEvent TutorialCompletion = new("af_tutorial_completion", "success");
    public static readonly AnalyticsEvent LevelAchieved = new("af_level_achieved", "level");
    public static readonly AnalyticsEvent DailyReward = new("af_daily_reward");
    public static readonly AnalyticsEvent DownloadStart = new("download_start", "size");
    /// <summary>
    /// Takes three values, whereas the start and end events take the size alone.
    /// </summary>
    public static readonly AnalyticsEvent Downloading = new("downloading", "size", "second", "total");
    public static readonly AnalyticsEvent DownloadEnd = new("download_end", "size");

    /// <summary>The category is the screen that the button belongs to, or "all" for buttons on every screen.</summary>
    public static readonly AnalyticsEvent ButtonClick = new("button_click", "category", "name", "id");

    // Battles
    public static readonly AnalyticsEvent StageStart = new("Start_stage_");
    /// <summary>
    /// The trailing underscore separates the name from an appended number: with 12, it becomes
    /// "complete_stage_12".
    /// </summary>
    public static readonly AnalyticsEvent StageComplete = new("complete_stage_");
    public static readonly AnalyticsEvent NormalStageComplete = new("af_complete_stage_");
    public static readonly AnalyticsEvent StageFail = new("Fail_stage_");
    public static readonly AnalyticsEvent StageRestart = new("Restart_stage_");
    public static readonly AnalyticsEvent StageUnlock = new("af_stage_unlock", "stage");
    public static readonly AnalyticsEvent ArtifactFound = new("hidden_achieve");
    /// <summary>
    /// Carries the stage as a parameter, so the name stays the same for all stages.
    /// </summary>
    public static readonly AnalyticsEvent ArtifactFoundInStage = new("af_hidden_achieve", "stage");
    /// <summary>
    /// Takes 17 values; the four skill counts have fixed places, between the dash count and the
    /// starting health.
    /// </summary>
    public static readonly AnalyticsEvent BattleEnd = new("battle_end", "battle_type", "battle_id", "stage", "win", "hero_id", "hero_level",
        "attack_count", "jump_count", "dash_count", "skill1_count", "skill2_count", "skill3_count", "skill4_count", "hp_start", "hp_end", "revive_time", "cp");
    public static readonly AnalyticsEvent ArenaStart = new("arena_start", [.. ArenaParameters, "play_time_msec"]);
    /// <summary>
    /// Here "win" comes before the play time, so the time is the twelfth value, but the eleventh in
    /// the start event.
    /// </summary>
    public static readonly AnalyticsEvent ArenaEnd = new("arena_end", [.. ArenaParameters, "win", "play_time_msec"]);
    public static readonly AnalyticsEvent TowerStart = new("tower_start", "dificulty", "floor");
    public static readonly AnalyticsEvent TowerEnd = new("tower_end", "dificulty", "floor", "win");

    // Ads
    public static readonly AnalyticsEvent AdsRequest = new("ads_request");
    public static readonly AnalyticsEvent AdImpression = new("ad_impression", "revenue", "value", "currency", "placement");
    public static readonly AnalyticsEvent AdsReward = new("ads_reward", "ads_location");
    public static readonly AnalyticsEvent NthAdWatched = new("af_complete_reward_video");
    public static readonly AnalyticsEvent AdWatched = new("af_rewarded_completion", "count", "stage");

    // Shops
    public static readonly AnalyticsEvent MonthlyPack = new("monthly_pack");
    public static readonly AnalyticsEvent MonthlyPackSeen = new("af_monthly_pack");
    public static readonly AnalyticsEvent AddGem = new("add_gem");
    public static readonly AnalyticsEvent AddGemClick = new("af_add_gem");
    public static readonly AnalyticsEvent ClickBuyResource = new("click_buy_resource");
    /// <summary>
    /// Unlike its general counterpart, it also needs the bundle id.
    /// </summary>
    public static readonly AnalyticsEvent PurchaseClick = new("af_click_buy_resource", "bundle_id");
    public static readonly AnalyticsEvent Purchase = new("af_purchase", "af_order_id", "af_receipt_id", "af_quantity", "af_content_id", "af_revenue",
        "af_currency", "server");
    public static readonly AnalyticsEvent ViewFlashSale = new("view_flashsale", "group_id");
    public static readonly AnalyticsEvent PurchaseFlashSale = new("purchase_flashsale", "pack_id", "store_pack_id");
    /// <summary>
    /// Has the same parameters as the purchase event, so the same two values fit both.
    /// </summary>
    public static readonly AnalyticsEvent FreeFlashSale = new("free_flashsale", "pack_id", "store_pack_id");
    public static readonly AnalyticsEvent ViewFullSet = new("view_full_set_offer", "group_id");
    public static readonly AnalyticsEvent PurchaseFullSet = new("purchase_full_set_offer", "pack_id", "store_pack_id");
    public static readonly AnalyticsEvent StarterPackEnd = new("end_starter_pack", "group_id");
}
