using System.Globalization;

namespace Eightfold;

/// <summary>Leads to a part of the shop, and says how much waits there.</summary>
public sealed class ShopTabButton : SceneComponent
{
    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    /// <param name="seconds">Until it is over; 0 for what stays.</param>
    public void Show(int waiting, long seconds)
    {
        Badge.ActiveSelf = waiting > 0;
        Count.Content = waiting.ToString(CultureInfo.InvariantCulture);
        TimeLeft.Content = seconds <= 0 ? ""
            : seconds < TimeHelper.SecondsInDay ? TimeHelper.ToTimeSpanString(seconds)
            : $"{seconds / TimeHelper.SecondsInDay} {Localize.GetLocalizedString(Keys.DAY_REMAIN)}";
    }
}
