using System.Globalization;

namespace Eightfold;

/// <summary>Button of a shop tab, with a badge for claimable rewards.</summary>
public sealed class ShopTabButton : SceneComponent
{
    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    /// <param name="secondsLeft">Remaining seconds of a limited offer; 0 for no limit.</param>
    public void Show(int claimableCount, long secondsLeft)
    {
        Badge.ActiveSelf = claimableCount > 0;
        Count.Content = claimableCount.ToString(CultureInfo.InvariantCulture);
        TimeLeft.Content = secondsLeft <= 0 ? ""
            : secondsLeft < TimeHelper.SecondsInDay ? TimeHelper.FormatTime(secondsLeft)
            : $"{secondsLeft / TimeHelper.SecondsInDay} {Localize.GetLocalizedString(TextKeys.DAY_ABBREVIATION)}";
    }
}
