namespace Eightfold;

/// <summary>Item in a pack: icon, amount and name.</summary>
public sealed class OfferLine : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource thing) => (Icon.Sprite, Label.Content) = (IconHelper.GetSpriteResource(thing), ShopPackCell.Line(thing));
}
