namespace Eightfold;

/// <summary>Shop page with one large pack and a list of the others. The first pack that wasn't bought yet is selected automatically.</summary>
public sealed class PackChoicePage : ShopPage
{
    private CellList<PackChoiceButton> _choices = null!;
    private PurchasePack? _selectedPack;

    /// <summary>Remaining purchases of the selected pack when it was last shown. If the number has changed since, another pack is selected.</summary>
    private int? _shownRemainingPurchases;
    private ShopTabContent _content = null!;

    /// <summary>Whether bought packs move to the end.</summary>
    public bool MovesBoughtPacksToEnd { get; set; }

    [FromTemplate] private Template ChoiceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Choices { get; set; } = null!;
    [FromTemplate] private ShopPackCell Pack { get; set; } = null!;

    public override void OnOpened() => _selectedPack = null;

    internal override void Show(ShopTabContent content, PlayerContext player)
    {
        var (family, packs) = (content.Family!, content.PacksFor(player));
        // There are no packs left when an event has just ended.
        if (packs.Count == 0) return;
        if (MovesBoughtPacksToEnd) packs = [.. packs.OrderBy(pack => IsBought(family, pack, player))];
        _content = content;
        if (_selectedPack is null || family.RemainingPurchasesOf(_selectedPack, player) != _shownRemainingPurchases)
            _selectedPack = packs.Find(pack => !IsBought(family, pack, player)) ?? packs[0];
        _shownRemainingPurchases = family.RemainingPurchasesOf(_selectedPack, player);
        _choices.Show(packs, (choice, pack) => choice.Show(family, pack, player, pack == _selectedPack));
        Pack.Show(family, _selectedPack, player);
        ShowTime(content, player);
    }

    protected override void OnCreated() => _choices = new CellList<PackChoiceButton>(ChoiceTemplate, Choices, onCreated: choice => choice.Selected = Select);

    private static bool IsBought(PackFamily family, PurchasePack pack, PlayerContext player) =>
        (family.RemainingPurchasesOf(pack, player) ?? pack.MaxPurchases) != pack.MaxPurchases;

    private void Select(PurchasePack pack)
    {
        (_selectedPack, _shownRemainingPurchases) = (pack, _content.Family!.RemainingPurchasesOf(pack, PlayerContext.Local));
        Show(_content, PlayerContext.Local);
    }
}
