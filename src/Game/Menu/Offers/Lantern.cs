namespace Eightfold;

/// <summary>Lantern with the icon of an item. Pressing it shows the item's details.</summary>
public sealed class Lantern : SceneComponent
{
    private Resource _thing = Resource.None;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;
    [FromTemplate] private Text ThingName { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;

    public void Show(Resource thing)
    {
        _thing = thing;
        Icon.Sprite = IconHelper.GetSpriteResource(thing)?.Enlarged(2);
        Amount.Content = thing.Value.Format();
        ThingName.Content = ThingTexts.GetLocalizeFromType(thing.Type, thing.Id);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => RewardDetails.ShowDetail(_thing));
}
