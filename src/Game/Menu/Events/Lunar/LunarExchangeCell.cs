namespace Eightfold;

/// <summary>Exchange offer of the lunar new year fair, with the price and the player's balance. Each can be used once.</summary>
public sealed class LunarExchangeCell : SceneComponent
{
    private PackFamily _family = null!;
    private PurchasePack _exchange = null!;
    private Resource? _reward;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>Placeholder until the player has chosen the reward.</summary>
    [FromTemplate] private SceneObject RewardPlaceholder { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Costs { get; set; } = null!;
    [FromTemplate] private Button ExchangeButton { get; set; } = null!;

    /// <summary>Replaces the exchange button until the player has chosen the reward.</summary>
    [FromTemplate] private SceneObject ChooseButton { get; set; } = null!;

    /// <summary>Lets the player choose another reward, until the exchange.</summary>
    [FromTemplate] private SceneObject ChangeButton { get; set; } = null!;

    /// <summary>Tells why the exchange is no longer possible: the player has made it, or owns all rewards.</summary>
    [FromTemplate] private Text ExchangedMark { get; set; } = null!;

    public void Show(PackFamily family, PurchasePack exchange, PlayerContext player)
    {
        (_family, _exchange) = (family, exchange);
        var isExchanged = family.RemainingPurchasesOf(exchange, player) == 0;
        _reward = exchange.Rewards.Concat(family.SelectedItemsOf(exchange, player)).FirstOrDefault();
        (Reward.Object.ActiveSelf, RewardPlaceholder.ActiveSelf) = (_reward is not null, _reward is null);
        if (_reward is not null) Reward.InitData(_reward, "{0}", isExchanged);
        Costs.Show(exchange.Costs.ConvertAll(cost => (new Resource(cost), FormatBalance(cost))));
        ExchangedMark.Object.ActiveSelf = isExchanged;
        ExchangedMark.Key = family.IsOwned(exchange, player) ? "owned" : "exchanged";
        (ChooseButton.ActiveSelf, ExchangeButton.Object.ActiveSelf) = (_reward is null && !isExchanged, _reward is not null && !isExchanged);
        ChangeButton.ActiveSelf = exchange.SelectionCount > 0 && _reward is not null && !isExchanged;
        ExchangeButton.Interactable = exchange.Costs.TrueForAll(ResourcesUtil.Instance.CanAfford);
    }

    /// <summary>Asks for confirmation, then makes the exchange. Called by the template.</summary>
    public void Exchange()
    {
        var isHeroMissing = CostumeRow.HeroIdOf(_reward!) is { } heroId && !PlayerContext.Local.Account.Heroes.IsUnlocked(heroId);
        var question = isHeroMissing ? "not_own_enough_hero".Localize()
            : UtilityGame.Format("sure_to_exchange".Localize(), ItemTexts.GetName(_reward!.Type, _reward.Id));
        PopupManager.Instance.OpenNotificationWithReward("exchange".Localize(), question, [_reward!], () => ShopHandler.Buy(_family, _exchange));
    }

    /// <summary>Called by the template.</summary>
    public void Choose() => ModuleUIPackChooser.Open(_family, _exchange, image: null);

    protected override void OnCreated() => Reward.SetOnClick(RewardDetails.ShowDetailOfCell);

    private static string FormatBalance(Money cost) =>
        $"<color={(ResourcesUtil.Instance.CanAfford(cost) ? TextColors.Good
            : TextColors.Bad)}>{DataAccountPlayer.Account.Info.GetMoney(cost.MoneyType)}</color>/{cost.Value}";
}
