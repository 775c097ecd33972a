using System.Numerics;

namespace Eightfold;

/// <summary>Pack on a shelf, with its contents and price.</summary>
public sealed class PackShelfCell : SceneComponent
{
    /// <summary>Height to which an image is scaled if it wasn't drawn for a shelf.</summary>
    private const float DefaultImageHeight = 170;

    private CellList<PackItemRow> _rows = null!;
    private CellList<SelectionSlot> _slots = null!;
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;
    private PackShelfBlock _shelf = null!;
    private Vector2 _basePosition;

    /// <summary>
    /// Everything in the cell except the price. The shelf rises to the right and raises this content with it, while the
    /// prices stay in one line.
    /// </summary>
    [FromTemplate] private UiTransform RaisedContent { get; set; } = null!;

    [FromTemplate] private Image StandImage { get; set; } = null!;
    [FromTemplate] private UiGroup PackContent { get; set; } = null!;
    [FromTemplate] private Image PackImage { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Discount { get; set; } = null!;

    /// <summary>Number of battle pass levels that the pack adds.</summary>
    [FromTemplate] private Text Levels { get; set; } = null!;

    [FromTemplate] private Template ItemTemplate { get; set; } = null!;
    [FromTemplate] private Transform Items { get; set; } = null!;
    [FromTemplate] private SceneObject SelectionArea { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private Text ChooseLabel { get; set; } = null!;
    [FromTemplate] private Button ChooseButton { get; set; } = null!;
    [FromTemplate] private PackItemRow VipPointRow { get; set; } = null!;
    /// <summary>Pennant that labels the pack, for example as the best one.</summary>
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;
    [FromTemplate] private Text PennantText { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    /// <param name="visiblePacks">Number of visible packs, which determines the width of the stand.</param>
    internal void SetStand(PackShelfBlock shelf, int visiblePacks, float standHeight)
    {
        _shelf = shelf;
        StandImage.Sprite = World.Assets.Sprite($"{shelf.StandSpritePrefix}_{visiblePacks}");
        RaisedContent.AnchoredPosition = _basePosition with { Y = _basePosition.Y + standHeight };
    }

    internal void Show(PackFamily family, PurchasePack pack, PlayerContext player, string pennantKey)
    {
        (_family, _pack) = (family, pack);
        var (isSoldOut, selected) = (family.RemainingPurchasesOf(pack, player) == 0, family.SelectedItemsOf(pack, player));
        PackContent.Alpha = isSoldOut ? 0.4f : 1;
        SetImage(ImageOf(pack));
        PackName.Content = pack.GetName();
        Discount.Content = pack.DiscountLabel;
        var levels = family.AddedPassLevels(player, pack);
        Levels.Object.ActiveSelf = levels > 0;
        Levels.Content = UtilityGame.Format("instant_unlock_level".Localize(), levels);
        _rows.Show(MergeItems(family.VariableRewards?.Invoke(player, pack)
            ?? [.. pack.Rewards, .. pack.Bonus, .. family.Selection?.BonusOf(pack, player) ?? []]),
            (line, item) => line.Show(item));
        SelectionArea.ActiveSelf = family.Selection is not null && pack.SelectionCount > 0;
        _slots.Show(SelectionSlot.SlotsOf(pack, selected), (slot, item) => slot.Show(item));
        ChooseLabel.Content = (selected.Count == 0 ? "choose" : "change").Localize();
        ChooseButton.Object.ActiveSelf = !isSoldOut;
        VipPointRow.Object.ActiveSelf = pack.VipPoints > 0;
        VipPointRow.Show(new Resource(ResourceType.Money, (int)MoneyType.VipPoint, pack.VipPoints));
        if (Pennant.ActiveSelf = pennantKey.Length > 0 && !isSoldOut) PennantText.Content = pennantKey.Localize();
        Price.Show(family, pack, player);
    }

    protected override void OnCreated()
    {
        _basePosition = RaisedContent.AnchoredPosition;
        _rows = new CellList<PackItemRow>(ItemTemplate, Items);
        _slots = new CellList<SelectionSlot>(SlotTemplate, Slots);
        ChooseButton.Clicked.Add(_ => ModuleUIPackChooser.Open(_family, _pack, PackImage.Sprite));
    }

    /// <summary>
    /// Places the lower edge of the image on the stand. Images that were drawn for a shelf have a low pivot and keep
    /// their size; others are scaled.
    /// </summary>
    private void SetImage(Sprite? image)
    {
        PackImage.Sprite = image;
        PackImage.ResizeToSprite();
        var hasShelfPivot = image is { Pivot.Y: < 0.3f };
        if (!hasShelfPivot) PackImage.Rect.Size *= DefaultImageHeight / PackImage.Rect.Size.Y;
        PackImage.Rect.Pivot = new Vector2(0.5f, hasShelfPivot ? image!.Pivot.Y : 0);
    }

    /// <summary>
    /// Returns the pack's image from the shelf's own folder. If it is missing, returns the general image for events, or
    /// else the shop's.
    /// </summary>
    private Sprite? ImageOf(PurchasePack pack) =>
        (pack.IconName.Length > 0 ? FindImage(_shelf.ImageFolder, pack) ?? FindImage(PackShelfBlock.DefaultImageFolder, pack) : null)
            ?? ShopPackCell.ImageOf(pack);

    private static Sprite? FindImage(string folder, PurchasePack pack) =>
        World.Assets.GetOptional<Sprite>($"{folder}/{ImagePrefixOf(pack)}{pack.IconName}") ?? World.Assets.GetOptional<Sprite>($"{folder}/{pack.IconName}");

    /// <summary>Merges entries of the same item. VIP points are left out, because they have their own row.</summary>
    private static List<Resource> MergeItems(List<Resource> items) =>
        Resource.Combine(items.Where(item => item is not { Type: ResourceType.Money, Id: (int)MoneyType.VipPoint }));

    /// <summary>Returns the prefix of the pack's image name, for packs whose image depends on their content; otherwise empty.</summary>
    private static string ImagePrefixOf(PurchasePack pack) =>
        pack.Rewards.Exists(item => item.Type == ResourceType.EnhanceCrystal) ? "forge_"
            : pack.Rewards.Find(item => item.Type == ResourceType.PetEgg) is { } egg ? $"{ItemRecords.Find(egg.Type, egg.Id)!.IconName}_"
            : "";
}
