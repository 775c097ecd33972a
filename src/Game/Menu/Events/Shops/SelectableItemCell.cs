namespace Eightfold;

/// <summary>Item that the player can choose for a pack: an icon, or a hero in a costume.</summary>
public sealed class SelectableItemCell : SceneComponent
{
    private int _number;

    /// <summary>Called with the number of the item, from 1 on.</summary>
    public Action<int> Pressed { get; set; } = _ => { };

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>Highlight, shown while the item is chosen.</summary>
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    [FromTemplate] private UiGroup Content { get; set; } = null!;
    [FromTemplate] private Text ItemName { get; set; } = null!;

    /// <summary>Hero who can wear the costume, or a note that the player owns it.</summary>
    [FromTemplate] private Text? Note { get; set; }

    [FromTemplate] private ModuleItemReward? Reward { get; set; }
    [FromTemplate] private CostumedHero? Hero { get; set; }

    public void Show(int number, Resource item, bool isSelected, bool isOwned)
    {
        (_number, Button.ShortcutKeys) = (number, [(Key)((int)Key.D0 + number)]);
        SelectedHighlight.ActiveSelf = isSelected;
        Content.Alpha = isOwned ? 0.4f : 1;
        ItemName.Content = ItemTexts.GetName(item.Type, item.Id);
        ItemName.Color = isSelected ? TextColors.Good
            : item.Type == ResourceType.Costume ? ItemHelper.GetRarityColor(ItemHelper.GetRarity(item.Type, item.Id))
            : TextColors.Primary;
        if (Note.OrNull() is { } note) note.Content = isOwned ? $"<color={TextColors.Good}>{"owned".Localize()}</color>" : CostumeRow.DescribeHero(item);
        if (Reward.OrNull() is { } reward) reward.InitData(item, "×{0}", isClaimed: false);
        if (Hero.OrNull() is { } hero) hero.Show(item.Id);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed(_number));
}
