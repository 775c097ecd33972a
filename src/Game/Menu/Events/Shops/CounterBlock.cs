namespace Eightfold;

/// <summary>What an event gives for money that one plays for: the things lie on boards, their prices hang below.</summary>
public sealed class CounterBlock : EventBlock
{
    private CellList<CounterCell> _cells = null!;

    /// <summary>What most things here are paid with, and how much of it the player has.</summary>
    [FromTemplate] private Image MoneyIcon { get; set; } = null!;

    [FromTemplate] private Text Held { get; set; } = null!;
    [FromTemplate] private Template ThingTemplate { get; set; } = null!;
    [FromTemplate] private Transform Things { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now)
    {
        var (family, buyer) = (live.Shop!, Buyer.Player);
        var packs = family.Packs.Sold(buyer).ToList();
        // The dearest that he can pay: that is what one saves for.
        var main = packs.FindLast(pack => pack.Road == PurchaseRoad.Money && family.Check(pack, buyer) == LogicCode.SUCCESS && pack.Costs.TrueForAll(buyer.Info.IsEnough));
        var money = packs.FindLast(pack => pack.Road == PurchaseRoad.Money)?.Cost.MoneyType ?? live.Money;
        MoneyIcon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)money);
        Held.Content = UtilityGame.ConvertKMT(buyer.Info.GetMoney(money));
        _cells.Show(packs, (cell, pack) => cell.Show(family, pack, buyer, isMain: pack == main));
    }

    protected override void OnCreated() => _cells = new CellList<CounterCell>(ThingTemplate, Things);
}
