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
        if (Money == MoneyType.Stamina)
            amount.CombineLatest(account.MaxStamina, (value, max) => $"{Format(value)}/{Format(max)}").Subscribe(text => Label.Content = text).AddTo(this);
        else amount.Subscribe(value => Label.Content = Money == MoneyType.PVPTicket
            ? $"{Format(value)}/{DataAccountPlayer.Account.Info.MaxArenaTickets(DataAccountPlayer.Rules)}" : Format(value)).AddTo(this);
    }

    private static string Format(long amount) => UtilityGame.AbbreviateWithDecimals(amount);
}
