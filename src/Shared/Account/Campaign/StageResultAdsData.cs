namespace Eightfold;

/// <summary>Multipliers that an ad applies to the gold or experience of a battle. They depend on the number of ads watched that day.</summary>
public sealed class StageResultAdsData : SheetAsset<StageResultAdsData>
{
    private readonly List<(int AdNumber, int Reward, int Exp)> _multipliersByAd = [];

    /// <summary>Maximum ads a day, counted separately for gold and experience.</summary>
    public int MaxDailyAds { get; private set; }

    /// <summary>Full id of the stage that has to be cleared before ads are offered.</summary>
    public int RequiredStageId { get; private set; }

    /// <param name="watchedToday">Ads of this kind watched today, before this one.</param>
    public int GetGoldMultiplier(int watchedToday) => GetMultipliers(watchedToday).Reward;

    /// <inheritdoc cref="GetGoldMultiplier"/>
    public int GetExpMultiplier(int watchedToday) => GetMultipliers(watchedToday).Exp;

    protected override void LoadData(List<SheetRow> rows)
    {
        (MaxDailyAds, RequiredStageId) = (rows[0].Int("limit"), rows[0].Int("condition"));
        foreach (var row in rows) _multipliersByAd.Add((row.Int("ads_daily"), row.Int("multiplier"), row.Int("exp_multiplier")));
    }

    private (int AdNumber, int Reward, int Exp) GetMultipliers(int watchedToday) =>
        _multipliersByAd.FindLast(entry => watchedToday + 1 >= entry.AdNumber) is { AdNumber: > 0 } reached ? reached : _multipliersByAd[0];
}
