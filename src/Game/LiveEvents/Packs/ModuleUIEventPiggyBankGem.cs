namespace Eightfold;

/// <summary>Shows the amount that victories have saved in a piggy bank, and sells it.</summary>
public sealed class ModuleUIEventPiggyBankGem : AnimatedPanel
{
    private const float CloseDelaySeconds = 2;

    private PurchasePack? _pack;

    public GameEventType Event { get; set; }

    /// <summary>Fill level of the piggy bank.</summary>
    [FromTemplate] private ProgressBar Level { get; set; } = null!;
    [FromTemplate] private Text Saved { get; set; } = null!;
    /// <summary>Number of piggy banks that the player can still buy.</summary>
    [FromTemplate] private Text Limit { get; set; } = null!;
    /// <summary>Discount of the piggy bank.</summary>
    [FromTemplate] private Text Profit { get; set; } = null!;
    [FromTemplate] private Text Price { get; set; } = null!;
    [FromTemplate] private Button BreakButton { get; set; } = null!;
    [FromTemplate] private CountdownText TimeLeft { get; set; } = null!;

    /// <summary>Marks that are visible while the piggy bank is full.</summary>
    [FromTemplate] private SceneObject[] Full { get; set; } = [];

    private PiggyBank Bank => PiggyBank.Of(Event);

    /// <summary>Called by the button: buys the piggy bank. If it isn't full, the player has to confirm the purchase.</summary>
    public void Break()
    {
        if (_pack is not { } pack) return;
        if (Bank.IsFull(PlayerContext.Local)) ShopHandler.Buy(Bank.Shop, pack);
        else
            PopupManager.Instance.OpenNotification("bank_not_full_are_you_sure_to_buy".Localize(), () => ShopHandler.Buy(Bank.Shop, pack),
                isYesNo: true);
    }

    protected override void OnCreated() => SignalBase.Listen(this, Refresh, ShopSignals.Bought, LiveEventSignals.ProgressReceived);

    protected override void OnShow()
    {
        if (PlayerContext.Local.Events.GetRun(Event) is not { } run || !run.IsRunning())
        {
            After(Wait.NextFrame, Close);
            return;
        }
        TimeLeft.OnEnded = CloseThis;
        TimeLeft.Init((int)(run.EndTime - PlayerContext.Local.Rules.Now));
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var player = PlayerContext.Local;
        _pack = Bank.NextPack(player);
        if (_pack is null)
        {
            foreach (var mark in Full) mark.ActiveSelf = false;
            BreakButton.Object.ActiveSelf = false;
            // If more piggy banks unlock later in the campaign, the player hasn't bought all of them yet.
            if (!Bank.Shop.IsOffered(player)) PopupManager.Instance.OpenToast("you_have_buy_all_pack".Localize(), CloseDelaySeconds);
            After(Wait.RealSeconds(CloseDelaySeconds), CloseThis);
            return;
        }
        var (saved, capacity) = (Bank.RecordOf(player).Savings, PiggyBank.CapacityOf(_pack));
        Level.Fill = saved / (float)capacity;
        Saved.Content = $"{UtilityGame.AbbreviateWithDecimals(saved)} / {UtilityGame.AbbreviateWithDecimals(capacity)}";
        Limit.Content = $"{"limit".Localize()}: {Bank.Shop.Packs.OnSale(player).Count(pack => Bank.Shop.RemainingPurchasesOf(pack, player) > 0)}";
        Price.Content = $"{"unlock_now_with".Localize()} {_pack.GetPrice()}";
        Profit.Content = _pack.DiscountLabel;
        foreach (var mark in Full) mark.ActiveSelf = saved >= capacity;
        BreakButton.Interactable = saved > 0;
    }
}
