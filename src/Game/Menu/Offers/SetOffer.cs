namespace Eightfold;

/// <summary>A hero in all that he is offered. Arrows turn to the next set.</summary>
public sealed class SetOffer : OfferPage
{
    private List<PurchasePack> _packs = [];
    private PurchaseFamily _family = null!;
    private int _index;
    private PurchasePack? _shown;

    [FromTemplate] private ShowcaseCell Stage { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;

    internal override void Show(PurchaseFamily family, List<PurchasePack> packs, Buyer buyer)
    {
        if (packs[0].HeroId != _packs.FirstOrDefault()?.HeroId) _index = 0;
        (_family, _packs) = (family, packs.FindAll(pack => family.LeftOf(pack, buyer) != 0));
        Turn(0);
    }

    protected override void OnCreated()
    {
        Previous.Clicked.Add(_ => Turn(-1));
        Next.Clicked.Add(_ => Turn(1));
    }

    protected override void OnActivated() => _shown = null;

    private void Turn(int sets)
    {
        _index = Math.Clamp(_index + sets, 0, _packs.Count - 1);
        if (_packs[_index] != _shown)
        {
            _shown = _packs[_index];
            Happenings.ViewFullSet.Note(_shown.Id);
        }
        Stage.Show(_family, _packs[_index], Buyer.Player, isOnlyOne: false);
        (Previous.Object.ActiveSelf, Next.Object.ActiveSelf) = (_index > 0, _index < _packs.Count - 1);
    }
}
