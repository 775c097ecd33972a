/*
 * Displays a price with a matching currency icon, while separate calls turn clicking on or off
 * together with the opacity.
 */
namespace Eightfold;

/// <summary>Button with a price in gold or gems.</summary>
public sealed class GoldOrGemButton : SceneComponent
{
    private const float InactiveAlpha = 0.6f;

    public MoneyType Currency { get; set; }

    public Sprite? GoldIcon { get; set; }

    public Sprite? GemIcon { get; set; }

    [FromTemplate] private UiGroup CanvasGroup { get; set; } = null!;

    [FromTemplate] private Text CostText { get; set; } = null!;

    [FromTemplate] private Image CurrencyIcon { get; set; } = null!;

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>
    /// Set Currency and both icons before this call, since they are only read here; any currency
    /// other than gold takes GemIcon.
    /// </summary>
    public void Init(int cost)
    {
        CurrencyIcon.Sprite = Currency == MoneyType.Gold ? GoldIcon : GemIcon;
        CostText.Content = cost.ToString();
    }

    public void Enable() => SetEnabled(isOn: true);

    public void Disable() => SetEnabled(isOn: false);

    /// <summary>
    /// Sets both values together, so a faded button is also unclickable.
    /// </summary>
    private void SetEnabled(bool isOn) => (Button.Interactable, CanvasGroup.Alpha) = (isOn, isOn ? 1 : InactiveAlpha);
}
