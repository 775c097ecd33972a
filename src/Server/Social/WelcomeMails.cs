/*
 * Groups sheet rows by id on loading, then builds one mail from each group.
 */
namespace Eightfold.Server;

/// <summary>Table of the mails that new players get.</summary>
public sealed class WelcomeMails : SheetAsset<WelcomeMails>
{
    private List<List<SheetRow>> _mails = [];

    /// <summary>
    /// Only a group's first row supplies texts and expiry; later rows just add rewards. Each
    /// enumeration creates new mails, as delivery modifies them.
    /// </summary>
    public IEnumerable<PlayerMail> CreateMails() => _mails.Select(rows => new PlayerMail
    {
        SubjectKey = rows[0].String("subject"),
        ContentKey = rows[0].String("content"),
        SenderName = rows[0].String("sender"),
        ExpiryDays = rows[0].Int("days"),
        ResourceRewards = [.. rows.Select(row => row.Reward()).OfType<Resource>().Select(gift => MailAttachment.Of(gift))],
    });

    protected override void LoadData(List<SheetRow> rows) => _mails = Sheet.Group(rows, "id");
}
