namespace Eightfold;

/// <summary>How many times over an advert after a battle pays its gold or experience: the more of them in a day, the more.</summary>
public sealed class StageResultAdsData : SheetAsset<StageResultAdsData>
{
    private readonly List<(int Advert, int Reward, int Exp)> _ladder = [];

    /// <summary>Adverts of each kind in a day.</summary>
    public int AdsDailyLimit { get; private set; }

    /// <summary>They are offered from this stage on.</summary>
    public int Condition { get; private set; }

    /// <param name="watched">Today, before this one.</param>
    public int GetAdsRewardMultiplier(int watched) => StepOf(watched).Reward;

    /// <inheritdoc cref="GetAdsRewardMultiplier"/>
    public int GetAdsExpMultiplier(int watched) => StepOf(watched).Exp;

    protected override void LoadData(List<SheetRow> rows)
    {
        (AdsDailyLimit, Condition) = (rows[0].Int("limit"), rows[0].Int("condition"));
        foreach (var row in rows) _ladder.Add((row.Int("ads_daily"), row.Int("multiplier"), row.Int("exp_multiplier")));
    }

    private (int Advert, int Reward, int Exp) StepOf(int watched) =>
        _ladder.FindLast(step => watched + 1 >= step.Advert) is { Advert: > 0 } reached ? reached : _ladder[0];
}
