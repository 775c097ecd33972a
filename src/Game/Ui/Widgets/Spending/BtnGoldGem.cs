/*
 * Shows a cost beside the icon of its currency, and switches between a clickable state and a
 * dimmed, unclickable one.
 */
namespace Eightfold;

/// <summary>Button with a price in gold or gems.</summary>
public sealed class BtnGoldGem : SceneComponent
{
    private const float InactiveAlpha = 0.6f;

    public MoneyType Currency { get; set; }

    public Sprite? SprGold { get; set; }

    public Sprite? SprGem { get; set; }

    [FromTemplate] private Group CanvasGroup { get; set; } = null!;

    [FromTemplate] private Text TxtCost { get; set; } = null!;

    [FromTemplate] private Image ImgCost { get; set; } = null!;

    [FromTemplate] private Button BtnClick { get; set; } = null!;

    public void Init(int cost)
    {
        // Currency is read only here, so a later change shows after the next Init. Every currency
        // but gold gets SprGem.
        ImgCost.Sprite = Currency == MoneyType.Gold ? SprGold : SprGem;
        TxtCost.Content = cost.ToString();
    }

    public void Active() => SetEnabled(isOn: true);

    public void UnActive() => SetEnabled(isOn: false);

    /// <summary>
    /// Init doesn't touch this state, so a new price keeps it.
    /// </summary>
    private void SetEnabled(bool isOn) => (BtnClick.Interactable, CanvasGroup.Alpha) = (isOn, isOn ? 1 : InactiveAlpha);
}
