using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's mails; those about purchases are kept apart.</summary>
public sealed class PlayerMailbox
{
    [JsonProperty("0")]
    public List<PlayerMail> PlayerMails { get; set; } = [];

    [JsonProperty("1")]
    public List<PlayerMail> TransactionMails { get; set; } = [];

    /// <summary>The server has more than this record.</summary>
    [JsonIgnore]
    public bool IsNewMail { get; set; }

    [JsonIgnore]
    public bool IsNewPurchase { get; set; }

    public bool IsHaveNewMail() => IsNewMail || PlayerMails.Exists(mail => mail.State == MailState.New);

    public void Remove(string mailId) => PlayerMails.RemoveAll(mail => mail.Id == mailId);
}
