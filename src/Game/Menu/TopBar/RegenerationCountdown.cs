/*
 * Recomputes the remaining time every second from the account's last regeneration time, for
 * whichever currency Money names.
 */
using R3;

namespace Eightfold;

/// <summary>Time until the next stamina or ticket is regenerated. Hidden if the player has the maximum.</summary>
public sealed class RegenerationCountdown : SceneComponent
{
    public MoneyType Money { get; set; } = MoneyType.Stamina;

    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnCreated()
    {
        World.Streams.Interval(1, isRealTime: true).Subscribe(_ => Show()).AddTo(this);
        // Fills the label at once instead of leaving the template's text until the first tick.
        Show();
    }

    private void Show()
    {
        // Without a loaded account, visibility and text stay as they are.
        if (DataAccountPlayer.PlayerBasicInfo is not { } info) return;
        var (maximum, interval, _) = info.RegenerationOf(Money, DataAccountPlayer.Rules);
        Object.ActiveSelf = info.GetMoney(Money) < maximum;
        if (!Object.ActiveSelf) return;
        // With a last regeneration at 1000, an interval of 300 and the time 1240, 60 seconds are
        // left; an overdue one shows 0.
        var secondsLeft = Math.Max(0, info.GetLastRegenTime(Money) + interval - GameManager.GetCurrentTime());
        Label.Content = secondsLeft < 3600 ? TimeHelper.ToMinutesString(secondsLeft) : TimeHelper.FormatTime(secondsLeft);
    }
}
