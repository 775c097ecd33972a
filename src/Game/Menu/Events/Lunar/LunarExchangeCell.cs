namespace Eightfold;

/// <summary>What can be had once at the new year's fair, for what, and how much of that the player has.</summary>
public sealed class LunarExchangeCell : SceneComponent
{
    private PurchaseFamily _family = null!;
    private PurchasePack _exchange = null!;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>In its place until something is chosen.</summary>
    [FromTemplate] private SceneObject Unknown { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Costs { get; set; } = null!;
    [FromTemplate] private Button ExchangeButton { get; set; } = null!;
    [FromTemplate] private Text ExchangeTxt { get; set; } = null!;
    [FromTemplate] private Button SelectButton { get; set; } = null!;

    public void Show(PurchaseFamily family, PurchasePack exchange, Buyer buyer)
    {
        (_family, _exchange) = (family, exchange);
        var isExchanged = family.LeftOf(exchange, buyer) == 0;
        Resource? reward = exchange.Rewards.Concat(family.Filling!.Of(exchange, buyer)).ToList() is [var first, ..] ? first : null;
        (Reward.Object.ActiveSelf, Unknown.ActiveSelf) = (reward is not null, reward is null);
        if (reward is { } thing) Reward.InitData(thing, "×{0}", isExchanged);
        Costs.Show(exchange.Costs.ConvertAll(cost => (new Resource(cost), Held(cost))));
        SelectButton.Object.ActiveSelf = exchange.FreePlaces > 0 && !isExchanged;
        ExchangeButton.Interactable = !isExchanged && reward is not null && exchange.Costs.TrueForAll(ResourcesUtil.Instance.IsEnough);
        ExchangeTxt.Content = (isExchanged ? "exchanged" : "exchange").Localize();
    }

    /// <summary>Called by its button.</summary>
    public void Exchange() => ShopHandler.Buy(_family, _exchange);

    /// <summary>Called by its button.</summary>
    public void Choose() => ModuleUIPackChooser.Open(_family, _exchange, picture: null);

    protected override void OnCreated() => Reward.SetOnClick(UtilityGame.OnClickReward);

    private static string Held(Money cost) =>
        $"<color={(ResourcesUtil.Instance.IsEnough(cost) ? Ink.Good : Ink.Bad)}>{Buyer.Player.Info.GetMoney(cost.MoneyType)}</color>/{cost.Value}";
}
