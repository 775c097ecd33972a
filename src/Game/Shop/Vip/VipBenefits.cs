/*
 * Builds the text that lists what a VIP level brings. A table pairs each text key with a function
 * that reads the raw value from the level's row and one that writes it as text. Describe drops
 * entries without a value, formats the rest in table order, and colors a line by comparing raw
 * values with the row of the level below.
 */
namespace Eightfold;

/// <summary>Text with the benefits of a VIP level, one per line. New or better ones than at the previous level are green.</summary>
internal static class VipBenefits
{
    private const float SecondsPerHour = 3600;

    private const string SkipAdsKey = "skip_ads_unlock_des";

    /// <summary>
    /// The order here is the order of the lines on screen. Yes-or-no benefits are read as 1 or 0,
    /// so they pass through the same filter and comparison as numbers, and write no number.
    /// </summary>
    private static readonly (string Key, Func<VipLevelConfig, float> Value, Func<float, string> Write)[] Benefits =
    [
        ("bonus_gold_des", row => row.BonusGold, FormatPercentIncrease), ("bonus_exp_des", row => row.BonusExp, FormatPercentIncrease),
        ("bonus_training_duration_des", row => row.BonusTrainingDuration, value => $"+{FormatNumber(value / SecondsPerHour)} {"hour".Localize()}"),
        ("bonus_training_reward_des", row => row.BonusTrainingReward, FormatPercentIncrease),
            ("bonus_arena_ticket_limit_des", row => row.BonusArenaTicketLimit, FormatIncrease),
        ("bonus_gacha_view_ads_des", row => row.MaxChestAds, FormatNumber), ("bonus_main_menu_view_ads_des", row => row.HubAdRestarts, FormatIncrease),
        ("bonus_dungeon_view_ads_des", row => row.BonusDungeonAdTickets, FormatIncrease),
        ("bonus_gold_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonGoldTicket], FormatIncrease),
        ("bonus_material_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonCrystalTicket], FormatIncrease),
        ("bonus_weapon_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonItemTicket], FormatIncrease),
        ("bonus_skip_ticket_des", row => row.BonusTickets[MoneyType.SkipTicket], FormatNumber),
        ("bonus_health_display_des", row => row.BonusSurvivalAdHealing, FormatPercentIncrease),
        ("gacha_accumulation_unlock_des", row => row.HasChestProgressRewards ? 1 : 0, _ => ""), (SkipAdsKey, row => row.CanSkipAds ? 1 : 0, _ => ""),
    ];

    public static string Describe(VipData vipData, int level)
    {
        if (vipData.GetLevelConfig(level) is not { } row) return "";
        // Without a row for the level below, every listed line counts as new and is green.
        var previousRow = vipData.GetLevelConfig(level - 1);
        // Skipping ads also depends on the current time, so its line can be missing although the
        // level's row grants it.
        var shownBenefits = Benefits.Where(benefit => benefit.Value(row) > 0
            && (benefit.Key != SkipAdsKey || vipData.CanSkipAds(level, GameManager.GetCurrentTime())));
        return string.Join('\n', shownBenefits.Select(benefit =>
        {
            var line = UtilityGame.Format(benefit.Key.Localize(), benefit.Write(benefit.Value(row)));
            // An equal value stays plain: 0.1 after 0.1 is uncolored, 0.15 after 0.1 is green.
            return previousRow is null || benefit.Value(row) > benefit.Value(previousRow) ? $"<color={TextColors.Good}>{line}</color>" : line;
        }));
    }

    /// <summary>
    /// Takes a fraction: 0.125 becomes "+12.5%".
    /// </summary>
    private static string FormatPercentIncrease(float fraction) => $"+{FormatNumber(fraction * 100)}%";

    private static string FormatIncrease(float number) => $"+{FormatNumber(number)}";

    private static string FormatNumber(float value) => value.ToString("0.##", Text.Culture);
}
