namespace Eightfold;

/// <summary>Player's balance of an event's own currency, with a button that opens the shop for it.</summary>
public sealed class EventCurrencyBlock : EventBlock
{
    /// <summary>Screen where the currency is spent.</summary>
    public PanelType ShopPanel { get; set; }

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Balance { get; set; } = null!;

    /// <summary>Notification badge, shown while the player can claim or afford something in the event.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    public void Open() => MainMenuCanvas.Open(ShopPanel);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        Icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)liveEvent.EventCurrency);
        Balance.Content = UtilityGame.AbbreviateWithDecimals(DataAccountPlayer.Account.Info.GetMoney(liveEvent.EventCurrency));
        Badge.ActiveSelf = liveEvent.AvailableActionCount > 0;
    }
}
