/*
 * Subscribes once, on creation, to the amount of one currency and writes it to the label, so Money
 * has to be set before then.
 */
using R3;

namespace Eightfold;

/// <summary>Shows the player's amount of a currency.</summary>
public sealed class MoneyCounter : SceneComponent
{
    public MoneyType Money { get; set; }

    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnCreated()
    {
        if (DataAccountPlayer.Account.Info.ReactivePlayerInfo is not { } account) return;
        var amount = account.GetReactiveMoney(Money);
        // Only these two currencies have a limit; their label reads "amount/maximum" and is
        // rewritten when either value changes.
        var maximum = Money switch { MoneyType.Stamina => account.MaxStamina, MoneyType.PVPTicket => account.MaxArenaTickets, _ => null };
        if (maximum is null) amount.Subscribe(value => Label.Content = Format(value)).AddTo(this);
        else amount.CombineLatest(maximum, (value, max) => $"{Format(value)}/{Format(max)}").Subscribe(text => Label.Content = text).AddTo(this);
    }

    private static string Format(long amount) => UtilityGame.AbbreviateWithDecimals(amount);
}
