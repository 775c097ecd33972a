using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's mails. Mails about purchases have their own list.</summary>
[StoredAs("PlayerMailbox")]
public sealed class PlayerMailbox
{
    [JsonProperty("0")]
    public List<PlayerMail> GeneralMails { get; set; } = [];

    [JsonProperty("1")]
    public List<PlayerMail> PurchaseMails { get; set; } = [];

    [JsonIgnore]
    public IEnumerable<PlayerMail> All => GeneralMails.Concat(PurchaseMails);

    /// <summary>Set when the server has mails that this record doesn't have yet.</summary>
    [JsonIgnore]
    public bool HasUnfetchedMail { get; set; }

    /// <summary>Set when the server has mails about purchases that this record doesn't have yet.</summary>
    [JsonIgnore]
    public bool HasUnfetchedPurchaseMail { get; set; }

    /// <summary>Whether the record is outdated and has to be requested again.</summary>
    [JsonIgnore]
    public bool IsOutdated => HasUnfetchedMail || HasUnfetchedPurchaseMail;

    public bool HasNewMail() => HasUnfetchedMail || GeneralMails.Exists(mail => mail.State == MailState.New);

    public void Remove(string mailId) => Remove([mailId]);

    internal void Remove(List<string> mailIds)
    {
        GeneralMails.RemoveAll(mail => mailIds.Contains(mail.Id));
        PurchaseMails.RemoveAll(mail => mailIds.Contains(mail.Id));
    }

    internal void MarkRead(List<string> mailIds)
    {
        foreach (var mail in GeneralMails)
            if (mail.State == MailState.New && mailIds.Contains(mail.Id))
                mail.State = MailState.Read;
    }
}
