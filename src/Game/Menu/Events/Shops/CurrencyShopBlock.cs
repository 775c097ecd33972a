namespace Eightfold;

/// <summary>Shop of an event where the player pays with currencies that are earned in the game.</summary>
public sealed class CurrencyShopBlock : EventBlock
{
    private CellList<CurrencyShopCell> _cells = null!;

    /// <summary>Index of the pack family in <see cref="LiveEvent.Shops"/>.</summary>
    public int ShopIndex { get; set; }

    /// <summary>Whether to hide packs whose content the player already owns.</summary>
    public bool HidesOwned { get; set; }

    /// <summary>Icon of the shop's main currency; null if another part of the page shows it.</summary>
    [FromTemplate] private Image? MoneyIcon { get; set; }

    /// <summary>Player's balance of the shop's main currency; null if another part of the page shows it.</summary>
    [FromTemplate] private Text? Balance { get; set; }
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;
    [FromTemplate] private Transform Items { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (family, player) = (liveEvent.Shops[ShopIndex], PlayerContext.Local);
        var packs = family.Packs.OnSale(player).Where(pack => !HidesOwned || !pack.Rewards.Exists(player.Owns)).ToList();
        // Highlights the last pack that the player can afford, which is usually the most expensive one.
        var recommended = packs.FindLast(pack => pack.PaymentMethod == PaymentMethod.GameCurrency
            && family.CheckAvailability(pack, player) == LogicCode.SUCCESS
            && pack.Costs.TrueForAll(player.Info.CanAfford));
        var currency = packs.FindLast(pack => pack.PaymentMethod == PaymentMethod.GameCurrency)?.Cost.MoneyType ?? liveEvent.EventCurrency;
        if (MoneyIcon.OrNull() is { } icon) icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)currency);
        if (Balance.OrNull() is { } balance) balance.Content = UtilityGame.AbbreviateWithDecimals(player.Info.GetMoney(currency));
        _cells.Show(packs, (cell, pack) => cell.Show(family, pack, player, isRecommended: pack == recommended));
    }

    protected override void OnCreated() => _cells = new CellList<CurrencyShopCell>(ItemTemplate, Items);
}
