/*
 * Lets the player leaf through the equipment sets of one hero, one pack at a time. Show stores the
 * family and the packs that can still be bought, then calls Turn, which the arrow buttons also
 * use. Turn moves the shared index and redraws everything from the pack it points to. The index
 * survives a repeated Show for the same hero, so a refresh doesn't throw the player back to the
 * first set.
 */
namespace Eightfold;

/// <summary>Offer page for full equipment sets: the hero wears the costume of the set, next to its pieces and the pet that comes with it.</summary>
public sealed class SetOffer : OfferPage
{
    /// <summary>Level of the pet in the preview, at which it is fully grown.</summary>
    private const int PetLevel = 51;

    private CellList<Image> _dots = null!;
    private List<PurchasePack> _packs = [];
    private PurchaseFamily _family = null!;
    private int _index;
    /// <summary>
    /// Pack whose view was last logged. It keeps a redraw of the same pack from being logged again.
    /// </summary>
    private PurchasePack? _seen;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private EventGuest Wearer { get; set; } = null!;
    [FromTemplate] private Skeleton Figure { get; set; } = null!;
    [FromTemplate] private SetPiece[] Pieces { get; set; } = [];
    [FromTemplate] private SkinGraphicUIPet Pet { get; set; } = null!;
    [FromTemplate] private CostumeLine Costume { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private Text Grade { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Bonus { get; set; } = null!;
    [FromTemplate] private Text Gain { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;
    [FromTemplate] private Template DotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Dots { get; set; } = null!;

    internal override void Show(PurchaseFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        // Has to run before the packs are replaced, since it compares the old hero with the new
        // one. On the first call there is no old pack, so the index starts at 0.
        if (packs[0].HeroId != _packs.FirstOrDefault()?.HeroId) _index = 0;
        (_family, _packs) = (family, packs.FindAll(pack => family.RemainingOf(pack, player) != 0));
        // A step of 0 redraws the current set and pulls the index back into range if packs have
        // dropped out.
        Turn(0);
    }

    protected override void OnCreated()
    {
        _dots = new CellList<Image>(DotTemplate, Dots);
        Previous.Clicked.Add(_ => Turn(-1));
        Next.Clicked.Add(_ => Turn(1));
    }

    /// <summary>
    /// Forgets the last pack, so that the set is logged again after each activation.
    /// </summary>
    protected override void OnActivated() => _seen = null;

    private void Turn(int sets)
    {
        // At index 2 of 3 packs, losing one pack moves the index to 1. At least one pack must
        // remain, because Math.Clamp throws if the upper bound is below the lower one.
        _index = Math.Clamp(_index + sets, 0, _packs.Count - 1);
        var pack = _packs[_index];
        if (pack != _seen) AnalyticsEvents.ViewFullSet.Note(pack.Id);
        _seen = pack;
        var (costume, pieces) = (pack.Rewards
            .Find(thing => thing.Type == TypeResources.Costume), pack.Rewards.FindAll(thing => thing.Type == TypeResources.Equipment));
        Title.Content = pack.GetName();
        // A set without a costume falls back to the pack's hero id.
        Wearer.Show(costume?.Id ?? pack.HeroId);
        // Every piece gets the whole list and picks out the one for its own place.
        foreach (var piece in Pieces) piece.Show(pieces, Figure);
        Costume.Object.ActiveSelf = costume is not null;
        // The figure wears the costume of the pack itself, while this line shows what ReplaceOwned
        // returns for it.
        if (costume is not null) Costume.Show(DataAccountPlayer.Own.ReplaceOwned(costume));
        Count.Content = UtilityGame.Format("set_pieces".Localize(), pieces.Count);
        Grade.Content = UtilityGame.Format("set_pieces_beside".Localize(),
            ItemHelper.GetRarityName(pieces.Max(piece => ItemHelper.GetRarityByResource(piece.Type, piece.Id))));
        // The VIP points are added as one more item in a new list, so the pack's own bonus stays
        // unchanged.
        Bonus.GenerateRewards([.. pack.Bonus, new Resource(TypeResources.Money, (int)MoneyType.VipPoint, pack.VipPoint)], "×{0}");
        Gain.Content = pack.DiscountLabel;
        Price.Show(_family, pack, PlayerContext.Local);
        ShowPet(pack.Bonus);
        // A single pack needs no dots. Three packs give dots 0 to 2, with the one at the index
        // highlighted.
        _dots.Show([.. _packs.Count > 1 ? Enumerable.Range(0, _packs.Count) : []], (dot, set) => dot.Color = set == _index ? Ink.Bright : Ink.Pale);
        (Previous.Object.ActiveSelf, Next.Object.ActiveSelf) = (_index > 0, _index < _packs.Count - 1);
    }

    /// <summary>Shows the pet of the pack. For an egg, it is the most likely one.</summary>
    private void ShowPet(List<Resource> bonus)
    {
        // A pet in the bonus takes precedence over an egg. For an egg, the first pet that PetsIn
        // lists is used, and with neither the figure is hidden.
        var pet = bonus.Find(thing => thing.Type == TypeResources.Pet)
            ?? (bonus.Find(thing => thing.Type == TypeResources.PetEgg) is { } egg
                ? ItemHelper.PetsIn(ItemRecords.Find(egg.Type, egg.Id)!).FirstOrDefault()
                : null);
        Pet.Object.ActiveSelf = pet is not null;
        if (pet is not null) Pet.Show(new Pet { PetId = pet.Id, Level = PetLevel, PassiveSkillId = -1 });
    }
}
