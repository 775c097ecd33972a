/*
 * Recalculates the stamina label and its visibility once on creation and then every second, from
 * the account data current at that moment.
 */
using R3;

namespace Eightfold;

/// <summary>Says when the next stamina comes; hidden while there is enough.</summary>
public sealed class StaminaCountdown : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnCreated()
    {
        World.Streams.Interval(1, real: true).Subscribe(_ => Show()).AddTo(this);
        Show();
    }

    private void Show()
    {
        var account = DataAccountPlayer.PlayerBasicInfo;
        // A missing account also hides the object, which is why the code after the return can use
        // the account without a null check.
        Object.ActiveSelf = account is not null && account.GetMoney(MoneyType.Stamina) < account.GetMaxStamina();
        if (!Object.ActiveSelf) return;
        var left = account!.GetTimeRegen(MoneyType.Stamina) + PlayerBasicInfo.Config.StaminaIntervalTime - GameManager.GetCurrentTime();
        // Stays at zero when the regeneration is overdue.
        Label.Content = TimeHelper.ToTimeSpanStringMinutes(Math.Max(0, left));
    }
}
