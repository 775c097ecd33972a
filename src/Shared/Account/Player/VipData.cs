namespace Eightfold;

/// <summary>
/// A ladder of VIP levels, from 0 on. There are two: one climbed by spending ("vip_data"), one by watching adverts
/// ("vip_iaa_data"). A column that a ladder doesn't have gives nothing there.
/// </summary>
public sealed class VipData : IAsset<VipData>
{
    public List<VipConfigData> VipConfigDataList { get; private init; } = [];

    private Dictionary<int, VipRewards> Rewards { get; init; } = [];

    /// <summary>Until then high levels are spared videos.</summary>
    private long SkipAdsUntil { get; init; }

    public static VipData? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } levels || Sheet.Read(assets, name + "_rewards") is not { } rewards) return null;
        return new VipData
        {
            VipConfigDataList = levels.ConvertAll(level => new VipConfigData(level)),
            Rewards = Sheet.Group(rewards, "vip_level").ToDictionary(rows => rows[0].Int("vip_level"), rows => new VipRewards(
                [.. rows.Select(row => row.Reward()).OfType<Resource>()], [.. rows.Select(row => row.Reward("daily_")).OfType<Resource>()])),
            SkipAdsUntil = Sheet.Read(assets, name + "_skip_ads")?[0].Long("timestamp_off") ?? 0,
        };
    }

    public VipConfigData? GetVipConfigData(int vipLevel) => VipConfigDataList.Find(row => row.VipLevel == vipLevel);

    /// <summary>Whether rewards come without their videos at that level.</summary>
    public bool IsSkipAds(int vipLevel, long now) => now <= SkipAdsUntil && GetVipConfigData(vipLevel)?.SkipAdsUnlock == true;

    /// <summary>Null for a level that brings nothing.</summary>
    public VipRewards? GetRewards(int vipLevel) => Rewards.GetValueOrDefault(vipLevel);

    /// <summary>The crown that heroes wear at a level: the last one that was reached. Empty below the first.</summary>
    public string CrownOf(int vipLevel) =>
        VipConfigDataList.TakeWhile(row => row.VipLevel <= vipLevel).LastOrDefault(row => row.CrownName != "")?.CrownName ?? "";

    /// <summary>The level that so many points are enough for; one that was reached is never lost.</summary>
    public int LevelFor(long points, int reached) =>
        VipConfigDataList.Where(row => row.VipPointRequired <= points).Select(row => row.VipLevel).Append(reached).Max();
}

/// <summary>What a level gives once, and what it gives every day.</summary>
public sealed record VipRewards(List<Resource> FirstTime, List<Resource> Daily);

/// <summary>One level and what it brings. Fractions are added: 0.1 is a tenth more.</summary>
public sealed class VipConfigData(SheetRow row)
{
    public int VipLevel { get; } = row.Int("vip_level");

    public int VipPointRequired { get; } = row.Int("vip_point_required");

    public float BonusGold { get; } = row.Float("bonus_gold");

    public float BonusExp { get; } = row.Float("bonus_exp");

    /// <summary>Seconds.</summary>
    public int BonusTrainingDuration { get; } = row.Int("bonus_training_duration");

    public float BonusTrainingReward { get; } = row.Float("bonus_training_reward");

    /// <summary>How often the videos of the hub begin anew in a day.</summary>
    public int BonusMainMenuViewAds { get; } = row.Int("bonus_main_menu_view_ads");

    /// <summary>How often a golden chest opens for a video in a day, where that is more than it does for everybody.</summary>
    public int BonusGachaViewAds { get; } = row.Int("bonus_gacha_view_ads");

    /// <summary>How many more tickets videos give in a day for each dungeon.</summary>
    public int BonusDungeonViewAds { get; } = row.Int("bonus_dungeon_view_ads");

    /// <summary>More tickets each morning: for the three dungeons, and for whoever doesn't want to fight again.</summary>
    public IReadOnlyDictionary<MoneyType, int> BonusTickets { get; } = new Dictionary<MoneyType, int>
    {
        [MoneyType.DungeonGoldTicket] = row.Int("bonus_gold_dungeon_ticket"), [MoneyType.DungeonCrystalTicket] = row.Int("bonus_material_dungeon_ticket"),
        [MoneyType.DungeonItemTicket] = row.Int("bonus_weapon_dungeon_ticket"), [MoneyType.SkipTicket] = row.Int("bonus_skip_ticket"),
    };

    /// <summary>Is added to what a video heals on the ladder of waves.</summary>
    public float BonusHealthSurvival { get; } = row.Float("bonus_health_display");

    public int BonusArenaTicketLimit { get; } = row.Int("bonus_arena_ticket_limit");

    /// <summary>The rewards of the chests' progress may be claimed.</summary>
    public bool GachaAccumulationUnlock { get; } = row.Bool("gacha_accumulation_unlock");

    /// <summary>Rewards come without their videos, as long as that is offered at all.</summary>
    public bool SkipAdsUnlock { get; } = row.Bool("skip_ads_unlock");

    /// <summary>Worn from this level on; empty for the one before.</summary>
    public string CrownName { get; } = row.String("vfx_crown");
}
