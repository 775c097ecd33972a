/*
 * Draws one resource as a row; Show overwrites the sprite and label, so it can be called again for
 * another item.
 */
namespace Eightfold;

/// <summary>Item in a pack: icon, amount and name.</summary>
public sealed class PackLine : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource thing)
    {
        Icon.Sprite = IconHelper.GetSpriteResource(thing);
        IconMarks.Show(Icon, thing);
        Label.Content = ShopPackCell.Line(thing);
    }
}
