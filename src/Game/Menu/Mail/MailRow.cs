/*
 * Displays one mail as a list row and reports presses through a callback. ModuleUIMail creates the
 * rows through a CellList, sets Pressed once for a row and calls Show whenever the list is
 * refreshed. The remaining time is computed only in Show, so it doesn't count down between
 * refreshes.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Mail in the list: subject, date, remaining time, and whether it has unclaimed rewards.</summary>
public sealed class MailRow : SceneComponent
{
    private const float ReadAlpha = 0.5f;

    private PlayerMail _mail = null!;

    public Action<PlayerMail>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiGroup ContentGroup { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Date { get; set; } = null!;

    /// <summary>Time until the mail is deleted.</summary>
    [FromTemplate] private Text TimeLeftText { get; set; } = null!;

    /// <summary>Bar that shows the remaining time.</summary>
    [FromTemplate] private Image TimeLeftBar { get; set; } = null!;

    [FromTemplate] private SceneObject RewardIcon { get; set; } = null!;

    /// <summary>Check mark for claimed rewards.</summary>
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;

    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    /// <param name="isDone">Whether the mail has been read or claimed.</param>
    public void Show(PlayerMail mail, bool isSelected, bool isDone)
    {
        _mail = mail;
        Title.Content = mail.SubjectKey.Localize();
        Date.Content = UtilityGame.ConvertTimeStampToShortDateString(mail.CreatedTime);
        var seconds = Math.Max(0, mail.ExpireTime - GameManager.GetCurrentTime());
        // A fraction of days, unlike the rounded number in the text, so the bar and the two-day
        // warning colour are exact.
        var daysLeft = seconds / (float)TimeHelper.SecondsInDay;
        TimeLeftText.Content = mail.ExpiryDays <= 0 ? "" : FormatTimeLeft(seconds);
        TimeLeftText.Color = daysLeft < 2 ? TextColors.Bad : TextColors.Secondary;
        // The right anchor is the share of the lifetime that is left: 7.5 of 30 days give 0.25.
        // Mails without an expiry get an empty bar, which also avoids dividing by zero.
        TimeLeftBar.Rect.AnchorMax = new Vector2(mail.ExpiryDays <= 0 ? 0 : Math.Min(1, daysLeft / mail.ExpiryDays), 1);
        TimeLeftBar.Color = daysLeft < 2 ? TextColors.Bad : Color.Hex("#8FB4FF");
        (RewardIcon.ActiveSelf, ClaimedMark.ActiveSelf) = (mail is { State: MailState.New, HasAttachment: true }, isDone && mail.State == MailState.Claimed);
        ContentGroup.Alpha = isDone ? ReadAlpha : 1;
        SelectedHighlight.ActiveSelf = isSelected;
    }

    /// <summary>Formats the remaining time in days, hours or minutes.</summary>
    private static string FormatTimeLeft(long seconds)
    {
        // The comparisons are strict, so exactly one day is shown as 24 hours and exactly one hour
        // as 60 minutes.
        var (key, unit) = seconds > TimeHelper.SecondsInDay ? ("mail_days_left", TimeHelper.SecondsInDay)
            : seconds > 3600 ? ("mail_hours_left", 3600)
            : ("mail_minutes_left", 60);
        // Rounds up to whole units: 90,000 seconds become 2 days, and 61 seconds become 2 minutes.
        // Only 0 seconds give 0.
        return UtilityGame.Format(key.Localize(), (seconds + unit - 1) / unit);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_mail));
}
