using System.Numerics;

namespace Eightfold;

/// <summary>Pack on a shelf, with its contents and price.</summary>
public sealed class ShelfCell : SceneComponent
{
    /// <summary>Height of images that weren't made for a shelf.</summary>
    private const float Usual = 170;

    private CellList<PackLine> _lines = null!;
    private CellList<FreePlace> _places = null!;
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;
    private ShelfBlock _shelf = null!;
    private Vector2 _floor;

    /// <summary>Everything except the price, which is at the same height for all packs.</summary>
    [FromTemplate] private UiTransform Raised { get; set; } = null!;

    [FromTemplate] private Image StandImage { get; set; } = null!;
    [FromTemplate] private Group Goods { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Gain { get; set; } = null!;

    /// <summary>Number of pass levels in the pack.</summary>
    [FromTemplate] private Text Levels { get; set; } = null!;

    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private SceneObject Choice { get; set; } = null!;
    [FromTemplate] private Template PlaceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Places { get; set; } = null!;
    [FromTemplate] private Text ChooseTxt { get; set; } = null!;
    [FromTemplate] private Button ChooseButton { get; set; } = null!;
    [FromTemplate] private PackLine Vip { get; set; } = null!;
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;
    [FromTemplate] private Text Praise { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;

    /// <param name="places">Number of visible packs, which determines the width of the stand.</param>
    internal void Stand(ShelfBlock shelf, int places, float height)
    {
        _shelf = shelf;
        StandImage.Sprite = World.Assets.Sprite($"{shelf.Stand}_{places}");
        Raised.AnchoredPosition = _floor with { Y = _floor.Y + height };
    }

    internal void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player, string praise)
    {
        (_family, _pack) = (family, pack);
        var (isGone, chosen) = (family.RemainingOf(pack, player) == 0, family.SelectedFor(pack, player));
        Goods.Alpha = isGone ? 0.4f : 1;
        Put(PictureOf(pack));
        PackName.Content = pack.GetName();
        Gain.Content = pack.DiscountLabel;
        var levels = family.Levels(player, pack);
        Levels.Object.ActiveSelf = levels > 0;
        Levels.Content = UtilityGame.Format("instant_unlock_level".Localize(), levels);
        _lines.Show(Together(family.VariableRewards?.Invoke(player, pack)
            ?? [.. pack.Rewards, .. pack.Bonus, .. family.Selection?.BonusOf(pack, player) ?? []]),
            (line, thing) => line.Show(thing));
        Choice.ActiveSelf = family.Selection is not null && pack.SelectionCount > 0;
        _places.Show(FreePlace.Of(pack, chosen), (place, thing) => place.Show(thing));
        ChooseTxt.Content = (chosen.Count == 0 ? "choose" : "change").Localize();
        ChooseButton.Object.ActiveSelf = !isGone;
        Vip.Object.ActiveSelf = pack.VipPoint > 0;
        Vip.Show(new Resource(TypeResources.Money, (int)MoneyType.VipPoint, pack.VipPoint));
        if (Pennant.ActiveSelf = praise.Length > 0 && !isGone) Praise.Content = praise.Localize();
        Price.Show(family, pack, player);
    }

    protected override void OnCreated()
    {
        _floor = Raised.AnchoredPosition;
        _lines = new CellList<PackLine>(LineTemplate, Lines);
        _places = new CellList<FreePlace>(PlaceTemplate, Places);
        ChooseButton.Clicked.Add(_ => ModuleUIPackChooser.Open(_family, _pack, Picture.Sprite));
    }

    /// <summary>Sets the image in its original size, with its lower edge on the stand. Images that weren't made for a shelf are scaled.</summary>
    private void Put(Sprite? picture)
    {
        Picture.Sprite = picture;
        Picture.ResizeToSprite();
        var isPainted = picture is { Pivot.Y: < 0.3f };
        if (!isPainted) Picture.Rect.Size *= Usual / Picture.Rect.Size.Y;
        Picture.Rect.Pivot = new Vector2(0.5f, isPainted ? picture!.Pivot.Y : 0);
    }

    /// <summary>Returns the pack's image for the current season, or else the general one for events, or else that of the shop.</summary>
    private Sprite? PictureOf(PurchasePack pack) =>
        (pack.Icon.Length > 0 ? Painted(_shelf.Sheet, pack) ?? Painted(ShelfBlock.AnyWeek, pack) : null) ?? ShopPackCell.PictureOf(pack);

    private static Sprite? Painted(string sheet, PurchasePack pack) =>
        World.Assets.GetOptional<Sprite>($"{sheet}/{KindOf(pack)}{pack.Icon}") ?? World.Assets.GetOptional<Sprite>($"{sheet}/{pack.Icon}");

    /// <summary>Merges entries of the same item. VIP points are left out, because they have their own row.</summary>
    private static List<Resource> Together(List<Resource> things) =>
        Resource.Combine(things.Where(thing => thing is not { Type: TypeResources.Money, Id: (int)MoneyType.VipPoint }));

    /// <summary>Returns the prefix of images that show the pack's main content.</summary>
    private static string KindOf(PurchasePack pack) =>
        pack.Rewards.Exists(thing => thing.Type == TypeResources.EnhanceCrystal) ? "forge_"
            : pack.Rewards.Exists(thing => thing.Type == TypeResources.PetEgg) ? "eggs_"
            : "";
}
