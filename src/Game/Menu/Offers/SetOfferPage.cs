/*
 * Pages through a hero's full sets that the player can still buy. The offer screen calls Show on
 * each refresh, and the arrows call ShowSet directly. Both end in ShowSet, which clamps the index,
 * logs a newly seen pack and fills the whole page from it. The pack list, family and index are
 * kept between calls because the arrows pass nothing but a direction.
 */
namespace Eightfold;

/// <summary>Offer page for full equipment sets: the hero wears the costume of the set, next to its pieces and the pet that comes with it.</summary>
public sealed class SetOfferPage : OfferPage
{
    private CellList<Image> _dots = null!;
    private List<PurchasePack> _packs = [];
    private PackFamily _family = null!;
    private int _setIndex;

    /// <summary>Pack that was last logged as viewed for analytics.</summary>
    private PurchasePack? _trackedPack;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private CostumedHero Hero { get; set; } = null!;
    [FromTemplate] private Skeleton HeroSkeleton { get; set; } = null!;
    [FromTemplate] private SetPieceCallout[] Pieces { get; set; } = [];
    [FromTemplate] private PetFigure Pet { get; set; } = null!;
    [FromTemplate] private CostumeRow Costume { get; set; } = null!;

    /// <summary>Number of pieces in the set.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    /// <summary>Rarity of the pieces.</summary>
    [FromTemplate] private Text Rarity { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Bonus { get; set; } = null!;
    [FromTemplate] private Text Discount { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;
    [FromTemplate] private Template DotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Dots { get; set; } = null!;

    internal override void Show(PackFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        // Another hero's tab starts at the first set, while a refresh of the same hero keeps the
        // place. The check needs the previous packs, so it must come before they are overwritten.
        if (packs[0].HeroId != _packs.FirstOrDefault()?.HeroId) _setIndex = 0;
        (_family, _packs) = (family, packs.FindAll(pack => family.RemainingPurchasesOf(pack, player) != 0));
        // Redraws without moving. If the last of several sets was just bought, the clamp selects
        // the one before it.
        ShowSet(0);
    }

    protected override void OnCreated()
    {
        _dots = new CellList<Image>(DotTemplate, Dots);
        Previous.Clicked.Add(_ => ShowSet(-1));
        Next.Clicked.Add(_ => ShowSet(1));
    }

    /// <summary>
    /// Activating the page counts as a new view, even of the pack that was logged last.
    /// </summary>
    protected override void OnActivated() => _trackedPack = null;

    private void ShowSet(int indexChange)
    {
        // The list must hold at least one pack, or the upper bound would be -1 and Math.Clamp
        // would throw. ModuleUIOfferScreen ensures this by dropping groups with nothing left to
        // buy.
        _setIndex = Math.Clamp(_setIndex + indexChange, 0, _packs.Count - 1);
        var pack = _packs[_setIndex];
        // Refreshes come through here too, so without this check each one would log another view
        // of the same set.
        if (pack != _trackedPack) AnalyticsEvents.ViewFullSet.LogEvent(pack.Id);
        _trackedPack = pack;
        var costume = pack.Rewards.Find(item => item.Type == ResourceType.Costume);
        var pieces = pack.Rewards.FindAll(item => item.Type == ResourceType.Equipment);
        Title.Content = pack.GetName();
        // Without a costume in the rewards, the hero id of the pack decides the figure.
        Hero.Show(costume?.Id ?? pack.HeroId);
        // Each callout searches the full list for its slot and hides itself if there is no match.
        // The skeleton lets its line follow the body part.
        foreach (var piece in Pieces) piece.Show(pieces, HeroSkeleton);
        Costume.Object.ActiveSelf = costume is not null;
        // The row may show something other than the costume on the hero, as it gets the result of
        // ReplaceDuplicateCostume.
        if (costume is not null) Costume.Show(DataAccountPlayer.Account.ReplaceDuplicateCostume(costume));
        Count.Content = UtilityGame.Format("set_pieces".Localize(), pieces.Count);
        // The highest rarity among the pieces names that of the whole set.
        Rarity.Content = UtilityGame.Format("set_pieces_beside".Localize(),
            ItemHelper.GetRarityName(pieces.Max(piece => ItemHelper.GetRarity(piece.Type, piece.Id))));
        // Builds a new list with the VIP points at the end, so that they appear among the bonus
        // items without being added to the pack.
        Bonus.ShowRewards([.. pack.Bonus, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, pack.VipPoints)], "×{0}");
        Discount.Content = pack.DiscountLabel;
        // The local player is used because a press on an arrow brings no player along.
        Price.Show(_family, pack, PlayerContext.Local);
        ShowPet(pack.Bonus);
        // Dots appear from two packs upwards. With 2 packs and index 1, the second dot gets the
        // primary colour and the first the secondary one.
        _dots.Show([.. _packs.Count > 1 ? Enumerable.Range(0, _packs.Count) : []],
            (dot, set) => dot.Color = set == _setIndex ? TextColors.Primary : TextColors.Secondary);
        (Previous.Object.ActiveSelf, Next.Object.ActiveSelf) = (_setIndex > 0, _setIndex < _packs.Count - 1);
    }

    /// <summary>Shows the pet of the pack. For an egg, it is the most likely one.</summary>
    private void ShowPet(List<Resource> bonus)
    {
        // Looks for a pet first and then for an egg, from which it takes the first pet in the
        // order of GetHatchablePets. If there is neither, or the egg lists no pets, the result is
        // null and the figure is hidden.
        var pet = bonus.Find(item => item.Type == ResourceType.Pet)
            ?? (bonus.Find(item => item.Type == ResourceType.PetEgg) is { } egg
                ? ItemHelper.GetHatchablePets(ItemRecords.Find(egg.Type, egg.Id)!).FirstOrDefault()
                : null);
        Pet.Object.ActiveSelf = pet is not null;
        if (pet is not null) Pet.Show(PetFigure.CreateSample(pet.Id, isAdult: true));
    }
}
