/*
 * Turns a click on the add button into a route that depends on the currency of the counter on the
 * same object. GetMore first drops the click if the menu can't close its current panel or the
 * tutorial step forbids it, so ignored clicks leave no analytics. It then logs the click and
 * branches: a few currencies have a screen, offer or toast of their own, and the rest go to a shop
 * tab looked up in ShopTabs.
 */
namespace Eightfold;

/// <summary>Button beside a <see cref="MoneyCounter"/>. It opens a screen on which the player can get more of the currency.</summary>
public sealed class MoneySourceButton : SceneComponent
{
    /// <summary>Shop tabs that sell a currency.</summary>
    internal static readonly Dictionary<MoneyType, ShopTab> ShopTabs = new()
    {
        [MoneyType.Gold] = ShopTab.BUNDLES_DAILY, [MoneyType.Gem] = ShopTab.CURRENCY_GEM, [MoneyType.Stamina] = ShopTab.CURRENCY_STAMINA,
        [MoneyType.SkipTicket] = ShopTab.CURRENCY_SKIP_TICKET, [MoneyType.ReAwakenStone] = ShopTab.BUNDLES_WEEKLY,
        [MoneyType.KeyBasic] = ShopTab.BUNDLES_DAILY, [MoneyType.KeyPremium] = ShopTab.BUNDLES_DAILY,
    };

    /// <summary>Name and id of the button for analytics.</summary>
    private static readonly Dictionary<MoneyType, (string Name, int Id)> AnalyticsButtons = new()
    {
        [MoneyType.Gold] = ("add_gold", 1), [MoneyType.Gem] = ("add_crystal", 2), [MoneyType.SkipTicket] = ("add_crystal", 2),
        [MoneyType.Stamina] = ("add_stamina", 0), [MoneyType.HeroCoin] = ("ads", 17),
    };

    [FromTemplate] private Button AddButton { get; set; } = null!;

    protected override void OnCreated() => AddButton.Clicked.Add(_ => GetMore());

    private void GetMore()
    {
        // Needs a MoneyCounter on the same object; without one this line throws. The currency is
        // read at each click, so a counter that changes its currency is followed.
        var currency = Object.Get<MoneyCounter>()!.Money;
        // The button does nothing while the tutorial leads the player to the campaign.
        if (MainMenuCanvas.Instance is not { CanCloseCurrent: true } || TutorialManagerNew.CurrentStep == TutorialManagerNew.NextStageStep) return;
        // Currencies without an entry, such as PVPTicket, still open their screen but log no
        // button click.
        if (AnalyticsButtons.TryGetValue(currency, out var analyticsButton))
            AnalyticsEvents.ButtonClick.LogEvent("all", analyticsButton.Name, analyticsButton.Id);
        if (currency is MoneyType.Gem or MoneyType.SkipTicket)
        {
            AnalyticsEvents.AddGem.LogEvent();
            AnalyticsEvents.AddGemClick.LogEvent();
        }
        switch (currency)
        {
            case MoneyType.HeroCoin:
                MainMenuCanvas.Open(PanelType.AdRewardSeries);
                break;
            case MoneyType.PVPTicket:
                ArenaTickets.Offer();
                break;
            case MoneyType.SurvivalTicket:
                SurvivalTicketOffer.Show();
                break;
            // Guarded cases are tried from top to bottom, so the plain DygitStone case below is
            // reached only when the arena is activated.
            case MoneyType.DygitStone when !AssetPaths.FeatureRequirements.Get()!.IsActivated(FeatureType.ARENA):
                Toasts.Show("arena_unlock".Localize());
                break;
            case MoneyType.DygitStone:
                ModuleUIBindingPopupBlock.RequireBoundAccount(() => MainMenuCanvas.Open(PanelType.ArenaScreen));
                break;
            // Both the running event and the unlock condition are needed; if either fails, the
            // next case shows the toast.
            case MoneyType.PuriStone when DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_WEEKLY_SHOP)
                && GameAssetPaths.WeeklyShopUnlockData.Get()!.IsOpen:
                MainMenuCanvas.Open(PanelType.WeeklyShop);
                break;
            case MoneyType.PuriStone:
                Toasts.Show("weekly_shop_unlock".Localize());
                break;
            default:
                // A currency missing from ShopTabs lands on the gem tab.
                ModuleUIShop.Open(ShopTabs.GetValueOrDefault(currency, ShopTab.CURRENCY_GEM));
                break;
        }
    }
}
