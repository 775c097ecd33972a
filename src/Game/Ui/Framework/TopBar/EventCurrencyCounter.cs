/*
 * Binds one label and icon to whichever currency was passed last, and rewrites the label on each
 * new amount.
 */
using R3;

namespace Eightfold;

/// <summary>Shows the player's amount of an event currency. One counter serves all events.</summary>
public sealed class EventCurrencyCounter : SceneComponent
{
    private IDisposable? _subscription;

    public MoneyType Money { get; private set; }

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;

    public void ShowCurrency(MoneyType money)
    {
        // Without this, the previous currency would keep writing its amounts into the same label.
        _subscription?.Dispose();
        Money = money;
        Icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)money);
        _subscription = DataAccountPlayer.Account.Info.ReactivePlayerInfo?.GetReactiveMoney(money).Subscribe(value =>
            Label.Content = UtilityGame.AbbreviateWithDecimals(value)).AddTo(this);
    }
}
