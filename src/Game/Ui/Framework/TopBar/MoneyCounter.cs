using R3;

namespace Eightfold;

/// <summary>Shows how much the player has of a currency.</summary>
public sealed class MoneyCounter : SceneComponent
{
    public MoneyType Money { get; set; }

    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnCreated()
    {
        if (DataAccountPlayer.Own.Info.ReactivePlayerInfo is not { } account) return;
        var amount = account.GetReactiveMoney(Money);
        if (Money == MoneyType.Stamina)
            amount.CombineLatest(account.MaxStamina, (value, most) => $"{Short(value)}/{Short(most)}").Subscribe(text => Label.Content = text).AddTo(this);
        else amount.Subscribe(value => Label.Content = Money == MoneyType.PVPTicket
            ? $"{Short(value)}/{DataAccountPlayer.Own.Info.MaxTickets(DataAccountPlayer.Rules)}" : Short(value)).AddTo(this);
    }

    private static string Short(long amount) => UtilityGame.ConvertKMT(amount);
}
