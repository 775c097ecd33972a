namespace Eightfold;

/// <summary>A thing of a pack: its picture, how many, and its name.</summary>
public sealed class OfferLine : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource thing) => (Icon.Sprite, Label.Content) = (IconHelper.GetSpriteResource(thing), ShopPackCell.Line(thing));
}
