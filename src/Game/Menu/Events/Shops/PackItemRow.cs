namespace Eightfold;

/// <summary>Item in a pack: icon, amount and name.</summary>
public sealed class PackItemRow : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource item)
    {
        Icon.Sprite = IconHelper.GetIcon(item);
        IconOverlays.Show(Icon, item);
        Label.Content = ShopPackCell.Describe(item);
    }
}
