namespace Eightfold;

/// <summary>The tables of the ladder of waves, as a season has it.</summary>
public readonly record struct Survival2DataCollection(RuleBook Rules, int DataId)
{
    public Survival2Config Config => Rules.Get(Loaders.Survival2Config, DataId);

    public BuffCards Cards => Rules.Get(Loaders.Survival2BuffCards, DataId);

    public static Survival2DataCollection Of(Buyer player) => new(player.Rules, player.Events.GetEventTime(GameEventType.SURVIVAL2)?.DataId ?? 1);

    /// <summary>What a video heals him, as a share of all health: the ladder of adverts adds some.</summary>
    public static float HealFor(Buyer player) =>
        Of(player).Config.HealHP + (player.Rules.Get(Loaders.VipIaaData).GetVipConfigData(player.Info.VipIaaLevel)?.BonusHealthSurvival ?? 0);

    public StageSpawn GetSpawn(int wave) => Rules.Get(Loaders.Survival2Spawn, DataId, wave);

    /// <summary>What a wave pays, once in a season.</summary>
    public List<Resource> GetRewards(int wave) => Rules.Get(Loaders.Survival2WaveReward, DataId)[wave]?.Rewards ?? [];
}

/// <summary>The rules of the ladder.</summary>
public sealed class Survival2Config : SheetAsset<Survival2Config>
{
    /// <summary>Who has won so many waves more never has to win them again.</summary>
    public int SaveInterval { get; private set; }

    /// <summary>Each such wave brings a card, and so does the first.</summary>
    public int BuffInterval { get; private set; }

    /// <summary>Seconds in which a wave has to be won.</summary>
    public int StageClearTime { get; private set; }

    /// <summary>Of going in; who wins goes on for nothing.</summary>
    public Money Cost { get; private set; } = new();

    /// <summary>Up to so many tickets are there each day.</summary>
    public int DailyTicket { get; private set; }

    /// <summary>What a video heals, as a share of all health.</summary>
    public float HealHP { get; private set; }

    public int TotalWave { get; private set; }

    public bool HasCard(int wave) => wave < TotalWave && (wave == 1 || BuffInterval > 0 && wave % BuffInterval == 0);

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (SaveInterval, BuffInterval, StageClearTime) = (row.Int("save_interval"), row.Int("buff_interval"), row.Int("stage_clear_time"));
        (Cost, DailyTicket, HealHP, TotalWave) = (row.Cost(), row.Int("daily_ticket"), row.Float("watch_ad_regen_health_percent"), row.Int("total_wave"));
    }
}
