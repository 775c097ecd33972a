namespace Eightfold;

/// <summary>Text with the benefits of a VIP level, one per line. New or better ones than at the previous level are green.</summary>
internal static class VipBenefits
{
    private const float SecondsPerHour = 3600;

    private const string SkipAdsKey = "skip_ads_unlock_des";

    private static readonly (string Key, Func<VipLevelConfig, float> Value, Func<float, string> Write)[] Benefits =
    [
        ("bonus_gold_des", row => row.BonusGold, Percent), ("bonus_exp_des", row => row.BonusExp, Percent),
        ("bonus_training_duration_des", row => row.BonusTrainingDuration, value => $"+{Number(value / SecondsPerHour)} {"hour".Localize()}"),
        ("bonus_training_reward_des", row => row.BonusTrainingReward, Percent), ("bonus_arena_ticket_limit_des", row => row.BonusArenaTicketLimit, Count),
        ("bonus_gacha_view_ads_des", row => row.MaxChestAds, Number), ("bonus_main_menu_view_ads_des", row => row.HubAdRestarts, Count),
        ("bonus_dungeon_view_ads_des", row => row.BonusDungeonAdTickets, Count),
        ("bonus_gold_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonGoldTicket], Count),
        ("bonus_material_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonCrystalTicket], Count),
        ("bonus_weapon_dungeon_ticket_des", row => row.BonusTickets[MoneyType.DungeonItemTicket], Count),
        ("bonus_skip_ticket_des", row => row.BonusTickets[MoneyType.SkipTicket], Number),
        ("bonus_health_display_des", row => row.BonusHealthSurvival, Percent),
        ("gacha_accumulation_unlock_des", row => row.HasChestProgressRewards ? 1 : 0, _ => ""), (SkipAdsKey, row => row.CanSkipAds ? 1 : 0, _ => ""),
    ];

    public static string Describe(VipData vipData, int level)
    {
        if (vipData.GetLevelConfig(level) is not { } row) return "";
        var before = vipData.GetLevelConfig(level - 1);
        return string.Join('\n', Benefits.Where(benefit => benefit.Value(row) > 0
            && (benefit.Key != SkipAdsKey || vipData.CanSkipAds(level, GameManager.GetCurrentTime()))).Select(benefit =>
        {
            var line = UtilityGame.Format(benefit.Key.Localize(), benefit.Write(benefit.Value(row)));
            return before is null || benefit.Value(row) > benefit.Value(before) ? $"<color={TextColors.Good}>{line}</color>" : line;
        }));
    }

    private static string Percent(float fraction) => $"+{Number(fraction * 100)}%";

    private static string Count(float number) => $"+{Number(number)}";

    private static string Number(float value) => value.ToString("0.##", Text.Culture);
}
