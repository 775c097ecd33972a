/*
 * Fills one price line with the currency's icon and name and the held and required amounts. The
 * balance is read at the moment of the call, so Show must be called again after it changes.
 */
namespace Eightfold;

/// <summary>Required amount of a currency, and how much the player has.</summary>
public sealed class ForgeCost : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;

    public void Show(Money cost)
    {
        var held = DataAccountPlayer.Own.Info.GetMoney(cost.MoneyType);
        Icon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType);
        Label.Content = ThingTexts.GetLocalizeFromType(TypeResources.Money, (int)cost.MoneyType);
        // Holding exactly the required amount is enough: 500 of 500 gets the good colour, 499 of
        // 500 the bad one.
        Amount.Content = $"<color={(held >= cost.Value ? Ink.Good : Ink.Bad)}>{UtilityGame.ConvertKMT(held)}</color> / {UtilityGame.ConvertKMT(cost.Value)}";
    }
}
