namespace Eightfold;

/// <summary>What an event gives for money that one plays for: the things lie on boards, their prices hang below.</summary>
public sealed class CounterBlock : EventBlock
{
    private CellList<CounterCell> _cells = null!;

    /// <summary>Which shelf of the event, from 0 on.</summary>
    public int Shelf { get; set; }

    /// <summary>Leaves out what the player has for good.</summary>
    public bool HidesOwned { get; set; }

    /// <summary>What most things here are paid with, and how much of it the player has, where nothing else says that.</summary>
    [FromTemplate] private Image? MoneyIcon { get; set; }

    [FromTemplate] private Text? Held { get; set; }
    [FromTemplate] private Template ThingTemplate { get; set; } = null!;
    [FromTemplate] private Transform Things { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (family, player) = (live.Shops[Shelf], PlayerContext.Local);
        var packs = family.Packs.OnSale(player).Where(pack => !HidesOwned || !pack.Rewards.Exists(player.Owns)).ToList();
        // The dearest that he can pay: that is what one saves for.
        var main = packs.FindLast(pack => pack.PaymentMethod == PaymentMethod.Money
            && family.Check(pack, player) == LogicCode.SUCCESS
            && pack.Costs.TrueForAll(player.Info.IsEnough));
        var money = packs.FindLast(pack => pack.PaymentMethod == PaymentMethod.Money)?.Cost.MoneyType ?? live.Money;
        if (MoneyIcon.OrNull() is { } icon) icon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)money);
        if (Held.OrNull() is { } held) held.Content = UtilityGame.ConvertKMT(player.Info.GetMoney(money));
        _cells.Show(packs, (cell, pack) => cell.Show(family, pack, player, isMain: pack == main));
    }

    protected override void OnCreated() => _cells = new CellList<CounterCell>(ThingTemplate, Things);
}
