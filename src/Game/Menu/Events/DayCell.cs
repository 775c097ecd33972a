namespace Eightfold;

/// <summary>A day of a check-in, what it brings, and how that is claimed.</summary>
public sealed class DayCell : SceneComponent
{
    private Action? _claim;

    [FromTemplate] private Text DayTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Shines while it can be claimed.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <param name="number">From 1 on: some tables begin at 0.</param>
    /// <param name="claim">By which it can be had now; null for none.</param>
    internal void Show(int number, IEventStep day, bool isClaimed, EventClaim? claim, EventMoment now, Action press)
    {
        _claim = press;
        DayTxt.Content = UtilityGame.Format("day_number".Localize(), number);
        Rewards.GenerateRewards(day.Rewards, "×{0}", isClaimed);
        Claimable.ActiveSelf = ClaimButton.Object.ActiveSelf = claim is not null;
        if (claim is not null) ClaimButton.Show(claim, now);
    }

    protected override void OnCreated() => ClaimButton.Clicked.Add(_ => _claim?.Invoke());
}
