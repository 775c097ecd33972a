/*
 * Shows one item's icon, amount and name, and keeps the item so that a press can open its details.
 */
namespace Eightfold;

/// <summary>Lantern with the icon of an item. Pressing it shows the item's details.</summary>
public sealed class Lantern : SceneComponent
{
    private Resource _item = Resource.None;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;
    [FromTemplate] private Text ItemName { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;

    public void Show(Resource item)
    {
        _item = item;
        Icon.Sprite = IconHelper.GetIcon(item)?.Enlarged(2);
        Amount.Content = item.Value.Format();
        ItemName.Content = ItemTexts.GetName(item.Type, item.Id);
    }

    /// <summary>
    /// The handler is added once and reads the field when pressed, so a lantern that is filled
    /// again opens the item it shows now.
    /// </summary>
    protected override void OnCreated() => Button.Clicked.Add(_ => RewardDetails.ShowDetail(_item));
}
