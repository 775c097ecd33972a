namespace Eightfold;

/// <summary>
/// VIP levels with their benefits and rewards, starting at level 0. There is one table for in-app purchases
/// ("vip_data") and one for watched ads ("vip_iaa_data"). Benefits without a column in a table are 0.
/// </summary>
public sealed class VipData : IAsset<VipData>
{
    public List<VipLevelConfig> Levels { get; private init; } = [];

    private Dictionary<int, VipRewards> Rewards { get; init; } = [];

    /// <summary>End of the period in which high levels can skip ads.</summary>
    private long SkipAdsUntil { get; init; }

    public static VipData? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } levels || Sheet.Read(assets, name + "_rewards") is not { } rewards) return null;
        return new VipData
        {
            Levels = levels.ConvertAll(level => new VipLevelConfig(level)),
            Rewards = Sheet.Group(rewards, "vip_level").ToDictionary(rows => rows[0].Int("vip_level"), rows => new VipRewards(
                [.. rows.Select(row => row.Reward()).OfType<Resource>()], [.. rows.Select(row => row.Reward("daily_")).OfType<Resource>()])),
            SkipAdsUntil = Sheet.Read(assets, name + "_skip_ads")?[0].Long("timestamp_off") ?? 0,
        };
    }

    public VipLevelConfig? GetLevelConfig(int vipLevel) => Levels.Find(row => row.VipLevel == vipLevel);

    /// <summary>Whether players of a VIP level get ad rewards without watching the ad, at the given time.</summary>
    public bool CanSkipAds(int vipLevel, long now) => now <= SkipAdsUntil && GetLevelConfig(vipLevel)?.CanSkipAds == true;

    /// <summary>Null for a level without rewards.</summary>
    public VipRewards? GetRewards(int vipLevel) => Rewards.GetValueOrDefault(vipLevel);

    /// <summary>
    /// Name of the crown effect that heroes wear at a VIP level. A level without its own inherits that of the level
    /// below. Empty for none.
    /// </summary>
    public string GetCrownName(int vipLevel) =>
        Levels.TakeWhile(row => row.VipLevel <= vipLevel).LastOrDefault(row => row.CrownName != "")?.CrownName ?? "";

    /// <summary>Returns the level for a number of points. It is never below the level already reached.</summary>
    public int GetLevel(long points, int currentLevel) =>
        Levels.Where(row => row.RequiredPoints <= points).Select(row => row.VipLevel).Append(currentLevel).Max();
}

/// <summary>One-time and daily rewards of a level.</summary>
public sealed record VipRewards(List<Resource> OneTime, List<Resource> Daily);

/// <summary>One VIP level and its benefits. Fractions are added to the base value: 0.1 is 10 % more.</summary>
public sealed class VipLevelConfig(SheetRow row)
{
    public int VipLevel { get; } = row.Int("vip_level");

    public int RequiredPoints { get; } = row.Int("vip_point_required");

    public float BonusGold { get; } = row.Float("bonus_gold");

    public float BonusExp { get; } = row.Float("bonus_exp");

    /// <summary>In seconds.</summary>
    public int BonusTrainingDuration { get; } = row.Int("bonus_training_duration");

    public float BonusTrainingReward { get; } = row.Float("bonus_training_reward");

    /// <summary>Number of times a day that the sequence of ad rewards on the home screen can start over.</summary>
    public int HubAdRestarts { get; } = row.Int("bonus_main_menu_view_ads");

    /// <summary>Golden chests a day that can be opened for an ad. The general limit applies if it's higher.</summary>
    public int MaxChestAds { get; } = row.Int("bonus_gacha_view_ads");

    /// <summary>Additional tickets a day that ads give for each dungeon.</summary>
    public int BonusDungeonAdTickets { get; } = row.Int("bonus_dungeon_view_ads");

    /// <summary>Additional daily tickets: for the three dungeons, and for skipping battles.</summary>
    public IReadOnlyDictionary<MoneyType, int> BonusTickets { get; } = new Dictionary<MoneyType, int>
    {
        [MoneyType.DungeonGoldTicket] = row.Int("bonus_gold_dungeon_ticket"), [MoneyType.DungeonCrystalTicket] = row.Int("bonus_material_dungeon_ticket"),
        [MoneyType.DungeonItemTicket] = row.Int("bonus_weapon_dungeon_ticket"), [MoneyType.SkipTicket] = row.Int("bonus_skip_ticket"),
    };

    /// <summary>Added to the health that an ad restores in the second survival mode.</summary>
    public float BonusSurvivalAdHealing { get; } = row.Float("bonus_health_display");

    public int BonusArenaTicketLimit { get; } = row.Int("bonus_arena_ticket_limit");

    /// <summary>Whether the progress rewards for opening chests can be claimed.</summary>
    public bool HasChestProgressRewards { get; } = row.Bool("gacha_accumulation_unlock");

    /// <summary>Whether the player gets ad rewards without watching the ad, until <see cref="VipData.SkipAdsUntil"/>.</summary>
    public bool CanSkipAds { get; } = row.Bool("skip_ads_unlock");

    /// <summary>Name of the crown effect from this level on; empty to inherit that of the previous level.</summary>
    public string CrownName { get; } = row.String("vfx_crown");
}
