using System.Numerics;

namespace Eightfold;

/// <summary>Mail in the list: subject, date, remaining time, and whether it has unclaimed rewards.</summary>
public sealed class MailRow : SceneComponent
{
    private const float ReadAlpha = 0.5f;

    private PlayerMail _mail = null!;

    public Action<PlayerMail>? Picked { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Group Looks { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Date { get; set; } = null!;

    /// <summary>Time until the mail is deleted.</summary>
    [FromTemplate] private Text Left { get; set; } = null!;

    /// <summary>The remaining time as a bar.</summary>
    [FromTemplate] private Image Life { get; set; } = null!;

    [FromTemplate] private SceneObject Gift { get; set; } = null!;

    /// <summary>Check mark for claimed rewards.</summary>
    [FromTemplate] private SceneObject Tick { get; set; } = null!;

    /// <summary>Highlight of the selected mail.</summary>
    [FromTemplate] private SceneObject Pick { get; set; } = null!;

    /// <param name="isDone">Whether the mail has been read or claimed.</param>
    public void Show(PlayerMail mail, bool isPicked, bool isDone)
    {
        _mail = mail;
        Title.Content = mail.Subject.Localize();
        Date.Content = UtilityGame.ConvertTimeStampToShortDateString(mail.CreatedTime);
        var seconds = Math.Max(0, mail.ExpireTime - GameManager.GetCurrentTime());
        var left = seconds / (float)TimeHelper.SecondsInDay;
        Left.Content = mail.DayExpire <= 0 ? "" : Tell(seconds);
        Left.Color = left < 2 ? Ink.Bad : Ink.Pale;
        Life.Rect.AnchorMax = new Vector2(mail.DayExpire <= 0 ? 0 : Math.Min(1, left / mail.DayExpire), 1);
        Life.Color = left < 2 ? Ink.Bad : Color.Hex("#8FB4FF");
        (Gift.ActiveSelf, Tick.ActiveSelf) = (mail is { State: MailState.New, HasAttachment: true }, isDone && mail.State == MailState.Claimed);
        Looks.Alpha = isDone ? ReadAlpha : 1;
        Pick.ActiveSelf = isPicked;
    }

    /// <summary>Formats the remaining time in days, hours or minutes.</summary>
    private static string Tell(long seconds)
    {
        var (key, unit) = seconds > TimeHelper.SecondsInDay ? ("mail_days_left", TimeHelper.SecondsInDay)
            : seconds > 3600 ? ("mail_hours_left", 3600)
            : ("mail_minutes_left", 60);
        return UtilityGame.Format(key.Localize(), (seconds + unit - 1) / unit);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Picked?.Invoke(_mail));
}
