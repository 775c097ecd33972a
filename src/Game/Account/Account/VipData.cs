namespace Eightfold;

/// <summary>
/// A ladder of VIP levels, from 0 on. There are two: one climbed by spending ("vip_data"), one by watching adverts
/// ("vip_iaa_data"). A column that a ladder doesn't have gives nothing there.
/// </summary>
public sealed class VipData : IAsset<VipData>
{
    public List<VipConfigData> VipConfigDataList { get; private init; } = [];

    private Dictionary<int, VipRewards> Rewards { get; init; } = [];

    public static VipData? Load(AssetStore assets, string name)
    {
        var rewards = name + "_rewards.csv";
        if (assets.Find(name + ".csv") is null || assets.Text(rewards) is not { } text) return null;
        return new VipData
        {
            VipConfigDataList = assets.Table<VipConfigData>(name),
            Rewards = Sheet.Group(Sheet.Read(text, rewards), "vip_level").ToDictionary(rows => rows[0].Int("vip_level"), rows => new VipRewards(
                [.. rows.Select(row => row.Reward()).OfType<Resource>()], [.. rows.Select(row => row.Reward("daily_")).OfType<Resource>()])),
        };
    }

    public VipConfigData? GetVipConfigData(int vipLevel) => VipConfigDataList.Find(row => row.VipLevel == vipLevel);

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
public sealed class VipConfigData
{
    [Column("vip_level")]
    public int VipLevel { get; set; }

    [Column("vip_point_required")]
    public int VipPointRequired { get; set; }

    [Column("bonus_gold")]
    public float BonusGold { get; set; }

    [Column("bonus_exp")]
    public float BonusExp { get; set; }

    /// <summary>Seconds.</summary>
    [Column("bonus_training_duration")]
    public int BonusTrainingDuration { get; set; }

    [Column("bonus_training_reward")]
    public float BonusTrainingReward { get; set; }

    /// <summary>How often the videos of the hub begin anew in a day.</summary>
    [Column("bonus_main_menu_view_ads", Optional = true)]
    public int BonusMainMenuViewAds { get; set; }

    [Column("bonus_arena_ticket_limit", Optional = true)]
    public int BonusArenaTicketLimit { get; set; }

    /// <summary>The rewards of the chests' progress may be claimed.</summary>
    [Column("gacha_accumulation_unlock", Optional = true)]
    public bool GachaAccumulationUnlock { get; set; }

    /// <summary>Worn from this level on; empty for the one before.</summary>
    [Column("vfx_crown", Optional = true)]
    public string CrownName { get; set; } = "";
}
