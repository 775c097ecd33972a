namespace Eightfold;

/// <summary>Item in a pack: icon, amount and name.</summary>
public sealed class OfferItemRow : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource item) => (Icon.Sprite, Label.Content) = (IconHelper.GetIcon(item), ShopPackCell.Describe(item));
}
