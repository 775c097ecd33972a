namespace Eightfold;

/// <summary>Bar at the top of the hub, with the account, the currencies and the back button.</summary>
public sealed class TopBarControl : BaseSceneBehaviour
{
    private static readonly Dictionary<TopBarLayout, MoneyType[]> CurrenciesByLayout = new()
    {
        [TopBarLayout.Main] = [MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina],
        [TopBarLayout.Shop] = [MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina, MoneyType.SkipTicket],
        [TopBarLayout.HeroCoinShop] = [MoneyType.HeroCoin],
        [TopBarLayout.BossTrialShop] = [MoneyType.Gold, MoneyType.Gem, MoneyType.HonorMedal],
        [TopBarLayout.Gacha] = [MoneyType.Gem, MoneyType.KeyBasic, MoneyType.KeyPremium],
        [TopBarLayout.Equipment] = [MoneyType.Gold, MoneyType.Gem, MoneyType.AwakenStone, MoneyType.BasicMaterial, MoneyType.PremiumMaterial],
        [TopBarLayout.Bonuses] = [MoneyType.Gold, MoneyType.Gem, MoneyType.PuriStone, MoneyType.ReAwakenStone, MoneyType.DygitStone],
        [TopBarLayout.Dungeons] = [MoneyType.SkipTicket],
        [TopBarLayout.Heroes] = [MoneyType.SoulUpgrade, MoneyType.Gold, MoneyType.Gem],
        [TopBarLayout.Event] = [MoneyType.Gem],
        [TopBarLayout.Arena] = [MoneyType.PVPCoin, MoneyType.PVPTicket, MoneyType.Gem],
        [TopBarLayout.Survival] = [MoneyType.SurvivalCoin, MoneyType.SurvivalTicket, MoneyType.Gem],
        [TopBarLayout.Survival2] = [MoneyType.Survival2Ticket, MoneyType.Gem],
    };

    private readonly List<MoneyCounter> _counters = [];

    /// <summary>Elements that are visible only on the home screen.</summary>
    [FromTemplate] private SceneObject[] HomeParts { get; set; } = [];

    /// <summary>Elements that are visible on all screens except the home screen.</summary>
    [FromTemplate] private SceneObject[] AwayParts { get; set; } = [];

    /// <summary>Background light for players who have bought DeraZududed's pass.</summary>
    [FromTemplate] private SceneObject EventBackground { get; set; } = null!;

    /// <summary>Counter for the currency of the current event.</summary>
    [FromTemplate] private EventCurrencyCounter EventMoney { get; set; } = null!;

    /// <summary>Shows the top bar in front of all panels, with its entrance animation.</summary>
    public void Show()
    {
        EventBackground.ActiveSelf = DataAccountPlayer.PlayerDeraZududedPass is { IsPremiumBought: true }
            && DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_DERA_ZUDUDED_PASS);
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
    }

    public void Hide() => Object.ActiveSelf = false;

    /// <summary>Shows the currencies of this layout, and hides all others.</summary>
    public void ShowMoney(TopBarLayout layout)
    {
        if (_counters.Count == 0) Object.GetAllInChildren(_counters, includeInactive: true);
        EventMoney.Object.ActiveSelf = false;
        foreach (var counter in _counters) counter.Object.ActiveSelf = CurrenciesByLayout[layout].Contains(counter.Money);
    }

    /// <summary>Shows an event currency beside the gems. None shows the default currencies.</summary>
    public void ShowMoney(MoneyType eventCurrency)
    {
        ShowMoney(eventCurrency == MoneyType.None ? TopBarLayout.Main : TopBarLayout.Event);
        EventMoney.Object.ActiveSelf = eventCurrency != MoneyType.None;
        if (eventCurrency != MoneyType.None) EventMoney.ShowCurrency(eventCurrency);
    }

    /// <summary>Returns the counter of this currency; null if it isn't visible.</summary>
    public UiTransform? CounterOf(MoneyType money) =>
        EventMoney.IsActive && EventMoney.Money == money
            ? EventMoney.Rect
            : _counters.Find(counter => counter.IsActive && counter.Money == money).OrNull()?.Rect;

    /// <summary>Shows the default currencies, and either the account (home screen) or the back button (other screens).</summary>
    public void ShowDefault(bool isHome)
    {
        ShowMoney(TopBarLayout.Main);
        ShowHomeParts(isHome);
    }

    /// <summary>Shows either the account (home screen) or the back button (other screens).</summary>
    public void ShowHomeParts(bool isHome)
    {
        foreach (var part in HomeParts) part.ActiveSelf = isHome;
        foreach (var part in AwayParts) part.ActiveSelf = !isHome;
    }

    public void GoBack() => MainMenuCanvas.Instance?.Panels.GoBack();
}
