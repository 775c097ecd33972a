namespace Eightfold;

/// <summary>Tables of the survival event for a season.</summary>
public readonly record struct Survival2Tables(RuleBook Rules, int DataId)
{
    public Survival2Config Config => Rules.Get(AssetPaths.Survival2Config, DataId);

    public BuffCards Cards => Rules.Get(AssetPaths.Survival2BuffCards, DataId);

    public static Survival2Tables Of(PlayerContext player) => new(player.Rules, player.Events.GetRun(GameEventType.SURVIVAL2)?.DataId ?? 1);

    /// <summary>Returns the fraction of the maximum health that an ad restores, including the bonus for the player's ad VIP level.</summary>
    public static float AdHealingFor(PlayerContext player) =>
        Of(player).Config.AdHealingFraction + (player.Rules.Get(AssetPaths.VipIaaData).GetLevelConfig(player.Info.VipIaaLevel)?.BonusSurvivalAdHealing ?? 0);

    public StageSpawn GetSpawn(int wave) => Rules.Get(AssetPaths.Survival2Spawn, DataId, wave);

    /// <summary>Returns the rewards of a wave, which are paid once in a season.</summary>
    public List<Resource> GetRewards(int wave) => Rules.Get(AssetPaths.Survival2WaveReward, DataId)[wave]?.Rewards ?? [];
}

/// <summary>Rules of the survival event.</summary>
public sealed class Survival2Config : SheetAsset<Survival2Config>
{
    /// <summary>Number of waves between two checkpoints.</summary>
    public int SaveInterval { get; private set; }

    /// <summary>Number of waves between two offers of cards. The first wave has an offer, too.</summary>
    public int CardInterval { get; private set; }

    /// <summary>Time limit of a wave, in seconds.</summary>
    public int WaveTimeLimit { get; private set; }

    /// <summary>Price of starting a run. Continuing after a victory is free.</summary>
    public Money Cost { get; private set; } = new();

    /// <summary>Minimum number of tickets at the beginning of a day.</summary>
    public int MinTickets { get; private set; }

    /// <summary>Fraction of the maximum health that an ad restores.</summary>
    public float AdHealingFraction { get; private set; }

    public int WaveCount { get; private set; }

    public bool HasCardOffer(int wave) => wave < WaveCount && (wave == 1 || CardInterval > 0 && wave % CardInterval == 0);

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        SaveInterval = row.Int("save_interval");
        CardInterval = row.Int("buff_interval");
        WaveTimeLimit = row.Int("stage_clear_time");
        Cost = row.Cost();
        MinTickets = row.Int("daily_ticket");
        AdHealingFraction = row.Float("watch_ad_regen_health_percent");
        WaveCount = row.Int("total_wave");
    }
}
