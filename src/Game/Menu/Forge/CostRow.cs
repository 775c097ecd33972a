/*
 * Fills one line of a price from the account's current balance each time Show is called; nothing
 * updates it in between.
 */
namespace Eightfold;

/// <summary>Required amount of a currency, and how much the player has.</summary>
public sealed class CostRow : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;

    public void Show(Money cost)
    {
        var owned = DataAccountPlayer.Account.Info.GetMoney(cost.MoneyType);
        Icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType);
        Label.Content = ItemTexts.GetName(ResourceType.Money, (int)cost.MoneyType);
        // The colour compares the exact amounts, so it can differ between two balances whose
        // abbreviated texts look equal. Owning exactly the cost counts as enough.
        Amount.Content = $"<color={(owned >= cost.Value ? TextColors.Good
            : TextColors.Bad)}>{UtilityGame.AbbreviateWithDecimals(owned)}</color> / {UtilityGame.AbbreviateWithDecimals(cost.Value)}";
    }
}
