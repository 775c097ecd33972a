namespace Eightfold;

/// <summary>The bar along the top of the hub: the player, the currencies, the way back.</summary>
public sealed class TopBarControl : BaseSceneBehaviour
{
    private static readonly Dictionary<TopBarLayout, MoneyType[]> Money = new()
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

    /// <summary>What is seen on the home screen only.</summary>
    [FromTemplate] private SceneObject[] HomeParts { get; set; } = [];

    /// <summary>What is seen on all other screens.</summary>
    [FromTemplate] private SceneObject[] AwayParts { get; set; } = [];

    /// <summary>The light of DeraZududed, for those who have bought her pass.</summary>
    [FromTemplate] private SceneObject EventBackground { get; set; } = null!;

    /// <summary>Shows by turns the money of each event.</summary>
    [FromTemplate] private EventMoney EventMoney { get; set; } = null!;

    /// <summary>Lets it come in, over the panel that was opened last.</summary>
    public void Show()
    {
        EventBackground.ActiveSelf = DataAccountPlayer.PlayerDeraZududedPass is { IsPurchasePremium: true }
            && DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_DERA_ZUDUDED_PASS);
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
    }

    public void Hide() => Object.ActiveSelf = false;

    /// <summary>Shows the currencies that a screen is about; with the home screen come the usual ones.</summary>
    public void ShowMoney(TopBarLayout layout)
    {
        if (_counters.Count == 0) Object.GetAllInChildren(_counters, includeInactive: true);
        EventMoney.Object.ActiveSelf = false;
        foreach (var counter in _counters) counter.Object.ActiveSelf = Money[layout].Contains(counter.Money);
    }

    /// <summary>Shows the money that an event has of its own, beside the gems; the usual ones where it has none.</summary>
    public void ShowMoney(MoneyType own)
    {
        ShowMoney(own == MoneyType.None ? TopBarLayout.Main : TopBarLayout.Event);
        EventMoney.Object.ActiveSelf = own != MoneyType.None;
        if (own != MoneyType.None) EventMoney.Follow(own);
    }

    /// <summary>Where the player sees how much of it he has; null where he doesn't.</summary>
    public UiTransform? CounterOf(MoneyType money) =>
        EventMoney.IsActive && EventMoney.Money == money
            ? EventMoney.Rect
            : _counters.Find(counter => counter.IsActive && counter.Money == money).OrNull()?.Rect;

    /// <summary>The home screen shows who plays; the others show the way back.</summary>
    public void TurnOnBarsAtHomeScreen(bool isOn)
    {
        ShowMoney(TopBarLayout.Main);
        ShowParts(isOn);
    }

    /// <summary>The same without a change of the currencies.</summary>
    public void ShowParts(bool isOn)
    {
        foreach (var part in HomeParts) part.ActiveSelf = isOn;
        foreach (var part in AwayParts) part.ActiveSelf = !isOn;
    }

    public void GoBack() => MainMenuCanvas.Instance?.ControllerPanel.BackGlobalWindow();
}
