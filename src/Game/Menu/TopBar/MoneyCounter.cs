/*
 * Binds a label to one currency of the account on creation, so that it follows the balance by
 * subscription. The optional button leads to GetMore, which first checks whether leaving the
 * current screen is allowed, then records the press, and finally picks a destination by currency.
 * Currencies without a case of their own go to a shop tab.
 */
using R3;

namespace Eightfold;

/// <summary>Shows how much the player has of a currency. A press leads to where there is more.</summary>
public sealed class MoneyCounter : SceneComponent
{
    /// <summary>Where the shop has more of it.</summary>
    private static readonly Dictionary<MoneyType, ShopTab> Sold = new()
    {
        [MoneyType.Gold] = ShopTab.BUNDLES_DAILY, [MoneyType.Gem] = ShopTab.CURRENCY_GEM, [MoneyType.Stamina] = ShopTab.CURRENCY_STAMINA,
        [MoneyType.SkipTicket] = ShopTab.CURRENCY_SKIP_TICKET, [MoneyType.ReAwakenStone] = ShopTab.BUNDLES_WEEKLY,
    };

    /// <summary>What is noted when somebody wants more of it.</summary>
    private static readonly Dictionary<MoneyType, (string Name, int Id)> Tracked = new()
    {
        [MoneyType.Gold] = ("add_gold", 1), [MoneyType.Gem] = ("add_crystal", 2), [MoneyType.SkipTicket] = ("add_crystal", 2),
        [MoneyType.Stamina] = ("add_stamina", 0), [MoneyType.HeroCoin] = ("ads", 17),
    };

    /// <summary>
    /// Must be set before OnCreated, which chooses the subscription by it once. A later change
    /// would redirect the button but leave the label on the old currency.
    /// </summary>
    public MoneyType Money { get; set; }

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Button? AddButton { get; set; }

    protected override void OnCreated()
    {
        AddButton.OrNull()?.Clicked.Add(_ => GetMore());
        if (DataAccountPlayer.PlayerBasicInfo?.ReactivePlayerInfo is not { } account) return;
        var amount = account.GetReactiveMoney(Money);
        // Stamina has a reactive maximum, so a change of either number rewrites the text. For
        // arena tickets only the balance is observed, and the maximum is looked up again each time
        // it changes.
        if (Money == MoneyType.Stamina) amount.CombineLatest(account.MaxStamina, (value, most) => $"{Short(value)}/{Short(most)}").Subscribe(text => Label.Content = text).AddTo(this);
        else amount.Subscribe(value => Label.Content = Money == MoneyType.PVPTicket
            ? $"{Short(value)}/{DataAccountPlayer.PlayerBasicInfo!.MaxTickets(DataAccountPlayer.Rules)}" : Short(value)).AddTo(this);
    }

    private void GetMore()
    {
        // Beginners who are on their way into the campaign aren't led astray.
        if (MainMenuCanvas.Instance is not { CanCloseCurrent: true } canvas || TutorialManagerNew.Step == TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP) return;
        // Currencies missing from the table, such as PVPTicket, still reach their destination, but
        // without this event.
        if (Tracked.TryGetValue(Money, out var button)) Happenings.ButtonClick.Note("all", button.Name, button.Id);
        if (Money is MoneyType.Gem or MoneyType.SkipTicket)
        {
            Happenings.AddGem.Note();
            Happenings.GemsWanted.Note();
        }
        // Cases with a condition must stay above the plain case of the same currency, which
        // handles what they let through. DygitStone, for example, shows a notice while the arena
        // can't be played and otherwise falls to the next case, which opens it.
        switch (Money)
        {
            case MoneyType.HeroCoin:
                canvas.ControllerPanel.OpenPopupAndKeepParent(MainMenuPanelType.HomeAds);
                break;
            case MoneyType.PVPTicket:
                ArenaTickets.Offer();
                break;
            case MoneyType.SurvivalTicket:
                SurvivalTickets.Offer();
                break;
            case MoneyType.DygitStone when !Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(FeatureType.ARENA):
                AndroidUtils.ShowToast("arena_unlock".Localize());
                break;
            case MoneyType.DygitStone:
                ModuleUIBindingPopupBlock.Pass(() => canvas.OpenPopupWithTopBar(MainMenuPanelType.ArenaScreen));
                break;
            // Needs both the running event and the unlocked shop; if either is missing, the next
            // case shows the notice.
            case MoneyType.PuriStone when DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_WEEKLY_SHOP) && Loaders.WeeklyShopUnlockData.Get()!.IsOpen:
                canvas.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
                canvas.ControllerPanel.OpenPopupAndKeepParent(MainMenuPanelType.WeeklyShop);
                break;
            case MoneyType.PuriStone:
                AndroidUtils.ShowToast("weekly_shop_unlock".Localize());
                break;
            default:
                // The explicit fallback matters for currencies not in the table: AccountExp, for
                // example, opens the gem tab instead of the enum's zero value.
                ModuleUIShop.Open(Sold.GetValueOrDefault(Money, ShopTab.CURRENCY_GEM));
                break;
        }
    }

    private static string Short(long amount) => UtilityGame.ConvertKMT(amount);
}
