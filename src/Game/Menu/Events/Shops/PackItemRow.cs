namespace Eightfold;

/// <summary>Item in a pack: icon, amount and name. Pressing it shows the item's details.</summary>
public sealed class PackItemRow : SceneComponent
{
    private Resource _item = Resource.None;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Resource item)
    {
        _item = item;
        Icon.Sprite = IconHelper.GetIcon(item);
        IconOverlays.Show(Icon, item);
        Label.Content = ShopPackCell.Describe(item);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => RewardDetails.ShowDetail(_item));
}
